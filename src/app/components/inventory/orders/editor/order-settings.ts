/*
 * Reads three settings of an outlet and one permission of the person, and puts each into the order
 * in hand. The reads run side by side, and each sets its own value as soon as its answer comes.
 * One that fails leaves its value as it was and is logged, without holding back the others.
 */
import { inject, Injectable } from '@angular/core';
import { CompanySettings } from '../../../../core/server/company-settings.service';
import { UserPermission } from '../../../../core/server/user-permission.service';
import { OrderInHand } from './order-in-hand';

/** What the outlet and the person may decide of an order. Each value stays off until its answer. */
@Injectable()
export class OrderSettings {
  private readonly settings = inject(CompanySettings);
  private readonly permission = inject(UserPermission);
  private readonly inHand = inject(OrderInHand);

  async read(outletId: string): Promise<void> {
    const { showsCosts, requiresPartnerReference, typesWithPhoto, mayEdit } = this.inHand;
    // Makes text of the answer, so that true and 'true' count alike; a missing setting gives ''.
    const value = async (key: string) =>
      String((await this.settings.getSettingPromise(outletId, key))?.value ?? '');
    const reads = await Promise.allSettled([
      value('SHOW_PURCHASE_TRANSACTION_LINE_COST').then((its) => showsCosts.set(its === 'true')),
      value('PURCHASE_ORDER_REQUIRE_YOUR_REF').then((its) =>
        requiresPartnerReference.set(its === 'true'),
      ),
      value('TRANSACTION_FORCE_UPLOAD_IMAGE').then((its) =>
        typesWithPhoto.set(its ? its.split(',') : []),
      ),
      this.permission
        .isAllowedPromise('CAN_EDIT_TRANSACTIONS')
        .then((answer) => mayEdit.set(answer?.success ?? false)),
    ]);
    for (const read of reads) if (read.status === 'rejected') console.error(read.reason);
  }
}
