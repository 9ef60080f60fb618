/*
 * Shows the label printers of an outlet and leads to adding, editing and deleting them. The list
 * comes from the server, while the default and auto-connect marks come from the registry on this
 * device; loadPrinters brings both up to date together. A deletion runs through the server first,
 * then the marks, then the list, and ends with a fresh load. Failures are told in a popup, with
 * the server's own reason if it gives one.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import {
  addOutline,
  arrowBackOutline,
  informationCircleOutline,
  printOutline,
} from 'ionicons/icons';
import type { LabelPrinter } from '../../../../../common/printing/label-printer';
import { PrintingService } from '../../../../../common/printing/printing.service';
import { LoadedList } from '../../../../core/async/loaded-list';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { FrameEnd, FrameStart, FrameTitle } from '../../../../core/frame/title-bar';
import { refusalText } from '../../../../core/server/refusal';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { ActionsButton } from '../../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../../core/widgets/row-actions/row-action';
import { PrinterService } from '../../../../domain/printing/printer.service';
import { ZunWifiService } from '../../../../domain/printing/zun-wifi.service';
import { OutletPrinters } from './outlet-printers';

// Registered by name, so that ion-icon can draw them in the template.
addIcons({
  addOutline,
  arrowBackOutline,
  informationCircleOutline,
  printOutline,
});

/** An outlet's label printers, with those that this device prints on and connects to by itself. */
@Component({
  selector: 'label-printers',
  imports: [
    ActionsButton,
    FrameEnd,
    FrameStart,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonLabel,
    IonList,
    NotLoaded,
    RowAction,
  ],
  providers: [OutletPrinters, ScreenWork],
  templateUrl: './label-printers.view.html',
  styleUrl: './label-printers.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LabelPrintersController {
  private readonly outlet = inject(OutletPrinters);
  private readonly printing = inject(PrintingService);
  private readonly registry = inject(PrinterService);
  private readonly work = inject(ScreenWork);
  private readonly dialogs = inject(Dialogs);
  private readonly states = inject(StateService);

  /**
   * Its entries are null until a list has been loaded, which keeps a failed load apart from an
   * outlet without printers.
   */
  protected readonly printers = new LoadedList<LabelPrinter>();
  protected readonly defaultPrinterId = signal<string | null>(null);
  protected readonly autoConnectPrinterId = signal<string | null>(null);

  constructor() {
    // Asked here, so that the phone can offer its networks when a printer is added.
    inject(ZunWifiService).askPermission();
    void this.loadPrinters();
  }

  /**
   * Used on entry, by the button to try again and after a deletion.
   */
  protected async loadPrinters(): Promise<void> {
    const { companyId } = this.outlet;
    let failure: unknown;
    const load = () =>
      this.outlet.load().catch((error) => {
        // The list's load answers only with true or false, so the error is kept here for the popup
        // and thrown on for the list to notice.
        failure = error;
        throw error;
      });
    const isLoaded = await this.work.cover(() => this.printers.load(companyId, load));
    if (!isLoaded) this.work.say(errorPopup(refusalText(failure, 'Error loading printers')));
    // Read after a failed load too, since the marks do not depend on the server.
    this.defaultPrinterId.set(this.registry.getDefaultPrinterId(companyId));
    this.autoConnectPrinterId.set(this.registry.getAutoConnectPrinterId(companyId));
  }

  /** Whatever screen came before. In the list's place, or the back buttons of the two would lead in a circle. */
  protected openSetup(): void {
    void this.states.go('tab.setup', {}, { location: 'replace' });
  }

  protected openAddPrinter(): void {
    void this.states.go('tab.addPrinterSetup', { companyId: this.outlet.companyId });
  }

  protected editPrinter(printer: LabelPrinter): void {
    const { companyId } = this.outlet;
    const printerId = printer.id;
    // Hands over the printer itself besides its id, so that the edit screen can fill its fields
    // before its own load is done.
    void this.states.go('tab.editPrinterSetup', { companyId, printerId, printer });
  }

  protected deletePrinter(printer: LabelPrinter): void {
    this.dialogs.open({
      title: 'Delete Printer',
      text: `Are you sure you want to delete "${printer.name ?? ''}" printer?`,
      buttons: [
        { text: 'Cancel' },
        {
          text: 'Delete',
          main: true,
          destructive: true,
          // Returns nothing, so the popup closes at once while the deletion goes on.
          tapped: () => void this.doDeletePrinter(printer),
        },
      ],
    });
  }

  private async doDeletePrinter({ id: printerId = '' }: LabelPrinter): Promise<void> {
    const { companyId } = this.outlet;
    try {
      await this.work.cover(() => this.printing.deletePrinterInCompany({ companyId, printerId }));
    } catch (error) {
      // Stops before the marks and the list are touched, as the printer still exists.
      return this.dialogs.alert(errorPopup(refusalText(error, 'Error deleting printer')));
    }
    // Both marks of this outlet are cleared, whichever printer they name; those of other outlets
    // stay. It has to happen before the load below, which reads the marks again for the badges.
    this.registry.setAutoConnectPrinterId(null, companyId);
    this.registry.setDefaultPrinter(null, companyId);
    // Takes the row away at once, without waiting for the server's new list. A list that was not
    // loaded stays null and does not turn into an empty one.
    this.printers.entries.update((all) => all?.filter(({ id }) => id !== printerId) ?? null);
    // The server's list has the last word, and this also refreshes the badges.
    await this.loadPrinters();
  }
}
