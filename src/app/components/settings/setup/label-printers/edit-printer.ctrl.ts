/*
 * Runs the screen on which one printer is connected to, edited, tested and reset. On entry the
 * record is loaded first, then the network is tried, and Bluetooth after that if the network
 * fails. Commands that restart the printer share one path: send notes the way they went,
 * restartPrinter waits and then reconnects. The services provided by the component live as long as
 * the screen and work on the same printer record. Since most steps wait, the code asks after a
 * wait whether the screen is over before it goes on to open or leave something.
 */
import { ChangeDetectionStrategy, Component, computed, inject, Injector } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { bluetoothOutline, checkmarkOutline, wifiOutline } from 'ionicons/icons';
import type { LabelPrinter } from '../../../../../common/printing/label-printer';
import { LatestRun } from '../../../../core/async/latest-run';
import { Clock } from '../../../../core/clock';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { listen } from '../../../../core/event-bus';
import { AppLocale } from '../../../../core/format/app-locale';
import { userLocaleDate } from '../../../../core/format/locale-dates';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { ApplicationVersion } from '../../../../core/startup/application-version';
import { Fault } from '../../../../core/widgets/fields/fault';
import { validateIpAddress } from '../../../../domain/printing/zebra-printer';
import { ZunWifiService } from '../../../../domain/printing/zun-wifi.service';
import { ConnectionLog } from './connection-log';
import { EditedPrinter } from './edited-printer';
import { EditorLog } from './editor-log';
import { LabelStockSelect } from './label-stock-select';
import { OutletPrinters } from './outlet-printers';
import { PrinterConnection } from './printer-connection';
import { PrinterFacts, PrinterOffsets } from './printer-fields';
import { PrinterReach } from './printer-reach';
import { NO_ADDRESS } from './printer-record';
import { PrinterRestart } from './printer-restart';
import { testLabel } from './test-label';
import { WirelessPopup } from './wireless-popup';
import { WirelessSettings } from './wireless-settings';

// ion-icon finds icons by name, so those that the template names are registered before it is
// drawn.
addIcons({ bluetoothOutline, checkmarkOutline, wifiOutline });

/**
 * ZPL: ~JC calibrates the media sensor, and ^JUS, within the format from ^XA to ^XZ, stores the
 * settings so that they outlast a power cycle.
 */
const CALIBRATE = '~JC\n^XA\n^JUS\n^XZ\n';

/** Connects to a printer of the outlet, changes its settings and looks after it. */
@Component({
  selector: 'edit-printer',
  imports: [
    Fault,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonInput,
    IonToggle,
    LabelStockSelect,
    PrinterFacts,
    PrinterOffsets,
  ],
  providers: [
    ConnectionLog,
    EditedPrinter,
    EditorLog,
    OutletPrinters,
    PrinterConnection,
    PrinterReach,
    PrinterRestart,
    ScreenWork,
    WirelessSettings,
  ],
  templateUrl: './edit-printer.view.html',
  styleUrl: './edit-printer.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditPrinterController {
  private readonly params = inject(CURRENT_SCREEN).params;
  private readonly outlet = inject(OutletPrinters);
  private readonly restart = inject(PrinterRestart);
  private readonly settings = inject(WirelessSettings);
  private readonly log = inject(ConnectionLog);
  private readonly track = inject(EditorLog);
  private readonly work = inject(ScreenWork);
  private readonly dialogs = inject(Dialogs);
  private readonly clock = inject(Clock);
  private readonly locale = inject(AppLocale);
  private readonly states = inject(StateService);
  private readonly injector = inject(Injector);
  /**
   * Lets an activation find out that a later one has begun, as a change of outlet or another try
   * can overlap it.
   */
  private readonly entries = new LatestRun();

  protected readonly edited = inject(EditedPrinter);
  protected readonly connection = inject(PrinterConnection);
  protected readonly reach = inject(PrinterReach);
  protected readonly hasWifi = inject(ZunWifiService).present;
  /**
   * Either way is enough. Being on the network is asked separately, through isOnNetwork, where
   * Bluetooth would not do.
   */
  protected readonly isConnected = computed(
    () => this.reach.wirelessConnected() || this.reach.bluetoothConnected(),
  );
  /** There is a printer whose fields may lack something. */
  protected readonly isShown = computed(() => !!this.edited.record());

  constructor() {
    // The list hands over the printer it already has, so that the fields are filled while the load
    // runs; the loaded record then replaces it. Null when nothing was handed over.
    const handedOver = this.params['printer'] as LabelPrinter | null;
    if (handedOver) this.edited.show(handedOver);
    void this.activate();
    listen('companyChanged', (companyId) => {
      // The new outlet has to be set before activate, which loads from it. Clearing the record
      // keeps the former outlet's printer from being shown or saved in between.
      this.outlet.companyId = companyId;
      this.edited.record.set(null);
      void this.activate();
    });
  }

  protected async savePrinter(): Promise<void> {
    if (!this.edited.isComplete()) {
      const text = 'Please fill all required fields';
      return this.dialogs.alert({ icon: 'alert', title: 'Invalid Fields', text });
    }
    // After a failed save, which has been said already, the screen stays with what was entered. If
    // the user has left meanwhile, going to the list would pull them back.
    if (!(await this.edited.save()) || this.work.isOver) return;
    const { companyId } = this.outlet;
    // Replaces this screen in the history, so that going back from the list does not reopen the
    // form.
    void this.states.go('tab.labelPrintersSetup', { companyId }, { location: 'replace' });
  }

  protected async onShowWifiSettings(): Promise<void> {
    const { printerAddress, ssid } = this.reach.printer() ?? {};
    // Asks first only if the printer has both a valid address and a network to lose.
    if (validateIpAddress(printerAddress) && ssid) {
      const text = `Printer already connected to: ${ssid} wireless network with IP address: ${printerAddress} are you sure you want to change printer wireless configuration!`;
      const answers = { no: 'Cancel', yes: 'Change' };
      if (!(await this.dialogs.confirm({ title: 'Wireless Configuration', text }, answers))) return;
    }
    // The present network is passed on only while the printer is really reached through it; an
    // ssid left in the record does not count.
    await this.settings.prepare(this.reach.isOnNetwork() ? ssid : null);
    if (this.work.isOver) return;
    // With no network to choose and no name to type, the popup would have nothing to offer.
    if (!this.settings.isTyped && !this.settings.networks().length) {
      return this.work.say(errorPopup('The phone has found no wireless network.'));
    }
    // The injector of this screen gives the popup the same WirelessSettings from which
    // saveWifiSettings later reads the choice.
    this.dialogs.open({
      title: 'Wireless Configuration',
      component: WirelessPopup,
      injector: this.injector,
      buttons: [
        { text: 'Cancel' },
        { text: 'Save', main: true, tapped: () => this.saveWifiSettings() },
      ],
    });
  }

  protected async printTestLabel(): Promise<void> {
    // The date is written in the user's locale from the app's clock.
    const today = userLocaleDate(this.locale.getLocale(), this.clock.now());
    await this.reach.print(testLabel(this.reach.printer() ?? {}, ApplicationVersion, today));
  }

  protected printerCalibrate(): void {
    void this.reach.print(CALIBRATE);
  }

  protected printConfiguration(): void {
    // The ZPL command that prints the configuration label.
    void this.reach.print('~WC');
  }

  protected printNetworkConfiguration(): void {
    // The ZPL command that prints the network configuration label.
    void this.reach.print('~WL');
  }

  protected async resetPrinterConfig(): Promise<void> {
    const question = {
      title: 'Printer Configuration',
      text: 'Are you sure you want to factory reset printer configuration?',
    };
    if (!(await this.dialogs.confirm(question, { no: 'No', yes: 'Yes', destructive: true })))
      return;
    const way = await this.send('resetPrinterConfig', (printer) => printer.resetPrinterConfig());
    // Without a way the command did not get through, so there is no restart to wait for.
    if (way) await this.restartPrinter(way);
  }

  protected async resetNetworkConfig(): Promise<void> {
    const question = {
      title: 'Network Configuration',
      text: 'Are you sure you want to factory reset printer network configuration: Bluetooth, IP and WLAN',
    };
    if (!(await this.dialogs.confirm(question, { no: 'No', yes: 'Yes', destructive: true })))
      return;
    const way = await this.send('resetNetworkConfig', (printer) => printer.resetNetworkConfig());
    if (!way) return;
    // The reset takes the printer off its network, so the stored address no longer leads to it.
    // Changed before save, which reads the record as soon as it is called.
    this.edited.change({ printerAddress: NO_ADDRESS });
    // Not waited for, so that the countdown of the restart begins at once.
    void this.edited.save();
    await this.restartPrinter(way);
  }

  /** Also after a change of outlet, and when somebody tries again. */
  private async activate(): Promise<void> {
    // Starting a run makes earlier ones outdated; isWanted also turns false once the screen is
    // over.
    const isLatest = this.entries.start();
    const isWanted = () => isLatest() && !this.work.isOver;
    // Opening the log hands it the way to try again, which is a whole new activation, load
    // included.
    this.log.open(() => void this.activate());
    this.log.report('progress', 'config');
    const isLoaded = await this.edited.load(String(this.params['printerId']));
    // An outdated run stops without a report, as the log now belongs to the newer run.
    if (!isWanted()) return;
    this.log.report(isLoaded ? 'success' : 'error', 'config');
    // Goes on even if the load failed: the log has noted that, and a printer already linked is
    // kept.
    const isOnline = await this.connection.checkWifiStatus();
    if (!isOnline && isWanted()) await this.connection.connectOverBluetooth(false);
  }

  /** False keeps the popup open. */
  private saveWifiSettings(): boolean {
    // Without a command the entries are not usable yet. With one, the popup closes at once and
    // joining goes on behind it.
    const command = this.settings.command();
    if (command) void this.joinNetwork(this.settings.network(), command);
    return !!command;
  }

  private async joinNetwork(network: string, command: string): Promise<void> {
    const way = await this.send('showWifiSettingsPopup', (printer) =>
      printer.sendWirelessConfiguration(command),
    );
    // Three cases end here: the command failed, which send has said; the printer was not reached
    // again; or it is on the network as wanted. What remains is a printer reached over Bluetooth
    // alone, which has not joined.
    if (!way || !(await this.restartPrinter(way)) || this.reach.isOnNetwork()) return;
    this.work.say(this.settings.notJoined(network));
  }

  /** For what makes the printer restart. Gives the way that it went; null after a failure, which is said. */
  private async send(
    operation: string,
    give: Parameters<PrinterReach['send']>[0],
  ): Promise<'Wifi' | 'BLE' | null> {
    // Read before sending, because the command may cut the very connection that carries it, and
    // the reconnect needs to know which one it was.
    const way = this.reach.way();
    const command = `restart printer command through ${way}!`;
    try {
      await this.work.cover(() => this.reach.send(give));
    } catch (error) {
      this.track.error(operation, `Error sending ${command}`, error);
      this.work.say(errorPopup('The printer could not be reached. Nothing was changed.'));
      return null;
    }
    this.track.debug(operation, `Successfully sent ${command}`, way.toLowerCase());
    return way;
  }

  /** Whether the printer has been reached again. */
  private async restartPrinter(way: 'Wifi' | 'BLE'): Promise<boolean> {
    this.track.debug('restartPrinter', 'Started restarting printer', way.toLowerCase());
    // False means that the wait did not run its course, so no reconnect is tried.
    if (!(await this.restart.wait())) return false;
    // Reconnects with the way that the command took; the answer then counts a connection of either
    // kind.
    await this.connection.reconnect(way === 'Wifi');
    return this.isConnected();
  }
}
