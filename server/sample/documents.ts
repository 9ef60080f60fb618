/** A file that belongs to an object of the service, such as an order, an employee or a device. */
export interface StoredDocument {
  id: string;
  documentName: string;
  /** Local date, "yyyy-MM-dd". */
  uploadDate: string;
  /** Epoch milliseconds. */
  uploadTime: number;
  companyId: string;
  typeId: string;
  objectId: string;
  subtype: { id: string; name: string } | null;
  description?: string;
  content: Blob;
}

export const SUBTYPE_NAMES: Record<string, string> = {
  202: 'Purchase order photo',
  203: 'Delivery photo',
  301: 'Final picture',
  3001: 'Checklist photo',
  3002: 'HACCP checklist photo',
  10001: 'Employee photo',
};
