/*
 * Holds the shape of an outlet while it is being entered, finds its faults and turns it into what
 * the server is sent. The order matters: `enteredOutlet` relies on `faultsOf` having found nothing
 * missing.
 */
import type { Country } from '../../../../../common/employees/employee-records';
import type { Currency } from '../../../../../common/employees/utility.service';
import type {
  CorporateRecord,
  NewCompany,
} from '../../../../../common/permissions/corporate-records';
import { idAsReceived, onlyFields } from '../../../../../common/record-json';
import { isEmailAddress } from '../../../../core/format/email-address';
import type { FormFaults } from '../not-saved';

export type TextName =
  'name' | 'code' | 'email' | 'website' | 'defaultContact' | 'address1' | 'address2';

type Texts = Record<TextName, string>;

export interface OutletDraft {
  texts: Readonly<Texts>;
  country: Country | null;
  currency: Currency | null;
  /** The code of a company type. */
  companyType: string | null;
}

/**
 * Shared as the starting value of each form, so it must not be written to; changes are made on
 * copies.
 */
export const EMPTY_OUTLET: OutletDraft = {
  texts: {
    name: '',
    code: '',
    email: '',
    website: '',
    defaultContact: '',
    address1: '',
    address2: '',
  },
  country: null,
  currency: null,
  companyType: null,
};

/** The lines of the form in their order; `word` is the corporate's for an outlet. */
export function textFields(word: string): readonly { name: TextName; label: string }[] {
  return [
    { name: 'name', label: `${word} name` },
    { name: 'code', label: `${word} code` },
    { name: 'email', label: 'Email' },
    { name: 'website', label: 'Web site' },
    { name: 'defaultContact', label: 'Contact name' },
    { name: 'address1', label: 'Address' },
    { name: 'address2', label: 'Address' },
  ];
}

/**
 * Missing labels come in the order of the form, followed by the choices. The company type may stay
 * open and is not reported.
 */
export function faultsOf({ texts, country, currency }: OutletDraft, word: string): FormFaults {
  // An address of blanks counts as missing alone; "pier@quay" is there but wrong.
  const email = texts.email.trim();
  const empty = textFields(word).filter(({ name }) => !texts[name].trim());
  return {
    missing: [
      ...empty.map(({ label }) => label),
      ...(country ? [] : ['Country']),
      ...(currency ? [] : ['Currency']),
    ],
    wrong: email && !isEmailAddress(email) ? ['Email'] : [],
  };
}

/** As it is sent, once nothing is missing. Ids go back in the form in which they came. */
export function enteredOutlet(draft: OutletDraft, corporate: CorporateRecord): NewCompany {
  // The assertions on `country` and `currency` below hold only after `faultsOf` has reported
  // neither as missing.
  const { texts, country, currency, companyType } = draft;
  // Trims each text, so "Pier " is sent as "Pier".
  const trimmed = Object.entries(texts).map(([name, text]) => [name, text.trim()]);
  // Spreading `false` adds nothing, so an outlet without a company type is sent without that key
  // and not with a null.
  return {
    ...(Object.fromEntries(trimmed) as Texts),
    country: onlyFields(country!, ['id']),
    currencyId: idAsReceived(currency!, 'id') as string,
    ...(companyType !== null && { companyType }),
    corporateId: idAsReceived(corporate, 'id') as string,
    corporateCode: corporate.code,
  };
}
