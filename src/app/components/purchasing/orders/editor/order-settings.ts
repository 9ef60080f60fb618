import { DestroyRef, inject, Injectable } from '@angular/core';
import { CompanySettings } from '../../../../core/server/company-settings.service';
import { UserPermission } from '../../../../core/server/user-permission.service';
import { OrderInHand } from './order-in-hand';

const MILLISECONDS_TO_NEXT_TRY = 10_000;

/** What the outlet and the person may decide of an order. Each value stays off until its answer. */
@Injectable()
export class OrderSettings {
  private readonly settings = inject(CompanySettings);
  private readonly permission = inject(UserPermission);
  private readonly inHand = inject(OrderInHand);
  private readonly screen = inject(DestroyRef);

  /** Asks until there is an answer: an order that was opened offline is saved once there is a connection. */
  async read(outletId: string): Promise<void> {
    while (!this.screen.destroyed && !(await this.readAll(outletId))) {
      await new Promise((resolve) => setTimeout(resolve, MILLISECONDS_TO_NEXT_TRY));
    }
  }

  /** False when it is not known what the person may do. */
  private async readAll(outletId: string): Promise<boolean> {
    const { showsCosts, requiresPartnerReference, typesWithPhoto, mayEdit } = this.inHand;
    const value = async (key: string) =>
      String((await this.settings.getSettingPromise(outletId, key))?.value ?? '');
    const [right, ...settings] = await Promise.allSettled([
      this.permission
        .isAllowedPromise('CAN_EDIT_TRANSACTIONS')
        .then((answer) => mayEdit.set(answer?.success ?? false)),
      value('SHOW_PURCHASE_TRANSACTION_LINE_COST').then((its) => showsCosts.set(its === 'true')),
      value('PURCHASE_ORDER_REQUIRE_YOUR_REF').then((its) =>
        requiresPartnerReference.set(its === 'true'),
      ),
      value('TRANSACTION_FORCE_UPLOAD_IMAGE').then((its) =>
        typesWithPhoto.set(its ? its.split(',') : []),
      ),
    ]);
    if (right.status === 'rejected') return false;
    for (const setting of settings) {
      if (setting.status === 'rejected') console.error(setting.reason);
    }
    return true;
  }
}
