import type { RoleAlert } from '../../src/common/permissions/corporate-records';
import { actions, serviceViews, type ServiceView } from './permission-objects';

export interface Role {
  id: string;
  name: string;
  /** The smaller, the more the role may do. Nobody takes away or grants what stands above them. */
  rank: number;
  /** May act for the staff of the outlets and sign off their work. */
  manages: boolean;
  /** May do whatever is not denied. */
  mayDoAll: boolean;
  /** What is allowed or denied by name. */
  actions: ActionPermission[];
  /** Codes of the menu actions and home tiles that the role sees. */
  menu: 'all' | readonly string[];
  /** Screens of the service itself. */
  views: ServiceView[];
  uiPermissions: UiPermission[];
  alerts: RoleAlert[];
}

/** Concerns a single action or a whole group. */
export interface ActionPermission {
  id: string;
  actionId?: string;
  actionGroupId?: string;
  allowed: boolean;
}

export interface UiPermission {
  id: string;
  /** Of a type of object. */
  typeCode: string;
  objectId: string;
  isAllowed: boolean;
}

export function makeRole(
  role: Pick<Role, 'id' | 'name' | 'rank'> & Partial<Role>,
  /** By the names of actions. */
  names: { allowed?: readonly string[]; denied?: readonly string[] } = {},
): Role {
  const permissions = (list: readonly string[] = [], allowed: boolean) =>
    actions
      .filter(({ name }) => list.includes(name))
      .map(({ id }) => ({ id: `${role.id}${id}`, actionId: id, allowed }));
  return {
    manages: false,
    mayDoAll: false,
    menu: [],
    views: [],
    uiPermissions: [],
    alerts: [],
    ...role,
    actions: [
      ...(role.actions ?? []),
      ...permissions(names.allowed, true),
      ...permissions(names.denied, false),
    ],
  };
}

const everything = { manages: true, mayDoAll: true, menu: 'all' } as const;

export const generalManager = makeRole({
  id: '1',
  name: 'General Manager',
  rank: 1,
  ...everything,
});

/** Runs an outlet with a shared tablet: with the right to bypass the roster, nobody who clocks in there would keep to it. */
export const outletManager = makeRole(
  { id: '3', name: 'Outlet Manager', rank: 2, ...everything },
  { denied: ['BYPASS_MANAGE_OVERRIDE'] },
);

/** Clocks in whenever they like. */
export const flexibleHours = makeRole(
  { id: '4', name: 'Flexible Hours', rank: 4 },
  { allowed: ['BYPASS_MANAGE_OVERRIDE'] },
);

/** Has permissions of every kind. */
export const supervisor = makeRole(
  {
    id: '2',
    name: 'Shift Supervisor',
    rank: 3,
    manages: true,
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
    views: [serviceViews[3]],
    actions: [{ id: '284', actionGroupId: '84', allowed: false }],
    uiPermissions: [
      { id: '291', typeCode: '1', objectId: '92', isAllowed: true },
      { id: '292', typeCode: '5', objectId: '9111', isAllowed: false },
    ],
    alerts: [
      makeAlert('261', { velmicMessageTypeCategoryId: '621' }),
      makeAlert('262', { velmicMessageTypeId: '6502' }),
    ],
  },
  { allowed: ['CAN_EDIT_TRANSACTIONS', 'VIEW_PB_DAY_BOOK', 'Location Management'] },
);

function makeAlert(id: string, about: Partial<RoleAlert>): RoleAlert {
  return {
    id,
    velmicMessageTypeId: null,
    velmicMessageTypeCategoryId: null,
    sendEmail: true,
    sendSMS: false,
    createTask: false,
    urgent: false,
    important: false,
    ...about,
  };
}

/** Stays with whoever has it. */
export const defaultRole = makeRole({ id: '5', name: 'Default', rank: 5 });

/** A corporate begins with these, and changes them as it likes. */
export function sampleRoles(): Role[] {
  return structuredClone([generalManager, outletManager, supervisor, flexibleHours, defaultRole]);
}

/** What everybody sees, also without a role. */
export const staffMenu: readonly string[] = ['my-roster'];
