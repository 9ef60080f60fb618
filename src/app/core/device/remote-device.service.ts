import { inject, Injectable } from '@angular/core';
import {
  type MobileDevice,
  MobileDeviceService,
} from '../../../common/devices/mobile-device.service';
import { sentAsText } from '../../../common/record-json';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../common/user-info';
import { DeviceFacts, InOrder } from '../../../platform/ports';
import { injectLater } from '../async/inject-later';
import { Clock } from '../clock';
import { type DeviceUse, isUpdateDue } from './device-record';
import type { UploadResult } from './support-files';

const APPLICATION = 'RAVOZ';
/** The setting that holds the record as the service last answered it. */
export const DEVICE_RECORD = 'mobile-device-obj';
const NOT_SUPPORTED = 'Upload file is not supported!';

/** The device as the service knows it: one record, to which push messages and support files go. */
@Injectable({ providedIn: 'root' })
export class RemoteDeviceService {
  private readonly facts = inject(DeviceFacts);
  private readonly storage = inject(LocalStorageService);
  private readonly clock = inject(Clock);
  private readonly devices = inject(MobileDeviceService);
  private readonly supportFiles = injectLater(() =>
    import('./support-files').then((m) => m.SupportFiles),
  );
  /** One after the other: a late answer must not bring back whoever used the device before. */
  private readonly changes = new InOrder();
  /** A change had no answer: the service may have made it all the same. */
  private isUncertain = false;
  private supported = false;
  private pushToken: string | null = null;

  init(): void {
    if (!this.facts.hasDevice || !this.facts.uuid) return;
    this.supported = true;
    this.storage.set('mobile-device-uuid', this.facts.uuid);
  }

  isSupported(): boolean {
    return this.supported;
  }

  /** The device's unique id, or "browser" without a device. */
  getCurrentDeviceUUID(): string {
    return (this.supported && this.facts.uuid) || 'browser';
  }

  getModel(): string | false {
    return (this.supported && this.facts.model) || false;
  }

  /** The record belongs to this device, and not to one whose backup was restored here. */
  isRegistered(): boolean {
    return (
      this.supported && this.getDeviceObject()?.deviceIdentifier === this.getCurrentDeviceUUID()
    );
  }

  /** The record as the service last answered it. */
  getDeviceObject(): MobileDevice | null {
    const record = this.storage.getObject<MobileDevice | null>(DEVICE_RECORD);
    return record?.id ? record : null;
  }

  setPushNotificationToken(token: string): void {
    if (!token) return;
    this.pushToken = token;
    this.storage.set('pushToken', token);
  }

  /**
   * Finds the device's record, or creates it, and brings it up to date. Rejects with false without a
   * device or a record, else with the request's failure.
   */
  verifyRegisterRemoteDevice(): Promise<MobileDevice> {
    return this.supported ? this.changes.run(() => this.register()) : Promise.reject(false);
  }

  private async register(): Promise<MobileDevice> {
    const uuid = this.getCurrentDeviceUUID();
    const known = await this.devices.getMobileDeviceByUUID(uuid, APPLICATION);
    if (known?.id) {
      this.keep(known);
      return this.bringUpToDate(known);
    }
    const created = await this.devices.createNewMobileDevice(this.newRecord());
    if (!created?.id) return Promise.reject(false);
    this.keep(created);
    return created;
  }

  /** Names the signed-in user in the record again, in place of the person who last entered a PIN: as the last word. */
  resetToMainUser(): void {
    void this.changes.run(() => this.nameMainUser());
  }

  private async nameMainUser(): Promise<void> {
    const user = this.storage.getObject<Partial<UserInfo> | null>('userInfo');
    const record = this.getDeviceObject();
    if (!this.supported || !user?.userId || !record || !('userId' in record)) return;
    if (record.userId === user.userId && !this.isUncertain) return;
    await this.update({ ...record, userId: user.userId });
  }

  /** Rejects with `status` false when there is no database. */
  async checkLocalDBFile(): Promise<{ status: true; fileEntry: string }> {
    const fileEntry = this.supported ? await (await this.supportFiles()).databaseFile() : null;
    return fileEntry
      ? { status: true, fileEntry }
      : Promise.reject({ status: false, fileEntry: null });
  }

  /** `fileEntry` is what `checkLocalDBFile` found. */
  uploadLocalDBFile(fileEntry: string | null): Promise<UploadResult> {
    return this.upload(fileEntry, async (device) =>
      (await this.supportFiles()).uploadDatabase(device),
    );
  }

  /** `fileEntry` is the name of one of the app's files. */
  uploadLocalLogFile(fileEntry: string | null): Promise<UploadResult> {
    return this.upload(fileEntry, async (device, file) =>
      (await this.supportFiles()).uploadLog(device, file),
    );
  }

  private async upload(
    fileEntry: string | null,
    send: (device: MobileDevice, file: string) => Promise<UploadResult>,
  ): Promise<UploadResult> {
    const device = this.getDeviceObject();
    if (!fileEntry || !device || !this.isRegistered()) return Promise.reject(NOT_SUPPORTED);
    return send(device, fileEntry);
  }

  private bringUpToDate(record: MobileDevice): MobileDevice {
    const use = this.currentUse();
    if (!isUpdateDue(record, use)) return record;
    const changed = { ...record, ...sentAsText(use), lastAccessTime: this.clock.now() };
    void this.changes.run(() => this.update(changed));
    return changed;
  }

  /** Nobody waits for it; after a failure the next registration tries again. */
  private async update(record: MobileDevice): Promise<void> {
    try {
      const answer = await this.devices.updateMobileDevice(record.id!, record);
      if (answer?.id) this.keep(answer);
      this.isUncertain = false;
    } catch (error) {
      this.isUncertain = true;
      console.warn('Device record:', error);
    }
  }

  private keep(record: MobileDevice): void {
    this.storage.set(DEVICE_RECORD, record);
  }

  private newRecord(): MobileDevice {
    const now = this.clock.now();
    return {
      deviceIdentifier: this.getCurrentDeviceUUID(),
      velmicApp: APPLICATION,
      createTime: now,
      lastAccessTime: now,
      ...this.currentUse(),
      devicePlatform: this.facts.platform,
      deviceModel: this.facts.model,
      snsEndpoint: null,
      blacklisted: null,
    };
  }

  private currentUse(): DeviceUse {
    return {
      userId: this.storage.get('currentPersonId'),
      companyId: this.storage.get('currentCompanyId'),
      corporateId: this.storage.get('currentCorporateId'),
      velmicAppVersion: this.storage.get('version'),
      deviceToken: this.pushToken,
    };
  }
}
