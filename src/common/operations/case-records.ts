/** An issue, a request or a complaint that somebody of an outlet has reported. */
export interface TrackedCase {
  /** Only a case that the service has got has one. */
  id?: string;
  companyId?: string;
  type?: string;
  /** Only "Closed" counts as closed. */
  status?: string | null;
  priority?: string | null;
  subject?: string | null;
  description?: string | null;
  billable?: string | null;
  hoursRequired?: string | number | null;
  reporter?: string | null;
  reporterContactEmail?: string | null;
  reporterContactPhone?: string | null;
  assignedUserId?: string | null;
  assignedUser?: { id?: string; name?: string | null } | null;
  createdByUserId?: string | null;
  /** Who changed it last; spelled so by the service. */
  modifiedUsedId?: string | null;
  /** Days as "yyyy-MM-dd". */
  dateReported?: string | null;
  dateDue?: string | null;
  dateEntered?: string | null;
  dateModified?: string | null;
  dateClosed?: string | null;
  resolution?: string | null;
  /** The latest work update. */
  lastUpdate?: string | null;
  workLog?: string | null;
  caseNumber?: string | number | null;
  internal?: unknown;
  deleted?: boolean | null;
  hidden?: boolean | null;
}

/** Somebody to whom the cases of an outlet can be assigned. */
export interface CasePerson {
  id: string;
  firstName?: string | null;
  lastName?: string | null;
}
