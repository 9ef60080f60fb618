import { computed, inject, Injectable, signal } from '@angular/core';
import { forgetWithPerson } from '../../../../common/http/default-headers';
import type { Outlet } from '../../../../common/outlet';
import { AllowedCompanies } from '../../../../common/resources';
import type { LiveSalesEntry } from '../../../../common/sales/live-sales-records';
import { SalesReportingService } from '../../../../common/sales/sales-reporting.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../../common/user-info';
import { LoadedList } from '../../../core/async/loaded-list';
import { LoadedRecord } from '../../../core/async/loaded-record';
import { Clock } from '../../../core/clock';
import { UserContextService } from '../../../core/server/user-context.service';
import { inOrderOf } from '../../../core/format/in-order-of';
import { currentDOB } from '../../../domain/sales/current-dob';
import { type OutletRow, outletSales } from './outlet-sales';

const PAGE_SIZE = 100;
/** Neither head offices nor warehouses. */
const OUTLET_TYPE = 1;

/** The running day's sales of every outlet that the person may see. */
@Injectable()
export class LiveSalesFeed {
  private readonly allowedCompanies = inject(AllowedCompanies);
  private readonly context = inject(UserContextService);
  private readonly client = inject(SalesReportingService);
  private readonly storage = inject(LocalStorageService);
  private readonly clock = inject(Clock);

  private readonly outlets = new LoadedList<Outlet>();
  private readonly user = new LoadedRecord<{ locale?: string }>();
  /** What each outlet sent last; those without sales are missing. */
  private readonly entries = new LoadedRecord<ReadonlyMap<string, LiveSalesEntry>>();
  private readonly parts = [this.outlets, this.user, this.entries];

  /** The business day of the sales, "yyyy-MM-dd". */
  readonly date = signal('');
  readonly failed = computed(
    () => this.parts.some((part) => part.failed()) && !this.parts.some((part) => part.loading()),
  );

  /** Null until all of them are known: sums over some outlets would pass for the whole. */
  readonly rows = computed(() => {
    const [outlets, user, entries] = [
      this.outlets.entries(),
      this.user.record(),
      this.entries.record(),
    ];
    if (!outlets || !user || !entries) return null;
    const rows = outlets.map((outlet): OutletRow => {
      const entry = entries.get(outlet.id);
      return { ...outlet, sales: entry && outletSales(entry, user.locale) };
    });
    return rows.sort(inOrderOf(({ name }) => name));
  });

  constructor() {
    forgetWithPerson(() => this.clear());
  }

  isOfToday(): boolean {
    return this.date() === currentDOB(this.clock);
  }

  clear(): void {
    for (const part of this.parts) part.clear();
    this.date.set('');
  }

  /** Reads the sales anew; the outlets too where they are missing, and on a new day. */
  load(): void {
    if (!this.isOfToday()) this.clear();
    const date = currentDOB(this.clock);
    this.date.set(date);
    if (!this.outlets.entries()) {
      const { userId } = this.storage.getObject<Partial<UserInfo>>('userInfo');
      const request = { userId, typeId: OUTLET_TYPE };
      void this.outlets.load(date, () => this.allowedCompanies.query(request));
    }
    if (!this.user.record()) {
      void this.user.load(date, async () => (await this.context.contextPromise()) ?? {});
    }
    void this.entries.load(date, () => this.readPages());
  }

  /** One page after another; the first empty one is the end. */
  private async readPages(): Promise<ReadonlyMap<string, LiveSalesEntry> | null> {
    const entries = new Map(this.entries.record());
    for (let page = 1; ; page++) {
      const answer = await this.client.getLiveSalesPage(page, PAGE_SIZE);
      if (!answer) return null;
      if (!Array.isArray(answer.results) || !answer.results.length) return entries;
      for (const entry of answer.results) {
        if (entry.liveSales) entries.set(entry.outlet.id, entry);
      }
    }
  }
}
