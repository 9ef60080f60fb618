import { inject, Injectable } from '@angular/core';
import { underBriefOverlay } from '../../core/dialogs/brief-overlay';
import { Dialogs, type PopupOptions } from '../../core/dialogs/dialogs';
import { dialogsForNow } from '../../core/dialogs/late-dialogs';
import { ServerService } from '../../core/server/server.service';

const POOR_CONNECTION: PopupOptions = {
  title: 'Poor Connection',
  text: 'Please move to an area with better internet connection and try again.',
};

/** The connection test that stands before every document that is sent or approved. */
@Injectable({ providedIn: 'root' })
export class DocumentConnection {
  private readonly server = inject(ServerService);
  private readonly dialogs = inject(Dialogs);

  /** Tells the person when there is none. */
  async isConnected(): Promise<boolean> {
    const dialogs = dialogsForNow(this.dialogs);
    const { connected } = await underBriefOverlay(dialogs, this.server.checkConnection());
    if (!connected) await dialogs.alert(POOR_CONNECTION);
    return connected;
  }
}
