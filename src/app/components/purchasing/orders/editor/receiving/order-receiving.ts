/*
 * Fills in received quantities for the rows the sheet shows and takes extra details of one row
 * from a popup. Both ways end in the sheet's `change`, so this class keeps no quantities itself.
 */
import { inject, Injectable } from '@angular/core';
import { Dialogs } from '../../../../../core/dialogs/dialogs';
import { outstandingQuantity } from '../../../outstanding-quantities';
import { type OrderRow, OrderSheet } from '../order-sheet';
import { enterTemperature, hasNewTemperature } from '../submission/receipt-checks';
import { AdditionalInfoPopup } from './additional-info';
import { DeliveryTemperatures } from './delivery-temperatures';

/** What is noted of goods as they arrive, besides what is typed. */
@Injectable()
export class OrderReceiving {
  private readonly dialogs = inject(Dialogs);
  private readonly popup = inject(AdditionalInfoPopup);
  private readonly temperatures = inject(DeliveryTemperatures);
  private readonly sheet = inject(OrderSheet);

  /** All that is expected of the products listed has come. Those that still have to be measured wait. */
  async receiveAll(): Promise<void> {
    const rows = this.sheet.shownRows();
    // A line is held back only if it has a temperature limit, something outstanding and no new
    // temperature.
    const unmeasured = rows.filter(
      ({ line }) =>
        line().deliveryTemperatureLimitId &&
        outstandingQuantity(line()) > 0 &&
        !hasNewTemperature(line()),
    );
    for (const row of rows.filter((its) => !unmeasured.includes(its))) {
      const expected = outstandingQuantity(row.line());
      // A null quantity counts as 0, so a line with nothing outstanding and nothing entered is not
      // written.
      if (expected !== (row.line().quantityReceived ?? 0)) {
        void this.sheet.change(row, { quantityReceived: expected });
      }
    }
    for (const { line } of unmeasured) await this.dialogs.alert(enterTemperature(line()));
  }

  async additionalInfo(row: OrderRow): Promise<void> {
    this.temperatures.choose(row);
    const info = await this.popup.edit(row.line());
    // The row is looked up again because it can have changed while the popup was open.
    if (info) await this.sheet.change(this.sheet.row(row.id) ?? row, info);
  }
}
