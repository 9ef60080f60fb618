import type { NetworkState } from '../ports';
import type { TcpSocket, TcpSockets, TcpSocketEvents } from '../tcp-sockets';
import type { SimulatedLabelPrinter } from './simulated-label-printer';

/** The network that the simulated phone shares with the label printers. Apps on an iPhone have no way into it. */
export class SimulatedTcpSockets implements TcpSockets {
  readonly present: boolean;

  constructor(
    private readonly printers: readonly SimulatedLabelPrinter[],
    private readonly network: NetworkState,
    platform: 'android' | 'ios',
  ) {
    this.present = platform === 'android';
  }

  connect(address: string, _port: number, seconds: number, events: TcpSocketEvents): TcpSocket {
    return new SimulatedSocket(() => this.reach(address), seconds, events);
  }

  async ping(address: string): Promise<boolean> {
    return this.reach(address) !== undefined;
  }

  private reach(address: string): SimulatedLabelPrinter | undefined {
    if (this.network.type() !== 'wifi') return undefined;
    return this.printers.find(
      (printer) => printer.present && printer.settings['ip.addr'] === address,
    );
  }
}

class SimulatedSocket implements TcpSocket {
  readonly opened: Promise<void>;
  isOpen = false;
  private closed = false;
  private send: (bytes: Uint8Array) => void = () => undefined;

  constructor(
    reach: () => SimulatedLabelPrinter | undefined,
    seconds: number,
    events: TcpSocketEvents,
  ) {
    this.opened = this.open(reach, seconds, {
      data: (bytes) => this.isOpen && events.data(bytes),
      closed: () => {
        if (this.isOpen) events.closed();
        this.isOpen = false;
      },
      failed: events.failed,
    });
  }

  async write(bytes: Uint8Array): Promise<void> {
    if (!this.isOpen) throw new Error('The connection is closed');
    this.send(bytes);
  }

  close(): void {
    this.closed = true;
    this.isOpen = false;
  }

  /** Keeps asking, as a phone does with an address that does not answer. */
  private async open(
    reach: () => SimulatedLabelPrinter | undefined,
    seconds: number,
    events: TcpSocketEvents,
  ): Promise<void> {
    for (let tries = 0; tries < seconds * 4 && !this.closed; tries++) {
      const printer = reach();
      if (printer) {
        this.send = printer.plugIn(events);
        this.isOpen = true;
        return;
      }
      await new Promise((resolve) => setTimeout(resolve, 250));
    }
    throw new Error(this.closed ? 'Closed' : 'Timeout');
  }
}
