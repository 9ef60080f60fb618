/*
 * Shows one row of an order and passes what people do on it to the editor's services. What it
 * displays is computed from the row's line signal, the chosen par list and the state of the order
 * in hand, so a change in one of them refreshes the row without a call from here. The handlers
 * keep nothing themselves: they hand the row or its line on to the keys, the dialog, the sheet or
 * the removal.
 */
import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { addIcons } from 'ionicons';
import { alertCircleOutline, cubeOutline, trashOutline } from 'ionicons/icons';
import { UserLocaleDatePipe } from '../../../../core/format/display.pipes';
import { RowAction } from '../../../../core/widgets/row-actions/row-action';
import { outstandingQuantity } from '../../outstanding-quantities';
import { splitCase } from './order-figures';
import { OrderInHand } from './order-in-hand';
import { OrderKeys, type QuantityField } from './order-keys';
import { OrderLineEdit } from './order-line-edit';
import { OrderParLevels } from './order-par-levels';
import { OrderProducts } from './order-products';
import { type OrderRow, OrderSheet } from './order-sheet';
import { DeliveryDetails } from './receiving/delivery-details';
import { exceedsExpectation } from './submission/receipt-checks';

addIcons({ alertCircleOutline, cubeOutline, trashOutline });

/** A product of the order with what the mode lets people do with it. */
@Component({
  selector: 'order-line',
  imports: [
    DecimalPipe,
    DeliveryDetails,
    IonIcon,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonToggle,
    RowAction,
    UserLocaleDatePipe,
  ],
  templateUrl: './order-line.view.html',
  styleUrl: './order-line.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.in-hand]': 'keys.selectOrderId() === row().id' },
})
export class OrderLineRow {
  readonly row = input.required<OrderRow>();

  private readonly sheet = inject(OrderSheet);
  private readonly edit = inject(OrderLineEdit);
  private readonly products = inject(OrderProducts);
  protected readonly inHand = inject(OrderInHand);
  protected readonly keys = inject(OrderKeys);
  protected readonly parLevels = inject(OrderParLevels);

  /**
   * Two signals deep, so it follows both another row being passed in and a new value of the same
   * row's line.
   */
  protected readonly line = computed(() => this.row().line());
  /**
   * While no par list applies this is the line itself; with a list that lacks the product, both
   * levels are null.
   */
  protected readonly levels = computed(() => this.parLevels.of(this.line()));
  protected readonly outstanding = computed(() => outstandingQuantity(this.line()));
  protected readonly isTooMuch = computed(() => exceedsExpectation(this.line()));
  /** What is weighed at its delivery counts by the unit, whatever it was ordered by. */
  protected readonly unit = computed(() => {
    // With "kg" as uomString and "6 x kg" as the transaction unit, a weighed line reads "kg" in
    // the receive mode and "6 x kg" in the others.
    const { weighedDelivery, uomString, transactionUnitDescription } = this.line();
    const isWeighed = this.inHand.mode() === 'receive' && weighedDelivery;
    return isWeighed ? uomString : transactionUnitDescription;
  });
  protected readonly canBeRemoved = computed(() => !this.inHand.isSent() && this.inHand.mayEdit());

  protected showKeyboard(field: QuantityField, tap: Event): void {
    // A click elsewhere on the page puts the keys away, so this tap must not travel on to handlers
    // further out.
    tap.stopPropagation();
    this.keys.showKeyboard(this.row(), field);
  }

  protected editLine(): void {
    this.edit.editLine(this.row());
  }

  protected splitCaseSelectionChanged(byPack: boolean): void {
    // The quantity stays and the unit changes: two packs of 6 at 30.00 become two single units at
    // 5.00, so the total falls from 60 to 10.
    void this.sheet.change(this.row(), splitCase(this.line(), byPack));
  }

  protected remove(): void {
    void this.products.removeTransactionLinePopup(this.line());
  }
}
