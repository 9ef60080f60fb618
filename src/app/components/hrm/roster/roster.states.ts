/*
 * Declares the roster's screens for the router, each with its address, its title and a lazily
 * imported component. The address of the roster belongs to two states: the first has no screen and
 * only redirects to whatever RosterEntry names, the second shows the roster. Going to the second
 * by its name skips that decision.
 */
import { absentPage, type ScreenState } from '../../../core/navigation/screen-state';
import { onlyWithOutlet } from '../only-with-outlet';

export const rosterStates: ScreenState[] = [
  // Shares the address of the roster, which therefore always leads here first.
  {
    name: 'tab.redirectToOutletSchedule',
    url: '/outletSchedule/:companyId',
    // RosterEntry is imported only when the redirect runs, which keeps it out of the initial
    // bundle. The class is therefore known here only as a value, and its instance type has to be
    // derived from it. The returned text is the name of the state to go to.
    redirectTo: async (transition) => {
      const { RosterEntry } = await import('./roster-entry');
      const entry = transition.injector().get<InstanceType<typeof RosterEntry>>(RosterEntry);
      return entry.screenAfter(transition.from().name);
    },
  },
  {
    name: 'tab.outletSchedule',
    url: '/outletSchedule/:companyId',
    title: 'Roster',
    keep: false,
    params: { selectedDate: null },
    redirectTo: onlyWithOutlet,
    // The import starts when the screen is first needed, and later visits reuse the loaded module.
    screen: () => import('./day/outlet-schedule.ctrl').then((m) => m.OutletScheduleCtrl),
  },
  {
    name: 'tab.selectSchedulingOutlet',
    url: '/selectSchedulingOutlet/:companyId',
    title: 'Scheduling',
    root: true,
    keep: false,
    screen: () => import('./scheduling-outlets.ctrl').then((m) => m.SchedulingOutletsCtrl),
  },
  {
    name: 'tab.addNewShift',
    url: '/addNewShift/:companyId',
    title: 'Add Shift',
    keep: false,
    redirectTo: onlyWithOutlet,
    screen: () => import('./shifts/add-shift.ctrl').then((m) => m.AddShiftCtrl),
  },
  {
    name: 'tab.unpublishedShifts',
    url: '/unpublishedShifts/:companyId',
    title: 'Unpublished Shifts',
    keep: false,
    redirectTo: onlyWithOutlet,
    screen: () =>
      import('./publishing/unpublished-shifts.ctrl').then((m) => m.UnpublishedShiftsCtrl),
  },
  { name: 'tab.multipleOpenRequests', url: '/multipleOpenRequests/:companyId', screen: absentPage },
];
