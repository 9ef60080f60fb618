import { inject, Injectable } from '@angular/core';
import { Dialogs } from '../../core/dialogs/dialogs';
import { dialogsForNow } from '../../core/dialogs/late-dialogs';
import { ServerService } from '../../core/server/server.service';

/** A connection that scores less is poor: its ping took longer than 2400 ms. */
const GOOD_CONNECTION = 20;

/** The connection test that stands before every order that is sent. */
@Injectable({ providedIn: 'root' })
export class OrderConnection {
  private readonly server = inject(ServerService);
  private readonly dialogs = inject(Dialogs);

  /** Says what is wrong with the connection. A poor one is good enough, unless the person tests it again. */
  async isGoodEnough(dialogs = dialogsForNow(this.dialogs)): Promise<boolean> {
    const hideLoading = dialogs.showLoading();
    const { connected, connectionScore } = await this.server.checkConnection();
    hideLoading();
    if (!connected) {
      await dialogs.alert(NOT_CONNECTED);
      return false;
    }
    if (connectionScore >= GOOD_CONNECTION) return true;
    return (await wantsRetry(dialogs)) ? this.isGoodEnough(dialogs) : true;
  }
}

async function wantsRetry(dialogs: Dialogs): Promise<boolean> {
  let again = false;
  const buttons = [
    { text: 'OK' },
    { text: 'Force' },
    { text: 'Retry', main: true, tapped: () => void (again = true) },
  ];
  await dialogs.open({ ...POOR_CONNECTION, buttons }).closed;
  return again;
}

const NOT_CONNECTED = {
  title: 'Cannot Connect To Server',
  text: 'There is an error with sending order.\nPlease make sure that you have connection and try again.',
};
const POOR_CONNECTION = {
  title: 'Poor Connection',
  subtitle: 'Your connection is poor and may affect your upload.',
};
