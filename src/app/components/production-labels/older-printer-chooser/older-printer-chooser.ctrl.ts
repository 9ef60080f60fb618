/*
 * Lists the printers that the older plugin finds and sends each chosen one its Wi-Fi settings, a
 * test label or a question for its address. The methods pass callbacks to the service and return
 * at once; answers come back later, either into the signals that the view shows or as messages
 * built by `say`. One form with one pair of Wi-Fi fields serves all printers, and `currentPrinter`
 * tells whom it is open for.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonInputPasswordToggle } from '@ionic/angular/ion-input-password-toggle';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonModal } from '@ionic/angular/ion-modal';
import { addIcons } from 'ionicons';
import { addOutline, informationCircleOutline, wifiOutline } from 'ionicons/icons';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { FrameEnd, FrameTitle } from '../../../core/frame/title-bar';
import { ActionsButton } from '../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../core/widgets/row-actions/row-action';
import {
  type OldPrinter,
  ZebraPrintOldService,
} from '../../../domain/printing/zebra-print-old.service';

// Icons are looked up by name, so those that the view names have to be registered.
addIcons({ addOutline, informationCircleOutline, wifiOutline });

/** Finds printers through the older plugin, puts them on the Wi-Fi and tries them out. It keeps nothing. */
@Component({
  selector: 'older-printer-chooser',
  imports: [
    ActionsButton,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonInput,
    IonInputPasswordToggle,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonLabel,
    IonList,
    IonModal,
    RowAction,
  ],
  providers: [ScreenWork],
  templateUrl: './older-printer-chooser.view.html',
  styleUrl: './older-printer-chooser.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PlenkPrinterController {
  private readonly service = inject(ZebraPrintOldService);
  /**
   * Provided by the component itself, so each opened screen has its own.
   */
  private readonly work = inject(ScreenWork);

  /** Each search adds what it finds, also what is there already. */
  protected readonly listOfPrinters = signal<readonly OldPrinter[]>([]);
  /** Whom the Wi-Fi form is for. */
  protected readonly currentPrinter = signal<OldPrinter | null>(null);
  /**
   * Kept apart from `currentPrinter`, which still holds the last printer after the form has
   * closed.
   */
  protected readonly formIsOpen = signal(false);
  /** What was typed for one printer serves for the next one too. */
  protected readonly ssid = signal('');
  protected readonly psk = signal('');

  constructor() {
    this.getListOfPrinters();
  }

  /**
   * Runs once on opening and again on request. The finds are appended to a new array, so a printer
   * found by two searches is listed twice; a failure only gives a message.
   */
  protected getListOfPrinters(): void {
    this.service.findPrinters(
      (found) => this.listOfPrinters.update((printers) => [...printers, ...found]),
      this.say('Error Searching for printers: '),
    );
  }

  protected configureWiFi(printer: OldPrinter): void {
    this.currentPrinter.set(printer);
    this.formIsOpen.set(true);
  }

  /**
   * Sends the typed network name and key. If the form was opened for printer B before printer A
   * answers, `currentPrinter` is B and A's success closes nothing. A failure leaves the form open
   * with its text, ready for another try.
   */
  protected setPrinterWifiParams(printer: OldPrinter): void {
    // The answer can come when the form is open for another one.
    const close = () => this.currentPrinter() === printer && this.formIsOpen.set(false);
    // The printer finds the channel by itself.
    this.service.setWirelessConfig(printer, this.ssid(), '', this.psk(), close, this.say());
  }

  /**
   * Success stays silent here; only a failure is told.
   */
  protected printNWConfig(printer: OldPrinter): void {
    this.service.printNetworkConfigLabel(printer, () => undefined, this.say());
  }

  protected printTestLabel(printer: OldPrinter): void {
    this.service.printTestLabel(printer, this.say('Success:'), this.say('Fail:'));
  }

  protected getIPAddress(printer: OldPrinter): void {
    this.service.getIPAddress(printer, this.say('Success:'), this.say('Error:'));
  }

  /**
   * Makes a callback that shows an answer behind `start`, with no space added: "Fail:" and "No
   * paper" become "Fail:No paper". An Error gives its message, and null or undefined leaves
   * `start` alone.
   */
  private say(start = ''): (answer: unknown) => void {
    return (answer) => {
      const text = answer instanceof Error ? answer.message : String(answer ?? '');
      this.work.say({ text: start + text });
    };
  }
}
