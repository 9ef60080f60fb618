import type { CodedOption } from '../../src/common/employees/employee-records';
import { OUTLET_TYPE, type OutletRecord } from './corporates';

/** What only administrators know and change of an outlet. */
export interface OutletDetails {
  email: string;
  website: string | null;
  /** Missing where the corporate's own holds. */
  currencyId?: string;
  [field: string]: unknown;
}

/** Outlet id, then its details. */
export function sampleOutletDetails(outlets: OutletRecord[]): Record<string, OutletDetails> {
  return Object.fromEntries(
    outlets.map(({ id, code }) => [
      id,
      { email: `${code.toLowerCase()}@outlets.test`, website: null },
    ]),
  );
}

export const companyTypes: readonly (CodedOption & { typeId: number })[] = [
  { code: 'OUTLET', name: 'Restaurant or café', typeId: OUTLET_TYPE.outlet },
  { code: 'WAREHOUSE', name: 'Warehouse', typeId: OUTLET_TYPE.warehouse },
];

export const currencies = [
  { id: '92001', abbreviation: 'GBP', symbol: '£' },
  { id: '92002', abbreviation: 'USD', symbol: '$' },
  { id: '92003', abbreviation: 'EUR', symbol: '€' },
];
