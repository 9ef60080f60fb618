/*
 * Keeps the items in a signal and takes adding, updating and deleting from SampleItemForm, which
 * hands load() to ScreenWork to run after a change. A read that fails leaves the earlier items in
 * the signal and only says so.
 */
import { inject, Injectable, signal } from '@angular/core';
import { ApiService } from '../../common/api.service';
import { ServerHttp } from '../../common/http/server-http';
import { SampleItemForm } from './sample-item-form';
import type { SampleItem } from './sample-items';

/** The list of sample items, with what can be done with them. No screen shows it. */
@Injectable()
export class AppController extends SampleItemForm {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  readonly appData = signal<readonly SampleItem[]>([]);

  async load(): Promise<void> {
    const url = this.api.getUrl('RestWebServiceManager/itemsListJSON');
    const options = { params: { action: 'get' } };
    try {
      const { data } = await this.http.get<{ items?: SampleItem[] } | null>(url, options);
      // An answer of null, or one without items, empties the list.
      this.appData.set(data?.items ?? []);
    } catch {
      this.work.say({ text: 'GET failed!' });
    }
  }
}
