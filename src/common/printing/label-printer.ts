/** Labels of one size and kind, as they lie in a printer. */
export interface LabelStock {
  id: string;
  description: string;
}

/** An outlet's label printer as the service keeps it; fields that the app does not know are kept. */
export interface LabelPrinter {
  /** Missing on a printer that was never saved. */
  id?: string;
  name?: string;
  /** Such as "Zebra", in any case. */
  printerType?: string | null;
  /** The Bluetooth id under which this device's platform knows the printer. */
  identifier?: string | null;
  /** IPv4; "0.0.0.0" when the printer has no network address. */
  printerAddress?: string | null;
  serialNumber?: string;
  printerModel?: string;
  printerFirmware?: string;
  /** Platform of the device that added the printer, such as "android". */
  osConfiguration?: string | null;
  /** The wireless network that the printer was in when it was last read. */
  ssid?: string | null;
  labelStock?: { id: string } | null;
  leftOffset?: number;
  topOffSet?: number;
  [field: string]: unknown;
}
