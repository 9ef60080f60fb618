/*
 * Lists the router states of a person's own schedule, each importing its screen's code only when
 * its screen function is called.
 */
import type { ScreenState } from '../../../core/navigation/screen-state';

/**
 * Navigation goes by these names: MyRequestsCtrl opens 'tab.addAbsence', so a renamed state must
 * be renamed there too.
 */
export const ownScheduleStates: ScreenState[] = [
  {
    name: 'tab.employeeSchedule',
    url: '/employeeSchedule/:companyId',
    title: 'Employee Schedule',
    root: true,
    keep: false,
    screen: () => import('./employee-schedule.ctrl').then((m) => m.EmployeeRosterShiftsCtrl),
  },
  {
    name: 'tab.myRequests',
    url: '/myRequests/:companyId',
    title: 'Requests',
    keep: false,
    screen: () => import('./my-requests/my-requests.ctrl').then((m) => m.MyRequestsCtrl),
  },
  {
    name: 'tab.addAbsence',
    url: '/addAbsence',
    title: 'Create Absence Request',
    keep: false,
    screen: () => import('./absence-form/employee-absence.ctrl').then((m) => m.EmployeeAbsenceCtrl),
  },
];
