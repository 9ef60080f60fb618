import { inject, Injectable, signal } from '@angular/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { LatestRun } from '../../core/async/latest-run';
import { CompanySettings } from '../../core/server/company-settings.service';
import { type MeasureUnit, measureUnits, type TemperatureUnit } from './temperature-unit';

const IN_USE = 'measureUnit';
const BY_OUTLET = 'measureUnits';

/** The unit in which an outlet measures. One is in use at a time: that of the outlet asked for last. */
@Injectable({ providedIn: 'root' })
export class TemperatureMeasureUnitService {
  private readonly companySettings = inject(CompanySettings);
  private readonly storage = inject(LocalStorageService);
  private readonly reads = new LatestRun();
  private readonly changes = signal(0);

  /**
   * Puts the outlet's unit to use: at once the one last read for it, then the server's.
   * Never rejects: an outlet whose setting cannot be read keeps the unit that the device knows.
   */
  async getMeasureUnit(companyId: string): Promise<MeasureUnit> {
    const isLatest = this.reads.start();
    const lastRead = unitWith(this.unitsRead()[companyId]);
    if (lastRead) this.use(lastRead);
    const answer = await this.read(companyId).catch(() => null);
    const unit = answer ?? lastRead ?? this.inUse();
    if (isLatest()) {
      this.use(unit);
      if (answer) this.storage.set(BY_OUTLET, { ...this.unitsRead(), [companyId]: unit.id });
    }
    return unit;
  }

  /** What readings are given and shown in, Celsius until one is known. A view that asks follows it. */
  inUse(): MeasureUnit {
    this.changes();
    return unitWith(this.storage.get(IN_USE)) ?? measureUnits[0];
  }

  private use(unit: MeasureUnit): void {
    this.storage.set(IN_USE, unit.id);
    this.changes.update((count) => count + 1);
  }

  private unitsRead(): Record<string, TemperatureUnit | undefined> {
    return this.storage.getObject(BY_OUTLET);
  }

  private async read(companyId: string): Promise<MeasureUnit> {
    const [celsius, fahrenheit] = measureUnits;
    const key = 'TEMPERATURE_MEASUREMENT_UNIT';
    const value = (await this.companySettings.getSettingPromise(companyId, key))?.value;
    return (value ?? celsius.code) === celsius.code ? celsius : fahrenheit;
  }
}

function unitWith(id: TemperatureUnit | string | null | undefined): MeasureUnit | undefined {
  return measureUnits.find((unit) => String(unit.id) === String(id));
}
