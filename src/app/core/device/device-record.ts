import type { MobileDevice } from '../../../common/devices/mobile-device.service';
import { idAsReceived } from '../../../common/record-json';

/** Who works with the device now, where and with which version, as the settings hold it. */
export interface DeviceUse {
  userId: string | null;
  companyId: string | null;
  corporateId: string | null;
  velmicAppVersion: string | null;
  /** The push token of this run; null until the phone hands one over. */
  deviceToken: string | null;
}

/** Whether the service must hear that the device is used differently from what its record says. */
export function isUpdateDue(record: MobileDevice, use: DeviceUse): boolean {
  if (!('userId' in record) || !use.deviceToken) return false;
  return (
    record.deviceToken !== use.deviceToken ||
    !record.snsEndpoint ||
    (record.userId ?? null) !== use.userId ||
    // A number in the record counts as a difference, and the update puts the text there.
    idAsReceived(record, 'companyId') !== use.companyId ||
    idAsReceived(record, 'corporateId') !== use.corporateId ||
    record.velmicAppVersion !== use.velmicAppVersion
  );
}
