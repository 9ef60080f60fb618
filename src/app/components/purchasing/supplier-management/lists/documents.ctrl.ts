import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonList } from '@ionic/angular/ion-list';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { addIcons } from 'ionicons';
import {
  checkmarkOutline,
  eyeOutline,
  informationCircleOutline,
  paperPlaneOutline,
} from 'ionicons/icons';
import { listen } from '../../../../core/event-bus';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import type { ScreenMoments } from '../../../../core/navigation/screen-state';
import { LocalizationTranslatePipe } from '../../../../core/vocabulary/localization-translate.pipe';
import { LongList } from '../../../../core/widgets/long-list';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { ActionsButton } from '../../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../../core/widgets/row-actions/row-action';
import { matching } from '../../../../core/widgets/search-bar/matching';
import { SearchBar } from '../../../../core/widgets/search-bar/search-bar';
import { SearchButton } from '../../../../core/widgets/search-bar/search-button';
import { OutletChoice } from '../../../../domain/outlets/outlet-choice';
import { DocumentStart } from '../../document-start';
import { OrderSearch } from '../../order-search';
import { DocumentLinks } from './document-links';
import { DocumentList } from './document-list';
import { DocumentRemoval } from './document-removal';
import { DocumentRights } from './document-rights';
import { DocumentSubmission } from './document-submission';
import { DocumentSummary } from './document-summary';
import { commandsFor, type DocumentCommand, type ListedDocument } from './listed-document';

addIcons({
  checkmarkOutline,
  eyeOutline,
  informationCircleOutline,
  paperPlaneOutline,
});

/** An outlet's deliveries, invoices, returns, credit notes or transfers. */
@Component({
  selector: 'document-list',
  imports: [
    ActionsButton,
    DocumentStart,
    DocumentSummary,
    FrameEnd,
    FrameTitle,
    IonContent,
    IonIcon,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonList,
    IonSegment,
    IonSegmentButton,
    LocalizationTranslatePipe,
    LongList,
    NotLoaded,
    RowAction,
    SearchBar,
    SearchButton,
  ],
  providers: [DocumentLinks, DocumentList, DocumentRemoval, DocumentRights, DocumentSubmission],
  templateUrl: './documents.view.html',
  styleUrls: ['../../order-rows.css', './documents.view.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InventorySupplierMgmtListCtrl implements ScreenMoments {
  private readonly outlets = inject(OutletChoice);
  private readonly submission = inject(DocumentSubmission);
  private readonly removal = inject(DocumentRemoval);
  protected readonly links = inject(DocumentLinks);
  protected readonly rights = inject(DocumentRights);
  protected readonly list = inject(DocumentList);

  protected readonly search = new OrderSearch(
    `Search ${this.list.isOfTransfers ? 'outlet' : 'supplier'}, references, etc.`,
  );
  /** The supplier or outlet that a new document is for. */
  protected readonly partnerId = signal<string | null>(null);

  private isBusy = false;

  protected readonly rows = computed(() => {
    const tab = this.list.tab();
    const rights = {
      canEditTransactions: this.rights.canEditTransactions(),
      canInvoice: this.rights.canInvoice(),
    };
    const isProcessed = tab.holds === 'processed';
    return matching(tab.entries() ?? [], this.search.text()).map((document) => ({
      document,
      id: document.localId ?? document.id,
      isProcessed,
      commands: commandsFor(document, isProcessed, rights),
    }));
  });

  protected readonly icons: Partial<Record<DocumentCommand, string>> = {
    View: 'eye-outline',
    Approve: 'checkmark-outline',
    Send: 'paper-plane-outline',
  };

  constructor() {
    listen('companyChanged', () => this.showOutlet());
    // A document can be left while it is being sent.
    listen('workSent', () => void this.list.reload());
  }

  beforeEnter(): void {
    this.showOutlet();
  }

  protected showOutlet(): void {
    this.partnerId.set(null);
    void this.list.showOutlet(this.outlets.currentWithStock() ?? '');
  }

  protected setTab(label: unknown): void {
    const tab = this.list.tabs.find((its) => its.label === label);
    if (tab) this.list.tab.set(tab);
  }

  /** A second tap does nothing while the first is dealt with. */
  protected async run(command: DocumentCommand, document: ListedDocument): Promise<void> {
    if (this.isBusy) return;
    this.isBusy = true;
    const commands: Record<DocumentCommand, () => Promise<void> | void> = {
      Edit: () => this.links.goToEditPrecheck(document),
      View: () => this.links.openProcessedTransfer(document),
      Approve: () => this.submission.approveTransaction(document),
      Send: () => this.submission.sendOrder(document),
      Delete: () => this.removal.remove(document),
    };
    try {
      await commands[command]();
    } finally {
      this.isBusy = false;
    }
  }
}
