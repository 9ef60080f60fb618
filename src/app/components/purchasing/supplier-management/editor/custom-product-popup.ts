/*
 * Looks up the standard cost for a size that was put together by hand, then asks in a popup
 * whether the size is meant. `CustomProductPopup.confirm` puts the product and that cost into one
 * `CustomProductData` and hands it to the details component through the `DATA` token. The
 * component and the Confirm button thus share the same signals: what is accepted in the one
 * decides what the other returns.
 */
import { DecimalPipe } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  inject,
  Injectable,
  InjectionToken,
  Injector,
  signal,
} from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import {
  type ProductSize,
  type StandardCost,
  SupplierDocumentsService,
} from '../../../../../common/transactions/supplier-documents.service';
import type { TransactionLine } from '../../../../../common/transactions/transaction-records';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';

interface CustomProduct {
  line: TransactionLine;
  quantity: number;
  size: ProductSize;
  showsCosts: boolean;
  /** None when the product's cost is not set by the corporate. */
  standard: StandardCost | null;
}

/** What the popup shows, and what people do there. */
class CustomProductData {
  readonly isAccepted = signal(false);
  readonly isMissing = signal(false);

  constructor(readonly product: CustomProduct) {}

  /** False while a new standard cost waits to be accepted. */
  confirm(): boolean {
    const { standard } = this.product;
    // Only a standard cost outside the tolerance needs to be accepted. `isMissing` is set anew at
    // each try, so it is cleared once the cost is accepted and Confirm is tapped again.
    const isFine = !standard || standard.withinTolerance || this.isAccepted();
    this.isMissing.set(!isFine);
    return isFine;
  }
}

const DATA = new InjectionToken<CustomProductData>('custom product');

@Component({
  selector: 'custom-product-details',
  imports: [DecimalPipe, IonCheckbox],
  templateUrl: './custom-product-popup.view.html',
  styles: `
    :host {
      display: grid;
      gap: var(--space-2);
      text-align: start;
      overflow-wrap: anywhere;
    }
    p {
      margin: 0;
    }
    .error {
      color: var(--danger);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class CustomProductDetails {
  protected readonly data = inject(DATA);
  protected readonly product = this.data.product;
}

/** Asks whether a size that was put together by hand is meant. */
@Injectable()
export class CustomProductPopup {
  private readonly client = inject(SupplierDocumentsService);
  private readonly dialogs = inject(Dialogs);
  private readonly here = inject(CURRENT_SCREEN);
  private readonly injector = inject(Injector);

  async confirm(product: Omit<CustomProduct, 'standard'>): Promise<boolean> {
    const { line, size } = product;
    const hideLoading = this.dialogs.showLoading();
    // The price is sent as text with two decimals: 2.5 becomes '2.50', and a missing price '0.00'.
    // A request that fails counts as no standard cost, so the person is still asked but has
    // nothing to accept.
    const standard = await this.client
      .getStandardCost(line.productId, {
        unitCost: (line.unitCostPrice ?? 0).toFixed(2),
        caseSize: size.caseSize ?? 0,
        packSize: size.packSize ?? 0,
        unitId: size.stockUnitId,
      })
      .catch(() => null);
    hideLoading();
    // The person may have left while the request ran; the popup would then open over another
    // screen. The caller gets the same false as for a size that was not confirmed.
    if (!this.here.shown()) return false;
    // Made anew for each question, so that accepting the cost of one product does not count for
    // the next.
    const data = new CustomProductData({ ...product, standard });
    // Stays false when the popup closes by Edit or in another way without Confirm.
    let isConfirmed = false;
    await this.dialogs.open({
      title: 'Confirm Custom Product',
      component: CustomProductDetails,
      injector: Injector.create({
        parent: this.injector,
        providers: [{ provide: DATA, useValue: data }],
      }),
      buttons: [
        { text: 'Edit' },
        { text: 'Confirm', main: true, tapped: () => (isConfirmed = data.confirm()) },
      ],
    }).closed;
    return isConfirmed;
  }
}
