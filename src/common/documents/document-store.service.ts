import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';

/** A file that belongs to an object of the service, such as an order or a checklist's result. */
export interface DocumentRecord {
  id: string;
  /** The file name under which it is downloaded. */
  documentName: string;
  /** "yyyy-MM-dd" */
  uploadDate: string;
  /** Epoch milliseconds. */
  uploadTime?: number;
  subtype?: { name: string; [field: string]: unknown } | null;
  [field: string]: unknown;
}

/** What the service's document store holds. Files go to it and come from it elsewhere. */
@Injectable({ providedIn: 'root' })
export class DocumentStoreService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** An object's documents of one kind, in the order of their upload. */
  async getDocuments(
    typeId: number,
    objectId: string,
    subTypeId: number,
  ): Promise<DocumentRecord[]> {
    const url = this.api.getUrl(`documents/list/${typeId}/${encodeURIComponent(objectId)}`);
    const params = { subTypeId };
    return (await this.http.get<DocumentRecord[] | null>(url, { params })).data ?? [];
  }
}
