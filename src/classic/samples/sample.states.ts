/*
 * Lists the states of the sample screens with their addresses. The components shown here are
 * imported inside functions, so their code is loaded when a screen is first asked for.
 */
import { absentPage, type ScreenState } from '../../app/core/navigation/screen-state';

/**
 * Shared by /ossel and /checks, so a card, which links to the checks tab, leads to this same
 * component.
 */
const outletSummary: ScreenState['screen'] = () =>
  import('./outlet-summary.ctrl').then((m) => m.OsselCtrl);

/** Screens that show what others could look like. */
export const sampleStates: ScreenState[] = [
  {
    name: 'new-user',
    url: '/new-user',
    keep: false,
    screen: () => import('./add-user.ctrl').then((m) => m.AddUserCtrl),
  },
  { name: 'tab.ossel', url: '/ossel', root: true, screen: outletSummary },
  { name: 'tab.checks', url: '/checks', root: true, screen: outletSummary },
  { name: 'tab.employees-index', url: '/employees', screen: absentPage },
  { name: 'tab.employees-detail', url: '/employee/:employeeId', screen: absentPage },
  {
    name: 'tab.employees-reports',
    url: '/employee/:employeeId/reports',
    screen: () => import('./employee-reports.ctrl').then((m) => m.EmployeeReportsCtrl),
  },
];
