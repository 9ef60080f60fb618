import { computed, inject, Injectable } from '@angular/core';
import { LocalStorageService } from '../../../../../../common/storage/local-storage.service';
import { DeviceFacts } from '../../../../../../platform/ports';
import { CompanySettings } from '../../../../../core/server/company-settings.service';
import { PHOTO_KIND, TransactionPhotos } from '../../../transaction-photos';
import { DocumentInHand } from '../document-in-hand';

@Injectable()
export class DocumentPhotos extends TransactionPhotos {
  private readonly facts = inject(DeviceFacts);
  private readonly settings = inject(CompanySettings);
  private readonly inHand = inject(DocumentInHand);

  /** Taken for a document that the service does not have yet; another outlet begins another document. */
  private waiting: { file: string; localId: string } | null = null;
  private readonly typesWithPhoto = this.readTypesWithPhoto();

  readonly buttonShown = computed(
    () => this.canBeShown() && !this.inHand.isSent && !this.inHand.isProcessedTransfer,
  );

  constructor() {
    const { header, mayEdit } = inject(DocumentInHand);
    const { first, delivery } = PHOTO_KIND;
    super({ header, mayEdit, kinds: [first, delivery], added: delivery });
  }

  /**
   * Asks for a photo of a document that the service does not have yet. False when the person came back without one: then
   * the document stays here. A photo that was taken waits until the document is stored.
   */
  async checkImageUpload(): Promise<boolean> {
    const header = this.inHand.header();
    if (!this.facts.hasDevice || !header || header.id) return true;
    const { localId } = header;
    if (this.waiting?.localId === localId) return true;
    this.waiting = null;
    const isRequired = (await this.typesWithPhoto).some((type) => type.trim() === header.typeId);
    if (!(await this.wantsPhoto(isRequired))) return true;
    const file = (await this.newPhoto())?.file;
    this.waiting = file ? { file, localId } : null;
    return !!file;
  }

  /** From then on the upload itself keeps the photo. */
  async uploadWaiting(documentId: string): Promise<void> {
    const file = this.waiting?.file;
    this.waiting = null;
    if (file) await this.uploadTo(documentId, file);
  }

  /** None when nobody answers. */
  private async readTypesWithPhoto(): Promise<string[]> {
    const outletId = inject(LocalStorageService).get('currentCompanyId') ?? '';
    const setting = await this.settings
      .getSettingPromise(outletId, 'TRANSACTION_FORCE_UPLOAD_IMAGE', 'SIMPLE')
      .catch(() => null);
    return String(setting?.value ?? '').split(',');
  }
}
