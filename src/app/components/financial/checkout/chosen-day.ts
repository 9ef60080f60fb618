import { computed, inject, Injectable, signal } from '@angular/core';
import { CashoutService } from '../../../../common/cash/cashout.service';
import { LoadedRecord } from '../../../core/async/loaded-record';
import { Clock } from '../../../core/clock';
import { isCalendarDay } from '../../../core/format/local-day';
import { OutletChoice } from '../../../domain/outlets/outlet-choice';

/** The outlet's business date that is checked out, and whether it is locked. */
@Injectable()
export class ChosenDay {
  private readonly client = inject(CashoutService);

  readonly companyId = inject(OutletChoice).current() ?? '';
  /** As the field has it; half a date is none. */
  readonly typed = signal(inject(Clock).today(-1));
  /** "yyyy-MM-dd" */
  readonly businessDate = computed(() => (isCalendarDay(this.typed()) ? this.typed() : null));
  readonly lock = new LoadedRecord<{ isLocked: boolean }>();

  private checking = this.readLock();

  businessDateChanged(typed: string): void {
    this.typed.set(typed);
    this.checkLock();
  }

  checkLock(): void {
    this.checking = this.readLock();
  }

  /** As soon as it is known. Rejects when nobody can tell. */
  async isLocked(): Promise<boolean> {
    await this.checking;
    const lock = this.lock.record();
    if (!lock) throw new Error('Nobody can tell whether the day is locked');
    return lock.isLocked;
  }

  private async readLock(): Promise<void> {
    const date = this.businessDate();
    if (!date) return this.lock.clear();
    const request = async () => ({ isLocked: await this.client.isLocked(this.companyId, date) });
    await this.lock.load(date, request);
  }
}
