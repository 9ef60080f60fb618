import { inject, Injectable } from '@angular/core';
import { DeviceFacts, DeviceFiles } from '../../../platform/ports';

/** Addresses for `<img>`. */
@Injectable({ providedIn: 'root' })
export class ImageIonicUtility {
  private readonly facts = inject(DeviceFacts);
  private readonly files = inject(DeviceFiles);

  /** The address of a file on the device; the app's own pictures and everything without a device stay as they are. */
  async getImageSrc(path: string): Promise<string> {
    if (!this.facts.hasDevice || path.startsWith('images/')) return path;
    return this.files.viewAddress(path);
  }
}
