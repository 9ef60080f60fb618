import { sampleRoles, type Role } from './roles';
import { usWords, ukWords, type Words } from './words';

export interface Corporate {
  id: string;
  code: string;
  name: string;
  locale: string;
  currency: { symbol: string; code: string };
  /** What the corporate calls things. */
  words: Words;
  roles: Role[];
  /** The head office sets up the stock. */
  stockHOSetting?: boolean;
  /** Sends its ids as numbers; the others send text. */
  numericIds?: boolean;
}

export interface OutletRecord {
  id: string;
  name: string;
  companyName: string;
  /** "headoffice" for the corporate's own entry. */
  code: string;
  companyCode: string;
  corporateId: string;
  typeId: number;
}

export const OUTLET_TYPE = { headOffice: 0, outlet: 1, warehouse: 2 };

/** A head office has the id of its corporate. */
export const HARBOUR = {
  headOffice: '10100000000',
  quayside: '10100000001',
  lighthouse: '10100000002',
  bakery: '10100000003',
  warehouse: '10100000009',
};
export const PRAIRIE = {
  headOffice: '10200000000',
  downtown: '10200000001',
  lakeview: '10200000002',
};

export const pounds = { symbol: '£', code: 'GBP' };
export const dollars = { symbol: '$', code: 'USD' };

/** Where people write to for help, by the code of their corporate. The others have none. */
export const HELP_DESKS: Partial<Record<string, string>> = { HARBOUR: 'https://help.harbour.test' };

/** `place` tells the data of one address from that of another: "Sandbox". */
export function sampleCorporates(place: string): Corporate[] {
  const named = (name: string) => (place ? `${name} (${place})` : name);
  return [
    {
      id: HARBOUR.headOffice,
      code: 'HARBOUR',
      name: named('Harbour Kitchens'),
      locale: 'en_GB',
      currency: pounds,
      words: ukWords,
      roles: sampleRoles(),
      stockHOSetting: true,
    },
    {
      id: PRAIRIE.headOffice,
      code: 'PRAIRIE',
      name: named('Prairie Table'),
      locale: 'en_US',
      currency: dollars,
      words: usWords,
      roles: sampleRoles(),
      numericIds: true,
    },
  ];
}

export function sampleOutlets(): OutletRecord[] {
  const { headOffice, outlet, warehouse } = OUTLET_TYPE;
  return [
    makeOutlet(HARBOUR.headOffice, HARBOUR, 'Harbour Head Office', 'headoffice', headOffice),
    makeOutlet(HARBOUR.quayside, HARBOUR, 'Quayside Restaurant', 'QUAY', outlet),
    makeOutlet(HARBOUR.lighthouse, HARBOUR, 'Lighthouse Café', 'LIGHT', outlet),
    makeOutlet(HARBOUR.bakery, HARBOUR, 'Mill Lane Bakery & Central Kitchen', 'MILL', outlet),
    makeOutlet(HARBOUR.warehouse, HARBOUR, 'Dockside Dry Store', 'DOCK', warehouse),
    makeOutlet(PRAIRIE.headOffice, PRAIRIE, 'Prairie Head Office', 'headoffice', headOffice),
    makeOutlet(PRAIRIE.downtown, PRAIRIE, 'Prairie Table Downtown', 'DOWN', outlet),
    makeOutlet(PRAIRIE.lakeview, PRAIRIE, 'Prairie Table Lakeview', 'LAKE', outlet),
  ];
}

export function makeOutlet(
  id: string,
  corporate: { headOffice: string },
  name: string,
  code: string,
  typeId: number,
): OutletRecord {
  return {
    id,
    name,
    companyName: name,
    code,
    companyCode: code,
    corporateId: corporate.headOffice,
    typeId,
  };
}
