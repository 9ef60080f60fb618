/** What a manager has written down for an outlet. */
export interface DiaryEntry {
  id: string;
  entryHtml?: string | null;
  /** The day on which it was last saved, "yyyy-MM-dd". */
  entryDate?: string | null;
  createTime?: string | number | null;
  lastModifiedTime?: string | number | null;
  /** Anything but null marks a deleted entry. */
  deleted?: unknown;
  user?: { name?: string | null } | null;
}

export interface DiaryRequest {
  companyId: string;
  entryHtml: string;
  entryDate: string;
}

export interface DiaryListOptions {
  companyId: string;
  /** First day; from the beginning without it. */
  date?: string;
  toDate: string;
  text?: string;
}
