import { DestroyRef, inject, Injectable } from '@angular/core';
import { SupplierDocumentsService } from '../../../../../common/transactions/supplier-documents.service';
import { LatestRun } from '../../../../core/async/latest-run';
import { CompanySettings } from '../../../../core/server/company-settings.service';
import {
  type PermissionAnswer,
  UserPermission,
} from '../../../../core/server/user-permission.service';
import { DocumentInHand } from './document-in-hand';

/** What the outlet and the person may decide of a document. Until an answer comes, and without one, the values stay. */
@Injectable()
export class DocumentSettings {
  private readonly client = inject(SupplierDocumentsService);
  private readonly settings = inject(CompanySettings);
  private readonly permission = inject(UserPermission);
  private readonly inHand = inject(DocumentInHand);
  private readonly screen = inject(DestroyRef);
  private readonly reads = new LatestRun();

  /** What belongs to the person, wherever the document is. */
  readPermissions(): void {
    const { mayEdit, showNotOrderableProducts, detailMode } = this.inHand;
    void this.ask('CAN_EDIT_TRANSACTIONS', ({ success }) => {
      mayEdit.set(success);
      if (!success) detailMode.set(true);
    });
    void this.ask('TRANSACTIONS_DISPLAY_NOTORDERABLE_PRODUCTS', ({ success }) =>
      showNotOrderableProducts.set(success),
    );
  }

  readOutlet(outletId: string, personId: string): void {
    const isLatest = this.reads.start();
    const { config, requireYourRef, canInvoice } = this.inHand;
    config.set({});
    requireYourRef.set(true);
    canInvoice.set(false);
    this.client
      .getConfiguration(outletId, personId)
      .then((answer) => {
        // Returns are approved elsewhere.
        if (isLatest()) config.set({ ...answer, purchasingCanApproveReturn: false });
      })
      .catch(console.error);
    this.settings
      .getSettingPromise(outletId, 'PURCHASE_ORDER_REQUIRE_YOUR_REF', 'SIMPLE')
      .then((setting) => {
        if (isLatest()) requireYourRef.set(setting?.value === 'true');
      })
      .catch(console.error);
    void this.permission.mayByMessage('INVOICE_GRN').then((isAllowed) => {
      if (isLatest()) canInvoice.set(isAllowed);
    });
  }

  private async ask(action: string, answered: (answer: PermissionAnswer) => void): Promise<void> {
    const isWanted = () => !this.screen.destroyed;
    const answer = await this.permission.askUntilAnswered(action, isWanted);
    if (answer) answered(answer);
  }
}
