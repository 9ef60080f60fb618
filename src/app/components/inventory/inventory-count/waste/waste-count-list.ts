/*
 * Loads and holds the waste counts for one outlet and type, submitted ones from the server and
 * unsent ones from the device. A visit starts in showOutlet, which empties the lists, checks the
 * connection, loads the types and settles on one; selectCountType then reads both lists side by
 * side. Each read takes outlet and type from the signals, so these must be set before it starts.
 * Answers overtaken by a later visit or read are dropped.
 */
import { computed, inject, Injectable, signal } from '@angular/core';
import type { CountType, WasteCount } from '../../../../../common/inventory/count-records';
import { InventoryCountClient } from '../../../../../common/inventory/inventory-count.service';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../../../common/user-info';
import { LatestRun } from '../../../../core/async/latest-run';
import { LoadedList } from '../../../../core/async/loaded-list';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { TrackService } from '../../../../core/log/track.service';
import { ServerService } from '../../../../core/server/server.service';
import type { StockTake } from '../../../../domain/inventory/stock-take-tables';
import { codedFailure } from '../count-failures';
import { CountHandOver } from '../count-hand-over';
import { CountsInProgress } from '../counts-in-progress';

const NO_CONNECTION = {
  icon: 'alert',
  title: 'No Connection',
  text: 'This device is currently not connected to internet. Waste Counts will not appear in the list if you are not connected to the internet.',
} as const;

/** The waste counts of one outlet and one type: those submitted, and those in progress on the device. */
@Injectable()
export class WasteCountList {
  private readonly client = inject(InventoryCountClient);
  private readonly server = inject(ServerService);
  private readonly inProgress = inject(CountsInProgress);
  private readonly storage = inject(LocalStorageService);
  private readonly handOver = inject(CountHandOver);
  private readonly work = inject(ScreenWork);
  private readonly track = inject(TrackService);
  /**
   * Visits and device reads are numbered apart, because a refresh starts a new read without ending
   * the visit.
   */
  private readonly visits = new LatestRun();
  private readonly localReads = new LatestRun();

  readonly outletId = signal('');
  readonly types = new LoadedList<CountType>();
  /** Null before there are types; '' for none, which people can choose. */
  private readonly typeId = signal<string | null>(null);
  /**
   * Undefined while no type is chosen, and also when the chosen id is not among the loaded types.
   */
  readonly type = computed(() =>
    this.types.entries()?.find(({ countTypeId }) => countTypeId === this.typeId()),
  );
  readonly completed = new LoadedList<WasteCount>();
  /** Null until they have been read once. */
  readonly local = signal<readonly StockTake[] | null>(null);
  readonly isOffline = signal(false);

  constructor() {
    void this.inProgress.createTables();
  }

  /** Shows an outlet's counts of a type: the one named if the corporate has it, or else the first. */
  async showOutlet(outletId: string, typeId = this.typeId()): Promise<void> {
    const isLatest = this.visits.start();
    this.outletId.set(outletId);
    this.completed.clear();
    // A device read still running for the former outlet would otherwise fill in its counts after
    // the list has been emptied.
    this.localReads.cancel();
    this.local.set(null);
    this.isOffline.set(false);
    const { connected } = await this.work.cover(() => this.server.checkConnection());
    // Another outlet may have been chosen, or the screen left, while the connection was checked.
    if (!isLatest() || this.work.isOver) return;
    if (!connected) {
      this.types.clear();
      this.isOffline.set(true);
      return this.work.say(NO_CONNECTION);
    }
    const { corporateId = '' } = this.storage.getObject<Partial<UserInfo>>('userInfo');
    const isLoaded = await this.work.cover(() =>
      this.types.load(corporateId, () => this.client.wasteTypes(corporateId)),
    );
    const types = this.types.entries();
    if (!isLatest() || !isLoaded || !types) return;
    // With types 7 and 8, a wanted 8 is kept, an unknown 99 gives 7, and '' stays ''. With 8 as
    // the only type, '' gives 8. A corporate without types selects nothing, and no counts are
    // read.
    const isOffered = types.some(({ countTypeId }) => countTypeId === typeId);
    const isNone = typeId === '' && types.length > 1;
    if (isOffered || isNone) await this.selectCountType(typeId!);
    else if (types.length) await this.selectCountType(types[0].countTypeId);
  }

  async selectCountType(typeId: string): Promise<void> {
    this.typeId.set(typeId);
    await this.refresh();
  }

  async refresh(): Promise<void> {
    // Before there is a type, there is nothing to read anew.
    if (this.typeId() === null || !this.types.entries()) return;
    // A failed device read is dealt with inside its own method, so it does not cut the other one
    // short.
    await Promise.all([this.getCounts(), this.getInProgressWasteCounts()]);
  }

  async getCounts(): Promise<void> {
    const outletId = this.outletId();
    const typeId = this.typeId() ?? '';
    // The key names outlet and type, as in "2 8", so that a list is known by what it was asked
    // for.
    await this.work.cover(() =>
      this.completed.load(`${outletId} ${typeId}`, () => this.client.wasteCounts(outletId, typeId)),
    );
  }

  async getInProgressWasteCounts(): Promise<void> {
    const isLatest = this.localReads.start();
    const [outletId, typeId] = [this.outletId(), this.typeId()];
    // Counts of another type disappear at once, while those of the same type stay visible until
    // the new ones arrive.
    if (this.local()?.some((count) => count.typeId !== typeId)) this.local.set(null);
    try {
      const { counts, locationsComplete } = await this.inProgress.read((store) =>
        store.getLocalWasteCounts(outletId, typeId),
      );
      if (!isLatest()) return;
      this.local.set(counts);
      // With no counts there is nothing to tell about locations, so the value set earlier stays.
      if (counts.length) this.handOver.locationCompleted.set(locationsComplete);
    } catch (error) {
      // The failure of an overtaken read is ignored, since the later read reports for itself.
      if (isLatest()) this.localCountsFailed(error);
    }
  }

  /**
   * Shared with the screen, whose own work on device counts fails in the same way: the cause goes
   * to the log, and the user gets a coded message.
   */
  localCountsFailed(error: unknown): void {
    this.track.error('Waste Counts', 'Error with local waste counts', String(error));
    this.work.say(codedFailure('Error with Local Waste Counts', 104));
  }
}
