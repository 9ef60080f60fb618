/*
 * Lists the router states of the earlier roster calendar, each with its address, its title and a
 * function that imports its component. Because the imports are dynamic, a screen's code is loaded
 * when that function is called and not with this list.
 */
import type { ScreenState } from '../../app/core/navigation/screen-state';

/** The earlier calendar of an outlet's roster, and the screens that it leads to. */
export const earlierRosterStates: ScreenState[] = [
  {
    name: 'tab.calendar',
    url: '/calendar',
    title: 'Schedule',
    screen: () => import('./calendar.ctrl').then((m) => m.CalendarCtrl),
  },
  {
    name: 'tab.viewShift',
    url: '/viewShift/:id',
    title: 'View Shift',
    keep: false,
    // The screen looks its shift up in a schedule that the calendar has loaded, so the address
    // alone does not bring the shift back.
    screen: () => import('./view-shift.ctrl').then((m) => m.ViewShiftCtrl),
  },
  {
    name: 'tab.viewOpenShift',
    url: '/viewOpenShift/:id',
    title: 'View Open Shift',
    keep: false,
    // Open shifts need an address of their own, since their ids can equal those of assigned
    // shifts.
    screen: () => import('./view-open-shift.ctrl').then((m) => m.ViewOpenShiftCtrl),
  },
  {
    name: 'tab.chooseRoster',
    url: '/chooseRoster',
    title: 'Choose Roster Creation',
    screen: () => import('./choose-roster.ctrl').then((m) => m.ChooseRosterCtrl),
  },
  {
    name: 'tab.createRosterTemplate',
    url: '/createRosterTemplate',
    title: 'Create Roster from Template',
    keep: false,
    screen: () => import('./create-roster-template.ctrl').then((m) => m.CreateRosterTemplateCtrl),
  },
  {
    name: 'tab.swapShift',
    url: '/swapShift',
    title: 'Swap Shifts',
    screen: () => import('./swap-shift.ctrl').then((m) => m.SwapShiftCtrl),
  },
];
