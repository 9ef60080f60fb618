import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import type { CountType } from '../../../../../common/inventory/count-records';
import { InventoryCountClient } from '../../../../../common/inventory/inventory-count.service';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../../../common/user-info';
import { LatestRun } from '../../../../core/async/latest-run';
import { underBriefOverlay } from '../../../../core/dialogs/brief-overlay';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { TrackService } from '../../../../core/log/track.service';
import { CompanySettings } from '../../../../core/server/company-settings.service';
import type { StockTake } from '../../../../domain/inventory/stock-take-tables';
import { CountHandOver, type ListedCount } from '../count-hand-over';
import { latestFirst, markedCounts } from '../count-list-marks';
import { takesTimedCounts } from '../count-period';
import { CountsInProgress } from '../counts-in-progress';

/** The counts of one outlet and one type: those submitted, and those in progress on the device. */
@Injectable()
export class CountList {
  private readonly client = inject(InventoryCountClient);
  private readonly inProgress = inject(CountsInProgress);
  private readonly settings = inject(CompanySettings);
  private readonly storage = inject(LocalStorageService);
  private readonly handOver = inject(CountHandOver);
  private readonly dialogs = inject(Dialogs);
  private readonly track = inject(TrackService);

  private readonly typeReads = new LatestRun();
  private readonly countReads = new LatestRun();
  private readonly localReads = new LatestRun();
  private countsRead: Promise<void> | undefined;
  /** Whether the outlet's timed counts carry a time; settles once its setting has been read. */
  private showJumpCountTime = Promise.resolve(false);

  readonly outletId = signal<string | null>(null);
  readonly countTypes = this.handOver.countTypes.asReadonly();
  readonly selected = computed(() =>
    this.countTypes().find(({ countTypeId }) => countTypeId === this.handOver.selectedCountType()),
  );
  readonly counts = computed(() => latestFirst(this.handOver.counts()));
  /** Whether `counts` is what the service holds now. */
  readonly countsState = signal<'loading' | 'loaded' | 'failed'>('loading');
  readonly localCounts = signal<readonly StockTake[]>([]);

  constructor() {
    // An answer that comes after the screen has gone must not reach the hand-over.
    inject(DestroyRef).onDestroy(() => this.dropAnswers());
    void this.inProgress.createTables();
  }

  /** Shows an outlet's counts, of the type chosen last if the corporate still has it. */
  async showOutlet(outletId: string | null): Promise<void> {
    this.dropAnswers();
    const isLatest = this.typeReads.start();
    this.outletId.set(outletId);
    this.localCounts.set([]);
    this.countsState.set('loading');
    this.keepCounts(({ companyId }) => companyId === outletId);
    this.showJumpCountTime = takesTimedCounts(this.settings, outletId ?? '').catch(() => false);
    // They need no service, and it may be slow to answer.
    void this.getInProgressCounts();

    const types = await this.getCountTypes();
    if (!isLatest()) return;
    if (types) this.handOver.countTypes.set(types);
    const type = this.selected() ?? this.countTypes().at(0);
    if (type) await this.selectCountType(type.countTypeId);
    else this.countsState.set(types ? 'loaded' : 'failed');
  }

  async selectCountType(countTypeId: string): Promise<void> {
    this.handOver.selectedCountType.set(countTypeId);
    this.handOver.countTypeSelectedDescription.set(this.selected()?.description ?? null);
    this.keepCounts(({ typeId }) => typeId === countTypeId);
    await this.refresh();
  }

  /** Reads the counts submitted and those in progress. */
  async refresh(): Promise<void> {
    await Promise.all([this.getCounts(), this.getInProgressCounts()]);
  }

  /** The type's counts carry a time in this outlet. */
  async isTimed(): Promise<boolean> {
    return this.selected()?.lineCheck === true && (await this.showJumpCountTime);
  }

  /** Whether the submitted counts are known; asks for them again when they are not, and says when that fails. */
  async hasCounts(): Promise<boolean> {
    if (this.countsState() !== 'loaded') void this.getCounts();
    // A read that is overtaken says nothing: the newer one does.
    for (let read; read !== this.countsRead; await read) read = this.countsRead;
    if (this.countsState() === 'failed') {
      void this.dialogs.alert({
        title: 'Error Downloading Counts',
        text: 'Please check your connection and try again.\nError Code: 103',
      });
    }
    return this.countsState() === 'loaded';
  }

  /** Reads the submitted counts; those read before stay when it fails. */
  getCounts(): Promise<void> {
    this.countsRead = this.readCounts();
    return this.countsRead;
  }

  private async readCounts(): Promise<void> {
    const isLatest = this.countReads.start();
    const type = this.selected();
    if (!type) return;
    this.countsState.set('loading');
    try {
      const answer = this.client.counts(this.outletId() ?? '', type.countTypeId);
      const counts = await underBriefOverlay(this.dialogs, answer);
      const showJumpCountTime = await this.showJumpCountTime;
      if (!isLatest()) return;
      this.handOver.counts.set(
        markedCounts(counts, { isJumpCount: type.lineCheck === true, showJumpCountTime }),
      );
      this.countsState.set('loaded');
    } catch {
      if (!isLatest()) return;
      // The list says so itself: a popup could be the only word after a count was saved.
      this.countsState.set('failed');
    }
  }

  /** While no type is known, as on a first visit offline, every count of the outlet is listed. */
  async getInProgressCounts(): Promise<void> {
    const isLatest = this.localReads.start();
    const outletId = this.outletId();
    const type = this.selected();
    try {
      const { counts, locationsComplete } = await this.inProgress.read((store) =>
        type ? store.getLocalCounts(outletId, type.countTypeId) : store.checkIfLocalCount(outletId),
      );
      if (!isLatest()) return;
      this.localCounts.set(counts);
      if (counts.length) this.handOver.locationCompleted.set(locationsComplete);
    } catch (error) {
      if (isLatest()) this.localCountsFailed(error);
    }
  }

  localCountsFailed(error: unknown): void {
    this.track.error('Inventory Counts', 'Error with local counts', String(error));
    void this.dialogs.alert({
      title: 'Error with Local Counts',
      text: 'Please try again.\nError Code: 104',
    });
  }

  /** Null when they cannot be read. */
  private getCountTypes(): Promise<CountType[] | null> {
    const { corporateId = '' } = this.storage.getObject<Partial<UserInfo>>('userInfo');
    const types = this.client.countTypes(corporateId);
    return underBriefOverlay(this.dialogs, types).catch(() => null);
  }

  /** Counts of another outlet or type are neither shown nor held against a new count. */
  private keepCounts(belongs: (count: ListedCount) => boolean): void {
    this.handOver.counts.update((counts) => counts.filter(belongs));
  }

  private dropAnswers(): void {
    for (const reads of [this.typeReads, this.countReads, this.localReads]) reads.cancel();
  }
}
