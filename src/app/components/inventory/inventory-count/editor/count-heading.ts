import { computed, inject, Injectable, signal } from '@angular/core';
import { StateService } from '@uirouter/core';
import type { CountHeader } from '../../../../../common/inventory/count-records';
import { InventoryCountClient } from '../../../../../common/inventory/inventory-count.service';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../../../common/user-info';
import { Dialogs, type PopupOptions } from '../../../../core/dialogs/dialogs';
import { CompanySettings } from '../../../../core/server/company-settings.service';
import type { StockTake } from '../../../../domain/inventory/stock-take-tables';
import { StockTakes } from '../../../../domain/inventory/stock-takes.service';
import { countAtSameTime, countOfSameTrading, COVERED, otherCounts } from '../count-conflicts';
import { CountHandOver, type ListedCount } from '../count-hand-over';
import { canBeChanged } from '../count-list-marks';
import {
  countedTime,
  type CountPeriod,
  isTimedType,
  periodOf,
  storedDay,
  takesTimedCounts,
} from '../count-period';
import { CountInHand } from './count-in-hand';

const NO_PERIOD: CountPeriod = { day: '', beforeTrading: false, time: '' };
const NOT_SAVED = {
  title: 'Not Saved',
  text: 'This change could not be saved on this device. Please try again.',
};

/** Date, time and before-trading value of the count. Each change is held against the submitted counts. */
@Injectable()
export class CountHeading {
  private readonly states = inject(StateService);
  private readonly storage = inject(LocalStorageService);
  private readonly dialogs = inject(Dialogs);
  private readonly settings = inject(CompanySettings);
  private readonly client = inject(InventoryCountClient);
  private readonly store = inject(StockTakes);
  private readonly handOver = inject(CountHandOver);
  private readonly inHand = inject(CountInHand);

  /** As the fields show it. */
  readonly period = signal(NO_PERIOD);
  /** As the local copy holds it: what "Cancel" puts back. */
  private stored = NO_PERIOD;
  /** The time that the count had last, also while it has none. */
  private lastTime = '';

  /** A submitted count covers the same period: this one cannot be sent until that is resolved. */
  readonly stockTakePresent = signal(false);

  /** The outlet takes several counts a day of the types that allow it. */
  private readonly showJumpCountTime = signal(false);
  private timeRule: Promise<void> | undefined;
  /** The count has a time of day in place of a before-trading value. */
  readonly isTimed = computed(() => {
    const count = this.inHand.count();
    return (
      this.showJumpCountTime() && !!count && isTimedType(count.typeId, this.handOver.countTypes())
    );
  });

  /** Reads whether counts have a time; what could not be read is asked for again at the next call. */
  readTimeRule(): Promise<void> {
    this.timeRule ??= this.loadTimeRule().catch(() => {
      this.timeRule = undefined;
    });
    return this.timeRule;
  }

  private async loadTimeRule(): Promise<void> {
    const outletId = this.storage.get('currentCompanyId') ?? '';
    const showJumpCountTime = await takesTimedCounts(this.settings, outletId);
    if (!this.handOver.countTypes().length) {
      const { corporateId = '' } = this.storage.getObject<Partial<UserInfo>>('userInfo');
      this.handOver.countTypes.set(await this.client.countTypes(corporateId));
    }
    this.showJumpCountTime.set(showJumpCountTime);
  }

  /** Shows the values of the count in hand. */
  open(): void {
    this.stored = periodOf(this.inHand.count()!);
    this.lastTime = this.stored.time;
    this.period.set(this.stored);
  }

  /** Looks for a submitted count of the same period. */
  checkIfStockTakeExists(): ListedCount | undefined {
    const found = this.countOfSamePeriod(this.handOver.counts());
    this.stockTakePresent.set(!!found);
    return found;
  }

  countOfSamePeriod<C extends CountHeader>(counts: readonly C[]): C | undefined {
    const others = otherCounts(counts, this.inHand.count()!);
    const period = this.period();
    return this.isTimed() && period.time
      ? countAtSameTime(period, others)
      : countOfSameTrading(period, others);
  }

  async change(change: Partial<CountPeriod>): Promise<void> {
    const before = this.period();
    const period = { ...before, ...change };
    // A field tells its value also when it is just left.
    if (JSON.stringify(period) === JSON.stringify(before)) return;
    this.period.set(period);
    const found = this.checkIfStockTakeExists();
    if (found) {
      if (await this.offerToResume(found)) return;
      // The time may have been cleared to choose the one that is taken: then it comes back.
      this.period.set({ ...this.stored, ...(change.time && { time: this.lastTime }) });
      this.checkIfStockTakeExists();
    }
    await this.save().catch(() => this.dialogs.alert(NOT_SAVED));
  }

  /** Writes what the fields show into the local copy. */
  async save(): Promise<void> {
    const period = this.period();
    const { id } = this.inHand;
    await this.store.updateChangedStockTakeCountDate(storedDay(period.day), id);
    await this.store.updateBeforeTrading(period.beforeTrading, id);
    if (period.time !== this.stored.time || period.day !== this.stored.day) {
      const { instant, text } = countedTime(period);
      await this.store.updateCountTime(instant, text, id);
    }
    this.stored = period;
    this.lastTime = period.time || this.lastTime;
  }

  /** The local copy with what the fields show, should the device not have stored it. */
  shownIn(count: StockTake): StockTake {
    const period = this.period();
    if (JSON.stringify(periodOf(count)) === JSON.stringify(period)) return count;
    const { instant, text } = countedTime(period);
    return {
      ...count,
      countDate: storedDay(period.day),
      beforeTrading: period.beforeTrading ? 'true' : 'false',
      countedDateTime: String(instant),
      countedDateTimeString: text,
    };
  }

  /** True when the person leaves this count for the one found. */
  async offerToResume(found: ListedCount): Promise<boolean> {
    const title = 'Stock Take Exist';
    if (!canBeChanged(found)) {
      await this.dialogs.alert(
        { title, text: `${COVERED}\n\nIt can no longer be changed.` },
        'Cancel',
      );
      return false;
    }
    const [{ allLinesCounted }] = await this.store.getLinesCounted(this.inHand.id);
    let resumes = false;
    const cancel = { text: 'Cancel' };
    const resume = { text: 'Resume', tapped: () => void (resumes = true) };
    const question: PopupOptions = allLinesCounted
      ? {
          text: `${COVERED}\n\nWhat you have counted here will be deleted when you resume it.`,
          buttons: [resume, { ...cancel, main: true }],
        }
      : {
          text: COVERED,
          markup: '<b>Please resume that count.</b>',
          buttons: [cancel, { ...resume, main: true }],
        };
    await this.dialogs.open({ title, ...question }).closed;
    return resumes && this.goToStockTake(found);
  }

  /** Opens a submitted count; the editor deletes the copy in hand once it has stored the other. */
  private async goToStockTake({ id, description }: ListedCount): Promise<boolean> {
    this.handOver.replacedCount.set(this.inHand.id);
    try {
      await this.states.go(
        'tab.inventoryCountEdit',
        { stateName: 'inventoryCountEdit', countTypeName: description ?? '', id },
        { reload: 'tab.inventoryCountEdit', location: 'replace' },
      );
      return true;
    } catch {
      // An editor that did not open must leave nothing for the next one to delete.
      this.handOver.replacedCount.set(null);
      return false;
    }
  }
}
