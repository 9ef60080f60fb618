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
  countDate: [number, number, number];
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

/** A whole count, as it is read and as it is sent. */
export interface CountDocument extends CountHeader {
  userId?: string;
  note?: string | null;
  locations?: CountLocation[];
  countLines: CountLine[];
}

export interface CountLocation {
  id: string;
  code: string;
  name: string;
  [field: string]: unknown;
}

export interface CountLine {
  id?: string;
  locationId: string;
  productId: string;
  [field: string]: unknown;
}
