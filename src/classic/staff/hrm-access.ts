import type { PersonNavigation } from '../../app/core/menu/navigation.service';

/** The screen that the staff area opens with: who may do nothing there sees their own. No screen asks for it. */
export function staffAreaOf(navigation: PersonNavigation | null): string {
  const holdsGroup = navigation?.actionGroups?.some(({ code }) => code === 'HRM');
  return holdsGroup ? 'tab.hrm-dashboard' : 'staffportal.home';
}
