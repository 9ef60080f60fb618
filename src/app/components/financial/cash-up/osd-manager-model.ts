import { inject, Injectable, signal } from '@angular/core';
import type { CashSheetBody } from '../../../../common/cash/cash-sheet-records';
import { OSDManagerService } from '../../../../common/cash/osd-manager.service';
import { Clock } from '../../../core/clock';
import { CurrencyLoadService } from '../../../core/format/currency-load.service';
import { CompanySettings } from '../../../core/server/company-settings.service';
import { OutletSource } from './outlet-source';
import { type CashUpEntries, newEntries } from './wizard/cash-up-entries';
import type { CashUpSettings } from './wizard/confirmation';

const SETTINGS = 'OSD_SETTINGS';
const VARIANCE_WARNING = 'CASHSHEET_VARIANCE_WARNING_AMOUNT';

/** The cash-up in progress: its outlet and day, what there is to choose from, and what has been entered. */
@Injectable({ providedIn: 'root' })
export class OsdManagerModel {
  private readonly client = inject(OSDManagerService);
  private readonly companySettings = inject(CompanySettings);
  private readonly currency = inject(CurrencyLoadService);
  private readonly clock = inject(Clock);

  readonly companyId = signal('');
  readonly posSiteItems = this.source('The tills', (id) => this.client.getPosSiteItems(id));
  readonly payoutCategories = this.source('The categories', () =>
    this.client.getPayoutCategories(),
  );
  readonly accountCustomers = this.source('The accounts', (id) =>
    this.client.getAccountCustomers(id),
  );
  readonly creditCardTypes = this.source('The card types', (id) =>
    this.client.getCreditCardTypes(id),
  );
  readonly settings = this.source<CashUpSettings>('The settings', (id) => this.readSettings(id));
  /** How large a variance may be, as text. */
  readonly varianceSetting = this.source<string>('The variance setting', (id) =>
    this.readAllowance(id),
  );

  /** "yyyy-MM-dd"; empty while there is none. */
  readonly businessDate = signal('');
  entries!: CashUpEntries;
  /** The lists of the steps that are done. One that was skipped has none. */
  osdObj: Partial<CashSheetBody> = {};
  /** From "Cash Up" until it is saved, or given up. */
  isUnderWay = false;

  constructor() {
    this.reset();
  }

  /** Nothing is left of the cash-up before, nor of its outlet. */
  reset(companyId = ''): void {
    const read = [
      this.posSiteItems,
      this.payoutCategories,
      this.accountCustomers,
      this.settings,
      this.varianceSetting,
    ];
    for (const source of [...read, this.creditCardTypes]) source.clear();
    this.companyId.set(companyId);
    this.entries = newEntries(this, () => this.clock.now());
    this.osdObj = {};
    this.isUnderWay = false;
    if (!companyId) return;
    for (const source of read) void source.read();
    this.currency.getCurrency(companyId).catch(() => undefined);
  }

  /** Leaving now would lose something. */
  hasUnsaved(): boolean {
    return this.isUnderWay && Object.values(this.entries).some((part) => part.hasEntries());
  }

  private source<T>(
    what: string,
    request: (outletId: string) => Promise<T | null>,
  ): OutletSource<T> {
    return new OutletSource(what, this.companyId, request);
  }

  private async readSettings(outletId: string): Promise<CashUpSettings | null> {
    const { SIMPLE } = this.companySettings.view;
    const group = this.companySettings.getSettingGroup(outletId, SETTINGS, SIMPLE);
    await group.$promise;
    // An outlet may have set none.
    return group.value().settings ?? {};
  }

  private async readAllowance(outletId: string): Promise<string | null> {
    const { SIMPLE } = this.companySettings.view;
    const setting = this.companySettings.getSetting(outletId, VARIANCE_WARNING, SIMPLE);
    await setting.$promise;
    const { value } = setting.value();
    return value === null || value === undefined ? null : String(value);
  }
}
