import { inject, Injectable } from '@angular/core';
import { ServerHttp } from '../../../common/http/server-http';
import { DeviceFacts } from '../../../platform/ports';
import { Dialogs } from '../dialogs/dialogs';
import { ServerService } from '../server/server.service';
import { ApplicationVersion } from './application-version';

/** Blocks the app when the server no longer works with its version. */
@Injectable({ providedIn: 'root' })
export class ForcedUpdate {
  private readonly http = inject(ServerHttp);
  private readonly server = inject(ServerService);
  private readonly facts = inject(DeviceFacts);
  private readonly dialogs = inject(Dialogs);

  async check(): Promise<void> {
    const platform = this.facts.platform === 'android' ? 'ANDROID' : 'IOS';
    const url = `${this.server.getServerURL()}version/checkAppVersion/${platform}/${ApplicationVersion}`;
    try {
      const { data } = await this.http.get<{ needUpdate?: boolean; message?: string } | null>(url);
      if (data?.needUpdate !== true) return;
      this.dialogs.open({
        title: 'Out of date',
        markup: data.message ?? '',
        buttons: [],
        forEverybody: true,
      });
    } catch {
      // Without an answer the app goes on as it is.
    }
  }
}
