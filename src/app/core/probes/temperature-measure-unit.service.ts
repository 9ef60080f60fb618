import { inject, Injectable } from '@angular/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { LatestRun } from '../async/latest-run';
import { CompanySettings } from '../server/company-settings.service';
import { type MeasureUnit, measureUnits, type TemperatureUnit } from './temperature-unit';

const KEY = 'measureUnit';

/** The unit in which an outlet measures. The device remembers the one last read. */
@Injectable({ providedIn: 'root' })
export class TemperatureMeasureUnitService {
  private readonly companySettings = inject(CompanySettings);
  private readonly storage = inject(LocalStorageService);
  private readonly reads = new LatestRun();

  /** Never rejects: an outlet whose setting cannot be read keeps the remembered unit. */
  async getMeasureUnit(companyId: string): Promise<MeasureUnit> {
    const isLatest = this.reads.start();
    const unit = await this.read(companyId).catch(() => measureUnits[this.remembered() ?? 0]);
    if (isLatest()) this.storage.set(KEY, unit.id);
    return unit;
  }

  /** The outlet's unit as far as the device knows it. */
  remembered(): TemperatureUnit | null {
    const stored = this.storage.get(KEY);
    return measureUnits.find(({ id }) => String(id) === stored)?.id ?? null;
  }

  private async read(companyId: string): Promise<MeasureUnit> {
    const [celsius, fahrenheit] = measureUnits;
    const key = 'TEMPERATURE_MEASUREMENT_UNIT';
    const value = (await this.companySettings.getSettingPromise(companyId, key))?.value;
    return (value ?? celsius.code) === celsius.code ? celsius : fahrenheit;
  }
}
