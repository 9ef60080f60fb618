/*
 * Declares the router states of the wellness check: a dashboard that opens freely, and two screens
 * that need what an earlier step left in the shared data service. Their guard looks there before
 * each opens and diverts to the dashboard when nothing is held. Screens and service are imported
 * only when needed.
 */
import type { ScreenState } from '../../core/navigation/screen-state';
import type { WellnessDataService } from './wellness-data.service';

/** Without what the screen before it hands on, as after a reload, the dashboard opens in its place. */
const onlyWith =
  (what: 'getQuestions' | 'getResult'): ScreenState['redirectTo'] =>
  async (transition) => {
    const { WellnessDataService: service } = await import('./wellness-data.service');
    // The root injector gives the one instance that the screens fill.
    const data = transition.injector().get<WellnessDataService>(service);
    // Undefined lets the transition go on; a state name diverts it.
    return data[what]() ? undefined : 'tab.wellness-dashboard';
  };

export const wellnessStates: ScreenState[] = [
  {
    name: 'tab.wellness-dashboard',
    url: '/wellness-dashboard',
    title: 'Wellness Check',
    root: true,
    keep: false,
    screen: () => import('./wellness-dashboard.ctrl').then((m) => m.WellnessDashboardController),
  },
  {
    name: 'tab.user-wellness',
    url: '/user-wellness',
    title: 'Wellness Check',
    keep: false,
    redirectTo: onlyWith('getQuestions'),
    screen: () => import('./user-wellness.ctrl').then((m) => m.UserWellnessController),
  },
  {
    name: 'tab.user-wellness-result',
    url: '/user-wellness/result',
    title: 'Wellness Check',
    keep: false,
    redirectTo: onlyWith('getResult'),
    screen: () => import('./user-wellness-result.ctrl').then((m) => m.UserWellnessResultController),
  },
];
