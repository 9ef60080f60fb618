/** An appraisal of a member of staff. Dates are "yyyy-MM-dd", or an instant. */
export interface Appraisal {
  id: string;
  personId: string;
  companyId: string;
  appraisalDate: string | null;
  nextAppraisalDate: string | null;
  /** The name of whoever held it; spelled as the service does. */
  appraisor: string | null;
  appraisalScore: number | null;
  [field: string]: unknown;
}

export type NewAppraisal = Pick<
  Appraisal,
  'personId' | 'companyId' | 'appraisalDate' | 'nextAppraisalDate' | 'appraisalScore'
>;

/** What people are appraised on. */
export interface AppraisalItem {
  id: string;
  title: string;
  [field: string]: unknown;
}

export interface AppraisalAssessment {
  id?: string;
  appraisalItemId: string;
  /** The id of a level, null until one is chosen. It may be a number: compare it as text. */
  appraisalLevel: string | number | null;
  note: string | null;
  [field: string]: unknown;
}

export interface AppraisalObjective {
  id?: string;
  /** "yyyy-MM-dd", or empty. */
  dueDate: string | null;
  details: string | null;
  results: string | null;
  [field: string]: unknown;
}

/** An appraisal as it is loaded; each part may be missing. */
export interface LoadedAppraisal {
  appraisal?: Appraisal | null;
  appraisalAssessmentsExtended?: AppraisalAssessment[] | null;
  /** Spelled as the service does. */
  apprisalObjectives?: AppraisalObjective[] | null;
}

/** An appraisal as it is saved: whole, what it no longer holds is deleted. */
export interface SavedAppraisal {
  /** A new one has no id. */
  appraisal: Appraisal | NewAppraisal;
  appraisalAssessments: AppraisalAssessment[];
  apprisalObjectives: AppraisalObjective[];
}
