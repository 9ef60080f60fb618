export interface Role {
  id: string;
  name: string;
  /** The smaller, the more the role may do. Nobody takes away or grants what stands above them. */
  rank: number;
  /** May act for the staff of the outlets and sign off their work. */
  manages: boolean;
  /** Action codes that the role may perform. */
  rights: 'all' | readonly string[];
  /** What "all" leaves out. */
  without?: readonly string[];
  /** Codes of the menu actions and home tiles that the role sees. */
  menu: 'all' | readonly string[];
}

export const generalManager: Role = {
  id: '1',
  name: 'General Manager',
  rank: 1,
  manages: true,
  rights: 'all',
  menu: 'all',
};

/** Runs an outlet with a shared tablet: with the right to bypass the roster, nobody who clocks in there would keep to it. */
export const outletManager: Role = {
  id: '3',
  name: 'Outlet Manager',
  rank: 2,
  manages: true,
  rights: 'all',
  without: ['BYPASS_MANAGE_OVERRIDE'],
  menu: 'all',
};

/** Clocks in whenever they like. */
export const flexibleHours: Role = {
  id: '4',
  name: 'Flexible Hours',
  rank: 4,
  manages: false,
  rights: ['BYPASS_MANAGE_OVERRIDE'],
  menu: [],
};

export const supervisor: Role = {
  id: '2',
  name: 'Shift Supervisor',
  rank: 3,
  manages: true,
  rights: ['CAN_EDIT_TRANSACTIONS', 'VIEW_PB_DAY_BOOK'],
  menu: [
    'stock-home',
    'stock-counts',
    'orders',
    'supplier-documents',
    'deliveries',
    'waste',
    'haccp-home',
    'food-checks',
    'equipment-checks',
    'roster',
    'my-roster',
    'staff',
    'checklists',
    'manager-diary',
    'label-printing',
  ],
};

/** Stays with whoever has it. */
export const defaultRole: Role = {
  id: '5',
  name: 'Default',
  rank: 5,
  manages: false,
  rights: [],
  menu: [],
};

export const allRoles: readonly Role[] = [
  generalManager,
  outletManager,
  supervisor,
  flexibleHours,
  defaultRole,
];

/** What everybody sees, also without a role. */
export const staffMenu: readonly string[] = ['my-roster'];
