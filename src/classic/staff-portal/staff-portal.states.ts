import { absentPage, type ScreenState } from '../../app/core/navigation/screen-state';

/** The frame of people without a role, with the areas that its screens fill. */
export const staffPortalStates: ScreenState[] = [
  {
    name: 'staffportal',
    url: '/staffportal',
    abstract: true,
    screen: () => import('./staff-portal').then((m) => m.StaffPortal),
  },
  ...['profile', 'banking', 'emergency', 'courses', 'training'].map(portalScreen('staff-profile')),
  { ...portalScreen('staff-profile')('requests'), url: '/requests/:id' },
  ...[
    'calendar',
    'vacation',
    'schedule',
    'weekView',
    'schedule-day',
    'schedule-swap',
    'schedule-release',
  ].map(portalScreen('staff-schedule')),
  portalScreen('staff-dashboard')('dashboard'),
  { name: 'staffportal.messages', url: '/messages' },
  { name: 'staffportal.viewMessage', url: '/messages/:messageId' },
  { name: 'staffportal.masterDetail', url: '/masterDetail' },
  { name: 'staffportal.masterDetail.messages', url: '/messages' },
  // The launch pad fills an area that the portal's frame lacks: only the tab bar shows.
  { name: 'staffportal.home', url: '/staffhome' },
];

function portalScreen(area: string): (page: string) => ScreenState {
  return (page) => ({ name: `staffportal.${page}`, url: `/${page}`, area, screen: absentPage });
}
