import { inject, Injectable, signal } from '@angular/core';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import {
  type ProductUnit,
  SupplierDocumentsService,
} from '../../../../../common/transactions/supplier-documents.service';
import { LatestRun } from '../../../../core/async/latest-run';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { DocumentInHand } from './document-in-hand';
import { DocumentLineEdit } from './document-line-edit';
import { DocumentLines } from './document-lines';
import { inOrderOf } from '../../../../core/format/in-order-of';

const NO_SEARCH_TERM = {
  text: 'Please enter a search term\n(e.g., bread, apple juice)',
};
const NOT_ADDED = {
  title: 'Error',
  text: 'The product could not be loaded. Please make sure that you have connection and try again.',
};

/** The search for products that the document lacks. */
@Injectable()
export class DocumentProducts {
  private readonly storage = inject(LocalStorageService);
  private readonly dialogs = inject(Dialogs);
  private readonly client = inject(SupplierDocumentsService);
  private readonly inHand = inject(DocumentInHand);
  private readonly lines = inject(DocumentLines);
  private readonly lineEdit = inject(DocumentLineEdit);
  private readonly searches = new LatestRun();

  readonly isOpen = signal(false);
  readonly searchText = signal('');
  /** Null before the first search. */
  readonly productsList = signal<readonly ProductUnit[] | null>(null);
  readonly hasFailed = signal(false);

  async getProducts(): Promise<void> {
    const description = this.searchText().trim();
    if (!description) return this.dialogs.alert(NO_SEARCH_TERM);
    const isLatest = this.searches.start();
    const hideLoading = this.dialogs.showLoading();
    const found = await this.client
      .findProducts(this.outletId, {
        description,
        supplierId: this.inHand.header()?.partnerCompanyId ?? '',
        ...(!this.inHand.showNotOrderableProducts() && { notOrderable: false }),
      })
      .catch(() => null);
    hideLoading();
    if (!isLatest()) return;
    this.hasFailed.set(!found);
    this.productsList.set(found && found.toSorted(inOrderOf(({ description }) => description)));
  }

  /** Opens the line of the product, a new one when the document has none. */
  async getNewLine({ id: productId }: ProductUnit): Promise<void> {
    const row = this.lines.products().findLast(({ line }) => line().productId === productId);
    if (row) {
      this.isOpen.set(false);
      return this.lineEdit.edit(row);
    }
    const header = this.inHand.header();
    if (!header) return;
    const hideLoading = this.dialogs.showLoading();
    const line = await this.client
      .getNewLine({
        transactionId: header.id,
        companyId: this.outletId,
        productId,
        transactiontypeId: header.typeId,
        partnerCompanyId: header.partnerCompanyId,
      })
      .catch(() => null);
    hideLoading();
    // Whoever has closed the search meanwhile wants no product.
    if (!this.isOpen()) return;
    if (!line) return this.dialogs.alert(NOT_ADDED);
    this.isOpen.set(false);
    await this.lineEdit.addLine({ ...line, newLine: true });
  }

  private get outletId(): string {
    return this.storage.get('currentCompanyId') ?? '';
  }
}
