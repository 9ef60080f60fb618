/*
 * Declares the three screens for closing an outlet's cash: a landing where the day is picked, the
 * steps that follow it, and a separate single form. Each screen's code is loaded by a dynamic
 * import when it is asked for.
 */
import type { ScreenState } from '../../../core/navigation/screen-state';

export const cashUpStates: ScreenState[] = [
  {
    name: 'tab.osdCashManagment',
    url: '/cash-management/osd-cash-up',
    title: 'Cash Up',
    root: true,
    keep: false,
    screen: () =>
      import('./landing/osd-cash-up-landing.ctrl').then((m) => m.OsdCashUpLandingController),
  },
  {
    name: 'tab.osdCashManagmentSlides',
    url: '/cash-management/osd-cash-up/slides',
    title: 'Cash Up Steps',
    keep: false,
    // A reload or the browser's back button brings no cash-up, or one that is saved.
    redirectTo: async (transition) => {
      const { OsdManagerModel } = await import('./osd-manager-model');
      const cashUp = transition
        .injector()
        .get<InstanceType<typeof OsdManagerModel>>(OsdManagerModel);
      // Undefined lets the transition go on. The landing has to set the flag before it navigates
      // here, or it would be sent straight back to itself.
      return cashUp.isUnderWay ? undefined : 'tab.osdCashManagment';
    },
    screen: () =>
      import('./wizard/osd-cash-up-slides.ctrl').then((m) => m.OsdCashUpSlidesController),
  },
  {
    name: 'tab.outletCashup',
    url: '/cashManagement/outletCashup',
    title: 'End Of Night Cash Close',
    keep: false,
    screen: () => import('./one-form/outlet-cashup.ctrl').then((m) => m.OutletCashupCtrl),
  },
];
