/*
 * Declares the states of the staff dashboard and its two lists, whose code is loaded only when a
 * screen is asked for.
 */
import type { ScreenState } from '../../../core/navigation/screen-state';

/**
 * One screen serves both lists and tells them apart by state name, so renaming a state means
 * renaming its key in COLUMNS as well.
 */
const dueList: ScreenState['screen'] = () => import('./due-list.ctrl').then((m) => m.DueListCtrl);

export const hrmDashboardStates: ScreenState[] = [
  {
    name: 'tab.hrm-dashboard',
    url: '/hrm-dashboard',
    title: 'HRM',
    root: true,
    screen: () => import('./hrm-dashboard.ctrl').then((m) => m.HrmDashboardCtrl),
  },
  { name: 'tab.appraisals', url: '/appraisals', title: 'Appraisals', screen: dueList },
  { name: 'tab.permits', url: '/permits', title: 'Permits', screen: dueList },
];
