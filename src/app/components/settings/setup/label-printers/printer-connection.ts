/*
 * Checks whether the printer held by PrinterReach answers over the network, links to it over
 * Bluetooth, and finds it again after a restart. The steps are told to the connection log, and
 * their outcome is kept in status signals, partly here and partly in PrinterReach. A new Bluetooth
 * link also brings the printer's own facts, which go into the edited record and are saved while
 * the network is checked once more. The Bluetooth path compares the printer again after its waits,
 * so that a late answer does not touch another printer's record.
 */
import { inject, Injectable, signal } from '@angular/core';
import type { LabelPrinter } from '../../../../../common/printing/label-printer';
import { DeviceFacts } from '../../../../../platform/ports';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { isSamePrinter } from '../../../../domain/printing/printer-handle';
import { ZebraBLEService } from '../../../../domain/printing/zebra-ble.service';
import { validateIpAddress } from '../../../../domain/printing/zebra-printer';
import { ZebraWifiService } from '../../../../domain/printing/zebra-wifi.service';
import { ConnectionLog, STEP_TIME } from './connection-log';
import type { LogRow } from './connection-steps';
import { EditedPrinter } from './edited-printer';
import { EditorLog } from './editor-log';
import { PrinterReach } from './printer-reach';
import { toldBy } from './printer-record';

/**
 * Null before the first outcome, and after a link was ended on purpose or could not be made.
 */
export type BluetoothStatus =
  'bluetooth-enabled' | 'bluetooth-not-connected' | 'bluetooth-not-enabled' | null;

/**
 * Without a valid address no socket is tried, so these rows fail together.
 */
const WIFI_ROWS: LogRow[] = ['ipAddress', 'socket', 'wifi'];
/**
 * A link is made or fails as a whole, so these rows get their final outcome together.
 */
const LINK_ROWS: LogRow[] = ['bleSearch', 'bleAttempt', 'bleConnected'];

/** Reaches a saved printer over the network or else over Bluetooth, and tells the connection log. */
@Injectable()
export class PrinterConnection {
  private readonly ble = inject(ZebraBLEService);
  private readonly wifi = inject(ZebraWifiService);
  private readonly facts = inject(DeviceFacts);
  private readonly reach = inject(PrinterReach);
  private readonly edited = inject(EditedPrinter);
  private readonly log = inject(ConnectionLog);
  private readonly track = inject(EditorLog);
  private readonly work = inject(ScreenWork);

  readonly hasBluetooth = this.ble.init();
  readonly bluetoothStatus = signal<BluetoothStatus>(null);

  constructor() {
    this.wifi.init();
    this.ble.setOnDisconnect(() => {
      this.track.error('onBleDisconnect', 'The Bluetooth connection has dropped');
      this.setBluetooth(false, 'bluetooth-not-connected');
    });
    // Only the status changes here. wirelessConnected stays as it was, because PrinterReach.send
    // opens a lost socket again by itself and would otherwise turn to Bluetooth.
    this.wifi.setOnDisconnect(() => {
      this.track.error('onWifiDisconnect', 'The Wifi connection has dropped');
      this.reach.wirelessStatus.set('wireless-not-connected');
    });
  }

  async checkWifiStatus(text?: string): Promise<boolean> {
    const address = this.reach.printer()?.printerAddress;
    const isValid = validateIpAddress(address);
    this.log.report('progress', 'ipAddress');
    if (isValid) {
      this.log.report('success', 'ipAddress');
      this.log.report('progress', 'socket', { address });
    }
    const checking = () => this.reach.checkWifiStatus();
    // The screen is covered only when a text is given and the address is valid; with an invalid
    // one the check ends without an attempt to connect.
    const isOnline = await (text && isValid ? this.work.cover(checking, text) : checking());
    if (isValid) this.log.report(isOnline ? 'success' : 'error', ['socket', 'wifi'], { address });
    else {
      // For an address such as "?" the check has just left 'wireless-error' behind; the next line
      // replaces it, so that a missing address does not look like a failed attempt.
      this.log.report('error', WIFI_ROWS, { address });
      this.reach.wirelessStatus.set('wireless-not-connected');
    }
    return isOnline;
  }

  /** Somebody who has asked for it sees its progress, and hears of its failure. */
  async connectOverBluetooth(isAskedFor: boolean): Promise<void> {
    const printer = this.reach.printer();
    const connected = this.ble.getSelectedDevice();
    const isSelected = isSamePrinter(connected, printer);
    // A record that could not be loaded names no printer that would need its place.
    if (connected && !isSelected && isReachable(printer)) {
      // Not waited for, and a failure is ignored: letting go of the other printer must not hold up
      // this one.
      this.ble.disconnect(connected).catch(() => undefined);
    }
    this.log.report('progress', 'bleEnabled');
    const enabling = () => this.enableBluetooth();
    const isOn = await (isAskedFor
      ? this.work.cover(enabling, 'Bluetooth Check Status...')
      : enabling());
    // The wait may have lasted until the user moved on. Null is turned down too, so without a
    // printer the method ends here.
    if (!this.isStill(printer)) return;
    if (!isOn) {
      this.log.report('error', ['bleEnabled', ...LINK_ROWS]);
      return this.setBluetooth(false, 'bluetooth-not-enabled');
    }
    this.log.report('success', 'bleEnabled');
    // The live link is asked about only when the selected device is this printer; in the other
    // cases a new connection is made.
    const isLinked = isSelected && (await this.ble.isConnected(printer)).status;
    if (!this.isStill(printer)) return;
    if (!isLinked) return void (await this.connect(isAskedFor));
    this.log.report('success', LINK_ROWS);
    this.setBluetooth(true, 'bluetooth-enabled');
  }

  /** After a restart of the printer, by the way in which it was told to. */
  async reconnect(wasOverWifi: boolean): Promise<void> {
    if (wasOverWifi) {
      this.track.debug('reConnectWifi', 'Re-connect to Wifi');
      // The socket from before the restart is given up first. If the printer then answers over the
      // network, Bluetooth is left alone.
      this.wifi.disconnect();
      if (await this.checkWifiStatus('Wifi Connecting...')) return;
    }
    const description = 'Start reconnecting, disconnect from printer if before was connected';
    this.track.debug('reconnectBle', description);
    // A failure counts as not ended and leaves the status as it was; connecting is tried either
    // way.
    const isEnded = await this.ble.disconnect(this.reach.printer()).catch(() => false);
    if (isEnded) this.setBluetooth(false, null);
    if (!this.work.isOver) await this.connect(true);
  }

  /** What the printer tells of itself is saved at once: other devices reach it by that. */
  private async connect(isAskedFor: boolean): Promise<void> {
    const printer = this.reach.printer();
    const page = 'connectToDevice';
    this.track.debug(page, 'Connecting over Bluetooth', printer?.identifier);
    this.log.report('progress', 'bleSearch');
    this.log.report('progress', 'bleAttempt', { delay: STEP_TIME });
    try {
      // Thrown inside the try, so that a record with neither identifier nor serial number ends
      // like a failed connection, with its rows marked and a message for whoever asked.
      if (!isReachable(printer)) throw new Error('Not a valid printer!');
      // The transport may write another identifier into what it is given.
      const connecting = () => this.ble.connect({ ...printer });
      const device = await (isAskedFor
        ? this.work.cover(connecting, 'BLE Connecting...')
        : connecting());
      // Without this, a device that answers late would write its facts into the record of the
      // printer shown by then.
      if (!this.isStill(printer)) return;
      // The name the device gives is taken out, so that it does not replace the one in the record.
      const { name: _, ...told } = toldBy(
        device,
        this.facts.hasDevice ? this.facts.platform : null,
      );
      // If the device tells an empty serial number and the record holds SN-2, SN-2 stays. The ssid
      // is passed on only when the record already has that key.
      this.edited.change({
        ...told,
        // One that could not be read is empty, and iPhones find the printer by it.
        serialNumber: told.serialNumber || printer.serialNumber,
        ...('ssid' in printer && { ssid: device.ssid }),
      });
    } catch (error) {
      this.track.critical(page, 'Error while connecting over Bluetooth', error);
      // The failure is logged in either case, but a screen that has moved on shows nothing of it.
      if (!this.isStill(printer)) return;
      this.log.report('error', LINK_ROWS);
      this.setBluetooth(false, null);
      const markup = (error as Error).message;
      if (isAskedFor) this.work.say({ icon: 'alert', title: 'Warning', markup });
      return;
    }
    this.track.debug(page, 'Connected over Bluetooth');
    this.log.report('success', LINK_ROWS);
    this.setBluetooth(true, 'bluetooth-enabled');
    // Outside the try, so that a failed save does not mark the Bluetooth link as failed. The two
    // run side by side.
    await Promise.all([this.edited.save(), this.checkWifiStatus()]);
  }

  private async enableBluetooth(): Promise<boolean> {
    const isOn = await this.ble.isEnabled().catch(() => null);
    // Only a definite false leads to an attempt to switch it on. Null, from a query that failed,
    // counts as off and shows no message.
    if (isOn !== false) return isOn === true;
    // Only Android is asked to switch Bluetooth on. On other platforms, or after a refusal, the
    // user is told to do it.
    const isAllowed =
      this.facts.platform === 'android' &&
      (await this.ble.enable().then(
        () => true,
        () => false,
      ));
    if (!isAllowed) {
      this.track.error('enableBluetooth', 'Bluetooth is off');
      const text = 'To use zebra printer, you must enable Bluetooth on your device!';
      this.work.say({ title: 'Info', text });
    }
    return isAllowed;
  }

  /** The screen shows the same printer as before, and has not been left. */
  private isStill(printer: LabelPrinter | null): printer is LabelPrinter {
    // Compares ids rather than objects, since an edit may put a new object in the place of the old
    // one.
    return !this.work.isOver && !!printer && this.reach.printer()?.id === printer.id;
  }

  /**
   * Flag and status are set together so that they cannot contradict each other.
   */
  private setBluetooth(isConnected: boolean, status: BluetoothStatus): void {
    this.reach.bluetoothConnected.set(isConnected);
    this.bluetoothStatus.set(status);
  }
}

/** Over Bluetooth. */
function isReachable(printer: LabelPrinter | null): printer is LabelPrinter {
  // One of the two is enough; an empty string counts as none.
  return !!(printer?.identifier || printer?.serialNumber);
}
