import type { ScreenState } from '../../../app/core/navigation/screen-state';

/** The cash sheets that an outlet has stored. Only links of the service lead here. */
export const cashSheetStates: ScreenState[] = [
  {
    name: 'tab.cashSheets',
    url: '/cashSheets/:id',
    title: 'Cash Sheet List',
    keep: false,
    screen: () => import('./cash-sheets.ctrl').then((m) => m.CashSheetsCtrl),
  },
  {
    name: 'tab.cashSheetDetail',
    url: '/cashSheetDetail/:id',
    title: 'Cash Sheet',
    keep: false,
    screen: () => import('./cash-sheet-detail.ctrl').then((m) => m.CashSheetDetailCtrl),
  },
];
