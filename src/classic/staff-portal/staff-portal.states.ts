/*
 * Declares the states below /staffportal for the router, with screens that are imported only when
 * their loader is called. `inArea` turns a table of addresses and loaders into states that fill
 * one area of the frame. The states written out in full differ from that pattern: they have no
 * area, fill two at once, or are marked as root. Children are tied to their parent by the prefix
 * of their name, so renaming a parent means renaming them too.
 */
import {
  absentPage,
  type ScreenLoader,
  type ScreenState,
} from '../../app/core/navigation/screen-state';

/**
 * Shared by the state with its own address and the one that fills two areas, so both show the same
 * component.
 */
const messageList = () => import('./messages/message-list.ctrl').then((m) => m.MessageListCtrl);
const viewMessage = () => import('./messages/view-message.ctrl').then((m) => m.ViewMessageCtrl);

/** The frame of people without a role, with the areas that its screens fill. */
export const staffPortalStates: ScreenState[] = [
  {
    name: 'staffportal',
    url: '/staffportal',
    abstract: true,
    keep: false,
    screen: () => import('./staff-portal').then((m) => m.StaffPortal),
  },
  ...inArea('staff-profile', {
    profile: absentPage,
    banking: absentPage,
    emergency: absentPage,
    courses: () => import('./staff.ctrl').then((m) => m.StaffCtrl),
    training: () => import('./training').then((m) => m.Training),
    'requests/:id': absentPage,
  }),
  ...inArea('staff-schedule', {
    calendar: () => import('./schedule/schedule.ctrl').then((m) => m.ScheduleCtrl),
    vacation: absentPage,
    // The key is also the address, and has to match the link of the second staff tab,
    // "#/staffportal/schedule".
    schedule: () => import('./schedule/schedule-links').then((m) => m.ScheduleLinks),
    weekView: () => import('./schedule/week-view.ctrl').then((m) => m.WeekViewCtrl),
    'schedule-day': () => import('./schedule/schedule-day').then((m) => m.ScheduleDay),
    'schedule-swap': () => import('../roster/swap-shift.ctrl').then((m) => m.SwapShiftCtrl),
    'schedule-release': () => import('./schedule/schedule-release').then((m) => m.ScheduleRelease),
  }),
  ...inArea('staff-dashboard', {
    dashboard: () => import('./dashboard.ctrl').then((m) => m.DashboardCtrl),
  }),
  // The frame has no area for these two: their addresses show the tab bar alone.
  { name: 'staffportal.messages', url: '/messages', keep: false, screen: messageList },
  {
    name: 'staffportal.viewMessage',
    url: '/messages/:messageId',
    keep: false,
    screen: viewMessage,
  },
  ...inArea('staff-message', {
    // Parent of the state below, whose full address is /staffportal/masterDetail/messages.
    masterDetail: () => import('./messages/master-detail').then((m) => m.MasterDetail),
  }),
  {
    name: 'staffportal.masterDetail.messages',
    url: '/messages',
    keep: false,
    areas: { 'message-list': messageList, 'view-message': viewMessage },
  },
  {
    name: 'staffportal.home',
    url: '/staffhome',
    area: 'staff-home',
    root: true,
    keep: false,
    screen: () => import('./launch-pad.ctrl').then((m) => m.LaunchPadCtrl),
  },
];

/** Each opened anew, so that none shows what was true before. */
function inArea(area: string, screens: Record<string, ScreenLoader>): ScreenState[] {
  // The name stops at the first slash while the address keeps its parameter: "requests/:id" gives
  // "staffportal.requests" and "/requests/:id".
  return Object.entries(screens).map(([address, screen]) => ({
    name: `staffportal.${address.split('/')[0]}`,
    url: `/${address}`,
    area,
    keep: false,
    screen,
  }));
}
