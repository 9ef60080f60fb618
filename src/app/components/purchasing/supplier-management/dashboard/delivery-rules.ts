/*
 * Fetches the temperature limits and then the compliance actions, and turns a failure of either
 * into one popup. `refresh` runs `download` under the brief overlay and shows the popup options
 * that come back; null means that there is nothing to tell. The actions are not fetched when the
 * list of limits is empty.
 */
import { inject, Injectable } from '@angular/core';
import { RequestFailure } from '../../../../../common/http/server-http';
import { LatestRun } from '../../../../core/async/latest-run';
import { underBriefOverlay } from '../../../../core/dialogs/brief-overlay';
import { Dialogs, type PopupOptions } from '../../../../core/dialogs/dialogs';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { ServerService } from '../../../../core/server/server.service';
import { HaccpReference } from '../../../../domain/haccp/haccp-reference';

const NOT_CONNECTED: PopupOptions = {
  icon: 'alert',
  title: 'No Connection',
  text: 'This device is currently not connected to internet. HACCP temperature check validations may not be functional if there are no previously downloaded HACCP criteria.',
};

/** Renews the limits and actions by which the device judges the temperatures of deliveries, offline too. */
@Injectable()
export class DeliveryRules {
  private readonly reference = inject(HaccpReference);
  private readonly server = inject(ServerService);
  private readonly dialogs = inject(Dialogs);
  private readonly refreshes = new LatestRun();

  /** Says what went wrong, unless another refresh has begun: both fetch the same lists. */
  async refresh(): Promise<void> {
    // Taken before the first wait, so that a refresh begun meanwhile makes `isLatest` false here
    // and only the newer one speaks.
    const isLatest = this.refreshes.start();
    const problem = await underBriefOverlay(this.dialogs, this.download());
    if (problem && isLatest()) await this.dialogs.alert(problem);
  }

  private async download(): Promise<PopupOptions | null> {
    const { connected } = await this.server.checkConnection();
    if (!connected) return NOT_CONNECTED;
    // Tells the catch below which of the two fetches was running.
    let current = 'temperature limits';
    try {
      const limits = await this.reference.downloadTempLimits({ keepWhenEmpty: true });
      // Only a list of length 0 ends here, and the actions on the device then stay as they are.
      if (limits?.length === 0) return null;
      current = 'compliance actions';
      await this.reference.downloadComplianceActions();
      return null;
    } catch (error) {
      // Only the limits may be missing without a word; the same answer to the actions is told as
      // an error.
      if (current === 'temperature limits' && hasNoLimits(error)) return null;
      const missing = error instanceof RequestFailure ? current : 'data';
      return errorPopup(`Error downloading ${missing}. Please try again later.`);
    }
  }
}

/** So the service answers for a corporate that takes no temperatures. */
function hasNoLimits(error: unknown): boolean {
  if (!(error instanceof RequestFailure) || !error.status) return false;
  const { status, data } = error;
  // A 400 counts whatever it carries, another status only with no data or an empty array. A 500
  // with `{ message: 'down' }` is thus a real failure.
  return status === 400 || !data || (Array.isArray(data) && !data.length);
}
