/*
 * Decides which closing figures are asked for and holds what is entered for them. The outlet's
 * settings choose the fields through figureFields, and the same fields are then handed to
 * confirmed, which checks them and builds the part of the cash sheet body. Entered figures stay in
 * a signal even when their field is not shown; they are left out when the body is built.
 */
import { signal } from '@angular/core';
import type { CashSheetBody } from '../../../../../common/cash/cash-sheet-records';
import type { CompanySetting } from '../../../../core/server/company-settings.service';
import { hasValue } from './entered-values';

export type CashUpSettings = Readonly<Record<string, CompanySetting | null | undefined>>;

type Figures = Pick<
  CashSheetBody,
  'sales' | 'tax' | 'covers' | 'includedTips' | 'serviceCharge' | 'vouchersSold' | 'vouchersUsed'
>;

export interface FigureField {
  name: keyof Figures;
  label: string;
  /** Without this one set to "true" the field does not show. */
  setting?: string;
  isRequired?: boolean;
  isMoney: boolean;
}

/**
 * Also the list of keys that confirmed() writes, so a figure missing here would not reach the
 * sheet even as null.
 */
const FIELDS: readonly FigureField[] = [
  { name: 'sales', label: 'Sales', isRequired: true, isMoney: true },
  { name: 'tax', label: 'Tax', setting: 'OSD_CREATE_POS_READ', isRequired: true, isMoney: true },
  { name: 'covers', label: 'Covers', setting: 'OSD_SHOW_COVERS', isMoney: false },
  {
    name: 'includedTips',
    label: 'Included Tips',
    setting: 'OSD_SHOW_INCLUDED_TIPS',
    isMoney: true,
  },
  {
    name: 'serviceCharge',
    label: 'Service Charge',
    setting: 'OSD_SHOW_SERVICE_CHARGE',
    isMoney: true,
  },
  {
    name: 'vouchersSold',
    label: 'Vouchers Sold',
    setting: 'OSD_SHOW_VOUCHERS_SOLD',
    isMoney: true,
  },
  {
    name: 'vouchersUsed',
    label: 'Vouchers Used',
    setting: 'OSD_SHOW_VOUCHERS_USED',
    isMoney: true,
  },
];

/**
 * A field without a setting shows whatever the settings are. While they are null, that leaves
 * Sales alone, and Tax is not required because it is not among the fields.
 */
export function figureFields(settings: CashUpSettings | null): FigureField[] {
  return FIELDS.filter(({ setting }) => !setting || isSwitchedOn(settings, setting));
}

/** Fields are off until a setting says otherwise. */
export function isSwitchedOn(settings: CashUpSettings | null, setting: string): boolean {
  // Compares with the text "true": a setting that is null, or has no value, is off.
  return settings?.[setting]?.value === 'true';
}

/** The closing figures of the day. */
export class Confirmation {
  /** Null for a field that was emptied, NaN for what is no number. */
  readonly figures = signal<Readonly<Partial<Figures>>>({});
  /** "HH:mm" */
  readonly closingTime = signal('');

  enter(name: keyof Figures, value: number | null): void {
    this.figures.update((figures) => ({ ...figures, [name]: value }));
  }

  hasEntries(): boolean {
    // A figure of 0 counts as entered, and so does NaN; one that was emptied again does not.
    return hasValue(this.closingTime()) || Object.values(this.figures()).some(hasValue);
  }

  isMissing({ name, isRequired }: FigureField): boolean {
    return !!isRequired && !hasValue(this.figures()[name]);
  }

  /** Those of the given fields, the others being null; nothing while one is missing or mistyped. */
  confirmed(fields: readonly FigureField[]): (Figures & { closingTime: string }) | null {
    const closingTime = this.closingTime();
    const isWrong = (field: FigureField) =>
      this.isMissing(field) || Number.isNaN(this.figures()[field.name]);
    // NaN stops an optional field too, while an optional field left empty passes and becomes null
    // below.
    if (!closingTime || fields.some(isWrong)) return null;
    const isShown = new Set(fields.map(({ name }) => name));
    // Goes through FIELDS and not the given ones, so each key is present. With Sales alone shown
    // and 1250 entered, sales is 1250 and the other figures are null.
    const figures = FIELDS.map(({ name }) => [
      name,
      isShown.has(name) ? (this.figures()[name] ?? null) : null,
    ]);
    return { ...(Object.fromEntries(figures) as Figures), closingTime };
  }
}
