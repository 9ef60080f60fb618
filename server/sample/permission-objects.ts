/** What the roles of every corporate can be given or denied. */
import type {
  AlertCategory,
  AlertMessageType,
} from '../../src/common/permissions/corporate-records';

/** A screen of the service itself. */
export interface ServiceView {
  id: string;
  loader: string;
  description: string;
  createTime: string;
  loadOrder: number;
  packageName: string;
}

/**
 * The list is built while the module loads, before the line that declares view is reached. That
 * works because function declarations are hoisted; a const arrow function in its place would throw
 * here. The same holds for action and category below.
 */
export const serviceViews: readonly ServiceView[] = [
  view('71', 'CashOfficeView', 'Cash office', 'finance'),
  view('72', 'MenuEngineeringView', 'Menu engineering', 'stock'),
  view('73', 'PayrollExportView', 'Payroll export', 'hrm'),
  view('74', 'RosterPlannerView', 'Roster planner', 'hrm'),
  view('75', 'StockLedgerView', 'Stock ledger', 'stock'),
];

function view(id: string, loader: string, description: string, area: string): ServiceView {
  // The order follows from the id: "73" gives 3. Ids have to stay above 70 for the order to start
  // from 1, and a new view with a higher id loads after the present ones.
  const loadOrder = Number(id) - 70;
  const packageName = `backoffice.${area}`;
  return { id, loader, description, createTime: '2025-03-03T09:00:00Z', loadOrder, packageName };
}

/**
 * These ids have two characters each, and action relies on that when it cuts the group out of an
 * action's id.
 */
export const actionGroups = [
  { id: '81', description: 'Stock and set-up' },
  { id: '82', description: 'Purchasing' },
  { id: '83', description: 'Staff and rosters' },
  { id: '84', description: 'Cash' },
];

export interface Action {
  id: string;
  /** By which it is asked for. */
  name: string;
  description: string;
  /**
   * The id of an entry in actionGroups. It is derived, not typed in, so it can't differ from the
   * start of the action's own id.
   */
  groupId: string;
}

export const actions: readonly Action[] = [
  action('8101', 'Location Management', 'Location Management'),
  action('8102', 'Product Management', 'Product Management'),
  action('8103', 'CAN_DELETE_NON_EMPTY_STOCK_LOCATIONS', 'Delete locations that hold products'),
  action('8201', 'CAN_EDIT_TRANSACTIONS', 'Edit orders and documents'),
  action('8202', 'CAN_SEND_REQUIRED_APPROVAL_ORDERS', 'Send orders that need approval'),
  action('8203', 'INVOICE_GRN', 'Invoice deliveries'),
  action('8301', 'BYPASS_MANAGE_OVERRIDE', 'Clock in outside the roster'),
  action('8302', 'CAN_USE_SECURITY_MANAGER', 'Give any role'),
  action('8303', 'ROSTER_LOCK_DAY', 'Lock days of the roster'),
  action('8304', 'ROSTER_UNLOCK_DAY', 'Unlock days of the roster'),
  action('8305', 'VIEW_PAY_RATES', 'See pay rates'),
  action('8401', 'SESSION_EXPECTED_BALANCE', 'See the expected balance'),
  action('8402', 'VIEW_PB_DAY_BOOK', 'See the day book'),
];

/** The first digits of its id are those of its group. */
function action(id: string, name: string, description: string): Action {
  // "8203" gives group "82", Purchasing. Nothing checks that the group exists, so an action
  // numbered from 85 on needs a new entry in actionGroups as well.
  return { id, name, description, groupId: id.slice(0, 2) };
}

/** Parts of the service's user interface; their codes are numbers in text. */
export const uiObjectTypes = [
  { code: '1', name: 'Object View' },
  { code: '2', name: 'List Viewer' },
  { code: '3', name: 'View Page' },
  { code: '4', name: 'List Page' },
  { code: '5', name: 'Display Element' },
];

/**
 * Three levels: a view, its pages and the elements of a page. Each id extends that of its parent
 * by a digit, as in 91, 911 and 9111, but by hand, since no code derives it. A page without
 * elements keeps an empty array, so that readers can loop over it without a test.
 */
export const objectViews = [
  {
    id: '91',
    description: 'Employee',
    pages: [
      {
        id: '911',
        name: 'Contract',
        elements: [
          { id: '9111', fieldName: 'payRate' },
          { id: '9112', fieldName: 'startDate' },
        ],
      },
      { id: '912', name: 'Documents', elements: [] },
    ],
  },
  {
    id: '92',
    description: 'Product',
    pages: [{ id: '921', name: 'Prices', elements: [{ id: '9211', fieldName: 'costPrice' }] }],
  },
];

/**
 * Only two levels here, and the text is called title, where objectViews has description and name.
 */
export const listViewers = [
  {
    id: '95',
    title: 'Suppliers',
    pages: [
      { id: '951', title: 'Contacts' },
      { id: '952', title: 'Price lists' },
    ],
  },
  { id: '96', title: 'Tills', pages: [{ id: '961', title: 'Models' }] },
];

/**
 * A flat list that forms a tree through the parent ids: 6111 lies under 611, which lies under 61.
 * Category 631 names a parent that is not in the list, so code that walks down from the top never
 * reaches it unless it treats such orphans separately.
 */
export const alertCategories: readonly AlertCategory[] = [
  category('61', 'Stock'),
  category('611', 'Deliveries', '61'),
  category('6111', 'Late deliveries', '611'),
  category('62', 'Staff'),
  category('621', 'Rosters', '62'),
  // Its parent was deleted.
  category('631', 'Earlier messages', '63'),
];

/**
 * Left out, the parent is "0", which no category has as its id and which marks the top level.
 */
function category(id: string, name: string, parentCategoryId = '0'): AlertCategory {
  return { id, name, parentCategoryId };
}

/**
 * Types hang on categories of any depth, not just on the lowest ones. The last belongs to the
 * orphan 631 and shares its fate in a tree.
 */
export const alertMessageTypes: readonly AlertMessageType[] = [
  { id: '6501', name: 'Count not finished', categoryId: '61' },
  { id: '6502', name: 'Delivery refused', categoryId: '611' },
  { id: '6503', name: 'Delivery a day late', categoryId: '6111' },
  { id: '6504', name: 'Contract ends', categoryId: '62' },
  { id: '6505', name: 'Roster not published', categoryId: '621' },
  { id: '6506', name: 'Paper form received', categoryId: '631' },
];
