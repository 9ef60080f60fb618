import type { LabelPrinter } from '../../../common/printing/label-printer';
import type { BluetoothService } from '../../../platform/ports';
import { ASK_IP_ADDRESS, ASK_NETWORK } from './printer-commands';
import type { PrinterLink } from './printer-link';

/** A saved printer, or one that a scan has found. */
export type NearbyPrinter = Pick<LabelPrinter, 'identifier' | 'name' | 'serialNumber'>;

/** What the phone and the printer itself tell, and every field of the record that it was connected with. */
export interface ConnectedPrinter extends NearbyPrinter {
  id: string;
  services: string[];
  characteristics: { service: string; characteristic: string }[];
  printerModel?: string;
  printerFirmware?: string;
  ipAddress?: string;
  ssid?: string | null;
}

export function describeConnected(
  identifier: string,
  services: readonly BluetoothService[],
  printer: NearbyPrinter,
): ConnectedPrinter {
  return {
    id: identifier,
    services: services.map(({ uuid }) => uuid),
    characteristics: services.flatMap(({ uuid: service, characteristics }) =>
      characteristics.map((characteristic) => ({ service, characteristic })),
    ),
    ...printer,
  };
}

export async function readDetails(printer: ConnectedPrinter, link: PrinterLink): Promise<void> {
  const [model, firmware, serialNumber] = await Promise.all(
    ['2a24', '2a26', '2a25'].map((characteristic) => link.readDetail(characteristic)),
  );
  printer.printerModel = model;
  printer.printerFirmware = firmware;
  printer.serialNumber = serialNumber;
}

/** Rejects when the printer does not tell its address; everything then stays as the record had it. */
export async function readNetwork(printer: ConnectedPrinter, link: PrinterLink): Promise<void> {
  await link.listen();
  printer.ipAddress = unquoted(await link.ask(ASK_IP_ADDRESS));
  printer.ssid = await link.ask(ASK_NETWORK).then(unquoted, () => null);
}

function unquoted(answer: string): string {
  return answer.replace(/["']/g, '');
}
