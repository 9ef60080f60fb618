import { computed, inject, Injectable, signal } from '@angular/core';
import type { LabelPrinter } from '../../../../../common/printing/label-printer';
import { LatestRun } from '../../../../core/async/latest-run';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { ZebraBLEService } from '../../../../domain/printing/zebra-ble.service';
import { validateIpAddress } from '../../../../domain/printing/zebra-printer';
import { ZebraWifiService } from '../../../../domain/printing/zebra-wifi.service';
import { EditorLog } from './editor-log';

type Transport = ZebraWifiService | ZebraBLEService;
export type WirelessStatus =
  'wireless-connected' | 'wireless-not-connected' | 'wireless-error' | null;

/** The printer that a screen sets up, and how its commands get there. */
@Injectable()
export class PrinterReach {
  private readonly wifi = inject(ZebraWifiService);
  private readonly ble = inject(ZebraBLEService);
  private readonly work = inject(ScreenWork);
  private readonly log = inject(EditorLog, { optional: true });
  private readonly checks = new LatestRun();

  readonly printer = signal<LabelPrinter | null>(null);
  readonly bluetoothConnected = signal(false);
  /** As the printer told over Bluetooth. The phone itself may have no way into that network. */
  readonly isOnNetwork = computed(() => validateIpAddress(this.printer()?.printerAddress));
  /** The last check reached the printer over the network; a socket that drops later is opened again when needed. */
  readonly wirelessConnected = signal(false);
  readonly wirelessStatus = signal<WirelessStatus>(null);
  /** The way for commands: over the network where that is possible. */
  readonly way = computed(() => (this.wirelessConnected() ? 'Wifi' : 'BLE'));

  /** Whether the printer answers over the network. It has half a minute for it. */
  async checkWifiStatus(): Promise<boolean> {
    const isLatest = this.checks.start();
    this.wirelessConnected.set(false);
    this.wirelessStatus.set(null);
    const answer = await this.openSocket();
    if (!isLatest()) return this.wirelessConnected();
    this.wirelessConnected.set(answer === true);
    this.wirelessStatus.set(
      answer ? 'wireless-connected' : answer === null ? 'wireless-error' : 'wireless-not-connected',
    );
    return answer === true;
  }

  /** A failure is said. */
  async print(command: string): Promise<void> {
    try {
      await this.send((transport) => transport.print(command));
      this.log?.debug('print', `Sent through ${this.way()}`);
    } catch (error) {
      this.log?.error('print', `Error sending through ${this.way()}`, error);
      this.work.say(errorPopup('The printer could not be reached. Nothing was printed.'));
    }
  }

  /** A socket that was lost is opened again once: printers close it when nothing is printed for a while. */
  async send(give: (transport: Transport) => Promise<unknown>): Promise<void> {
    if (!this.wirelessConnected()) return void (await give(this.ble));
    try {
      await give(this.wifi);
    } catch (reason) {
      const isLost = reason === 'noprinter';
      if (!isLost) this.wifi.disconnect();
      const connecting = () => this.wifi.connect(this.printer()).catch(() => false);
      const isBack = isLost && !!(await this.work.cover(connecting));
      this.wirelessStatus.set(isBack ? 'wireless-connected' : 'wireless-not-connected');
      if (!isBack) throw reason;
      await give(this.wifi);
    }
  }

  /** Null when the printer has no address, or the attempt itself has failed. */
  private async openSocket(): Promise<boolean | null> {
    const page = 'checkWifiStatus';
    const printer = this.printer();
    if (!validateIpAddress(printer?.printerAddress)) {
      this.log?.debug(page, 'Printer IP address is not valid try BLE connection!');
      return null;
    }
    try {
      const answer = await this.wifi.connect(printer);
      if (answer) this.log?.debug(page, 'Successfully connected to Wifi', answer);
      else this.log?.critical(page, 'Not connected to Wifi');
      return !!answer;
    } catch (error) {
      this.log?.critical(page, 'Error while trying to connect with WIFI!', error);
      return null;
    }
  }
}
