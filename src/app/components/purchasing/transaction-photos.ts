import { computed, effect, inject, type Signal, untracked } from '@angular/core';
import type { TransactionHeader } from '../../../common/transactions/transaction-records';
import { TransactionService } from '../../../common/transactions/transaction.service';
import { Dialogs } from '../../core/dialogs/dialogs';
import { RecordPhotos } from '../../core/documents/record-photos';
import { UnsentPhotos } from '../../core/documents/unsent-photos';

/** The document store's kinds of photos. The first go with an order or document when it is first sent. */
export const PHOTO_KIND = { first: 202, delivery: 203 };
/** The document store's kind of record. */
const TRANSACTION = 2;

interface Use {
  header: Signal<Pick<TransactionHeader, 'id' | 'outletId' | 'originatingTransactionId'> | null>;
  mayEdit: Signal<boolean>;
  /** The kinds that are listed, and the kind of those that are added later. */
  kinds: readonly number[];
  added: number;
}

/** The photos of an order or supplier document, and the one that goes with it when it is first sent. */
export abstract class TransactionPhotos {
  private readonly client = inject(TransactionService);
  private readonly unsent = inject(UnsentPhotos);
  protected readonly dialogs = inject(Dialogs);

  readonly documents: RecordPhotos;
  readonly documentsCount = computed(() => this.documents.photos().length);

  /** What the photos are stored under; empty before the service has the transaction. */
  private readonly objectId = computed(() => {
    const id = this.use.header()?.originatingTransactionId;
    return id && id !== '0' ? id : '';
  });
  readonly canBeShown = computed(
    () => !!this.objectId() && (this.use.mayEdit() || this.documentsCount() > 0),
  );

  protected constructor(private readonly use: Use) {
    this.documents = new RecordPhotos({
      type: TRANSACTION,
      subtypes: use.kinds,
      title: 'Transaction',
      picture: { quality: 85, width: 1920, height: 1080 },
    });
    effect(() => {
      const objectId = this.objectId();
      untracked(() => void this.documents.load(objectId));
    });
    effect(() => this.documents.canAdd.set(use.mayEdit()));
    effect(() => {
      const header = use.header();
      const [companyId, objectId] = [header?.outletId, this.objectId()];
      if (!header?.id || !companyId || !objectId) return;
      const keptAs = idBeforeItsPlace(header.id);
      untracked(() => this.unsent.move(keptAs, { companyId, objectId }));
    });
  }

  /** The menu of the photos, for a transaction that the service has. */
  showCameraMenu(): void {
    const companyId = this.use.header()?.outletId;
    const place = { companyId, objectId: this.objectId(), subtype: this.use.added };
    this.documents.showMenu((file) => this.documents.upload(file, place));
  }

  /**
   * Puts the photo with the transaction that the service has just stored. Should that fail or the app end, the photo
   * menu of the transaction offers to send it.
   */
  async uploadTo(transactionId: string | null | undefined, file: string): Promise<void> {
    if (transactionId) {
      const objectId = idBeforeItsPlace(transactionId);
      const companyId = this.use.header()?.outletId ?? '';
      this.unsent.add({ file, type: TRANSACTION, companyId, objectId, subtype: PHOTO_KIND.first });
    }
    const hideLoading = this.dialogs.showLoading();
    const stored = transactionId
      ? await this.client.getTransactionDetails({ transactionId }).catch(() => null)
      : null;
    hideLoading();
    if (!stored?.transactionHeader) return this.dialogs.alert(PHOTO_NOT_SENT);
    const { outletId: companyId, originatingTransactionId: objectId } = stored.transactionHeader;
    await this.documents.upload(file, { companyId, objectId, subtype: PHOTO_KIND.first });
  }

  /** Asks whether a photo is to go with a new transaction, or says that it has to. */
  protected async wantsPhoto(isRequired: boolean): Promise<boolean> {
    if (!isRequired) return this.dialogs.confirm(PHOTO_OFFERED, { no: 'No', yes: 'Yes' });
    await this.dialogs.alert(PHOTO_WANTED);
    return true;
  }

  /** Null when the menu was closed without a choice; without a file when the camera gave none. */
  protected newPhoto(): Promise<{ file: string | null } | null> {
    return new Promise((resolve) =>
      this.documents.showMenu(
        (file) => resolve({ file }),
        () => resolve(null),
      ),
    );
  }
}

/** Only the service tells what the photos of a transaction are stored under. */
function idBeforeItsPlace(transactionId: string): string {
  return `transaction ${transactionId}`;
}

const PHOTO_WANTED = {
  title: 'Info',
  text: 'This transaction type requires an image upload, please upload an image!',
};
const PHOTO_OFFERED = {
  title: 'Upload an image',
  text: 'Do you want to upload an image for this transaction!',
};
const PHOTO_NOT_SENT = {
  icon: 'alert',
  title: 'Submission Error',
  text: 'Error while uploading an image, please upload one manually!',
} as const;
