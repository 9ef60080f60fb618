/*
 * Leads through the steps held in `step`, from the search to the saved record. A Bluetooth
 * connection fills `printer`, the later steps change it, and `save` sends it for the outlet. New
 * Wi-Fi settings make the printer restart, so the link has to be made again before its network is
 * judged. Longer work runs under `work.cover`, and `work.isOver` is asked after several of the
 * waits, so that a screen somebody has left opens nothing more.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import {
  bluetoothOutline,
  linkOutline,
  refreshOutline,
  unlinkOutline,
  wifiOutline,
} from 'ionicons/icons';
import type { LabelPrinter, LabelStock } from '../../../../../common/printing/label-printer';
import { onlyFields } from '../../../../../common/record-json';
import { Clock } from '../../../../core/clock';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { nameAsMarkup } from '../../../../core/dialogs/name-as-markup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { AppLocale } from '../../../../core/format/app-locale';
import { userLocaleDate } from '../../../../core/format/locale-dates';
import { FrameTitle } from '../../../../core/frame/title-bar';
import { TrackService } from '../../../../core/log/track.service';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import { refusalText } from '../../../../core/server/refusal';
import { ApplicationVersion } from '../../../../core/startup/application-version';
import { Fault } from '../../../../core/widgets/fields/fault';
import { RowAction } from '../../../../core/widgets/row-actions/row-action';
import type { NearbyPrinter } from '../../../../domain/printing/connected-printer';
import type { FoundPrinter } from '../../../../domain/printing/printers-in-range';
import { ZebraBLEService } from '../../../../domain/printing/zebra-ble.service';
import { ZebraWifiService } from '../../../../domain/printing/zebra-wifi.service';
import { LabelStockSelect } from './label-stock-select';
import { NewPrinters } from './new-printers';
import { OutletPrinters } from './outlet-printers';
import { PrinterFacts, PrinterOffsets } from './printer-fields';
import { PrinterReach } from './printer-reach';
import { alreadyConfigured, OFFSETS, toldBy } from './printer-record';
import { PrinterRestart } from './printer-restart';
import { PrinterSearch } from './printer-search';
import { testLabel } from './test-label';
import { WirelessForm } from './wireless-form';
import { WirelessSettings } from './wireless-settings';

addIcons({ bluetoothOutline, linkOutline, refreshOutline, unlinkOutline, wifiOutline });

/**
 * Passed through in this order; 'wifi' can be skipped without sending any settings.
 */
type Step = 'scan' | 'name' | 'wifi' | 'labels';

/** Finds a printer over Bluetooth, names it, puts it on the Wi-Fi if wanted, and saves it for the outlet. */
@Component({
  selector: 'add-printer',
  imports: [
    Fault,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonInput,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonLabel,
    IonList,
    LabelStockSelect,
    PrinterFacts,
    PrinterOffsets,
    RowAction,
    WirelessForm,
  ],
  providers: [
    NewPrinters,
    OutletPrinters,
    PrinterReach,
    PrinterRestart,
    PrinterSearch,
    ScreenWork,
    WirelessSettings,
  ],
  templateUrl: './add-printer.view.html',
  styleUrl: './add-printer.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddPrinterCtrl {
  private readonly ble = inject(ZebraBLEService);
  private readonly outlet = inject(OutletPrinters);
  private readonly newPrinters = inject(NewPrinters);
  private readonly restart = inject(PrinterRestart);
  private readonly settings = inject(WirelessSettings);
  private readonly work = inject(ScreenWork);
  private readonly dialogs = inject(Dialogs);
  private readonly clock = inject(Clock);
  private readonly locale = inject(AppLocale);
  private readonly states = inject(StateService);
  private readonly content = viewChild.required(IonContent);

  protected readonly search = inject(PrinterSearch);
  protected readonly reach = inject(PrinterReach);
  /**
   * The very signal that `reach` holds, not a copy, so what is changed here is also what its
   * checks and prints work with.
   */
  protected readonly printer = this.reach.printer;
  protected readonly step = signal<Step>('scan');
  /**
   * Identifier of the printer marked as connected, or null. It can be null while `printer` is
   * still filled, for instance after another search.
   */
  protected readonly connectedTo = signal<string | null>(null);
  protected readonly labelStock = signal<Pick<LabelStock, 'id'> | null>(null);
  /** Somebody has tried to go on without a required field. */
  protected readonly showsMissing = signal(false);

  /** Somebody has entered another network or pass phrase. */
  protected readonly wifiChanged = signal(false);
  /**
   * At the Wi-Fi step this is the opposite of `canGoOn`: a printer on the network with an
   * untouched form can go on, and a newly typed pass phrase asks for saving first.
   */
  protected readonly canSaveWifi = computed(() => !this.reach.isOnNetwork() || this.wifiChanged());
  protected readonly canGoOn = computed(() => {
    const step = this.step();
    if (step === 'wifi') return !this.canSaveWifi();
    return step !== 'labels' && !!this.printer();
  });

  /**
   * Compares what somebody can enter, and leaves out what the printer tells of itself, such as its
   * network. Before the first connection there is no record and so nothing to compare.
   */
  private readonly changes = askAboutChanges(() => {
    const { name, topOffSet, leftOffset } = this.printer() ?? {};
    return this.printer() && [name, topOffSet, leftOffset, this.labelStock()?.id];
  });

  constructor() {
    inject(ZebraWifiService).init();
    // A link that drops is told of by the transport alone.
    this.ble.setOnDisconnect(null);
    inject(TrackService).debug('AddPrinterCtrl:activate', 'User entered on Add printer page');
    // Not awaited, as a constructor cannot wait; the screen shows while the search runs.
    void this.scanAgain();
  }

  protected async scanAgain(): Promise<void> {
    // A search ends the connection, so that the printer shows itself.
    this.connectedTo.set(null);
    await this.search.scan();
  }

  protected async connect(device: FoundPrinter): Promise<void> {
    const isConnected = await this.connectToDevice(device);
    // Another printer has a name of its own.
    if (isConnected) this.changes.settle();
    // A failed attempt clears the mark if it was this printer's own; the mark of another printer
    // stays.
    if (isConnected) this.connectedTo.set(device.identifier);
    else if (this.connectedTo() === device.identifier) this.connectedTo.set(null);
    const printer = this.printer();
    if (!isConnected || !printer || this.work.isOver) return;
    const known = alreadyConfigured(await this.newPrinters.known(), printer);
    // The outlet's printers can come late; by then somebody may have gone on.
    if (known && !this.work.isOver && this.step() === 'scan') this.offerExisting(printer, known);
  }

  protected async disconnect(device: FoundPrinter): Promise<void> {
    try {
      await this.ble.disconnect(device);
      // Reached only if the link has really ended; after an error the mark stays and the warning
      // shows.
      this.connectedTo.set(null);
    } catch (error) {
      this.warn(error);
    }
  }

  protected change(values: LabelPrinter): void {
    // Fields missing from `values` keep what they had. A null record spreads to nothing, so the
    // values alone then make the record.
    this.printer.update((printer) => ({ ...printer, ...values }));
  }

  protected nextView(): void {
    // The last two branches belong to the step 'name', since 'labels' offers no way on. A name
    // made of spaces counts as missing.
    if (this.step() === 'scan') this.show('name');
    else if (this.step() === 'wifi') this.show('labels');
    else if (!this.printer()?.name?.trim()) this.sayMissing();
    else {
      this.show('wifi');
      // For the test label: it tells over half a minute whether the phone reaches the printer there.
      void this.reach.checkWifiStatus();
      // The check above is not awaited, so this goes by what is known at this moment. The
      // printer's network is passed on only if the printer is known to be on it.
      void this.settings.prepare(this.reach.isOnNetwork() ? this.printer()?.ssid : null);
    }
  }

  protected skipView(): void {
    this.show('labels');
  }

  protected async saveWifiSettings(): Promise<void> {
    const command = this.settings.command();
    if (!command) return;
    // Kept from before the restart, so that a message at the end names the network that was sent.
    const network = this.settings.network();
    const isSent = await this.work.cover(async () => {
      // The link may have dropped while somebody typed, so it is made again if needed.
      // `connectToDevice` gives its own warning, and false is enough here.
      if (!(await this.isLinked()) && !(await this.connectToDevice(this.printer()))) return false;
      return this.ble.sendWirelessConfiguration(command).catch(() => {
        this.work.say(errorPopup('The Wi-Fi settings could not be sent to the printer.'));
        return false;
      });
    });
    // The restart ends the Bluetooth link, so waiting comes before reconnecting. If sending fails
    // or the wait returns false, `wifiChanged` is left as it was and the settings can be saved
    // again.
    if (!isSent || !(await this.restart.wait())) return;
    const isBack = await this.reconnectBle();
    if (!isBack || this.work.isOver) return;
    // From here on the network alone decides between saving again and going on.
    this.wifiChanged.set(false);
    void this.reach.checkWifiStatus();
    if (!this.reach.isOnNetwork()) this.work.say(this.settings.notJoined(network));
  }

  protected async printTestLabel(): Promise<void> {
    const today = userLocaleDate(this.locale.getLocale(), this.clock.now());
    await this.reach.print(testLabel(this.printer() ?? {}, ApplicationVersion, today));
  }

  protected async save(): Promise<void> {
    const labelStock = this.labelStock();
    const printer = this.printer();
    // The label stock is chosen at the last step, so this is the first place that can require it.
    // The name was checked on the way to the Wi-Fi step.
    if (!printer || !labelStock) return this.sayMissing();
    // The network serves the wizard alone and is no part of the stored record.
    const { ssid: _, ...record } = printer;
    // Whatever else the chosen stock carries is dropped: one with the id '5' is sent as { id: '5'
    // }.
    const data = { ...record, labelStock: onlyFields(labelStock, ['id']) };
    try {
      await this.work.cover(() => this.newPrinters.save(data));
    } catch (error) {
      // The wizard stays open with everything entered, so saving can be tried again.
      return this.dialogs.alert(errorPopup(refusalText(error, 'Error saving printer')));
    }
    this.openList();
  }

  private show(step: Step): void {
    this.step.set(step);
    // The marks belong to the step that was left; the new one starts without them.
    this.showsMissing.set(false);
    void this.content().scrollToTop();
  }

  private sayMissing(): void {
    this.showsMissing.set(true);
    const text = 'Please fill all required fields';
    void this.dialogs.alert({ icon: 'alert', title: 'Invalid Fields', text });
  }

  private openList(): void {
    if (this.work.isOver) return;
    // Has to come before the change of state, or leaving would ask about entries that are already
    // dealt with.
    this.changes.settle();
    const { companyId } = this.outlet;
    // Replaces the wizard's entry in the browser history, so that going back does not open it
    // again.
    void this.states.go('tab.labelPrintersSetup', { companyId }, { location: 'replace' });
  }

  private offerExisting(printer: LabelPrinter, known: LabelPrinter): void {
    const [name, knownName] = [printer, known].map((one) => `<b>${nameAsMarkup(one.name)}</b>`);
    // 'Create New' has no `tapped`, so the record and the step stay as they are. 'Use Existing'
    // leaves for the list without saving.
    this.dialogs.open({
      title: 'Info',
      markup: `Printer ${name} is already configured as ${knownName} do you want to use existing printer or create a new one?`,
      buttons: [
        { text: 'Create New' },
        { text: 'Use Existing', main: true, tapped: () => this.openList() },
      ],
    });
  }

  /** After a connection the record is made anew; only the name stays. */
  private async connectToDevice(device: NearbyPrinter | null, warns = true): Promise<boolean> {
    // A null device leaves all three undefined, and the attempt is still made.
    const { identifier, name, serialNumber } = device ?? {};
    try {
      const connecting = () => this.ble.connect({ identifier, name, serialNumber }, true);
      const connected = await this.work.cover(connecting, 'Connecting...');
      const told = toldBy(connected, this.outlet.platform);
      // The order counts: what the printer tells replaces the default offsets. Offsets set by hand
      // before an earlier connection are not carried over.
      this.printer.set({ ...OFFSETS, ...told, ssid: connected.ssid });
      this.reach.bluetoothConnected.set(true);
      return true;
    } catch (error) {
      if (warns) this.warn(error);
      return false;
    }
  }

  private async reconnectBle(): Promise<boolean> {
    const printer = this.printer();
    // After a restart there may be no link left to end, so a failure here does not matter.
    await this.ble.disconnect(printer).catch(() => undefined);
    // The first attempt fails silently and the second one warns, so somebody sees at most one
    // warning for both.
    return (await this.connectToDevice(printer, false)) || this.connectToDevice(printer);
  }

  private async isLinked(): Promise<boolean> {
    return (await this.ble.isConnected(this.printer())).status;
  }

  private warn(error: unknown): void {
    this.work.say({ icon: 'alert', title: 'Warning', markup: (error as Error).message });
  }
}
