import type { CompanySetting } from '../../core/server/company-settings.service';

/** What an outlet expects of a tip declaration. */
export interface TipLimits {
  /** Compares what is declared with the tips that were charged. */
  isChecked: boolean;
  /** Declarations below the charged tips until a manager must sign; negative for no limit. */
  maxAttempts: number;
  /** The amounts below and above which a warning shows. */
  minimum: number;
  maximum: number;
}

export const USUAL_LIMITS: TipLimits = {
  isChecked: true,
  maxAttempts: -1,
  minimum: -1,
  maximum: 999_999,
};

/** The whole number with which a setting begins; NaN, which nothing passes, when it begins with none. */
export function wholeNumberOf(setting: CompanySetting | null): number {
  return parseInt(String(setting?.value), 10);
}

/** Off only by a value other than "true". */
export function isCheckOn(setting: CompanySetting | null): boolean {
  return String(setting?.value ?? 'true') === 'true';
}

/** How often somebody may still declare less before a manager must sign; Infinity without a limit. */
export function attemptsLeft({ maxAttempts }: TipLimits, attempts: number): number {
  if (maxAttempts < 0) return Infinity;
  return Math.max(0, maxAttempts - attempts) || 0;
}

export function amountWarning({ minimum, maximum }: TipLimits, amount: number | null): string {
  if (amount === null) return '';
  if (amount > maximum) return `Maximum tip value shouldn't be greater than ${maximum}`;
  if (amount < minimum) return `Minimum tip value shouldn't be less than ${minimum}`;
  return '';
}
