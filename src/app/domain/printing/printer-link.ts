import { InOrder } from '../../../platform/ports';
import type { BluetoothLe, BluetoothService } from '../../../platform/ports';
import { toBytes, toText } from './printer-commands';

const PRINTER_DATA = '38eb4a80-c570-11e3-9507-0002a5d5c51b';
const FROM_PRINTER = '38eb4a81-c570-11e3-9507-0002a5d5c51b';
const TO_PRINTER = '38eb4a82-c570-11e3-9507-0002a5d5c51b';
const DEVICE_INFORMATION = '180a';

const MAX_DATA_SEND_SIZE = 20;
/** A printer that leaves a question open works all the same. */
const ANSWER_LIMIT = 3000;

export function offersPrinterData(services: readonly BluetoothService[]): boolean {
  const offered = services.flatMap(({ characteristics }) => characteristics);
  return [FROM_PRINTER, TO_PRINTER].every((uuid) =>
    offered.some((characteristic) => characteristic.toLowerCase() === uuid),
  );
}

/** An open Bluetooth link to one printer. */
export class PrinterLink {
  private readonly transfers = new InOrder();
  /** Who waits for the printer's next answer. */
  private answered: ((answer: string) => void) | null = null;
  private stopListening: (() => Promise<void>) | null = null;

  constructor(
    private readonly ble: BluetoothLe,
    readonly identifier: string,
    private readonly writeFailed: (error: unknown) => void,
  ) {}

  async listen(): Promise<void> {
    this.stopListening = await this.ble.subscribe(
      this.identifier,
      PRINTER_DATA,
      FROM_PRINTER,
      (bytes) => this.hear(toText(bytes)),
    );
  }

  async leave(): Promise<void> {
    // The link may be gone already.
    await this.stopListening?.().catch(() => undefined);
    this.stopListening = null;
  }

  /** Empty when the printer does not tell. */
  async readDetail(characteristic: string): Promise<string> {
    try {
      return toText(await this.ble.read(this.identifier, DEVICE_INFORMATION, characteristic));
    } catch {
      return '';
    }
  }

  /** Sends the command and gives the first answer after it; only the last question is answered. */
  ask(command: string): Promise<string> {
    return new Promise((resolve, reject) => {
      const late = setTimeout(() => reject(new Error('The printer does not answer')), ANSWER_LIMIT);
      this.answered = (answer) => {
        clearTimeout(late);
        resolve(answer);
      };
      this.write(command).catch((error) => {
        clearTimeout(late);
        reject(error);
      });
    });
  }

  /** Settles when the printer has acknowledged every piece. Commands go out whole, in the order of the calls. */
  write(command: string): Promise<'ok'> {
    const transfer = this.transfers.run(() => this.send(toBytes(command)));
    transfer.catch(this.writeFailed);
    return transfer;
  }

  private async send(bytes: Uint8Array): Promise<'ok'> {
    for (let start = 0; start < bytes.length; start += MAX_DATA_SEND_SIZE) {
      const piece = bytes.slice(start, start + MAX_DATA_SEND_SIZE);
      await this.ble.write(this.identifier, PRINTER_DATA, TO_PRINTER, piece);
    }
    return 'ok';
  }

  private hear(answer: string): void {
    const { answered } = this;
    this.answered = null;
    answered?.(answer);
  }
}
