/** Percentages are per cent unless said otherwise. */

export interface CategorySales {
  categoryId: string;
  categoryName: string;
  quantitySold?: number | null;
  netSales?: number | null;
  grossSales?: number | null;
  netSalesPercent?: number | null;
  grossSalesPercent?: number | null;
}

export interface Discount {
  compName: string;
  /** "COMP", "PROMO" or "VOID" among others. */
  type?: string | null;
  quantity?: number | null;
  /** On so many checks. */
  checkQuantity?: number | null;
  costPrice?: number | null;
  netProfit?: number | null;
}

export interface TopComp {
  compName: string;
  quantity?: number | null;
  checkQuantity?: number | null;
  discount?: number | null;
}

export interface ProductSales {
  /** "UNKNOWN_PRODUCT" for what the service cannot name. */
  productName: string;
  netSales?: number | null;
  grossSales?: number | null;
  quantity?: number | null;
  /** Fractions of 1. */
  netPercent?: number | null;
  grossPercent?: number | null;
}

export interface Upsellers {
  personUpsells?: PersonUpsells[] | null;
  totalUpsellTransactions?: number | null;
  totalUpsellValue?: number | null;
  totalUpsellTransactionPercent?: number | null;
}

export interface PersonUpsells {
  name: string;
  transactionsWithUpsellCount?: number | null;
  upsellValue?: number | null;
  upsellPercent?: number | null;
}

export interface PostingGroupCost {
  postingGroup?: { name?: string | null } | null;
  cost?: number | null;
}

export interface PostingGroupSales {
  desc: string;
  quantity?: number | null;
  net?: number | null;
  gross?: number | null;
}

export interface HourlyCategorySales {
  categories?: { id: string; description?: string | null }[] | null;
  hours?: SoldHour[] | null;
}

export interface SoldHour {
  hour?: number | null;
  hourlySales?:
    | {
        categoryId: string;
        quantitySold?: number | null;
        netSales?: number | null;
        grossSales?: number | null;
      }[]
    | null;
}

/** A category or product with its sales in each part of the day; one without sales there can lack the part. */
export interface DayPartRow {
  description?: string | null;
  /** Of categories alone. */
  categoryId?: string | null;
  parts?: DayPartSales[] | null;
}

export interface DayPartSales {
  /** The name of the day part. */
  description?: string | null;
  hours?: string | null;
  count?: number | null;
  tax?: number | null;
  gross?: number | null;
  net?: number | null;
}
