import { inject, Injectable } from '@angular/core';
import type { Outlet } from '../../../common/outlet';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../common/user-info';
import { EventBus } from '../../core/event-bus';
import { CurrencyLoadService } from '../../core/format/currency-load.service';
import { CurrentOutlet } from './current-outlet';

/** The outlets of the signed-in person, for the screens with an outlet choice of their own. */
@Injectable({ providedIn: 'root' })
export class OutletChoice {
  private readonly storage = inject(LocalStorageService);
  private readonly currentOutlet = inject(CurrentOutlet);
  private readonly events = inject(EventBus);
  private readonly currency = inject(CurrencyLoadService);

  /** Every outlet that the person may work in. */
  allowed(): Outlet[] {
    return this.storage.getObject<Partial<UserInfo> | null>('userInfo')?.allowedCompanies ?? [];
  }

  /** Empty for an outlet in which the person may not work. */
  nameOf(outletId: string): string {
    return this.allowed().find(({ id }) => id === outletId)?.companyName ?? '';
  }

  /** Those that hold stock: neither a head office nor the corporate itself. */
  withStock(): Outlet[] {
    return this.allowed().filter(
      ({ id, code, corporateId }) => code && code !== 'headoffice' && id !== corporateId,
    );
  }

  current(): string | null {
    return this.storage.get('currentCompanyId');
  }

  /** The current outlet. When it holds no stock, the first that does becomes current, which nothing but amounts is told. */
  currentWithStock(): string | null {
    const outlets = this.withStock();
    const current = this.current();
    if (!outlets.length || outlets.some(({ id }) => id === current)) return current;
    this.storage.set('currentCompanyId', outlets[0].id);
    this.currency.getCurrency(outlets[0].id).catch(() => undefined);
    return outlets[0].id;
  }

  /** Makes an outlet current for the whole app. */
  choose(outletId: string): void {
    this.storage.set('currentCompanyId', outletId);
    this.currentOutlet.currentCompanyId.set(outletId);
    this.events.emit('companyChangedChild', outletId);
  }
}
