import { inject, Injectable } from '@angular/core';
import type { Outlet } from '../../../common/outlet';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { EventBus } from '../../core/events/event-bus';
import { CurrentOutlet } from '../../core/frame/current-outlet';
import type { UserInfo } from '../../core/session/user-info';

/** Outlets that hold stock: neither a head office nor the corporate itself. */
export function holdingStock(outlets: readonly Outlet[]): Outlet[] {
  return outlets.filter(
    ({ id, code, corporateId }) => code && code !== 'headoffice' && id !== corporateId,
  );
}

/** The outlets of the signed-in person, for the stock screens with an outlet choice of their own. */
@Injectable({ providedIn: 'root' })
export class StockOutlets {
  private readonly storage = inject(LocalStorageService);
  private readonly currentOutlet = inject(CurrentOutlet);
  private readonly events = inject(EventBus);

  /** Every outlet that the person may work in. */
  allowed(): Outlet[] {
    return this.storage.getObject<Partial<UserInfo> | null>('userInfo')?.allowedCompanies ?? [];
  }

  /** The current outlet; the first that holds stock when the current one does not. */
  current(): string | null {
    const outlets = holdingStock(this.allowed());
    const current = this.storage.get('currentCompanyId');
    if (!outlets.length || outlets.some(({ id }) => id === current)) return current;
    this.storage.set('currentCompanyId', outlets[0].id);
    return outlets[0].id;
  }

  /** Makes an outlet current for the whole app. */
  choose(outletId: string): void {
    this.storage.set('currentCompanyId', outletId);
    this.currentOutlet.currentCompanyId.set(outletId);
    this.events.emit('companyChangedChild', outletId);
  }
}
