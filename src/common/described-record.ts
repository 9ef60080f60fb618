/** An entry of a list to choose from, such as a job or a department. */
export interface DescribedRecord {
  id: string;
  description: string;
  companyId?: string | null;
  [field: string]: unknown;
}
