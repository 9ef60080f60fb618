import { inject, Injectable, signal } from '@angular/core';
import type { LabelPrinter } from '../../../../../common/printing/label-printer';
import { LatestRun } from '../../../../core/async/latest-run';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { ZebraBLEService } from '../../../../core/print/zebra-ble.service';
import { validateIpAddress } from '../../../../core/print/zebra-printer';
import { ZebraWifiService } from '../../../../core/print/zebra-wifi.service';
import { ScreenWork } from './screen-work';

export type WirelessStatus =
  'wireless-connected' | 'wireless-not-connected' | 'wireless-error' | null;

/** The printer that a screen sets up, and how its commands get there. */
@Injectable()
export class PrinterReach {
  private readonly wifi = inject(ZebraWifiService);
  private readonly ble = inject(ZebraBLEService);
  private readonly work = inject(ScreenWork);
  private readonly checks = new LatestRun();

  readonly printer = signal<LabelPrinter | null>(null);
  readonly bluetoothConnected = signal(false);
  /** The last check reached the printer over the network; a socket that drops later is opened again when needed. */
  readonly wirelessConnected = signal(false);
  readonly wirelessStatus = signal<WirelessStatus>(null);

  /** Whether the printer answers over the network. It has half a minute for it. */
  async checkWifiStatus(): Promise<boolean> {
    const isLatest = this.checks.start();
    this.wirelessConnected.set(false);
    this.wirelessStatus.set(null);
    const printer = this.printer();
    const answer = validateIpAddress(printer?.printerAddress)
      ? await this.wifi.connect(printer).then(Boolean, () => null)
      : null;
    if (!isLatest()) return this.wirelessConnected();
    this.wirelessConnected.set(answer === true);
    this.wirelessStatus.set(
      answer ? 'wireless-connected' : answer === null ? 'wireless-error' : 'wireless-not-connected',
    );
    return answer === true;
  }

  /** The way for commands: over the network where that is possible. */
  transport(): ZebraWifiService | ZebraBLEService | null {
    if (this.wirelessConnected()) return this.wifi;
    return this.bluetoothConnected() ? this.ble : null;
  }

  /** Over the network where that is possible. A failure is said. */
  async print(command: string): Promise<void> {
    const sent = this.wirelessConnected()
      ? this.printOverWifi(command)
      : this.ble.print(command).then(() => true);
    if (!(await sent.catch(() => false))) {
      this.work.say(errorPopup('The printer could not be reached. Nothing was printed.'));
    }
  }

  private async printOverWifi(command: string): Promise<boolean> {
    try {
      await this.wifi.print(command);
    } catch (reason) {
      if (reason !== 'noprinter') {
        this.wifi.disconnect();
        this.wirelessStatus.set('wireless-not-connected');
        return false;
      }
      // The socket was lost; printers close it when nothing is printed for a while.
      const connecting = () => this.wifi.connect(this.printer()).catch(() => false);
      const isBack = !!(await this.work.cover(connecting));
      this.wirelessStatus.set(isBack ? 'wireless-connected' : 'wireless-not-connected');
      if (!isBack) return false;
      await this.wifi.print(command);
    }
    return true;
  }
}
