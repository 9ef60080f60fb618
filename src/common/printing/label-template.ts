/** A printer command with placeholders, for one kind of printer and label; fields that the app does not know are kept. */
export interface LabelTemplate {
  id: string;
  description?: string | null;
  /** Such as "Zebra", in any case. */
  printerType?: string | null;
  labelStockId?: { id: string } | null;
  pageTemplateTypeId?: {
    /** Meant for products with a batch number, or for those without. */
    isBatchRequired?: boolean | null;
    /** A batch number is asked for whatever the product. */
    batchRequired?: boolean | null;
    [field: string]: unknown;
  } | null;
  template?: string | null;
  [field: string]: unknown;
}
