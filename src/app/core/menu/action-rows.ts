import type { ActionRows, NavigationAction } from './navigation.service';

/** Up to three actions make one row as long as they are; more make full rows, the last with empty cells. */
export function rowsOfThree(actions: readonly NavigationAction[]): ActionRows {
  if (actions.length <= 3) return [[...actions]];
  return Array.from({ length: Math.ceil(actions.length / 3) }, (_, row) => [
    actions[row * 3],
    actions[row * 3 + 1],
    actions[row * 3 + 2],
  ]);
}

/** The actions, followed by the children of each. */
export function withChildren(actions: readonly NavigationAction[]): NavigationAction[] {
  return [...actions, ...actions.flatMap((action) => action.children ?? [])];
}

/** The service names the outlet daily summary "ods". */
export function withStateName(link: NavigationAction): NavigationAction {
  return link.appLink === 'ods' ? { ...link, appLink: 'tab.ods' } : link;
}
