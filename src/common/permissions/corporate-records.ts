import type { DescribedRecord } from '../described-record';

/** A corporate as its administrators know it; fields that the app does not know go back as they came. */
export interface CorporateRecord {
  id: string;
  /** The corporate's name. */
  description?: string | null;
  code?: string | null;
  /** The head office sets up the stock. */
  stockHOSetting?: boolean | null;
  [field: string]: unknown;
}

/** A corporate in the list of those that somebody may administer. */
export interface CorporateSummary {
  id: string;
  description: string;
  numberOfOutlets?: number | null;
}

/** What the service takes when a corporate changes: its names differ from those of the record. */
export interface CorporateUpdate {
  corporate_id: string;
  corporate_name: string;
  corporate_code: string;
  hoStockSetting: boolean | null | undefined;
}

/** An outlet in the list of its corporate. */
export interface CompanySummary {
  id: string;
  name: string;
  companyTypeName?: string | null;
  corporateCode: string;
}

/** An outlet as its administrators know it; fields that the app does not know go back as they came. */
export interface CompanyRecord {
  id: string;
  corporateId: string;
  corporateCode?: string | null;
  name?: string | null;
  code?: string | null;
  email?: string | null;
  website?: string | null;
  [field: string]: unknown;
}

export interface NewCompany {
  name: string;
  code: string;
  email: string;
  website: string;
  defaultContact: string;
  address1: string;
  address2: string;
  country: { id: string };
  currencyId: string;
  /** The code of a company type. */
  companyType?: string;
  corporateId: string;
  corporateCode: CorporateRecord['code'];
}

export interface CompanySetting {
  description: string;
  value: string | null;
  [field: string]: unknown;
}

/** A screen of the service that a role may open. */
export interface RoleView {
  id: string;
  loader?: string | null;
  description?: string | null;
  createTime?: unknown;
  loadOrder?: unknown;
  packageName?: string | null;
}

/** A role may, or may not, do something: one action, or a whole group of them. */
export interface RoleActionPermission {
  group?: DescribedRecord | null;
  action?: DescribedRecord | null;
  permission: { id: string; allowed: boolean };
}

export interface NamedRecord {
  id: string;
  name?: string | null;
}

/** A kind of part of the service's user interface, such as a view page. */
export interface UiObjectType {
  code: string | number;
  name: string;
}

/** A part of the service's user interface; which field names it depends on its kind. */
export interface UiObject {
  id: string;
  description?: string | null;
  title?: string | null;
  name?: string | null;
  fieldName?: string | null;
}

/** One of the objects is set. */
export interface RoleUiPermission {
  listPageBean?: UiObject | null;
  listViewBean?: UiObject | null;
  displayElementBean?: UiObject | null;
  viewPageBean?: UiObject | null;
  objectView?: UiObject | null;
  permissionBean: { id: string; isAllowed: boolean };
}

/** Which messages reach a role: those of a whole category, or one type. */
export interface RoleAlert {
  id: string;
  velmicMessageTypeCategoryId?: string | null;
  velmicMessageTypeId?: string | null;
  [field: string]: unknown;
}

export interface AlertCategory extends NamedRecord {
  /** "0" for a category at the top. */
  parentCategoryId: string;
}

export interface AlertMessageType extends NamedRecord {
  categoryId: string;
}
