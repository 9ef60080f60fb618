/**
 * Holds three fixed menus and hands them out through the functions of one object. The lists are
 * built once, when the module loads, so callers share the same arrays, and readonly protects these
 * at compile time only. The financial entries get their parent_name in a second step, after they
 * are built.
 */
interface MenuEntry {
  id: number;
  /** The icon's style classes. */
  icon: string;
  name: string;
  url: string;
  parent_name?: string;
}

/**
 * Ids repeat in this list (three entries have 3), so a template that loops over it should track
 * the name, which is different for each.
 */
const financial: readonly MenuEntry[] = [
  entry(0, 'fa fa-home fa-lg', 'Home', 'financial'),
  entry(1, 'fa fa-usd fa-lg', 'Accounts Payable', 'invoices/ACCOUNTS_PAYABLE/OVERDUE'),
  entry(
    2,
    'fa fa-credit-card fa-lg',
    'Accounts Receivable',
    'invoices/ACCOUNTS_RECEIVABLE/OVERDUE',
  ),
  entry(3, 'fa fa-bar-chart fa-lg', 'Live Sales', 'live-sales'),
  entry(3, 'fa fa-bar-chart fa-lg', 'Customer Statements', 'customer-statements'),
  entry(3, 'fa fa-bar-chart fa-lg', 'Supplier Statements', 'supplier-statements'),
].map((one) => ({ ...one, parent_name: 'Financial' }));

const humanResources: readonly MenuEntry[] = [entry(0, 'fa fa-home fa-lg', 'Home', 'home')];

const inventory: readonly MenuEntry[] = [
  entry(0, 'fa fa-home', 'Home', '/cash-sheets.xml'),
  entry(1, 'the-icon', 'Counts', '/cash-sheets.xml'),
  entry(2, 'the-icon', 'Live Inventory', '/cash-sheets.xml'),
  entry(3, 'the-icon', 'Suppliers', '/cash-sheets.xml'),
];

/** The fixed menus of the earlier areas. */
export const Menu = {
  allfinancial: () => financial,
  allhumanresources: () => humanResources,
  allinventory: () => inventory,
};

/**
 * Being a function declaration it is hoisted, so the lists above can call it while the module
 * still loads.
 */
function entry(id: number, icon: string, name: string, url: string): MenuEntry {
  return { id, icon, name, url };
}
