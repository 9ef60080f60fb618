/*
 * Decides what a tap on "new count" leads to, and passes the chosen period on to the editor.
 * Counts on the device are checked first: an unsent one of the type is resumed or overwritten, and
 * an unsent waste count of the outlet refuses the new one. Only then is a date asked for, and the
 * answer is compared with the submitted counts. The period travels in the signals of
 * CountHandOver, which must be set before the links open the editor. The day chosen last and the
 * time of entry live as long as this object does.
 */
import { inject, Injectable, Injector } from '@angular/core';
import type { CountType } from '../../../../../common/inventory/count-records';
import { calendarDay, Clock } from '../../../../core/clock';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { SQLDateParser } from '../../../../core/format/sql-date-parser';
import type { StockTake } from '../../../../domain/inventory/stock-take-tables';
import { StockTakes } from '../../../../domain/inventory/stock-takes.service';
import { COVERED, otherCounts } from '../count-conflicts';
import { CountHandOver, type ListedCount } from '../count-hand-over';
import { canBeChanged } from '../count-list-marks';
import { type CountPeriod, dayOf } from '../count-period';
import { resumeOrOverwrite } from '../count-questions';
import { SavedCounts } from '../saved-counts';
import { CountList } from './count-list';
import { CountLinks } from './count-list-links';
import { conflictingCount, isBeforeTradingByDefault } from './new-count-rules';
import { NEW_COUNT_QUESTION, NewCountPopup, type NewCountQuestion } from './new-count.popup';

/** Begins a count of the list's outlet and type, unless there is one that it would stand beside. */
@Injectable()
export class NewCount {
  private readonly list = inject(CountList);
  private readonly links = inject(CountLinks);
  private readonly handOver = inject(CountHandOver);
  private readonly stockTakes = inject(StockTakes);
  private readonly savedCounts = inject(SavedCounts);
  private readonly dialogs = inject(Dialogs);
  private readonly clock = inject(Clock);
  private readonly injector = inject(Injector);
  private readonly here = inject(CURRENT_SCREEN);

  /**
   * Together with the day, this decides the before-trading default; followDay renews it when the
   * date has changed.
   */
  private enteredAt = new Date(this.clock.now());
  /** The count date chosen last on this visit, "yyyy-MM-dd". */
  private day = calendarDay(this.enteredAt);
  /**
   * True from the tap until the popup has closed, not merely until it shows.
   */
  private asking = false;

  /** A second tap, before the first one's popup shows, does not ask again. */
  async addCount(type: CountType): Promise<void> {
    if (this.asking) return;
    this.asking = true;
    try {
      await this.ask(type);
    } catch (error) {
      this.list.localCountsFailed(error);
    } finally {
      // Also reset after a failure or an early return, or no further count could be begun on this
      // visit.
      this.asking = false;
    }
  }

  /** Settles when the popup is closed. */
  private async ask(type: CountType): Promise<void> {
    this.followDay();
    const outletId = this.list.outletId();
    const { isUnsent } = this.savedCounts;
    const stored = await this.stockTakes.getLocalCounts(outletId, type.countTypeId);
    const inProgress = stored.filter(isUnsent);
    // With several unsent counts of the type, the last one stored is offered.
    if (inProgress.length) return this.offerToResume(type, inProgress.at(-1)!);
    const waste = await this.stockTakes.checkIfLocalWasteCount(outletId);
    if (waste.some(isUnsent)) return this.refuseBesideWaste();
    // The submitted counts are needed for the last count day and for the conflict check, so
    // without them no date is asked for.
    if (await this.list.hasCounts()) await this.askForDate(type);
  }

  /** On a tablet the list can stay open overnight: the next day it is as good as entered anew. */
  private followDay(): void {
    const entered = calendarDay(this.enteredAt);
    const today = this.clock.today();
    if (entered === today) return;
    this.enteredAt = new Date(this.clock.now());
    // A day picked by hand is kept. Entered on 5 March with 4 March chosen, the list still
    // proposes 4 March on the 6th; with 5 March untouched, it proposes the 6th.
    if (this.day === entered) this.day = today;
  }

  private offerToResume(type: CountType, count: StockTake): Promise<void> {
    const popup = this.dialogs.open(
      resumeOrOverwrite('Count', {
        overwrite: () => this.overwrite(type, count),
        resume: () => this.links.openLocal(count.id, type.description),
      }),
    );
    return popup.closed;
  }

  /** The old count goes when the new one has arrived. */
  private overwrite(type: CountType, count: StockTake): void {
    // No date is asked for here: the new count takes the day chosen last, or else the day of
    // entry.
    const { day, enteredAt } = this;
    const beforeTrading = isBeforeTradingByDefault(day, this.clock.today(), enteredAt);
    this.handOverPeriod({ day, beforeTrading, time: '' });
    // The old count's id goes along with the new count, and nothing is deleted here.
    this.links.openNew(type, count.id);
  }

  private refuseBesideWaste(): Promise<void> {
    return this.dialogs.alert({
      title: 'Local Waste Count Exist',
      text: 'You already have a local waste count in progress.\n\nPlease Save or Remove local waste count from In Progress tab before you create a new stock take count.',
    });
  }

  private async askForDate(type: CountType): Promise<void> {
    const last = this.handOver.counts().at(0);
    const timed = await this.list.isTimed();
    // The screen may have been left during the wait above, and the popup must not open over
    // another one.
    if (!this.here.shown()) return;
    const question: NewCountQuestion = {
      timed,
      day: this.day,
      // Kept on this object rather than in the popup, so the next popup begins with it. An emptied
      // field falls back to the day of entry.
      dayChosen: (day) => (this.day = day || calendarDay(this.enteredAt)),
      today: this.clock.today(),
      enteredAt: this.enteredAt,
      lastCountDay: last ? dayOf(last) : null,
      create: (period) => this.createNewCount(type, period),
    };
    // The child injector adds the question to what the popup component can inject. The component
    // brings its own buttons, hence the empty list.
    const popup = this.dialogs.open({
      title: 'New Count',
      component: NewCountPopup,
      injector: Injector.create({
        providers: [{ provide: NEW_COUNT_QUESTION, useValue: question }],
        parent: this.injector,
      }),
      buttons: [],
    });
    await popup.closed;
  }

  private createNewCount(type: CountType, period: CountPeriod): void {
    const companyId = this.list.outletId() ?? '';
    // The planned count has no id yet, so the empty one fills its place in the comparison.
    const planned = { id: '', typeId: type.countTypeId, companyId };
    const conflict = conflictingCount(period, otherCounts(this.handOver.counts(), planned));
    // Nothing has been handed over at this point, so a conflict leaves the former period in
    // CountHandOver untouched.
    if (conflict) return this.showPopupOfExistingStockTake(conflict);
    this.handOverPeriod(period);
    this.links.openNew(type);
  }

  private handOverPeriod({ day, beforeTrading, time }: CountPeriod): void {
    this.handOver.convertedCountDate.set(SQLDateParser.getDate(day));
    this.handOver.beforeTradingStock.set(beforeTrading);
    // Day and time are joined into one local moment, "2024-03-04" and "14:30" into
    // "2024-03-04T14:30". Without a time the signal is set to null, which also clears the time of
    // an earlier count.
    this.handOver.newJumpCountTime.set(time ? SQLDateParser.getDateTime(`${day}T${time}`) : null);
  }

  /** A count that can no longer be changed cannot be resumed either. */
  private showPopupOfExistingStockTake(count: ListedCount): void {
    const back = { text: 'Back' };
    const resume = {
      text: 'Resume',
      main: true,
      tapped: () => this.links.openSubmitted(count.id, count.description),
    };
    const open = canBeChanged(count);
    this.dialogs.open({
      title: 'Stock Take Exist',
      text: `${COVERED}\n\n${open ? 'Please resume that count.' : 'That count is locked.'}`,
      buttons: open ? [back, resume] : [{ ...back, main: true }],
    });
  }
}
