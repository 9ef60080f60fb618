import { computed, inject, Injectable } from '@angular/core';
import { CashoutService } from '../../../../common/cash/cashout.service';
import type { DayPart } from '../../../../common/sales/sales-day-records';
import { LoadedList } from '../../../core/async/loaded-list';

/** The parts of the day in which an outlet reckons: those of one outlet at a time. */
@Injectable({ providedIn: 'root' })
export class DayPartsService {
  private readonly client = inject(CashoutService);

  readonly dayParts = new LoadedList<DayPart>();
  private readonly byId = computed(
    () => new Map(this.dayParts.entries()?.map((dayPart) => [dayPart.id, dayPart])),
  );

  async loadDayParts(companyId: string): Promise<void> {
    await this.dayParts.load(companyId, () => this.client.getDayParts(companyId));
  }

  getDayPart(dayPartId: string | null | undefined): DayPart | undefined {
    return this.byId().get(dayPartId ?? '');
  }
}
