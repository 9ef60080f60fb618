import { inject, Injectable, signal } from '@angular/core';
import { DeviceFacts } from '../../../../../platform/ports';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import type { FoundPrinter } from '../../../../domain/printing/printers-in-range';
import { ZebraBLEService } from '../../../../domain/printing/zebra-ble.service';

const SCAN_SECONDS = 10;

/** The devices that show themselves over Bluetooth. */
@Injectable()
export class PrinterSearch {
  private readonly ble = inject(ZebraBLEService);
  private readonly facts = inject(DeviceFacts);
  private readonly work = inject(ScreenWork);

  readonly canScan = this.ble.init();
  /** Null until it is known, as the devices are. */
  readonly bluetoothEnabled = signal<boolean | null>(null);
  readonly devices = signal<readonly FoundPrinter[] | null>(null);

  async scan(): Promise<void> {
    const isOn = await this.switchOn();
    if (this.work.isOver) return;
    this.bluetoothEnabled.set(isOn);
    if (!isOn) return;
    const connected = this.ble.getSelectedDevice();
    // A printer that is still linked does not show itself.
    if (connected) this.ble.disconnect(connected).catch(() => undefined);
    this.devices.set(null);
    const looking = () => this.ble.scan(SCAN_SECONDS).catch(() => []);
    this.devices.set(await this.work.cover(looking, 'Scanning Bluetooth Devices...'));
  }

  private async switchOn(): Promise<boolean> {
    if (await this.ble.isEnabled().catch(() => false)) return true;
    // Elsewhere only the user can.
    if (this.facts.platform !== 'android') return false;
    return this.ble.enable().then(
      () => true,
      () => false,
    );
  }
}
