import type { BluetoothService } from '../bluetooth';
import { fromBase64, toBytes } from '../bytes';
import type { TcpSocketEvents } from '../tcp-sockets';
import { SimulatedBluetoothDevice } from './simulated-bluetooth';
import { joinNetwork } from './simulated-wifi';

const FROM_PRINTER = '38eb4a81-c570-11e3-9507-0002a5d5c51b';
const TO_PRINTER = '38eb4a82-c570-11e3-9507-0002a5d5c51b';
const MODEL = '2a24';
const SERIAL_NUMBER = '2a25';
const FIRMWARE = '2a26';

const RESTART_SECONDS = 10;
/** What the print head reaches of a small label, in millimetres. */
const LABEL_SIZE = { width: 72, height: 56 };

/** What tells one simulated printer from another. */
export interface LabelPrinterFacts {
  /** The phone's name for it: an address on Android, an id of the phone's own on iOS. */
  id: string;
  serialNumber: string;
  model: string;
  /** "0.0.0.0" without a network. */
  address: string;
  network: string;
}

/** A label printer in reach of the simulated phone: `simulatedPhone.labelPrinters.pass.labels`. */
export class SimulatedLabelPrinter extends SimulatedBluetoothDevice {
  readonly services: BluetoothService[] = [
    {
      uuid: '38eb4a80-c570-11e3-9507-0002a5d5c51b',
      characteristics: [FROM_PRINTER, TO_PRINTER],
    },
    { uuid: '180a', characteristics: [MODEL, SERIAL_NUMBER, FIRMWARE] },
  ];
  /** Every label as the text that it was sent as, the latest last. */
  readonly labels: string[] = [];
  /** What the printer knows under the names of its settings. */
  readonly settings: Record<string, string>;
  private networkKey = '';
  private unread = '';
  private socket: TcpSocketEvents | null = null;

  constructor(private readonly facts: LabelPrinterFacts) {
    super(facts.id, facts.serialNumber);
    this.settings = { 'ip.addr': facts.address, 'wlan.essid': facts.network };
  }

  /** Draws a label, the latest unless told, as a picture: `open(await printer.draw())`. */
  async draw(label = this.labels.at(-1)): Promise<string> {
    if (!label) throw new Error('Nothing has been printed yet');
    const { zplToBase64Async } = await import('zpl-renderer-js');
    const { width, height } = LABEL_SIZE;
    const bytes = fromBase64(await zplToBase64Async(withByteCodes(label), width, height));
    return URL.createObjectURL(new Blob([bytes], { type: 'image/png' }));
  }

  override read(characteristic: string): Uint8Array {
    const { model, serialNumber } = this.facts;
    const texts = { [MODEL]: model, [SERIAL_NUMBER]: serialNumber, [FIRMWARE]: 'V84.20.21Z' };
    const text = Object.entries(texts).find(([short]) => characteristic.slice(4, 8) === short);
    return text ? toBytes(text[1]) : super.read(characteristic);
  }

  override write(characteristic: string, value: Uint8Array): void {
    if (characteristic !== TO_PRINTER) return super.write(characteristic, value);
    this.take(value, (answer) => this.notify(FROM_PRINTER, answer));
  }

  /** The phone has opened a network connection, which sees the printer's answers and its end. */
  plugIn(events: TcpSocketEvents): (bytes: Uint8Array) => void {
    this.socket = events;
    return (bytes) => this.take(bytes, (answer) => events.data(answer));
  }

  override vanish(): void {
    super.vanish();
    this.socket?.closed();
    this.socket = null;
  }

  /** Reads labels and settings commands, which may arrive in any number of pieces. */
  private take(bytes: Uint8Array, answer: (bytes: Uint8Array) => void): void {
    this.unread += String.fromCharCode(...bytes);
    for (;;) {
      const next = /\^XA[^]*?\^XZ|^\s*~[A-Z]{2}|! U1 (\w+) "([^"]*)"(?: "([^"]*)")? *\r?\n/.exec(
        this.unread,
      );
      if (!next) return;
      this.unread = this.unread.slice(next.index + next[0].length);
      const [text, verb, name, value = ''] = next;
      if (!verb) this.takeFormat(text);
      else if (verb === 'getvar') answer(toBytes(`"${this.settings[name] ?? '?'}"`));
      else if (verb === 'setvar') this.settings[name] = value;
      else if (name === 'device.reset') this.restart();
    }
  }

  private takeFormat(text: string): void {
    const [, network] = /\^WS([^,]*),/.exec(text) ?? [];
    const [, key] = /\^WX09,(\w+)/.exec(text) ?? [];
    if (network && key) {
      this.settings['wlan.essid'] = network;
      this.networkKey = key;
    }
    if (text.includes('^JUN')) this.forgetNetwork();
    // Many commands only change the printer's settings.
    if (/\^F[OT]|~W[CL]/.test(text)) this.labels.push(text);
  }

  private restart(): void {
    // The last write is still answered.
    setTimeout(() => this.vanish());
    setTimeout(() => {
      if (this.networkKey) {
        const network = this.settings['wlan.essid'];
        const lastPart = Number(/\d{1,2}$/.exec(this.facts.serialNumber)?.[0] ?? 99);
        this.settings['ip.addr'] = joinNetwork(network, this.networkKey, lastPart);
      }
      this.comeBack();
    }, RESTART_SECONDS * 1000);
  }

  private forgetNetwork(): void {
    this.networkKey = '';
    Object.assign(this.settings, { 'ip.addr': '0.0.0.0', 'wlan.essid': '' });
  }
}

/** The renderer would take the characters above 7F for letters, not for the bytes that the printer got: their codes stand in. */
function withByteCodes(label: string): string {
  /** The character that the present field names behind "^FH". */
  let indicator = '';
  return label.replace(/[\^~][^^~]*/g, (command) => {
    const name = command.slice(0, 3).toUpperCase();
    if (name === '^FH') indicator = command.slice(3).trim()[0] ?? '_';
    if (name === '^FS') indicator = '';
    if (!['^FD', '^FV'].includes(name) || !/[\x80-\xff]/.test(command)) return command;
    const start = indicator ? '' : '^FH';
    const coded = indicator ? /[\x80-\xff]/g : /[_\x80-\xff]/g;
    const code = (byte: string) => (indicator || '_') + byte.charCodeAt(0).toString(16);
    return start + command.replace(coded, code);
  });
}
