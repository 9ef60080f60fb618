/*
 * Turns the screen's address into a count stored on the device, or into null when there is nothing
 * to edit. The state name decides the way: a new count and a submitted one are downloaded and
 * stored through copy(), while a local count, or a submitted one whose copy is still there, is
 * read from the store. Refusals go through refuse(), which tells the person and moves on only if
 * the screen is still shown. The address and the count to replace are read once at construction,
 * so an instance serves a single opening.
 */
import { inject, Injectable } from '@angular/core';
import { StateService } from '@uirouter/core';
import type { CountDocument } from '../../../../../common/inventory/count-records';
import { InventoryCountClient } from '../../../../../common/inventory/inventory-count.service';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../../../common/user-info';
import { calendarDay, Clock } from '../../../../core/clock';
import { Dialogs, type PopupOptions } from '../../../../core/dialogs/dialogs';
import { TrackService } from '../../../../core/log/track.service';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import type { StockTake } from '../../../../domain/inventory/stock-take-tables';
import { StockTakes } from '../../../../domain/inventory/stock-takes.service';
import { codedFailure, failureText, LOG_PAGE } from '../count-failures';
import { CountHandOver } from '../count-hand-over';
import { type CountPeriod, countedTime, isTimedType, timeOfDay } from '../count-period';
import { CountsInProgress } from '../counts-in-progress';
import { SavedCounts } from '../saved-counts';
import { ChangedLines } from './changed-lines';
import { type CopyDetails, receivedCount } from './count-copy';
import { CountInHand, type CountOrigin } from './count-in-hand';
import { CountJournal } from './count-journal';

const NOTHING_TO_COUNT = {
  title: 'Cannot Load Count',
  text: 'You do not have any Inventory Locations and/or Products setup, please complete this configuration before attempting an inventory count',
};
const GONE = { title: 'Cannot Load Count', text: 'This count is no longer on this device.' };

/**
 * The origin tells how the row got into the store: "count in progress" was there already, while
 * the other two were copied by this opening.
 */
export interface OpenedCount {
  count: StockTake;
  origin: CountOrigin;
}

/** Gets the count that the screen's address names, as a copy on the device. */
@Injectable()
export class CountEntry {
  private readonly screen = inject(CURRENT_SCREEN);
  private readonly states = inject(StateService);
  private readonly dialogs = inject(Dialogs);
  private readonly track = inject(TrackService);
  private readonly clock = inject(Clock);
  private readonly storage = inject(LocalStorageService);
  private readonly client = inject(InventoryCountClient);
  private readonly store = inject(StockTakes);
  private readonly handOver = inject(CountHandOver);
  private readonly inHand = inject(CountInHand);
  private readonly journal = inject(CountJournal);
  private readonly changedLines = inject(ChangedLines);
  private readonly inProgress = inject(CountsInProgress);
  private readonly savedCounts = inject(SavedCounts);

  /**
   * Initialisers run from top to bottom, so the fields from here on have to stay below the
   * injected services that they read.
   */
  private readonly params = this.screen.params as Record<string, string>;
  private readonly companyId = this.storage.get('currentCompanyId') ?? '';
  private readonly user = this.storage.getObject<Partial<UserInfo>>('userInfo');
  /** The copy that the next one takes the place of. */
  private readonly replacedCount = this.handOver.replacedCount();
  /** Such a copy opens without the network. */
  readonly isOnDevice = this.params['stateName'] === 'inventoryCountEditLocal';

  constructor() {
    // The field above has taken the id by now, as initialisers run before this body. Clearing it
    // keeps a later opening from replacing a count that it was not asked to replace.
    this.handOver.replacedCount.set(null);
  }

  /** Null when there is nothing to edit; the person has been told why. */
  async open(): Promise<OpenedCount | null> {
    const { stateName, id } = this.params;
    // A back button can lead here from a device that has just been cleared.
    await this.inProgress.createTables();
    // Here the id is that of a count type, not of a count, so it must not reach the clean-up of
    // copies below.
    if (stateName === 'inventoryCountListView') return this.newCount(id);
    // Has to come before the lookups: submittedCount() takes any row that it still finds as being
    // edited, and then downloads nothing.
    if (!this.savedCounts.isUnsent({ id })) await this.savedCounts.removeCopy(id);
    if (stateName === 'inventoryCountEdit') return this.submittedCount(id);
    if (stateName === 'inventoryCountEditLocal') return this.localCount(id);
    return null;
  }

  /**
   * Reads the device alone, so it works without the network. An empty result leaves count
   * undefined, which ends in a refusal and the way back to the list.
   */
  private async localCount(countId: string): Promise<OpenedCount | null> {
    const [count] = await this.store.getStockTake(countId);
    if (!count) return this.refuse(GONE, () => this.inHand.backToInventoryCountList());
    return { count, origin: 'count in progress' };
  }

  /**
   * Looks on the device first, so that quantities entered earlier are not overwritten by a fresh
   * download.
   */
  private async submittedCount(countId: string): Promise<OpenedCount | null> {
    const [count] = await this.store.getStockTake(countId);
    if (count) {
      // It is being edited already, and goes on as it was left.
      if (this.replacedCount) await this.store.removeCount(this.replacedCount);
      return { count, origin: 'count in progress' };
    }
    let document: CountDocument;
    try {
      document = await this.client.count(countId);
    } catch (error) {
      this.log('Error code: 111, error creating count lines!', error, '1543');
      // No follow-up is passed, so the person stays on this screen after the message.
      return this.refuse(codedFailure('Error Creating Count Lines', 111));
    }
    // The lines of a new count have ids of their own; these have those of every earlier copy.
    this.journal.forget(document.countLines.map(({ id }) => id ?? ''));
    // No chosen period goes along, so a date or before-trading value left over from the count list
    // does not replace the document's own.
    return this.copy(document, { isNewCount: false });
  }

  /**
   * Downloads, checks and only then stores, so a failure or an empty count leaves the count to be
   * replaced untouched.
   */
  private async newCount(countTypeId: string): Promise<OpenedCount | null> {
    const toList = () => this.inHand.backToInventoryCountList();
    const chosen = this.inHand.isWasteMode ? this.wastePeriod() : this.chosenPeriod(countTypeId);
    // Started before the count is requested, so that both load at the same time. The catch is
    // attached at once, because the method may return without ever awaiting this promise; null
    // then stands for a failed download.
    const wasteTypes = this.client
      .wasteTypes(this.user.corporateId ?? '')
      .catch((error: unknown) => {
        this.log('Error code: 109, error downloading waste types!', error, '1129');
        return null;
      });
    let document: CountDocument;
    try {
      // The chosen day wins over today. For a timed type, 4 March 2024 with 10:30 is sent as
      // 2024-03-04T10:30:00; for an untimed one the text is empty and becomes undefined, so the
      // query goes without it.
      document = await this.client.newCount({
        companyId: this.companyId,
        userId: this.user.userId ?? '',
        countTypeId,
        countedDateTime: countedTime({ day: this.clock.today(), ...chosen }).text || undefined,
      });
    } catch (error) {
      this.log(`Error while creating a new count ${this.companyId}`, error, '1803');
      return this.refuse(codedFailure('Error Creating Count', 118), toList, 'Ok');
    }
    if (!document.countLines.length || !document.locations.length) {
      return this.refuse(NOTHING_TO_COUNT, toList);
    }

    const types = await wasteTypes;
    // Not awaited: the count opens behind the message. An empty list is no failure and gives no
    // message.
    if (!types) void this.dialogs.alert(codedFailure('Error Downloading Waste Types', 109));
    const wasteType = types?.find(({ countTypeId: id }) => id === document.typeId);
    // wasteEntry has three outcomes: true when the type is in the list, false when a filled list
    // lacks it, and undefined when the list is empty or failed, which leaves the document's own
    // value.
    const opened = await this.copy(document, {
      isNewCount: true,
      chosen,
      description: (this.inHand.isWasteMode && this.params['countTypeName']) || undefined,
      wasteEntry: types?.length ? !!wasteType : undefined,
    });
    // The person may have left while the copy was being stored, and changing the address would
    // then pull them back.
    if (opened && this.screen.shown()) this.nameCopyInAddress(opened.count);
    return opened;
  }

  /** A count of the type "Waste" is always one of today; for the other waste types the service tells the day. */
  private wastePeriod(): Partial<CountPeriod> {
    // The pattern spans the whole name: "WASTE" matches, "Kitchen Waste" does not. An empty result
    // lets the service's day stand.
    return /^waste$/i.test(this.params['countTypeName']) ? { day: this.clock.today() } : {};
  }

  /** What the count list asked for. */
  private chosenPeriod(countTypeId: string): Partial<CountPeriod> {
    // Without a date the day is left out of the result altogether, because an undefined day would
    // overwrite today where newCount() spreads it.
    const day = this.handOver.convertedCountDate();
    const time = this.handOver.newJumpCountTime();
    // A time left over from a timed type is dropped for any other type; the result then has an
    // empty time.
    const isTimed = isTimedType(countTypeId, this.handOver.countTypes());
    return {
      ...(day && { day: calendarDay(day) }),
      beforeTrading: this.handOver.beforeTradingStock() ?? undefined,
      time: isTimed && time ? timeOfDay(time) : '',
    };
  }

  private async copy(
    document: CountDocument,
    details: Omit<CopyDetails, 'today'>,
  ): Promise<OpenedCount | null> {
    // Whoever has left meanwhile began nothing, and keeps the copy that this one would replace.
    if (!this.screen.shown()) return null;
    try {
      const locationsComplete = this.handOver.locationCompleted();
      const today = this.clock.today();
      const received = receivedCount(document, { ...details, today, locationsComplete });
      // The replaced count is handed over in the same call that stores the new one, so it is given
      // up only once a usable document has arrived.
      const id = await this.store.copyCount(received, this.replacedCount);
      this.track.info(LOG_PAGE, 'Successfully imported counts lines', '', '1604');
      if (!details.isNewCount) this.changedLines.begin(id);
      // Read back so that callers get the row in its stored form, in which flags are texts such as
      // "true".
      const [count] = await this.store.getStockTake(id);
      return { count, origin: details.isNewCount ? 'new count' : 'submitted count' };
    } catch (error) {
      if (details.isNewCount) this.log('Error while inserting batch count lines', error, '1350');
      else this.log('Error while inserting batch lines into database!', error, '1535');
      return this.giveUp(error);
    }
  }

  /** The device cannot store or read the count. */
  giveUp(error: unknown): null {
    const text = `The following error occurred: ${(error as Error).message}`;
    this.log(text, error, '1609');
    return this.refuse({ text }, () => this.inHand.backToInventoryCountList());
  }

  /** So that a reload, or a step back to this screen, goes on with this count in place of beginning another. */
  private nameCopyInAddress({ id }: StockTake): void {
    // The other parameters, such as the type name, are kept. Replacing the history entry means
    // that stepping back does not meet the address that begins a new count.
    const params = { ...this.params, stateName: 'inventoryCountEditLocal', id };
    void this.states.go(this.screen.state.name, params, { location: 'replace' });
  }

  /**
   * Returns null at once, without waiting for the message to be closed; the follow-up runs after
   * that.
   */
  private refuse(message: PopupOptions, then?: () => void, button?: string): null {
    // Whoever has gone on to another screen stays there.
    void this.dialogs.alert(message, button).then(() => this.screen.shown() && then?.());
    return null;
  }

  private log(description: string, error: unknown, line: string): void {
    this.track.error(LOG_PAGE, description, failureText(error), line);
  }
}
