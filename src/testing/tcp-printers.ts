import { connect, createServer, type AddressInfo, type Server, type Socket } from 'node:net';
import type { TcpSocket, TcpSockets, TcpSocketEvents } from '../platform/ports';

/** A listener on this machine that takes what a network printer would print. */
export class TcpPrinter {
  /** What each connection so far has sent, one character a byte. */
  readonly received: string[] = [];
  readonly connections: Socket[] = [];

  readonly port: number;

  private constructor(private readonly server: Server) {
    this.port = (server.address() as AddressInfo).port;
    server.on('connection', (socket) => {
      const place = this.connections.push(socket) - 1;
      this.received[place] = '';
      socket.on('data', (bytes) => (this.received[place] += bytes.toString('latin1')));
      socket.on('error', () => undefined);
    });
  }

  static async start(): Promise<TcpPrinter> {
    const server = createServer();
    await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
    return new TcpPrinter(server);
  }

  get openConnections(): number {
    return this.connections.filter((socket) => !socket.destroyed).length;
  }

  stop(): Promise<void> {
    for (const socket of this.connections) socket.destroy();
    return new Promise((resolve) => this.server.close(() => resolve()));
  }
}

/** Real sockets to the printers that a test has started, each under an address of its own. */
export class NodeTcpSockets implements TcpSockets {
  present = true;
  /** Stands for ICMP, which needs rights that tests don't have. */
  answersPing = true;
  /** Connections open only after this. */
  network: Promise<unknown> = Promise.resolve();

  constructor(private readonly printers: Record<string, TcpPrinter>) {}

  connect(address: string, _port: number, _seconds: number, events: TcpSocketEvents): TcpSocket {
    return new NodeSocket(this.network, this.printers[address]?.port ?? 1, events);
  }

  async ping(): Promise<boolean> {
    return this.answersPing;
  }
}

class NodeSocket implements TcpSocket {
  readonly opened: Promise<void>;
  isOpen = false;
  private socket: Socket | null = null;
  private givenUp = false;

  constructor(network: Promise<unknown>, port: number, events: TcpSocketEvents) {
    this.opened = network.then(() => {
      if (this.givenUp) throw new Error('Closed');
      return this.open(port, events);
    });
  }

  write(bytes: Uint8Array): Promise<void> {
    return new Promise((resolve, reject) =>
      this.socket!.write(bytes, (error) => (error ? reject(error) : resolve())),
    );
  }

  close(): void {
    this.givenUp = true;
    this.socket?.destroy();
  }

  private open(port: number, events: TcpSocketEvents): Promise<void> {
    const socket = connect({ host: '127.0.0.1', port });
    this.socket = socket;
    socket.on('data', (bytes) => events.data(bytes));
    return new Promise((resolve, reject) => {
      socket.on('connect', () => {
        this.isOpen = true;
        resolve();
      });
      socket.on('error', reject);
      socket.on('close', () => {
        this.isOpen = false;
        events.closed();
      });
    });
  }
}
