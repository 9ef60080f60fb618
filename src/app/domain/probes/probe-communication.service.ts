import { inject, Injectable, signal } from '@angular/core';
import { BluetoothLe } from '../../../platform/ports';
import type { ProbeRecord } from './local-probes-sql.service';
import { isPress, type ProbeFamily, type ProbeMessage } from './probe-families';
import { TemperatureMeasureUnitService } from './temperature-measure-unit.service';
import { CelsiusUnit, degreesIn, FahrenheitUnit, type Temperature } from './temperature-unit';

/** Takes a reading in the outlet's unit, or null while the probe has none. */
export type HearTemperature = (degrees: number | null) => void;

/** The connected probe. There is one for the whole app, and whoever asked last hears it. */
@Injectable({ providedIn: 'root' })
export class ProbeCommunicationService {
  private readonly bluetooth = inject(BluetoothLe);
  private readonly outletUnit = inject(TemperatureMeasureUnitService);

  private readonly device = signal<ProbeRecord | null>(null);
  private family: ProbeFamily | null = null;
  /** Undefined until the probe has told one. */
  private latest: Temperature | null | undefined;
  private isHeld = false;
  private onTemperatureChange: HearTemperature | null = null;
  private onTemperatureCapture: (() => void) | null = null;

  /** Begins to listen to a probe that has just been linked; rejects when it gives no readings. */
  async init(device: ProbeRecord, family: ProbeFamily): Promise<this> {
    this.device.set(device);
    this.family = family;
    this.latest = undefined;
    this.silence();

    const { service, reading, capture } = family;
    const hear = (message: ProbeMessage) => {
      // A probe that was linked before may still be talking.
      if (this.device() === device) this.deliver(message);
    };
    if (capture) {
      await this.bluetooth
        .subscribe(device.id, service, capture, (value) => hear({ captured: isPress(value) }))
        // Some models have no button.
        .catch(() => undefined);
    }
    await this.bluetooth.subscribe(device.id, service, reading, (value) =>
      hear(family.decode(value)),
    );
    // The probe's own display follows in its time; readings are right without it.
    this.setTemperatureMeasureUnit().catch(() => undefined);
    return this;
  }

  /** A signal's value: another probe can take the place of this one. */
  getDeviceObject(): ProbeRecord | null {
    return this.device();
  }

  /** Replaces the one who heard the readings before, and hears the latest at once. */
  setOnTemperatureChange(hear: HearTemperature): void {
    this.onTemperatureChange = hear;
    this.isHeld = false;
    this.tellTemperature();
  }

  /** Somebody types a temperature in place of the readings: they wait until `resume` or a press of the button. */
  hold(): void {
    this.isHeld = true;
  }

  resume(): void {
    if (!this.isHeld) return;
    this.isHeld = false;
    this.tellTemperature();
  }

  /** Tells the latest reading, again when the outlet's unit has changed. */
  tellTemperature(): void {
    if (this.latest === undefined || this.isHeld) return;
    this.onTemperatureChange?.(this.reading());
  }

  /** The latest one, or null while the probe has none. */
  reading(): number | null {
    // Limits are set in the outlet's unit, so that one counts, whatever the probe shows.
    return this.latest ? degreesIn(this.outletUnit.inUse().id, this.latest) : null;
  }

  /** Replaces the one who heard the presses of the probe's button before. */
  setOnTemperatureCapture(hear: () => void): void {
    this.onTemperatureCapture = hear;
  }

  silence(): void {
    this.onTemperatureChange = null;
    this.onTemperatureCapture = null;
  }

  /** Sets the unit that the probe itself shows, where it has such a setting. */
  async setTemperatureMeasureUnit(unit = this.device()?.measure_unit): Promise<void> {
    const device = this.device();
    if (!device || !this.family) return;
    if (unit !== CelsiusUnit && unit !== FahrenheitUnit) {
      throw new Error('Measure unit is not supported!');
    }
    device.measure_unit = unit;
    const { service, settings } = this.family;
    if (!settings) return;
    const { id } = device;
    const values = (await this.bluetooth.read(id, service, settings)).slice();
    values[0] = unit;
    await this.bluetooth.writeWithoutResponse(id, service, settings, values);
  }

  private deliver({ captured, temperature }: ProbeMessage): void {
    // First the press: it means the reading before it, so without one it means nothing.
    if (captured && this.latest !== undefined) {
      // Without a reading of its own it leaves what was typed.
      if (this.latest) this.resume();
      this.onTemperatureCapture?.();
    }
    if (temperature === undefined) return;
    this.latest = temperature;
    this.tellTemperature();
  }
}
