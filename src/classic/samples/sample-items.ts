/*
 * Sends each change of an item to the service as one request, with the matching action as a
 * parameter. Nothing is kept here, so callers read the list again.
 */
import { inject, Injectable } from '@angular/core';
import { ApiService } from '../../common/api.service';
import { ServerHttp } from '../../common/http/server-http';

export interface SampleItem {
  id: string;
  description: string;
  /** As it was typed. */
  price: string;
}

/** The items that sample screens keep at the service. */
@Injectable({ providedIn: 'root' })
export class SampleItems {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  async add(item: Omit<SampleItem, 'id'>): Promise<void> {
    await this.http.post(this.url('add'), item, { params: { action: 'post' } });
  }

  async update(item: SampleItem): Promise<void> {
    await this.http.put(this.url('update'), item, { params: { action: 'put' } });
  }

  /**
   * The id goes out twice: encoded in the path, where "a/b" becomes "a%2Fb" and stays one segment,
   * and unencoded in the body.
   */
  async delete(id: string): Promise<void> {
    const options = { params: { action: 'delete' }, body: { id } };
    await this.http.delete(this.url(encodeURIComponent(id)), options);
  }

  private url(path: string): string {
    return this.api.getUrl(`RestWebServiceManager/items/${path}`);
  }
}
