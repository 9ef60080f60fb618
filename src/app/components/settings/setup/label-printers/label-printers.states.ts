/*
 * Declares three screens around the label printers of one company: the list, adding one and
 * editing one. Each url carries the company id, and the code of a screen is imported only when
 * that screen is opened. The edit screen needs a printer id and hands over to the add screen
 * without it.
 */
import type { ScreenState } from '../../../../core/navigation/screen-state';

export const labelPrinterStates: ScreenState[] = [
  {
    name: 'tab.labelPrintersSetup',
    url: '/setup/label-printers/:companyId',
    title: 'Settings - Setup - Label Printers',
    keep: false,
    screen: () => import('./label-printers.ctrl').then((m) => m.LabelPrintersController),
  },
  {
    name: 'tab.addPrinterSetup',
    url: '/setup/label-printers/:companyId/add',
    title: 'Settings - Setup - Add Label Printer',
    keep: false,
    screen: () => import('./add-printer.ctrl').then((m) => m.AddPrinterCtrl),
  },
  {
    name: 'tab.editPrinterSetup',
    url: '/setup/label-printers/:companyId/edit/:printerId',
    title: 'Settings - Setup - Edit Label Printer',
    keep: false,
    params: { printer: null },
    // An empty or absent printerId leads to the add screen of the same company; undefined lets the
    // transition go on.
    redirectTo: (transition) => {
      const { companyId, printerId } = transition.params();
      return printerId ? undefined : { state: 'tab.addPrinterSetup', params: { companyId } };
    },
    screen: () => import('./edit-printer.ctrl').then((m) => m.EditPrinterController),
  },
];
