/*
 * Declares the address of the daily summary and completes it before the screen opens. The screen's
 * code is imported only when it is needed.
 */
import { Clock } from '../../core/clock';
import { isCalendarDay } from '../../core/format/local-day';
import type { ScreenState } from '../../core/navigation/screen-state';
import { OutletChoice } from '../../domain/outlets/outlet-choice';

export const odsStates: ScreenState[] = [
  {
    name: 'tab.ods',
    url: '/outlet-daily-summary?companyId&date',
    title: 'Outlet Daily Summary',
    root: true,
    keep: false,
    // Without an outlet or a day it opens the current outlet, and yesterday.
    redirectTo: (transition) => {
      const { companyId, date } = transition.params();
      const injector = transition.injector();
      const params = {
        companyId: companyId || (injector.get<OutletChoice>(OutletChoice).current() ?? ''),
        date: isCalendarDay(date) ? date : injector.get<Clock>(Clock).today(-1),
      };
      // Once both values stand as they are, undefined lets the screen open. A redirect without
      // this test would lead to the same state again and again.
      const isWhole = params.companyId === companyId && params.date === date;
      return isWhole ? undefined : { state: 'tab.ods', params };
    },
    screen: () => import('./ods.ctrl').then((m) => m.ODSController),
  },
];
