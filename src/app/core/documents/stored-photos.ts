import { inject, Injectable } from '@angular/core';
import { DeviceFacts } from '../../../platform/ports';
import { Dialogs } from '../dialogs/dialogs';
import { errorPopup } from '../dialogs/error-popup';
import { dialogsForNow } from '../dialogs/late-dialogs';
import { ImageIonicUtility } from './image-ionic-utility';
import { ZunDownloadService } from './zun-download.service';

/** A photo of the document store, as lists of documents give it. */
export interface StoredPhoto {
  id: string;
  documentName: string;
}

/** Fetches a stored photo for the photo view, behind the loading overlay. */
@Injectable({ providedIn: 'root' })
export class StoredPhotos {
  private readonly facts = inject(DeviceFacts);
  private readonly dialogs = inject(Dialogs);
  private readonly downloads = inject(ZunDownloadService);
  private readonly images = inject(ImageIonicUtility);

  /** The photo with the address of its picture; null without a device, and when it cannot be fetched, which is said. */
  async open<P extends StoredPhoto>(photo: P): Promise<(P & { imgUrl: string }) | null> {
    if (!this.facts.hasDevice) return null;
    const dialogs = dialogsForNow(this.dialogs);
    const hideLoading = dialogs.showLoading();
    try {
      const file = await this.downloads.getDocument(photo.id, photo.documentName);
      return { ...photo, imgUrl: await this.images.getImageSrc(file) };
    } catch {
      void dialogs.alert(NOT_LOADED);
      return null;
    } finally {
      hideLoading();
    }
  }
}

const NOT_LOADED = errorPopup('The photo could not be loaded. Please try again.');
