import type { PersonClockStatus } from '../clocking/clock-records';

/** An outlet's questionnaire. It goes back whole, with the answers in it. */
export interface WellnessCheck {
  wellnessCheckItems: WellnessCheckItem[];
  [field: string]: unknown;
}

export interface WellnessCheckItem {
  /** The question. */
  name: string;
  /** "radio" or "temperature"; the app has no answer to a question of another type. */
  fieldType: string;
  /** The choices of a "radio" question. */
  itemOptionRequests?: WellnessOption[] | null;
  /** The answer of a "temperature" question. */
  value?: number | string | null;
  notes?: string | null;
  [field: string]: unknown;
}

export interface WellnessOption {
  id: string;
  optionText: string;
  /** The text "true" for the chosen one, false for the others. */
  selected?: 'true' | false | null;
  [field: string]: unknown;
}

export interface WellnessAnswers extends WellnessCheck {
  companyId: string | null;
  /** Who holds the device; on a shared tablet whoever entered a PIN. */
  checkedByUser: string | null;
  /** Whose answers they are, in the form in which the service sent the id. */
  personId: unknown;
}

export interface WellnessResult {
  checkPassed?: boolean;
  /** What the person is told. */
  reason?: string;
  [field: string]: unknown;
}

/** Somebody's clock status, with their checks of today. */
export interface PersonWellness extends PersonClockStatus {
  wellnessCheckResultList?: { checkPassed?: boolean }[] | null;
}
