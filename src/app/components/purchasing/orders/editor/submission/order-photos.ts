import { inject, Injectable } from '@angular/core';
import { DeviceFacts } from '../../../../../../platform/ports';
import { PHOTO_KIND, TransactionPhotos } from '../../../transaction-photos';
import { OrderInHand } from '../order-in-hand';
import { OrderKeys } from '../order-keys';
import { OrderSheet } from '../order-sheet';

@Injectable()
export class OrderPhotos extends TransactionPhotos {
  private readonly facts = inject(DeviceFacts);
  private readonly inHand = inject(OrderInHand);
  private readonly keys = inject(OrderKeys);
  private readonly sheet = inject(OrderSheet);

  constructor() {
    const { header, mayEdit } = inject(OrderInHand);
    super({ header, mayEdit, kinds: [PHOTO_KIND.first], added: PHOTO_KIND.first });
  }

  override showCameraMenu(): void {
    this.keys.hideKeyboard();
    this.sheet.searchShown.set(false);
    super.showCameraMenu();
  }

  /**
   * Asks for a photo of an order that the service does not have yet. It goes out with `file`, which is null when there
   * is no photo; without an answer it does not go out, and the person knows why.
   */
  async checkImageUpload(): Promise<{ file: string | null } | null> {
    const header = this.inHand.header();
    if (!this.facts.hasDevice || header?.id) return { file: null };
    const isRequired = this.inHand.typesWithPhoto().some((type) => type.trim() === header?.typeId);
    if (!(await this.wantsPhoto(isRequired))) return { file: null };
    const answer = await this.newPhoto();
    if (!isRequired || !answer || answer.file) return answer;
    await this.dialogs.alert(PHOTO_MISSING);
    return null;
  }
}

const PHOTO_MISSING = {
  icon: 'alert',
  title: 'Warning',
  text: 'Image upload is required please select and image for upload!',
} as const;
