/** Settings as administrators see them: in groups, with what they do. */
export interface AdministeredGroup {
  id: string;
  /**
   * Names the group as a whole; the texts in `settings` tell of one key each.
   */
  description: string;
  /** What a setting does, by its key. */
  settings: Readonly<Record<string, string>>;
}

/**
 * These are explanations, not values: the values are kept by outlet under the same keys, so the
 * spelling has to agree with `settings.ts`. Two keys have no default there, the one for adding
 * staff in steps and the list of reasons for leaving. An outlet whose corporate does not set them
 * has no value to show.
 */
export const administeredGroups: readonly AdministeredGroup[] = [
  {
    id: '91001',
    description: 'Working day',
    settings: {
      DAY_CUT_OFF_TIME: 'Time at which the next day begins',
      LOAD_LOCK_SCREEN_BY_DEFAULT: 'The device is a shared tablet (true or false)',
    },
  },
  {
    id: '91002',
    description: 'Food safety',
    settings: { TEMPERATURE_MEASUREMENT_UNIT: 'Temperatures in CELSIUS or FAHRENHEIT' },
  },
  {
    id: '91003',
    description: 'Staff',
    settings: {
      RESTRICT_ABSENCE_REQUESTS: 'Weeks of notice for an absence, or CURRENT_WEEK',
      DEFAULT_ADVANCE_ADD_WIZARD_IN_WEB_UI: 'New staff are added in steps (true or false)',
      LEAVER_REASON_FOR_LEAVING_LIST: 'Reasons for leaving, with commas between them',
      REQUEST_TRACKER_TYPES: 'Types of requests, with commas between them',
    },
  },
  {
    id: '91004',
    description: 'Cash up',
    settings: {
      OSD_SHOW_CHEQUE_SLIDE: 'Cheques are counted (true or false)',
      OSD_SHOW_COVERS: 'Covers show (true or false)',
      OSD_SHOW_VARIANCE: 'The variance shows (true or false)',
      CASHSHEET_VARIANCE_WARNING_AMOUNT: 'Variance from which on a warning shows',
    },
  },
];
