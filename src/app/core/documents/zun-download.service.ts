import { inject, Injectable } from '@angular/core';
import { RequestFailure } from '../../../common/http/server-http';
import { DeviceFiles } from '../../../platform/ports';
import { DocumentTransfer } from './document-transfer';

/** Fetches stored documents and pictures into files on the device. */
@Injectable({ providedIn: 'root' })
export class ZunDownloadService {
  private readonly files = inject(DeviceFiles);
  private readonly transfer = inject(DocumentTransfer);

  /** Answers the file that now holds the document; `ImageIonicUtility` makes it a picture's address. */
  async getDocument(documentId: string | number, fileName: string): Promise<string> {
    const path = `documents/id/${encodeURIComponent(documentId)}/download`;
    const answer = await this.transfer.send(path).catch((failure: RequestFailure) => {
      // A redirect that was not followed.
      if (failure.status === 307) return this.transfer.send(path);
      throw failure;
    });
    return this.save(fileName, answer);
  }

  /** Answers the file that now holds the picture. */
  async downloadImage(fileName: string, imageAddress: string): Promise<string> {
    return this.save(fileName, await this.transfer.send(imageAddress));
  }

  private async save(name: string, answer: Response): Promise<string> {
    // A name from the service must not reach the app's own files.
    const file = `downloads/${name.replace(/^\.+|[\\/]/g, '_')}`;
    await this.files.write(file, await answer.blob());
    return file;
  }
}
