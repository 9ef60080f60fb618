import { HARBOUR, PRAIRIE, type OutletRecord } from './corporates';

/** Outlet id, then setting key; values are text, as the service keeps them. */
export type Settings = Record<string, Record<string, string>>;

export const defaultSettings: Record<string, string> = {
  APP_SHOW_REMEMBER_ME: 'true',
  DAY_CUT_OFF_TIME: '04:00',
  LOAD_LOCK_SCREEN_BY_DEFAULT: 'false',
  MANAGER_AWS_REMOTE_LOGGING_LEVEL: '4',
  RAVOZ_LOGROCKET_SESSION: '0',
  ENABLE_SHIFT_DUTY: 'false',
  RESTRICT_ABSENCE_REQUESTS: '0',
  TEMPERATURE_MEASUREMENT_UNIT: 'CELSIUS',
  USE_CHECKLISTS_V3: 'false',
  OSD_SHOW_CHEQUE_SLIDE: 'false',
  OSD_SHOW_COVERS: 'true',
  OSD_SHOW_VARIANCE: 'true',
};

const corporateSettings: Settings = {
  [PRAIRIE.headOffice]: {
    APP_SHOW_REMEMBER_ME: 'false',
    RESTRICT_ABSENCE_REQUESTS: 'CURRENT_WEEK',
    TEMPERATURE_MEASUREMENT_UNIT: 'FAHRENHEIT',
    OSD_SHOW_CHEQUE_SLIDE: 'true',
  },
};

const outletSettings: Settings = {
  [HARBOUR.quayside]: {
    CLOCKING_SHOW_ALL_SCHEDULED: 'true',
    CLOCKING_SHOW_ALL_RULES: 'true',
    ENABLE_SHIFT_DUTY: 'true',
    JUMP_COUNT_MULTIPLE_COUNTS_PER_DAY: 'true',
    STOCK_LABEL_TREE_ID: '8801',
    CAN_SEARCH_LABELS_AT_ROOT_LEVEL: 'true',
    LABEL_BUTTON_SHOW_BATCH_SIZE: 'true',
    ALLOW_PRINT_INVENTORY_PRODUCTS: 'true',
    SHOW_PURCHASE_TRANSACTION_LINE_COST: 'true',
  },
  // The one outlet that wants everything with its deliveries.
  [HARBOUR.lighthouse]: {
    Label_Expire_Roundup: 'true',
    PURCHASE_ORDER_REQUIRE_YOUR_REF: 'true',
    TRANSACTION_FORCE_UPLOAD_IMAGE: '16,15',
    DELIVERY_ALLOW_ENTER_TEMPERATURE_CHECKS: 'true',
    PURCHASING_ENFORCE_PARTNER_NET_GROSS_MATCH: 'true',
  },
  [PRAIRIE.downtown]: { STOCK_LABEL_TREE_ID: '8803', LABEL_BUTTON_SHOW_BATCH_SIZE: 'true' },
  // Beside a restaurant and a café in °C.
  [HARBOUR.warehouse]: { TEMPERATURE_MEASUREMENT_UNIT: 'FAHRENHEIT' },
  // The bakery's tablet hangs on the wall for everybody to clock in.
  [HARBOUR.bakery]: {
    LOAD_LOCK_SCREEN_BY_DEFAULT: 'true',
    KQ_APP_CLOCKING_EMPLOYEES_BG_REFRESH: 'true',
    ENFORCE_ROSTER_CLOCK_IN: 'true',
    ENFORCE_ROSTER_CLOCK_IN_RULE: 'BOTH',
    ENFORCE_ROSTER_CLOCK_IN_GRACE_PERIOD: '15',
    CLOCKING_CONFIRM_WORKING_SECTION: 'true',
    CLOCKING_SHOW_BREAK_WAIVER: 'true',
    CLOCKING_BREAK_WAIVER_TEXT:
      'Shifts of up to six hours may be worked without a break. Do you agree to work without one today?',
    DECLARE_TIPS_AT_CLOCKOUT: 'true',
    TIP_DECLARATION_MAX_ATTEMPTS: '3',
    DECLARE_TIPS_MIN_VALUE: '0',
    DECLARE_TIPS_MAX_VALUE: '500',
    TEMPERATURE_MEASUREMENT_UNIT: 'FAHRENHEIT',
    USE_CHECKLISTS_V3: 'true',
  },
};

/** Keys that are read together. */
export const settingGroups: Record<string, readonly string[]> = {
  OSD_SETTINGS: ['OSD_SHOW_CHEQUE_SLIDE', 'OSD_SHOW_COVERS', 'OSD_SHOW_VARIANCE'],
};

export function sampleSettings(outlets: OutletRecord[]): Settings {
  return Object.fromEntries(
    outlets.map(({ id, corporateId }) => [
      id,
      { ...defaultSettings, ...corporateSettings[corporateId], ...outletSettings[id] },
    ]),
  );
}
