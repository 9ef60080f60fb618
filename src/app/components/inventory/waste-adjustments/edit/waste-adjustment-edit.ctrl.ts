/*
 * Runs the editor screen for one waste adjustment, new or stored. The adjustment itself lives in
 * WasteAdjustmentEditService, and AdjustmentLineEdit holds the line in the dialog; this class
 * loads the one, opens the other and submits the result. A submission checks the reference and the
 * connection, merges in what the server has by now, and goes out through AdjustmentPosts. These
 * helpers are provided by the component, so each visit starts with fresh ones.
 */
import { DecimalPipe } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import {
  addOutline,
  arrowBackOutline,
  checkmarkOutline,
  informationCircleOutline,
} from 'ionicons/icons';
import type { FoundProduct } from '../../../../../common/inventory/inventory-product.service';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import type { TransactionLine } from '../../../../../common/transactions/transaction-records';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { nameAsMarkup } from '../../../../core/dialogs/name-as-markup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { FrameEnd, FrameStart, FrameTitle } from '../../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import { DateField } from '../../../../core/widgets/fields/date-field';
import { Fault } from '../../../../core/widgets/fields/fault';
import { LoadState } from '../../../../core/widgets/loading/load-state';
import { ActionsButton } from '../../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../../core/widgets/row-actions/row-action';
import { AddProduct } from '../../../../domain/inventory/add-product/add-product';
import { OutletChoice } from '../../../../domain/outlets/outlet-choice';
import { DocumentConnection } from '../../../../domain/transactions/document-connection';
import { AdjustmentLineDialog } from './adjustment-line-dialog';
import { AdjustmentLineEdit } from './adjustment-line-edit';
import { AdjustmentPosts } from './adjustment-posts';
import { adjustmentToSend, WasteAdjustmentEditService } from './waste-adjustment-edit.service';

// Registers the icons by name when the module loads, so that ion-icon can draw them without
// fetching files.
addIcons({ addOutline, arrowBackOutline, checkmarkOutline, informationCircleOutline });

const NOT_LOADED = { title: 'Error occurred', text: 'Please try again.' };
const MISSING_FIELDS = {
  title: 'Missing Fields',
  text: 'Please enter all required (*) fields.',
};
/**
 * Shown when the service gives no reason of its own or does not answer.
 */
const NOT_SUBMITTED = 'There is an error with your submission. Please try again later.';

/** Writes one waste adjustment. It lives on this screen alone until the service has it. */
@Component({
  selector: 'waste-adjustment-edit',
  imports: [
    ActionsButton,
    AddProduct,
    AdjustmentLineDialog,
    DateField,
    DecimalPipe,
    Fault,
    FrameEnd,
    FrameStart,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonInput,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonLabel,
    IonList,
    LoadState,
    RowAction,
  ],
  providers: [AdjustmentLineEdit, AdjustmentPosts, ScreenWork, WasteAdjustmentEditService],
  templateUrl: './waste-adjustment-edit.view.html',
  styleUrl: './waste-adjustment-edit.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WasteAdjustmentEditCtrl {
  /**
   * The type is a plain cast that nothing checks at run time. The transactionId decides between
   * opening a stored adjustment and starting a new one.
   */
  private readonly params = inject(CURRENT_SCREEN).params as {
    currentCompanyId: string;
    partnerCompanyId: string;
    transactionId: string;
    selectedWasteType: { name: string } | null;
  };
  private readonly outlets = inject(OutletChoice);
  private readonly storage = inject(LocalStorageService);
  private readonly states = inject(StateService);
  private readonly dialogs = inject(Dialogs);
  private readonly connection = inject(DocumentConnection);
  private readonly posts = inject(AdjustmentPosts);
  private readonly work = inject(ScreenWork);

  protected readonly data = inject(WasteAdjustmentEditService);
  protected readonly lineEdit = inject(AdjustmentLineEdit);
  /**
   * The outlet of the parameters comes before the current one. It is fixed for the whole visit,
   * even if the current outlet changes. The field has to stand above outletName, whose initializer
   * reads it.
   */
  private readonly outletId = this.params.currentCompanyId || this.outlets.current() || '';
  /**
   * Empty when the outlet is not among the allowed ones.
   */
  protected readonly outletName =
    this.outlets.allowed().find(({ id }) => id === this.outletId)?.companyName ?? '';
  /**
   * Undefined until the adjustment has loaded, which validateTransaction uses to refuse an early
   * submission.
   */
  protected readonly header = computed(() => this.data.transaction()?.transactionHeader);
  protected readonly isAdding = signal(false);
  /**
   * A required query throws when it is read before the view exists, so it is left to handlers such
   * as addNewProduct.
   */
  private readonly picker = viewChild.required(AddProduct);
  protected readonly refTouched = signal(false);
  private isSubmitting = false;
  /**
   * Of the header, date and reference alone count as changes. Fetching a new line sets hasNewLines
   * there even if the dialog is then cancelled, and that should not make the screen ask. Lines and
   * deleted lines are part of the others and do count.
   */
  private readonly changes = askAboutChanges(() => {
    // Before loading there is no transaction; the empty object then makes the header, and so the
    // result, undefined.
    const { transactionHeader: header, ...others } = this.data.transaction() ?? {};
    return header && [header.transactionDate, header.yourRef, others];
  });

  constructor() {
    // Not awaited, as a constructor cannot wait. It comes after the field initializers, which load
    // depends on.
    void this.load();
  }

  protected async load(): Promise<void> {
    const { transactionId, partnerCompanyId, selectedWasteType } = this.params;
    const query = { partnerCompanyId, companyId: this.outletId };
    // Used for a new adjustment alone, and there only if the service proposes no reference itself.
    const yourRef = selectedWasteType?.name ?? this.outletName;
    const isLoaded = await this.work.cover(() =>
      transactionId
        ? this.data.loadTransaction(transactionId)
        : this.data.loadNewTransaction(query, yourRef),
    );
    // A failed load comes back as false, not as a rejection.
    if (!isLoaded) this.work.say(NOT_LOADED);
  }

  /**
   * An arrow function, so that it keeps its this when it is handed over as a value.
   */
  protected readonly findProducts = (text: string) => this.data.searchProducts(this.outletId, text);

  protected addNewProduct(product: FoundProduct): void {
    // The second tap of a double one.
    if (!this.isAdding()) return;
    // Set before the line is requested: this is what makes the check above stop a second tap,
    // which would otherwise fetch another line.
    this.isAdding.set(false);
    this.picker().clear();
    void this.lineEdit.add(product, this.outletId);
  }

  protected async deleteTransactionLine(line: TransactionLine): Promise<void> {
    // The question is markup, so the name is prepared for that before it goes between the tags.
    const name = nameAsMarkup(line.lineItemDescription);
    const question = {
      title: 'Delete product',
      markup: `Are you sure you want to delete product <b>${name}</b>?`,
      closesWithScreen: true,
    };
    if (!(await this.dialogs.confirm(question, { no: 'Cancel', yes: 'Delete', destructive: true })))
      return;
    // For a stored adjustment the line is also listed as deleted, so that the service hears of it;
    // in a new one it is just dropped.
    this.data.removeLine(line, !!this.params.transactionId);
  }

  /** Whatever way a submission ends, the next one may begin then, and not before. */
  protected async validateTransaction(): Promise<void> {
    // Posting takes several waits, and a second tap during any of them must not start another
    // submission.
    if (this.isSubmitting || !this.header()) return;
    this.isSubmitting = true;
    try {
      await this.submit();
    } finally {
      this.isSubmitting = false;
    }
  }

  protected backToWasteAdjustments(): void {
    const list = { companyId: this.outletId };
    // Replaces the editor in the browser history, so going back from the list does not reopen it.
    void this.states.go('tab.wasteAdjustments', list, { location: 'replace' });
  }

  private async submit(): Promise<void> {
    // A reference of spaces alone counts as missing. Marking the field as touched comes with the
    // message.
    if (!this.header()!.yourRef?.trim()) {
      this.refTouched.set(true);
      return this.work.say(MISSING_FIELDS);
    }
    // The screen may have been left during the connection check, so isOver is read after the wait;
    // in that case nothing is posted.
    if (!(await this.connection.isConnected()) || this.work.isOver) return;
    const userId = this.storage.get('currentPersonId');
    // The latest state is fetched anew on each submission, so a second try also takes up what
    // others changed since the first. The reference is trimmed and net amounts are worked out
    // after that merge, from the lines that really go out.
    const submit = async () =>
      this.posts.submit(adjustmentToSend(await this.data.latest(), userId), this.outletId);
    // A rejection takes the same shape as a refusal without a reason, so both end in the alert
    // below. The adjustment may have been stored all the same; the next try on this screen uses
    // the same AdjustmentPosts, which looks for it before posting.
    const { isSaved, reason } = await this.work
      .cover(submit)
      .catch(() => ({ isSaved: false, reason: null }));
    if (!isSaved) {
      // Also to those who have left meanwhile: their waste is not written off.
      return this.dialogs.alert({ title: 'Submission Error', text: reason || NOT_SUBMITTED });
    }
    // Has to come before leaving, or the screen would ask about changes that the service already
    // has.
    this.changes.settle();
    // Whoever has gone elsewhere during the post is not pulled back to the list.
    if (!this.work.isOver) this.backToWasteAdjustments();
  }
}
