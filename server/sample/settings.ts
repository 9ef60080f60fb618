import { HARBOUR, PRAIRIE, type OutletRecord } from './corporates';

/** Outlet id, then setting key; values are text, as the service keeps them. */
export type Settings = Record<string, Record<string, string>>;

export const defaultSettings: Record<string, string> = {
  APP_SHOW_REMEMBER_ME: 'true',
  DAY_CUT_OFF_TIME: '04:00',
  LOAD_LOCK_SCREEN_BY_DEFAULT: 'false',
  MANAGER_AWS_REMOTE_LOGGING_LEVEL: '4',
  RAVOZ_LOGROCKET_SESSION: '0',
  TEMPERATURE_MEASUREMENT_UNIT: 'CELSIUS',
  USE_CHECKLISTS_V3: 'false',
  OSD_SHOW_CHEQUE_SLIDE: 'false',
  OSD_SHOW_COVERS: 'true',
  OSD_SHOW_VARIANCE: 'true',
};

const corporateSettings: Settings = {
  [PRAIRIE.headOffice]: {
    APP_SHOW_REMEMBER_ME: 'false',
    TEMPERATURE_MEASUREMENT_UNIT: 'FAHRENHEIT',
    OSD_SHOW_CHEQUE_SLIDE: 'true',
  },
};

const outletSettings: Settings = {
  [HARBOUR.quayside]: {
    JUMP_COUNT_MULTIPLE_COUNTS_PER_DAY: 'true',
    SHOW_PURCHASE_TRANSACTION_LINE_COST: 'true',
  },
  // The one outlet that wants everything with its deliveries.
  [HARBOUR.lighthouse]: {
    PURCHASE_ORDER_REQUIRE_YOUR_REF: 'true',
    TRANSACTION_FORCE_UPLOAD_IMAGE: '16,15',
    DELIVERY_ALLOW_ENTER_TEMPERATURE_CHECKS: 'true',
    PURCHASING_ENFORCE_PARTNER_NET_GROSS_MATCH: 'true',
  },
  // Beside a restaurant and a café in °C.
  [HARBOUR.warehouse]: { TEMPERATURE_MEASUREMENT_UNIT: 'FAHRENHEIT' },
  // The bakery's tablet hangs on the wall for everybody to clock in.
  [HARBOUR.bakery]: {
    LOAD_LOCK_SCREEN_BY_DEFAULT: 'true',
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
