import type { CompanySetting } from '../server/company-settings.service';
import type { NavigationAction, PersonNavigation } from './navigation.service';

const OLD_CHECKLIST_IDS = new Set(['513', '516', '70005']);

function isOldChecklist({ id, name }: NavigationAction): boolean {
  return OLD_CHECKLIST_IDS.has(id ?? '') || name?.toLowerCase() === 'checklists';
}

/** Whether the outlet's `USE_CHECKLISTS_V3` asks for the newer checklists. */
export function usesNewChecklists(setting: CompanySetting | null): boolean {
  return Boolean(setting?.value) && setting?.value !== 'false';
}

/** Takes the old checklists out of the operations menu and the home tiles. */
export function withoutOldChecklists(navigation: PersonNavigation): PersonNavigation {
  const keep = (actions: NavigationAction[] | undefined) =>
    actions?.filter((action) => !isOldChecklist(action));
  return {
    ...navigation,
    actionGroups: navigation.actionGroups?.map((group) =>
      group.code === 'OPERATIONS' ? { ...group, actions: keep(group.actions) } : group,
    ),
    quickLinks: keep(navigation.quickLinks),
  };
}
