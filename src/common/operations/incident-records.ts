/** What happened in an outlet. */
export interface Incident {
  id: string;
  details?: string | null;
  /** "yyyy-MM-dd" */
  incidentDate?: string | null;
  /** "HH:mm", or as people once typed it: "2.30 pm". */
  time?: string | null;
  /** 0 is no, and so for `closed`. */
  followUpRequired?: number | null;
  followUpDetails?: string | null;
  closed?: number | null;
  deleted?: number | null;
  user?: { name?: string | null } | null;
}

export interface IncidentRequest {
  companyId: string;
  incidentDate: string;
  /** "HH:mm" */
  time: string;
  details: string;
  followUpRequired: boolean;
  followUpDetails?: string;
  closed: boolean;
}

export interface IncidentListOptions {
  /** One outlet. */
  companyList: string;
  /** First and last day; a search for a text has neither. */
  incidentDate: string | null;
  toDate: string | null;
  text?: string;
}
