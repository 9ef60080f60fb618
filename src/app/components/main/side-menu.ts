import type {
  ActionGroup,
  NavigationAction,
  PersonNavigation,
} from '../../core/menu/navigation.service';

const SIGN_OFF: NavigationAction = {
  code: 'signoff',
  name: 'Manager Sign-Off',
  appLink: 'tab.haccpMngCheckSignOff',
};

/** The groups of the menu's main list. */
export function menuGroups(navigation: PersonNavigation | null): ActionGroup[] {
  return inSortOrder(navigation?.actionGroups ?? []);
}

/** The entries of one group's sub-list; food safety always offers its sign-off. */
export function groupActions(group: ActionGroup | null): NavigationAction[] {
  const actions = group?.actions ?? [];
  const signOffMissing =
    group?.code === 'HACCP' &&
    actions.length > 0 &&
    !actions.some((action) => action.code === SIGN_OFF.code);
  return inSortOrder(signOffMissing ? [...actions, SIGN_OFF] : actions);
}

/** Entries without a sort order stand last; equal ones keep the order in which they came. */
function inSortOrder<T extends { sortOrder?: number | null }>(entries: readonly T[]): T[] {
  const key = (entry: T) => entry.sortOrder ?? Infinity;
  return [...entries].sort((a, b) => (key(a) === key(b) ? 0 : key(a) - key(b)));
}
