import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import {
  type PurchasingConfiguration,
  SupplierDocumentsService,
} from '../../../../../common/transactions/supplier-documents.service';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import { LatestRun } from '../../../../core/async/latest-run';
import { CompanySettings } from '../../../../core/server/company-settings.service';
import { UserPermission } from '../../../../core/server/user-permission.service';

/** What the person may do with an outlet's documents, and what the outlet demands of them. */
@Injectable()
export class DocumentRights {
  private readonly documents = inject(SupplierDocumentsService);
  private readonly settings = inject(CompanySettings);
  private readonly permission = inject(UserPermission);
  private readonly storage = inject(LocalStorageService);
  private readonly screen = inject(DestroyRef);
  private readonly loads = new LatestRun();

  readonly canEditTransactions = signal(false);
  /** May approve deliveries. */
  readonly canInvoice = signal(false);
  readonly requireYourRef = signal(false);
  readonly transactionConfig = signal<PurchasingConfiguration>({});

  /** Nothing is allowed or demanded until the service says so. Without a connection only the right to edit is asked. */
  load(outletId: string, connection: Promise<unknown>): void {
    const isLatest = this.loads.start();
    const isWanted = () => isLatest() && !this.screen.destroyed;
    const ask = async <T>(request: () => Promise<T>, take: (answer: T) => void) => {
      const answer = await request().catch(() => null);
      if (answer !== null && isLatest()) take(answer);
    };
    this.canEditTransactions.set(false);
    this.canInvoice.set(false);
    this.requireYourRef.set(false);
    this.transactionConfig.set({});
    void ask(
      () => this.permission.askUntilAnswered('CAN_EDIT_TRANSACTIONS', isWanted),
      (answer) => this.canEditTransactions.set(answer?.success === true),
    );
    void ask(
      () => connection.then(() => this.permission.mayByMessage('INVOICE_GRN')),
      (isAllowed) => this.canInvoice.set(isAllowed),
    );
    void ask(
      () =>
        connection.then(() =>
          this.settings.getSettingPromise(outletId, 'PURCHASE_ORDER_REQUIRE_YOUR_REF', 'SIMPLE'),
        ),
      (setting) => this.requireYourRef.set(setting?.value === 'true'),
    );
    void ask(
      () => connection.then(() => this.documents.getConfiguration(outletId, this.personId)),
      (config) => this.transactionConfig.set(config),
    );
  }

  private get personId(): string {
    return this.storage.get('currentPersonId') ?? '';
  }
}
