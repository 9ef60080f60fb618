/*
 * Defines the app's menu groups and home tiles once and cuts them down to what a person may see.
 * Short rows are turned into actions, numbered by their place in the list, as the module loads;
 * `navigationOf` then filters those shared lists by the codes in the person's roles. A shared
 * tablet takes another path: `tabletTiles` makes one tile for each of the staff it is given,
 * without looking at roles.
 */
import { HARBOUR } from './corporates';
import type { Person } from './people';
import { staffMenu } from './roles';

export interface MenuAction {
  id: number;
  /**
   * What roles and the staff menu grant by; an entry whose code neither of them lists is hidden,
   * unless a role has the menu 'all'.
   */
  code: string;
  name: string;
  /** The screen that it opens, possibly with parameters. */
  appLink: string;
  appIcon: string;
  /**
   * Place among its siblings, from 1. Filtering doesn't renumber, so a person's menu can have
   * gaps.
   */
  sortOrder: number;
  children?: MenuAction[];
}

export interface MenuGroup {
  code: 'STOCK' | 'HACCP' | 'HRM' | 'FINANCIAL' | 'OPERATIONS';
  display: string;
  iconClass: string;
  sortOrder: number;
  actions: MenuAction[];
}

type ActionRow = [id: number, code: string, name: string, appLink: string, icon: string];

/**
 * The icon is given by its bare name: 'heart' becomes 'heart-outline.svg'.
 */
function action([id, code, name, appLink, icon]: ActionRow, sortOrder: number): MenuAction {
  return { id, code, name, appLink, appIcon: `${icon}-outline.svg`, sortOrder };
}

/**
 * Place in the arguments sets `sortOrder`, so moving a row moves its entry: the third row gets 3.
 */
function actions(...rows: ActionRow[]): MenuAction[] {
  return rows.map((row, index) => action(row, index + 1));
}

/**
 * Copies the parent, which keeps its own order, and numbers the children from 1 again.
 */
function withChildren(parent: MenuAction, ...rows: ActionRow[]): MenuAction {
  return { ...parent, children: actions(...rows) };
}

/**
 * Kept as a row because it stands in two lists and gets a `sortOrder` from each: 1 in the
 * Operations group and 4 among the home tiles.
 */
const CHECKLISTS: ActionRow = [516, 'checklists', 'Checklists', 'tab.checklist', 'checkbox'];

const WELLNESS: ActionRow = [305, 'wellness', 'Wellness Checks', 'tab.wellness-dashboard', 'heart'];

/** Only the first corporate still has them in its menu. */
const EARLIER_ACCOUNTS = 'accounts';

/** In the order of their codes: the menu sorts by `sortOrder`. */
const groups: MenuGroup[] = [
  {
    code: 'FINANCIAL',
    display: 'Finance',
    iconClass: 'cash-outline',
    sortOrder: 4,
    actions: actions(
      [401, 'live-sales', 'Live Sales', 'tab.live-sales', 'trending-up'],
      [402, 'daily-summary', 'Daily Summary', 'ods', 'today'],
      [403, 'cash-up', 'Cash Up', 'tab.osdCashManagment', 'calculator'],
      [404, 'cash-management', 'Cash Management', 'tab.cashMngmtAuth', 'wallet'],
      [405, 'cashier-sessions', 'Cashier Sessions', 'tab.cashierSessionManagement', 'card'],
      [406, 'safe', 'Safe Management', 'tab.safeMngmtAuth', 'lock-closed'],
      [407, 'team-checkout', 'Team Member Checkout', 'tab.cashierShifts', 'people'],
      [408, EARLIER_ACCOUNTS, 'Accounts', 'tab.account-outlets', 'file-tray-full'],
    ),
  },
  {
    code: 'HACCP',
    display: 'HACCP',
    iconClass: 'thermometer-outline',
    sortOrder: 2,
    actions: actions(
      [201, 'food-checks', 'Food Checks', 'tab.haccpFoodCheckList', 'restaurant'],
      [
        202,
        'equipment-checks',
        'Equipment Checks',
        "tab.haccpEquipCheckList({haccpAreaId: 'undefined'})",
        'snow',
      ],
      [203, 'body-checks', 'Body Temperature Checks', 'tab.haccpBodyCheckList', 'body'],
      [204, 'task-lists', 'Task Lists', 'tab.haccpTaskList', 'list'],
    ),
  },
  {
    code: 'HRM',
    display: 'Staff',
    iconClass: 'people-outline',
    sortOrder: 3,
    actions: actions(
      [301, 'roster', 'Roster', 'tab.redirectToOutletSchedule', 'calendar'],
      [302, 'my-roster', 'My Roster', 'tab.employeeSchedule', 'calendar-number'],
      [303, 'staff', 'Staff Records', 'tab.staffList', 'id-card'],
      [304, 'end-of-night', 'End of Night', 'tab.eon-add', 'moon'],
      WELLNESS,
    ),
  },
  {
    code: 'OPERATIONS',
    display: 'Operations',
    iconClass: 'briefcase-outline',
    sortOrder: 5,
    actions: actions(
      CHECKLISTS,
      [501, 'manager-diary', 'Manager Diary', 'tab.managerDiary', 'journal'],
      [502, 'incident-log', 'Incident Log', 'tab.incidentLog', 'warning'],
      [503, 'request-tracker', 'Request Tracker', 'tab.requestTracker', 'construct'],
      [504, 'production', 'Production Planning', 'tab.productionPlanningList', 'layers'],
      [505, 'label-printing', 'Label Printing', 'tab.productionPrintingCategories', 'pricetag'],
      [506, 'permissions', 'Permissions', 'tab.permission_management', 'key'],
    ),
  },
  {
    code: 'STOCK',
    display: 'Stock',
    iconClass: 'cube-outline',
    sortOrder: 1,
    actions: [
      withChildren(
        action([101, 'stock-counts', 'Stock Counts', 'tab.inventoryCount', 'clipboard'], 1),
        [102, 'live-stock', 'Live Stock', 'tab.liveInventory', 'pulse'],
        [103, 'latest-results', 'Latest Results', 'tab.latest', 'stats-chart'],
        [104, 'stock-report', 'Stock Report', 'tab.inventoryReport', 'bar-chart'],
      ),
      action([110, 'orders', 'Orders', 'tab.orders', 'cart'], 2),
      action([111, 'commissary', 'Commissary', 'tab.commissaryManagement', 'business'], 3),
      withChildren(
        action(
          [120, 'supplier-documents', 'Supplier Documents', 'tab.supplierMgmtActions', 'documents'],
          4,
        ),
        [121, 'deliveries', 'Deliveries', 'tab.delivery', 'cube'],
        [122, 'invoices', 'Invoices', 'tab.invoice', 'receipt'],
        [123, 'returns', 'Returns', 'tab.returns', 'return-up-back'],
        [124, 'credit-notes', 'Credit Notes', 'tab.creditNotes', 'document-text'],
        [125, 'transfers', 'Transfers', 'tab.transfer', 'swap-horizontal'],
      ),
      withChildren(action([130, 'waste', 'Waste', 'tab.wasteCount', 'trash'], 5), [
        131,
        'waste-adjustments',
        'Waste Adjustments',
        'tab.wasteAdjustments',
        'create',
      ]),
      action([140, 'recipes', 'Recipes', 'tab.recipes-search', 'book'], 6),
      action([150, 'margins', 'Product Margins', 'tab.productMarginAnalysis', 'pie-chart'], 7),
      action([160, 'product-setup', 'Set Up Products', 'tab.productSetup', 'pricetags'], 8),
      action([161, 'supplier-setup', 'Set Up Suppliers', 'tab.supplierSetup', 'storefront'], 9),
    ],
  },
];

/**
 * Orders and the daily summary repeat the ids and codes of their menu entries, so one grant shows
 * both. The codes that end in `-home` are in no menu group and have to be granted separately.
 */
const homeTiles: MenuAction[] = actions(
  [601, 'stock-home', 'Stock', 'tab.inventoryHome', 'cube'],
  [110, 'orders', 'Orders', 'tab.orders', 'cart'],
  [602, 'haccp-home', 'HACCP', 'tab.haccpHome', 'thermometer'],
  CHECKLISTS,
  [603, 'staff-home', 'Staff', 'tab.hrm-dashboard', 'people'],
  [604, 'finance-home', 'Finance', 'tab.financial', 'cash'],
  [402, 'daily-summary', 'Daily Summary', 'ods', 'today'],
);

/** On the home of a shared tablet, each of the staff goes to their PIN from a tile of their own. */
export function tabletTiles(staff: readonly Person[]): MenuAction[] {
  // Wellness comes after the staff: with three people it has `sortOrder` 4, and with none it is
  // the only tile.
  return actions(
    ...staff.map(({ id, employee }): ActionRow => {
      // The id has to be numeric text: '3102' becomes the number 3102 for the tile, but stays
      // quoted text in the link.
      return [
        Number(id),
        `clocking-${id}`,
        employee.displayName,
        `pinEntry({id: '${id}'})`,
        'person',
      ];
    }),
    WELLNESS,
  );
}

/** Hands the shared tablet back to the account that it is signed in with. */
export const backToTablet = actions([
  701,
  'lock-screen',
  'Lock Screen',
  'lockScreen',
  'lock-closed',
]);

/** The menu groups and home tiles that the person's roles show, after tiles of their own. */
export function navigationOf(person: Person): {
  actionGroups: MenuGroup[];
  quickLinks: MenuAction[];
} {
  // Goes by the company that employs the person; an outlet that they are lent to makes no
  // difference.
  const isInHarbour = Object.values(HARBOUR).includes(person.employee.companyId);
  // The condition on the accounts entry holds for everyone, so outside Harbour even a role with
  // the menu 'all' doesn't show it. Past that, the staff menu or any one role is enough.
  const sees = ({ code }: MenuAction) =>
    (code !== EARLIER_ACCOUNTS || isInHarbour) &&
    (staffMenu.includes(code) ||
      person.roles.some(({ menu }) => menu === 'all' || menu.includes(code)));
  // A hidden parent takes its children with it, even those whose codes are granted, while a parent
  // whose children are all hidden stays, with an empty list. Entries with children are copied,
  // because `groups` is shared by all calls and must not lose actions for the next person.
  const seen = (list: MenuAction[]): MenuAction[] =>
    list
      .filter(sees)
      .map((entry) => (entry.children ? { ...entry, children: seen(entry.children) } : entry));
  // Groups left without actions are dropped. The person's own tiles aren't filtered and come
  // first, whatever their `sortOrder`.
  return {
    actionGroups: groups
      .map((group) => ({ ...group, actions: seen(group.actions) }))
      .filter((group) => group.actions.length > 0),
    quickLinks: [...(person.tiles ?? []), ...homeTiles.filter(sees)],
  };
}
