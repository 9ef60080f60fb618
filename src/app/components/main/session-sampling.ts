/*
 * Draws by lot whether this opening of the app is recorded, then starts the recorder and tells it
 * who the person is. `run` takes its conditions in turn: an application id and a recorder come
 * first, so that nothing is fetched without them, then the outlet's setting and the user context,
 * and last the draw.
 */
import { inject, Injectable } from '@angular/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { SessionRecorder } from '../../core/device/session-recorder';
import { CompanySettings } from '../../core/server/company-settings.service';
import { DEPLOYMENT } from '../../core/server/deployment-settings';
import { type UserContext, UserContextService } from '../../core/server/user-context.service';
import { ApplicationVersion } from '../../core/startup/application-version';

/** Whether this opening is the one in N that is recorded; `random` gives 0 up to, not including, 1. */
export function isSampled(oneIn: unknown, random: () => number = Math.random): boolean {
  const n = parseInt(String(oneIn), 10);
  // The draw is a whole number from 1 to n, and n itself wins. With 4, a random value of 0.75
  // gives 3 + 1 and is recorded, while 0.74 gives 2 + 1 and is not. 1 wins each time; 0, a
  // negative number or the NaN of an absent setting fails the first test.
  return n > 0 && Math.floor(random() * n) + 1 === n;
}

/** What the recording is told about the person; nothing that could sign anybody in. */
function recordedTraits(context: UserContext, email: string): Record<string, string | boolean> {
  return {
    name: `${context.userName} (${context.corporateName}) `,
    email,
    corporateUser: context.companyId.endsWith('00000000'),
    serverGroup: 'ravoz',
    corporateCode: context.corporateName,
    companyName: context.companyName,
    release: ApplicationVersion,
  };
}

/** Starts the session recording for a sample of openings. */
@Injectable({ providedIn: 'root' })
export class SessionSampling {
  private readonly recorder = inject(SessionRecorder);
  private readonly settings = inject(CompanySettings);
  private readonly userContext = inject(UserContextService);
  private readonly storage = inject(LocalStorageService);
  private readonly applicationId = inject(DEPLOYMENT).sessionRecordingApplication;

  async run(outletId: string): Promise<void> {
    if (!this.applicationId || !this.recorder.isPresent()) return;
    const [setting, context] = await Promise.all([
      this.settings.getSettingPromise(outletId, 'RAVOZ_LOGROCKET_SESSION'),
      this.userContext.contextPromise(),
    ]);
    if (!context || !isSampled(setting?.value)) return;
    this.recorder.start(this.applicationId, { maskTypedInput: true, mergeEmbeddedFrames: true });
    const email = this.storage.get('userName') ?? '';
    this.recorder.identify(context.userId, recordedTraits(context, email));
  }
}
