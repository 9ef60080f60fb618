/*
 * Describes the two slides of the corporate form as data and judges one slide against the texts
 * entered so far. The form's labels and its fault messages both come from this table.
 */
import { isEmailAddress } from '../../../../core/format/email-address';
import type { FormFaults } from '../not-saved';

interface CorporateField {
  /**
   * Key of the text in CorporateTexts. All slides share one such record, so a name must be unique
   * across them.
   */
  name: string;
  label: string;
  /**
   * With 'email', `faultsOf` also checks the form of the address.
   */
  type?: 'email' | 'password';
  optional?: true;
}

export interface CorporateSlide {
  heading: string;
  fields: readonly CorporateField[];
}

/** By the names of the fields. */
export type CorporateTexts = Readonly<Partial<Record<string, string>>>;

/** The lines of text, slide by slide. */
export const CORPORATE_SLIDES: readonly CorporateSlide[] = [
  {
    heading: 'Corporation Details',
    fields: [
      { name: 'ExistingId', label: 'Existing ID', optional: true },
      { name: 'Name', label: 'Name' },
      { name: 'Code', label: 'Code' },
      { name: 'ReportServer', label: 'Report Server' },
    ],
  },
  {
    heading: 'Login Details',
    fields: [
      { name: 'FirstName', label: 'First Name' },
      { name: 'LastName', label: 'Last Name' },
      { name: 'Email', label: 'Email', type: 'email' },
      { name: 'Password', label: 'Password', type: 'password' },
      { name: 'ConfirmPassword', label: 'Confirm Password', type: 'password' },
    ],
  },
];

/**
 * An email field is either missing or wrong, not both: blanks count as missing, while "ann@" is
 * wrong. An optional field left empty is no fault.
 */
export function faultsOf({ fields }: CorporateSlide, texts: CorporateTexts): FormFaults {
  // A field that was never touched has no key yet and reads as empty.
  const textOf = ({ name }: CorporateField) => texts[name]?.trim() ?? '';
  const labels = (faulty: readonly CorporateField[]) => faulty.map(({ label }) => label);
  return {
    missing: labels(fields.filter((field) => !field.optional && !textOf(field))),
    wrong: labels(
      fields.filter((field) => {
        const text = textOf(field);
        return field.type === 'email' && !!text && !isEmailAddress(text);
      }),
    ),
  };
}
