import { inject, Injectable, signal } from '@angular/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { type BluetoothDevice, BluetoothLe } from '../../../platform/ports';
import { LocalProbesSqlService, type ProbeRecord } from './local-probes-sql.service';
import { ProbeCommunicationService } from './probe-communication.service';
import { probeFamily } from './probe-families';
import { TemperatureMeasureUnitService } from './temperature-measure-unit.service';
import type { TemperatureUnit } from './temperature-unit';

/** Finds thermometers and links one at a time, for the whole app. */
@Injectable({ providedIn: 'root' })
export class ProbeService {
  private readonly bluetooth = inject(BluetoothLe);
  private readonly probe = inject(ProbeCommunicationService);
  private readonly storedProbes = inject(LocalProbesSqlService);
  private readonly outletUnit = inject(TemperatureMeasureUnitService);
  private readonly storage = inject(LocalStorageService);

  private readonly selected = signal<ProbeCommunicationService | null>(null);
  private onDisconnect: (() => void) | null = null;

  /** The device has Bluetooth LE. */
  readonly present = this.bluetooth.present;

  /** Rejects without Bluetooth LE. Where the app may not use it, it is as good as off. */
  async isEnabled(): Promise<boolean> {
    if (!this.present) throw new Error('BLE is not defined');
    return this.bluetooth.isEnabled().catch(() => false);
  }

  /** Asks the system to switch Bluetooth on; rejects when the user refuses. */
  enable(): Promise<void> {
    return this.bluetooth.enable();
  }

  /** The probes around, or null when there are none. */
  async scan(seconds: number): Promise<ProbeRecord[] | null> {
    let stored: ProbeRecord[] = [];
    this.storedProbes.getAllDevices().then(
      (all) => (stored = all),
      () => undefined,
    );
    const found = new Map<string, BluetoothDevice>();
    try {
      await Promise.all([
        this.bluetooth.scan(seconds, (device) => {
          if (probeFamily(device.name)) found.set(device.id, device);
        }),
        new Promise((resolve) => setTimeout(resolve, seconds * 1000 + 500)),
      ]);
    } catch {
      throw new Error('Error while scanning for probes!');
    }
    if (found.size === 0) return null;
    const measure_unit = this.outletUnit.inUse().id;
    return [...found.values()].map(
      ({ id, name }) =>
        stored.find((probe) => probe.id === id) ?? {
          id,
          name,
          title: name,
          measure_unit,
          scan: true,
        },
    );
  }

  async connect(device: ProbeRecord): Promise<ProbeCommunicationService> {
    const record = { ...device };
    const family = probeFamily(record.name);
    try {
      if (!family) throw new Error('No thermometer');
      await this.bluetooth.connect(record.id, () => {
        // The link of a probe that has been replaced means nothing any more.
        if (this.probe.getDeviceObject() === record) this.linkEnded();
      });
      await this.probe.init(record, family);
    } catch {
      this.linkEnded();
      // It may be linked and give no readings.
      this.bluetooth.disconnect(record.id).catch(() => undefined);
      throw new Error(`Cant connect to device: ${record.name}`);
    }
    this.selected.set(this.probe);
    return this.probe;
  }

  /** The probe stays selected until it is discarded or another one takes its place. */
  async disconnect(device: ProbeRecord): Promise<void> {
    try {
      await this.bluetooth.disconnect(device.id);
    } catch {
      throw new Error('Error while disconnecting from device!');
    }
  }

  isConnected(device: ProbeRecord): Promise<boolean> {
    return this.bluetooth.isConnected(device.id);
  }

  /** Called when a link is lost or cannot be made. There is one for the whole app: the last one given. */
  setOnDisconnect(handler: () => void): void {
    this.onDisconnect = handler;
  }

  /** A signal's value: a view that reads it follows the link. */
  getSelectedDevice(): ProbeCommunicationService | null {
    return this.selected();
  }

  discardSelectedDevice(): void {
    this.selected.set(null);
  }

  /** Reads the current outlet's unit anew. */
  async setMeasureUnitByCurrentCompany(): Promise<TemperatureUnit | undefined> {
    const outletId = this.storage.get('currentCompanyId');
    return outletId ? (await this.outletUnit.getMeasureUnit(outletId)).id : undefined;
  }

  private linkEnded(): void {
    this.probe.silence();
    this.selected.set(null);
    this.onDisconnect?.();
  }
}
