/** A phone or tablet as the service keeps it: one record for each device and application. */
export interface DeviceRecord {
  id: string;
  deviceIdentifier: string;
  velmicApp: string;
  deviceToken: string | null;
  /** Where messages to the device's token are sent. */
  snsEndpoint: string | null;
  [field: string]: unknown;
}
