/** A row of the table `logs`, without its id. */
export interface LogEntry {
  page: string;
  /** 1 info, 2 debug, 3 warning, 4 error, 5 critical. */
  levelId: number;
  lineNumber: string | number;
  description: string;
  content: string;
  /** Local date and time, "yyyy-MM-dd HH:mm:ss SSS". */
  insertDate: string;
  /** Local date, "yyyy-MM-dd". */
  day: string;
  corporateId: string | null;
  companyId: string | null;
  personId: string | null;
  deviceId: string | null;
  appVersion: string | null;
}

/** Where an entry comes from, what happened, details, and a mark of the place in the code. */
export type LogArguments = [
  page: string,
  description?: string,
  content?: string,
  lineNumber?: string | number,
];
