/** An outlet of a corporate as the service sends it; fields that the app does not know are kept. */
export interface Outlet {
  id: string;
  name?: string;
  companyName?: string;
  companyCode?: string;
  code?: string;
  corporateId?: string;
  typeId?: string;
  [field: string]: unknown;
}
