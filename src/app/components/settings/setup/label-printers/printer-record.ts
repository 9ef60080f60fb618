import type { LabelPrinter } from '../../../../../common/printing/label-printer';
import type { ConnectedPrinter } from '../../../../domain/printing/connected-printer';
import { validateIpAddress } from '../../../../domain/printing/zebra-printer';

export const NO_ADDRESS = '0.0.0.0';

/** Where labels begin, in dots, until somebody says otherwise. */
export const OFFSETS = { topOffSet: 40, leftOffset: 120 };

/** What a printer tells of itself, as its record keeps it. */
export function toldBy(device: ConnectedPrinter, platform: string | null): LabelPrinter {
  const { name, identifier, ipAddress, printerModel = '', printerFirmware = '' } = device;
  return {
    name,
    identifier,
    printerType: 'Zebra',
    printerAddress: validateIpAddress(ipAddress) ? ipAddress : NO_ADDRESS,
    printerModel,
    printerFirmware,
    serialNumber: device.serialNumber,
    osConfiguration: platform,
  };
}

/** The first of the outlet's printers that seems to be the same one. */
export function alreadyConfigured(
  printers: readonly LabelPrinter[],
  { identifier, serialNumber, name }: LabelPrinter,
): LabelPrinter | undefined {
  return printers.find(
    (known) =>
      (!!identifier && known.identifier === identifier) ||
      (serialNumber !== undefined && known.serialNumber === serialNumber) ||
      // Printers advertise their serial number as their name.
      (!!name && known.serialNumber === name),
  );
}
