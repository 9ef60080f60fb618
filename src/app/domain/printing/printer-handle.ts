import type { LabelPrinter } from '../../../common/printing/label-printer';

/** Called when the connection drops. -1 stands for nobody, and for no popup either. */
export type DisconnectHandler = ((lost: true) => void) | -1 | null | undefined;

/** What screens connect and print with, whatever kind of printer is behind it. */
export interface PrinterHandle {
  init(printer: LabelPrinter): void;
  /** Rejects when the handle cannot tell. */
  isConnected(): Promise<boolean>;
  connect(): Promise<boolean>;
  /** Settles once the whole command is with the printer. */
  print(command: string): Promise<string>;
  /** Settles when the device has let go of the printer. */
  disconnect(): Promise<void>;
  setOnDisconnect(handler: DisconnectHandler): void;
  getConfig(): LabelPrinter | null;
}

type Identity = Pick<LabelPrinter, 'identifier' | 'printerAddress'>;

/** By the Bluetooth id; printers without one are told apart by their address. */
export function isSamePrinter(
  a: Identity | null | undefined,
  b: Identity | null | undefined,
): boolean {
  if (!a || !b) return false;
  if (a === b) return true;
  if (a.identifier || b.identifier) return a.identifier === b.identifier;
  return !!a.printerAddress && a.printerAddress === b.printerAddress;
}
