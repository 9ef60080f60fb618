import type { ScreenState } from '../../core/navigation/screen-state';

/** For the screens that work on the scheduling outlet: without one, the roster entry has it chosen. */
export const onlyWithOutlet: ScreenState['redirectTo'] = async (transition) => {
  const { SchedulingOutlet } = await import('./scheduling-outlet');
  const outlet = transition.injector().get<InstanceType<typeof SchedulingOutlet>>(SchedulingOutlet);
  return outlet.isChosen() ? undefined : 'tab.redirectToOutletSchedule';
};
