import { inject, Injectable } from '@angular/core';
import { DeviceFacts } from '../../../platform/ports';

/** The device as the service knows it. */
@Injectable({ providedIn: 'root' })
export class RemoteDeviceService {
  private readonly facts = inject(DeviceFacts);

  init(): void {}
  /** The device's unique id, or "browser" without a device. */
  getCurrentDeviceUUID(): string {
    return this.facts.uuid ?? 'browser';
  }
  getModel(): string | false {
    return this.facts.model ?? false;
  }
  async verifyRegisterRemoteDevice(): Promise<unknown> {
    return null;
  }
}
