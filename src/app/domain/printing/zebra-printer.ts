/*
 * Puts one printer handle in front of two shared transports, TCP and Bluetooth. `init` has to come
 * first, because it stores the printer and works out which transports may be used for it.
 * `connect` tries TCP before Bluetooth and records the outcome in `connected`; `isConnected`
 * refreshes that record, and `print` relies on it to pick a transport. Another printer can be
 * given during an await, so each outcome is noted together with the printer it was obtained for
 * and dropped when that is no longer the selected one.
 */
import { inject, Injectable } from '@angular/core';
import type { LabelPrinter } from '../../../common/printing/label-printer';
import { TrackService } from '../../core/log/track.service';
import { asJson } from './printer-failures';
import { type DisconnectHandler, isSamePrinter, type PrinterHandle } from './printer-handle';
import { ZebraBLEService } from './zebra-ble.service';
import { ZebraWifiService } from './zebra-wifi.service';

const NO_CONNECTION = 'Error: No valid connection with printer!';

/** The one handle of all Zebra printers: it prints on the printer that it was given last, over TCP or Bluetooth. */
@Injectable({ providedIn: 'root' })
export class ZebraPrinter implements PrinterHandle {
  private readonly wifi = inject(ZebraWifiService);
  private readonly ble = inject(ZebraBLEService);
  private readonly track = inject(TrackService);

  private selectedPrinter: LabelPrinter | null = null;
  private wifiSupported = false;
  private bluetoothSupported = false;
  /** How the last connect or test found the selected printer. */
  private connected = { wifi: false, bluetooth: false };

  init(printer: LabelPrinter): void {
    this.track.debug('ZebraPrinter::init', 'Printer', asJson(printer));
    // The same printer given again keeps its record, so it can print without a new connect. For
    // another one the old record would lead `print` to a transport that was never opened for it.
    if (!isSamePrinter(printer, this.selectedPrinter)) {
      this.connected = { wifi: false, bluetooth: false };
    }
    this.selectedPrinter = printer;
    this.wifiSupported = validateIpAddress(printer.printerAddress) && this.wifi.init();
    this.bluetoothSupported = printer.identifier !== undefined && this.ble.init();
  }

  async isConnected(): Promise<boolean> {
    const printer = this.selectedPrinter;
    if (!this.wifiSupported && !this.bluetoothSupported) {
      return Promise.reject('Error: No connection available!');
    }
    // `isStaticConnected` does more than look: it closes and forgets a socket that is not open,
    // even one that is still opening.
    if (this.wifiSupported && this.wifi.isStaticConnected() && this.holdsSocketTo(printer)) {
      // A socket held for this printer decides alone. If it no longer answers, the result is false
      // and Bluetooth is not asked.
      const wifi = await this.wifi.isConnected();
      this.note(printer, { wifi });
      this.track.debug('ZebraPrinter::isConnected', `TCP: ${wifi}`);
      return wifi;
    }
    this.note(printer, { wifi: false });
    // A printer that has only TCP, and no open socket of its own, ends here with a rejection
    // instead of false.
    if (!this.bluetoothSupported) return Promise.reject('Bluetooth is not supported!');
    const bluetooth = await this.isLinkedTo(printer).catch((error) => {
      this.note(printer, { bluetooth: false });
      const description = 'Error while checking if printer is connected with BLE';
      this.track.error('ZebraPrinter::isConnected', description, asJson(error));
      throw error;
    });
    this.note(printer, { bluetooth });
    this.track.debug('ZebraPrinter::isConnected', `BLE: ${bluetooth}`);
    return bluetooth;
  }

  async connect(): Promise<true> {
    const page = 'ZebraPrinter::connect';
    if (!this.wifiSupported && !this.bluetoothSupported) {
      const reason = 'Error: Can not connect, wifi or bluetooth not supported!';
      this.track.error(page, reason);
      return Promise.reject(reason);
    }
    const triesWifi = this.wifiSupported;
    // Only the answer false leads on to Bluetooth. A throw, as when another printer was selected
    // meanwhile, ends the whole connect.
    if (triesWifi && (await this.connectWifi())) return true;

    // Whatever printer the handle has been given meanwhile.
    const printer = this.selectedPrinter;
    try {
      await this.ble.connect(printer);
    } catch (error) {
      this.note(printer, { bluetooth: false });
      const step = triesWifi ? 'tryWifiConnect -> tryBluetoothConnect' : 'tryBluetoothConnect';
      this.track.error(page, `Error after calling ${step} `, asJson(error));
      throw error;
    }
    return this.connectedTo(printer, { wifi: false, bluetooth: true });
  }

  /** Neither tries again nor connects: that is for the caller to decide. */
  async print(command: string): Promise<string> {
    const page = 'ZebraPrinter::print';
    // Chosen from the record without any traffic, so a `connect` or `isConnected` must have
    // succeeded for this printer before.
    const transport = this.transport();
    if (!transport) {
      this.track.error(page, NO_CONNECTION, asJson(this.selectedPrinter));
      return Promise.reject(NO_CONNECTION);
    }
    try {
      const answer = await transport.print(command);
      this.track.debug(page, 'Printed');
      return answer;
    } catch (error) {
      this.track.debug(page, 'Not printed', asJson(error));
      throw error;
    }
  }

  async disconnect(): Promise<void> {
    if (this.wifiSupported) this.wifi.disconnect();
    const device = this.ble.getSelectedDevice();
    // A failed Bluetooth disconnect is swallowed, so the caller's promise still resolves.
    if (this.bluetoothSupported && device) await this.ble.disconnect(device).catch(() => undefined);
  }

  setOnDisconnect(handler: DisconnectHandler): void {
    if (this.wifiSupported) this.wifi.setOnDisconnect(handler);
    if (this.bluetoothSupported) this.ble.setOnDisconnect(handler);
  }

  getConfig(): LabelPrinter | null {
    return this.selectedPrinter;
  }

  /** Whether any printer is connected, also one that this handle was not given. */
  async isInUse(): Promise<boolean> {
    // The TCP service names its printer from the moment it begins to open a socket, so an attempt
    // under way counts as use too.
    if (this.wifi.getSelectedPrinter()) return true;
    const device = this.ble.getSelectedDevice();
    return device !== null && (await this.ble.isConnected(device)).status;
  }

  private async connectWifi(): Promise<boolean> {
    const printer = this.selectedPrinter;
    let answer: Awaited<ReturnType<ZebraWifiService['connect']>>;
    try {
      answer = await this.wifi.connect(printer);
    } catch (error) {
      this.note(printer, { wifi: false });
      const description = 'Error after calling tryWifiConnect';
      this.track.error('ZebraPrinter::connect', description, asJson(error));
      throw error;
    }
    // The answer is true for a new socket and an object for one that was already open; both are
    // truthy and count as connected.
    if (answer) return this.connectedTo(printer, { wifi: true, bluetooth: false });
    this.note(printer, { wifi: false });
    return false;
  }

  /** The handle may have been given another printer while this one was being connected. */
  private connectedTo(printer: LabelPrinter | null, over: typeof this.connected): true {
    this.note(printer, over);
    // `note` has already ignored the outcome in this case. The throw keeps the caller from
    // printing as if the newly selected printer were connected.
    if (!isSamePrinter(printer, this.selectedPrinter)) throw NO_CONNECTION;
    this.track.debug('ZebraPrinter::connect', over.wifi ? 'TCP' : 'BLE');
    return true;
  }

  /**
   * Merges only the transports that are passed: `{ wifi: false }` on `{ wifi: true, bluetooth:
   * false }` leaves both false, and a Bluetooth entry stays as it was.
   */
  private note(printer: LabelPrinter | null, connected: Partial<typeof this.connected>): void {
    if (!isSamePrinter(printer, this.selectedPrinter)) return;
    this.connected = { ...this.connected, ...connected };
  }

  /** What leads to the selected printer, and to no other one. */
  private transport(): ZebraWifiService | ZebraBLEService | null {
    const { wifi, ble, selectedPrinter } = this;
    // A socket that has dropped belongs to nobody; its transport says so.
    const socketFits = !wifi.getSelectedPrinter() || this.holdsSocketTo(selectedPrinter);
    if (this.wifiSupported && this.connected.wifi && socketFits) return wifi;
    const linkFits = isSamePrinter(ble.getSelectedDevice(), selectedPrinter);
    return this.bluetoothSupported && this.connected.bluetooth && linkFits ? ble : null;
  }

  private holdsSocketTo(printer: LabelPrinter | null): boolean {
    return isSamePrinter(this.wifi.getSelectedPrinter(), printer);
  }

  /**
   * The device is read after the await, so a link that moved to another printer during the check
   * gives false.
   */
  private async isLinkedTo(printer: LabelPrinter | null): Promise<boolean> {
    const { status } = await this.ble.isConnected(printer);
    return status && isSamePrinter(this.ble.getSelectedDevice(), printer);
  }
}

/** Four parts that are not all "0"; "0.0.0.0" stands for a printer without a network. */
export function validateIpAddress(address: string | null | undefined): boolean {
  const parts = (address ?? '').split('.').slice(0, 4);
  return parts.length === 4 && parts.some((part) => part !== '0');
}
