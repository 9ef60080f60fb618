/*
 * Works out the settings of each outlet from three layers: defaults for everybody, then what its
 * corporate sets, then what it sets itself. `sampleSettings` lays them over one another, and the
 * later layer wins key by key. The result is flat, so it no longer tells which layer a value came
 * from. `settingGroups` stands beside this and lists only keys; some of them, such as `NEW_TITLE`,
 * have no value in any layer, so whoever reads a group must cope with gaps.
 */
import { HARBOUR, PRAIRIE, type OutletRecord } from './corporates';
import { CAFE_VARIANT } from './recipes';

/** Outlet id, then setting key; values are text, as the service keeps them. */
export type Settings = Record<string, Record<string, string>>;

/**
 * Switches and numbers are text as well. 'false' is a text that is not empty and so counts as true
 * in a plain condition; compare it with 'true' instead. A key that is not listed here is simply
 * absent for outlets where no other layer sets it.
 */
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
  CASHSHEET_VARIANCE_WARNING_AMOUNT: '10',
  ENABLE_EMPLOYEE_SYNCING: 'false',
  TIME_AND_ATTENDANCE_EMPLOYEE_MANAGEMENT: 'true',
  REQUEST_TRACKER_TYPES: 'ISSUE,REQUEST,COMPLAINT',
  NEW_FIRST_NAME: 'true',
  NEW_SURNAME: 'true',
  NEW_START_DATE: 'true',
};

/**
 * By the id of the head office, which an outlet names as its `corporateId`. In the support text
 * the backslash keeps the placeholder for the help desk as it is written; without it, TypeScript
 * would look for a variable of that name. One reason for leaving has a space after its comma, so
 * whoever splits the list has to trim the parts.
 */
const corporateSettings: Settings = {
  [HARBOUR.headOffice]: {
    DEFAULT_ADVANCE_ADD_WIZARD_IN_WEB_UI: 'true',
    NEW_DOB: 'true',
    NEW_EMAIL: 'true',
    NEW_MOBILE: 'true',
    NEW_ADDRESS_1: 'true',
    NEW_NATIONALITY: 'true',
    NEW_ACC_NUMBER: 'true',
    NEW_PAY_TYPE: 'true',
    NEW_DEPARTMENT: 'true',
    NEW_ROSTER_SECTION: 'true',
    NEW_POSITION: 'true',
    SUPPORT_HTML_ELEMENT: `
      <h2>Something does not work?</h2>
      <p>Ask the duty manager first. Outside office hours call <b>020 7946 0018</b>.</p>
      <p>For everything else, write to <a href="mailto:support@harbour.test">support@harbour.test</a>
      or look into our <a href="\${FRESHDESK_URL}">help desk</a>.</p>`,
  },
  [PRAIRIE.headOffice]: {
    APP_SHOW_REMEMBER_ME: 'false',
    RESTRICT_ABSENCE_REQUESTS: 'CURRENT_WEEK',
    TEMPERATURE_MEASUREMENT_UNIT: 'FAHRENHEIT',
    OSD_SHOW_CHEQUE_SLIDE: 'true',
    OSD_CREATE_POS_READ: 'true',
    OSD_SHOW_INCLUDED_TIPS: 'true',
    OSD_SHOW_SERVICE_CHARGE: 'true',
    DEFAULT_ADVANCE_ADD_WIZARD_IN_WEB_UI: 'false',
    NEW_STAFF_NUMBER: 'true',
    LEAVER_REASON_FOR_LEAVING_LIST: 'Another job,Moving away,Back to school, Dismissed',
  },
};

/**
 * By the id of the outlet itself, and only where it differs from the layers below. The warehouse,
 * for example, gets FAHRENHEIT although the default is CELSIUS and its corporate says nothing
 * about it. An outlet that is not listed takes everything from the other two.
 */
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
    OUTLET_RECIPE_VARIANT: CAFE_VARIANT,
    OSD_SHOW_ACCOUNTS_SLIDE: 'false',
    OSD_SHOW_DEPOSITS_SLIDES: 'false',
    OSD_SHOW_VOUCHERS_SOLD: 'true',
    OSD_SHOW_VOUCHERS_USED: 'true',
    CASHOUT_CHECK_UNMATCHED_EPOS: 'false',
    TIME_AND_ATTENDANCE_EMPLOYEE_MANAGEMENT: 'false',
    PURCHASE_ORDER_REQUIRE_YOUR_REF: 'true',
    TRANSACTION_FORCE_UPLOAD_IMAGE: '16,15',
    DELIVERY_ALLOW_ENTER_TEMPERATURE_CHECKS: 'true',
    PURCHASING_ENFORCE_PARTNER_NET_GROSS_MATCH: 'true',
  },
  [PRAIRIE.downtown]: {
    OUTLET_RECIPE_VARIANT: '0',
    STOCK_LABEL_TREE_ID: '8803',
    LABEL_BUTTON_SHOW_BATCH_SIZE: 'true',
  },
  // Its staff are kept in a payroll system.
  [PRAIRIE.lakeview]: { ENABLE_EMPLOYEE_SYNCING: 'true' },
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
    LOCK_SCREEN_BG: '/lock-screen.png',
  },
};

/** Keys that are read together. */
export const settingGroups: Record<string, readonly string[]> = {
  OSD_SETTINGS: [
    'OSD_SHOW_CHEQUE_SLIDE',
    'OSD_SHOW_ACCOUNTS_SLIDE',
    'OSD_SHOW_DEPOSITS_SLIDES',
    'OSD_CREATE_POS_READ',
    'OSD_SHOW_COVERS',
    'OSD_SHOW_INCLUDED_TIPS',
    'OSD_SHOW_SERVICE_CHARGE',
    'OSD_SHOW_VOUCHERS_SOLD',
    'OSD_SHOW_VOUCHERS_USED',
    'OSD_SHOW_VARIANCE',
  ],
  STAFF_MANAGEMENT: ['LEAVER_REASON_FOR_LEAVING_LIST'],
  // What has to be entered about somebody new.
  NEW_EMPLOYEE_WIZARD_REQUIRED_F: [
    'NEW_TITLE',
    'NEW_FIRST_NAME',
    'NEW_SURNAME',
    'NEW_KNOWN_AS',
    'NEW_DOB',
    'NEW_SEX',
    'NEW_EMAIL',
    'NEW_PHONE',
    'NEW_MOBILE',
    'NEW_ADDRESS_1',
    'NEW_ADDRESS_2',
    'NEW_ADDRESS_3',
    'NEW_ADDRESS_5',
    'NEW_NATIONALITY',
    'NEW_ACC_NAME',
    'NEW_ACC_NUMBER',
    'NEW_ACC_SORT',
    'NEW_ACC_BANK_BIC',
    'NEW_ACC_BANK_IBAN',
    'NEW_ACC_BANK_NAME',
    'NEW_ACC_BANK_ADDRESS_1',
    'NEW_ACC_BANK_ADDRESS_2',
    'NEW_ACC_BANK_ADDRESS_3',
    'NEW_ACC_BANK_PHONE',
    'NEW_STAFF_NUMBER',
    'NEW_PAY_TYPE',
    'NEW_EMP_TYPE',
    'NEW_DEPARTMENT',
    'NEW_ROSTER_SECTION',
    'NEW_POSITION',
    'NEW_PAY_METHOD',
    'NEW_PAY_FREQUENCY',
    'NEW_START_DATE',
  ],
};

/**
 * Each outlet gets an object of its own, so a change to the settings of one leaves the others and
 * the layers alone. Without outlets the result is an empty object.
 */
export function sampleSettings(outlets: OutletRecord[]): Settings {
  // The order of the spreads is the order of precedence; the other way round, the defaults would
  // wipe out everything set on purpose. For an outlet of Prairie, `OSD_SHOW_CHEQUE_SLIDE` starts
  // as 'false', becomes 'true' through the corporate, and stays so if the outlet does not set it.
  // A corporate or outlet without an entry gives undefined, and spreading that adds nothing.
  return Object.fromEntries(
    outlets.map(({ id, corporateId }) => [
      id,
      { ...defaultSettings, ...corporateSettings[corporateId], ...outletSettings[id] },
    ]),
  );
}
