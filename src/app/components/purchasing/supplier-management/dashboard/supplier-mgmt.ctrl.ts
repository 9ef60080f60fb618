/*
 * Offers the tiles that lead to the supplier documents, together with the choice of outlet. `init`
 * runs before the screen is entered and again on `companyChanged`: it reads the current outlet and
 * starts two requests that do not wait for each other, one for the HACCP rules and one for the
 * invoice permission. The tiles are computed from the permission signal, so the answer alone is
 * enough to renew them.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { listen } from '../../../../core/event-bus';
import { FrameTitle } from '../../../../core/frame/title-bar';
import type { ActionRows } from '../../../../core/menu/navigation.service';
import type { ScreenMoments } from '../../../../core/navigation/screen-state';
import { UserPermission } from '../../../../core/server/user-permission.service';
import { ActionTiles } from '../../../../core/widgets/action-tiles/action-tiles';
import { OutletChoice } from '../../../../domain/outlets/outlet-choice';
import { OutletSelect } from '../../../../domain/outlets/outlet-select';
import { DeliveryRules } from './delivery-rules';

/** The start screen for what suppliers deliver, invoice, take back and credit, and for transfers between outlets. */
@Component({
  selector: 'supplier-management',
  imports: [ActionTiles, FrameTitle, IonContent, OutletSelect],
  providers: [DeliveryRules],
  templateUrl: './supplier-mgmt.view.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InventorySupplierMgmtCtrl implements ScreenMoments {
  private readonly choice = inject(OutletChoice);
  private readonly permission = inject(UserPermission);
  private readonly deliveryRules = inject(DeliveryRules);

  protected readonly outlets = this.choice.withStock();
  protected readonly outletId = signal<string | null>(null);
  private readonly showsInvoices = signal(false);

  /** The place of the invoices stays free for who may not see them, so that no tile moves. */
  protected readonly tiles = computed<ActionRows>(() => [
    [
      { name: 'Orders', appLink: 'tab.orders', appIcon: 'cart-outline.svg' },
      { name: 'Delivery', appLink: 'tab.delivery', appIcon: 'cube-outline.svg' },
      this.showsInvoices()
        ? { name: 'Invoice', appLink: 'tab.invoice', appIcon: 'receipt-outline.svg' }
        : undefined,
    ],
    [
      { name: 'Return', appLink: 'tab.returns', appIcon: 'return-up-back-outline.svg' },
      { name: 'Transfer', appLink: 'tab.transfer', appIcon: 'swap-horizontal-outline.svg' },
      { name: 'Credit Notes', appLink: 'tab.creditNotes', appIcon: 'document-text-outline.svg' },
    ],
  ]);

  constructor() {
    listen('companyChanged', () => this.init());
  }

  beforeEnter(): void {
    this.init();
  }

  protected setCurrentCompanyId(outletId: string): void {
    this.outletId.set(outletId);
    // `init` asks `OutletChoice` again, so an outlet kept only in the signal would be lost at the
    // next entry.
    this.choice.choose(outletId);
  }

  private init(): void {
    this.outletId.set(this.choice.currentWithStock());
    // Neither request is awaited: the tiles can be used while the lists are still being
    // downloaded, and a failure of one does not hold up the other.
    void this.deliveryRules.refresh();
    void this.loadInvoicePermission();
  }

  private async loadInvoicePermission(): Promise<void> {
    // A failed request becomes null and leaves the signal as it was. On a new screen that is
    // false, so the tile stays hidden until the service has said yes.
    const answer = await this.permission.isAllowedPromise('VIEW_PB_DAY_BOOK').catch(() => null);
    if (answer) this.showsInvoices.set(answer.success);
  }
}
