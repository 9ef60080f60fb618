import { inject, Injectable, signal } from '@angular/core';
import {
  type PartnerOutlet,
  type Supplier,
  SuppliersService,
} from '../../../../../common/transactions/suppliers.service';
import { TRANSACTION_TYPE } from '../../../../../common/transactions/transaction-records';
import { TransactionService } from '../../../../../common/transactions/transaction.service';
import { LoadedList } from '../../../../core/async/loaded-list';
import { underBriefOverlay } from '../../../../core/dialogs/brief-overlay';
import { Dialogs, type PopupOptions } from '../../../../core/dialogs/dialogs';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { ServerService } from '../../../../core/server/server.service';
import { SupplierMgmtService } from '../../../../domain/transactions/supplier-mgmt.service';
import type { DocumentAction } from '../editor/document-types';
import { SentDocuments } from '../sent-documents';
import { DocumentRights } from './document-rights';
import { DocumentTab } from './document-tab';
import { listKinds } from './list-kinds';
import { type Draft, draftOf, type ListedDocument } from './listed-document';
import { inOrderOf } from '../../../../core/format/in-order-of';

const NOT_CONNECTED: PopupOptions = {
  icon: 'alert',
  title: 'No Connection',
  text: 'This device is currently not connected to internet. Transactions will not appear in the list if you are not connected to the internet.',
};

/** An outlet's documents of one kind: those of the service, and the drafts on the device. */
@Injectable()
export class DocumentList {
  private readonly client = inject(TransactionService);
  private readonly partnersClient = inject(SuppliersService);
  private readonly server = inject(ServerService);
  private readonly store = inject(SupplierMgmtService);
  private readonly sentDocuments = inject(SentDocuments);
  private readonly rights = inject(DocumentRights);
  private readonly dialogs = inject(Dialogs);

  private readonly actionType = inject(CURRENT_SCREEN).params['actionType'] as DocumentAction;
  readonly kind = listKinds[this.actionType];
  readonly isOfTransfers = this.actionType === 'transfer';

  readonly tabs: readonly DocumentTab[] = this.isOfTransfers
    ? this.tabsOfTransfers()
    : [
        new DocumentTab(this.kind.tab, this.kind.many, 'documents', [
          (outletId) => this.getDocuments(outletId, this.kind.newType, { posted: false }),
        ]),
        new DocumentTab('In-progress', `in-progress ${this.kind.many}`, 'drafts', [
          (outletId) => this.getDrafts(outletId),
        ]),
      ];
  private readonly drafts = this.tabs.find(({ holds }) => holds === 'drafts');
  /** Transfers have no tab for drafts alone: those that the service does not know stand among its transfers out. */
  private readonly tabWithDrafts = this.tabs[1];
  readonly tab = signal(this.tabWithDrafts);
  /** The suppliers, or the outlets that can be given something. */
  readonly partners = new LoadedList<Supplier | PartnerOutlet>();
  private outletId = '';

  /** Without a connection nothing is shown: the right to change drafts cannot be confirmed. */
  async showOutlet(outletId: string): Promise<void> {
    this.outletId = outletId;
    const connection = this.connect();
    this.rights.load(outletId, connection);
    void this.partners.load(outletId, () => connection.then(() => this.getPartners(outletId)));
    const drafts = this.drafts?.load(outletId, connection).then(() => {
      if (outletId === this.outletId) this.openTabWithWork();
    });
    const loads = this.tabs
      .filter((tab) => tab !== this.drafts)
      .map((tab) => tab.load(outletId, connection));
    // With the drafts, another tab can open: not under a finger.
    await underBriefOverlay(this.dialogs, Promise.all([Promise.race(loads), drafts]));
    const isConnected = await connection.then(
      () => true,
      () => false,
    );
    if (!isConnected && outletId === this.outletId) await this.dialogs.alert(NOT_CONNECTED);
  }

  /** Reads everything again after a change. */
  async reload(): Promise<void> {
    await Promise.all(this.tabs.map((tab) => tab.load(this.outletId)));
  }

  async reloadDrafts(): Promise<void> {
    await this.tabWithDrafts.load(this.outletId);
  }

  /** The `localId`s of what was changed on the device of a document that the service has. */
  async draftsOf({ id }: ListedDocument): Promise<string[]> {
    await this.store.createTransactionHeaderTable();
    const drafts = await this.store.getTransactionByTransactionId(id);
    return drafts.map(({ localId }) => localId).filter((localId) => this.isUnsent(localId));
  }

  private isUnsent(localId: string): boolean {
    return this.sentDocuments.isUnsent({ id: localId });
  }

  private openTabWithWork(): void {
    const drafts = this.drafts!;
    if (drafts.failed()) return;
    this.tab.set(drafts.entries()?.length ? drafts : this.tabs[0]);
  }

  private tabsOfTransfers(): DocumentTab[] {
    const { transferIn, transferOut } = TRANSACTION_TYPE;
    const ofType = (typeId: string, more?: { delivered: true }) => (outletId: string) =>
      this.getDocuments(outletId, typeId, more);
    return [
      new DocumentTab('Transfers In', 'transfers in', 'documents', [ofType(transferIn)]),
      new DocumentTab('Transfers Out', 'transfers out', 'documents', [
        ofType(transferOut),
        async (outletId) => (await this.getDrafts(outletId)).filter(({ id }) => !id),
      ]),
      new DocumentTab('Processed Transfers', 'processed transfers', 'processed', [
        ofType(transferIn, { delivered: true }),
        ofType(transferOut, { delivered: true }),
      ]),
    ];
  }

  private async getDocuments(
    companyId: string,
    transactionTypeId: string,
    more?: { posted: false } | { delivered: true },
  ): Promise<ListedDocument[]> {
    const params = { companyId, transactionTypeId, ...more };
    return (await this.client.getTransactions({ params })).data ?? [];
  }

  private async getDrafts(outletId: string): Promise<Draft[]> {
    await this.store.createTransactionHeaderTable();
    await this.sentDocuments.removeCopies();
    const rows = await this.store.getTransactionByType(outletId, this.kind.newType);
    return rows.filter(({ localId }) => this.isUnsent(localId)).map(draftOf);
  }

  private async getPartners(outletId: string): Promise<(Supplier | PartnerOutlet)[]> {
    const partners = this.isOfTransfers
      ? await this.partnersClient.getPartnerOutlets(outletId)
      : await this.partnersClient.getSuppliers(outletId);
    return partners.toSorted(inOrderOf(({ name }) => name));
  }

  /** Rejects without a connection. */
  private async connect(): Promise<void> {
    const { connected } = await this.server.checkConnection();
    if (!connected) throw new Error('Not connected');
  }
}
