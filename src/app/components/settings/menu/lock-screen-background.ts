import { inject, Injectable } from '@angular/core';
import { DeviceFacts } from '../../../../platform/ports';
import { ZunDownloadService } from '../../../core/documents/zun-download.service';
import { CompanySettings } from '../../../core/server/company-settings.service';

const BUILT_IN = 'images/pattern.png';

/** The picture that an outlet has chosen for the lock screen of its tablet. */
@Injectable({ providedIn: 'root' })
export class LockScreenBackground {
  private readonly settings = inject(CompanySettings);
  private readonly facts = inject(DeviceFacts);
  private readonly downloads = inject(ZunDownloadService);

  /** Its address; the app's own where there is none that can be shown. */
  async addressFor(outletId: string): Promise<string> {
    const setting = await this.settings
      .getSettingPromise(outletId, 'LOCK_SCREEN_BG')
      .catch(() => null);
    const address = setting?.value;
    if (typeof address !== 'string' || !address) return BUILT_IN;
    if (!this.facts.hasDevice) return address;
    return this.downloads.downloadImage('tmp-bg-image', address).then(
      () => address,
      () => BUILT_IN,
    );
  }
}
