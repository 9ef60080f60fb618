/** The service's records of stock and waste counts. Fields that the app does not know go back as they came. */

export interface CountType {
  countTypeId: string;
  description: string;
  /** Several counts a day, each with a time, where the outlet's setting allows it. */
  lineCheck?: boolean;
  [field: string]: unknown;
}

/** A submitted count as the list shows it. */
export interface CountHeader {
  id: string;
  typeId: string;
  /** Year, month (1 to 12), day. */
  countDate: [number, number, number] | null;
  /** 2 is locked. */
  status: number | string;
  beforeTrading: boolean;
  /** Epoch milliseconds and local "yyyy-MM-ddTHH:mm:ss" of a timed count. */
  countedDateTime?: number | null;
  countedDateTimeString?: string | null;
  description?: string;
  counterName?: string;
  corporateId?: string;
  companyId?: string;
  forceFullCount?: boolean;
  wasteEntry?: boolean;
  [field: string]: unknown;
}

/** A submitted waste count as the list shows it. */
export interface WasteCount {
  /** Deleting this transaction deletes the count. */
  id: string;
  altRef?: string | null;
  ourRef?: string | null;
  /** A text, epoch milliseconds, or year, month (1 to 12) and day. */
  transactionDate?: string | number | [number, number, number] | null;
  netTotal?: number | null;
  userFirstName?: string | null;
  [field: string]: unknown;
}

/** A whole count as it is read. */
export interface CountDocument extends CountHeader {
  userId?: string;
  note?: string | null;
  /** Every stock location of the outlet. */
  locations: CountLocation[];
  countLines: CountLine[];
}

export interface CountLocation {
  id: string;
  companyId?: string;
  code: string | null;
  name: string | null;
  [field: string]: unknown;
}

type Text = string | null;
type Amount = number | string | null;
type Flag = boolean | string | null;

/** A product in a location, as the device may hold it: each field possibly missing or empty. */
export interface SentCountLine {
  /** The lines of a new count have none. */
  id?: Text;
  stockTakeId?: Text;
  locationId?: Text;
  locationName?: Text;
  productId?: Text;
  productCategory?: Text;
  /** May begin with zeros: "00123". */
  productCode?: string | number | null;
  productDescription?: Text;
  /** Place on the shelf. */
  itemOrder?: Amount;
  caseDescription?: Text;
  /** Units in a case. */
  caseCountSize?: Amount;
  /** Not counted when empty; 0 is a count. */
  caseCountQuantity?: Amount;
  packDescription?: Text;
  packCountSize?: Amount;
  packCountQuantity?: Amount;
  unitDescription?: Text;
  unitCountQuantity?: Amount;
  stockUnitId?: Text;
  stockUnitSize?: Amount;
  productCostPrice?: Amount;
  edited?: Flag;
  newProduct?: Flag;
}

export interface CountLine extends SentCountLine {
  locationId: string;
  productId: string;
  [field: string]: unknown;
}

/** A count as it is sent. */
export interface SentCount {
  /** A submitted count to be replaced; missing or empty for a new one. */
  id?: string;
  corporateId?: string;
  companyId?: string;
  typeId: string;
  userId?: Text;
  description?: string;
  status: Amount;
  counterName?: Text;
  /** "yyyy-MM-dd" */
  countDate: string;
  beforeTrading: Flag;
  forceFullCount?: Flag;
  wasteEntry?: Flag;
  note?: Text;
  countedDateTime?: number | null;
  countedDateTimeString?: Text;
  countLines: readonly SentCountLine[];
}

/** What the service says to a count that was sent. It can refuse one with a success status. */
export interface CountAnswer {
  /** "SUCCESS" or "FAIL". */
  result?: string;
  status?: number;
  error?: unknown;
  message?: string;
}

export interface CountableProduct {
  id: string;
  description: string;
  [field: string]: unknown;
}

/** A product as the live stock screen finds it. */
export interface CorporateProduct extends CountableProduct {
  stockCode?: string;
  unitDescription?: string;
}

/** What an outlet should hold of a product now. */
export interface LiveStock {
  companyName: string;
  /** Missing when the outlet never counted the product. */
  lastCountDate?: string | null;
  lastCountInventoryLevel?: number | null;
  qtyInSinceLastCount?: number | null;
  qtyOutSinceLastCount?: number | null;
  liveLevel?: number | null;
}

/** What an outlet's latest two counts come to. */
export interface CountResult {
  'stock-take-summary-id': string;
  companyName: string;
  periodStartDate: string;
  periodEndDate: string;
  grossProfitPercent: number | string;
  grossProfit: number | string;
  netSales: number | string;
  purchases: number | string;
  closeValue: number | string;
}
