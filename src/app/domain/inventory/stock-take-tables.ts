import {
  flag,
  numeric,
  type RecordOf,
  required,
  type RowOf,
  StoredTable,
  text,
} from '../../core/database/rows';

/** A local count; its counted time is empty unless it is a jump count. */
export const stockTakes = new StoredTable('stock_take', {
  id: required.text(),
  corporateId: required.text(),
  companyId: required.text(),
  typeId: required.text(),
  countDate: required.text(),
  description: text(),
  status: text(),
  userId: text(),
  counterName: text(),
  beforeTrading: flag(),
  forceFullCount: flag(),
  note: text(),
  isNewCount: required.flag(),
  locationsComplete: numeric(),
  wasteEntry: flag(),
  countedDateTime: text(),
  countedDateTimeString: text(),
});
export type StockTake = RowOf<typeof stockTakes>;
export type StockTakeRecord = RecordOf<typeof stockTakes>;

/** A product in a location of a count. */
export const stockTakeLines = new StoredTable('stock_take_line', {
  id: required.text(),
  stockTakeId: text(),
  locationId: text(),
  locationName: text(),
  productId: text(),
  productCategory: text(),
  productCode: text(),
  productDescription: text(),
  itemOrder: numeric(),
  caseDescription: text(),
  caseCountSize: numeric(),
  caseCountQuantity: numeric(),
  packDescription: text(),
  packCountSize: numeric(),
  packCountQuantity: numeric(),
  unitDescription: text(),
  unitCountQuantity: numeric(),
  stockUnitId: text(),
  stockUnitSize: numeric(),
  productCostPrice: numeric(),
  edited: flag(),
  newProduct: flag(),
});
export type StockTakeLine = RowOf<typeof stockTakeLines>;
export type StockTakeLineRecord = RecordOf<typeof stockTakeLines>;

/** A stock location of an outlet, with the figures of the count that was opened last. */
export const stockLocations = new StoredTable('location', {
  id: required.text(),
  companyId: required.text(),
  code: required.text(),
  name: required.text(),
  totalItems: numeric(),
  countedItems: numeric(),
});
export type StockLocation = RowOf<typeof stockLocations>;
export type StockLocationRecord = Pick<
  RecordOf<typeof stockLocations>,
  'id' | 'companyId' | 'code' | 'name'
>;
