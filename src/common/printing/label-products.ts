/** A category of products that an outlet puts labels on. */
export interface LabelCategory {
  id: string;
  description?: string | null;
  [field: string]: unknown;
}

/** A product as the label screens list it. */
export interface LabelProduct {
  id: string;
  description?: string | null;
  stockCode?: string | null;
  /** Hexadecimal, with or without "#". */
  printButtonColor?: string | null;
  /** Hours and minutes from the moment at which it is made; both count. */
  shelfLife?: number | null;
  shelfLifeMinutes?: number | null;
  discontinued?: boolean | null;
  stockUnitPackSize?: number | null;
  stockUnit?: { description?: string | null; [field: string]: unknown } | null;
  batchRequired?: boolean | null;
  /** Only in answers to a search: "BATCH", "INVENTORY" or "UNKNOWN". */
  productType?: string | null;
  [field: string]: unknown;
}
