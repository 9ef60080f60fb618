import { inject, Injectable } from '@angular/core';
import { RequestFailure } from '../../../common/http/server-http';
import { DeviceFiles, InOrder } from '../../../platform/ports';
import { DocumentTransfer } from '../server/document-transfer';

const FOLDER = 'downloads';
const UNFINISHED = `${FOLDER}/unfinished`;

/** Fetches stored documents and pictures into files on the device, which stay until the next start. */
@Injectable({ providedIn: 'root' })
export class ZunDownloadService {
  private readonly files = inject(DeviceFiles);
  private readonly transfer = inject(DocumentTransfer);
  private readonly writes = new InOrder();

  constructor() {
    this.writes.run(() => this.files.removeFolder(FOLDER)).catch(() => undefined);
  }

  /**
   * Answers the file that now holds the document; `ImageIonicUtility` makes it a picture's address.
   * Of the document's own name only the ending counts.
   */
  async getDocument(documentId: string, documentName: string): Promise<string> {
    const path = `documents/id/${encodeURIComponent(documentId)}/download`;
    const document = await this.transfer.fetchFile(path).catch((failure: RequestFailure) => {
      // A redirect that leads nowhere.
      if (failure.status === 307) return this.transfer.fetchFile(path);
      throw failure;
    });
    return this.save(fileNameOf(documentId, documentName), document);
  }

  /** Answers the file that now holds the picture. Its name is the caller's own, never one from the service. */
  async downloadImage(fileName: string, imageAddress: string): Promise<string> {
    return this.save(fileName, await this.transfer.fetchFile(imageAddress));
  }

  /** A file that bears its name is complete. */
  private save(name: string, content: Blob): Promise<string> {
    const file = `${FOLDER}/${name}`;
    return this.writes.run(async () => {
      try {
        await this.files.write(UNFINISHED, content);
        await this.files.rename(UNFINISHED, file);
        return file;
      } catch (error) {
        await this.files.remove(UNFINISHED).catch(() => undefined);
        throw error;
      }
    });
  }
}

/** Ids are digits or letters; whatever else comes is spelled out, so that no two share a file. */
export function fileNameOf(documentId: string, documentName: string): string {
  const id = documentId.replace(/[^\w-]|_/g, (sign) => `_${sign.charCodeAt(0)}_`);
  const ending = /\.(jpe?g|png|gif|webp|heic|pdf)$/i.exec(documentName ?? '')?.[0] ?? '';
  return id + ending.toLowerCase();
}
