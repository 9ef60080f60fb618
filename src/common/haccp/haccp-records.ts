/** The service's records of food safety. Fields that the app does not know are kept. */

export interface FoodProcess {
  id: string;
  name: string;
  [field: string]: unknown;
}

/** Limits in the unit of the outlets that use them, null where there is none, each with the action to take. */
export interface TemperatureLimit {
  id: string;
  name?: string;
  description?: string | null;
  disabled?: boolean;
  lowLimit: number | null;
  midLimit: number | null;
  highLimit: number | null;
  lowCorrectiveAction: string | null;
  midCorrectiveAction: string | null;
  highCorrectiveAction: string | null;
  /** For a reading within the limits. */
  complianceAction: string | null;
  /** Epoch milliseconds. */
  updatedDate?: number;
  [field: string]: unknown;
}

/** What is done after a reading, within the limits or not. */
export interface ComplianceAction {
  id: string;
  name?: string;
  description: string;
  disabled?: boolean;
  updatedDate?: number;
  [field: string]: unknown;
}

/** A food with the temperature limit of each process that it goes through. */
export interface FoodType {
  id: string;
  companyId: string;
  name: string;
  cookingLimit: string | null;
  coolingLimit: string | null;
  reheatingLimit: string | null;
  hotServeLimit: string | null;
  coldServeLimit: string | null;
  defrostingLimit: string | null;
  deliveryLimit: string | null;
  disabled?: boolean;
  used?: boolean;
  createdDate?: number;
  updatedDate?: number;
  [field: string]: unknown;
}

export interface HaccpArea {
  id: string;
  companyId: string;
  name: string;
  description?: string | null;
  disabled?: boolean;
  createdDate?: number;
  updatedDate?: number;
  [field: string]: unknown;
}

export interface HaccpEquipment {
  id: string;
  companyId: string;
  haccpAreaId: string;
  name: string;
  description?: string | null;
  temperatureControlled?: boolean;
  temperatureLimitId: string | null;
  disabled?: boolean;
  used?: boolean;
  [field: string]: unknown;
}

/** A food to be followed over time: its checks name the record. */
export interface NewFoodRecord {
  /** A number from the food list, text from elsewhere. */
  companyId: string | number;
  batch_No: string | null;
  foodTypeId: string;
  /** The process's id. */
  foodOperation: string;
  /** Epoch milliseconds, as all times of checks. */
  startTime: number;
}

export interface NewFoodCheck {
  /** The service's id of the food record. */
  foodRecordID: string | number;
  checkTime: number;
  temperature: number;
  temperatureLimitId: string;
  correctiveActionId: string;
}

export interface NewEquipmentCheck {
  companyId: string | number;
  equipmentItemID: string;
  startTime: number;
  temperature: number;
  temperatureLimitId: string;
  correctiveActionId: string;
}

export interface NewBodyCheck {
  /** Null for a customer. */
  employeeId: string | null;
  companyId: string;
  temperature: number;
  tempLimitId: string;
  correctiveActionId: string | null;
  note: string;
}

/** A check that no manager has signed off. */
export interface UnsignedCheck {
  checkId: string;
  /** The batch of a food. */
  recordId: string | null;
  approved: boolean;
  /** Epoch milliseconds. */
  checkDateTime: number;
  itemName: string;
  /** What had to be done. */
  description: string | null;
  status: string | null;
  compliant: boolean;
  [field: string]: unknown;
}

/** One of the pages in which the service gives long lists. */
export interface Page<T> {
  results: T[];
  isLast: boolean;
}

/** As it arrives. */
export interface ReceivedPage<T> {
  results?: T[] | null;
  pagingInfo?: Partial<
    Record<'currentPage' | 'maxResultsPerPage' | 'totalItems', number | null>
  > | null;
}
