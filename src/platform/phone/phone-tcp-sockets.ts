import { Capacitor, type PluginListenerHandle, registerPlugin } from '@capacitor/core';
import { fromBase64 } from '../bytes';
import type { TcpSocket, TcpSockets, TcpSocketEvents } from '../tcp-sockets';

/**
 * What the native side offers under the name "TcpSockets": `native/android` has it, for no published plugin does.
 * An iPhone has no such part yet. There `present` is false, and the app reaches printers over Bluetooth.
 */
export interface TcpSocketsPlugin {
  /** Settles once the connection is open; `socket` is the app's own number for it. Must not hold up other calls. */
  connect(options: {
    socket: number;
    address: string;
    port: number;
    seconds: number;
  }): Promise<void>;
  /** `bytes` are in base64. */
  write(options: { socket: number; bytes: string }): Promise<void>;
  /** Also ends an attempt that is still under way. */
  close(options: { socket: number }): Promise<void>;
  ping(options: {
    address: string;
    seconds: number;
    retries: number;
  }): Promise<{ answered: boolean }>;
  addListener(
    event: 'data',
    heard: (event: { socket: number; bytes: string }) => void,
  ): Promise<PluginListenerHandle>;
  /** `error` tells what broke the connection; there is none when it was closed. */
  addListener(
    event: 'closed',
    heard: (event: { socket: number; error?: string }) => void,
  ): Promise<PluginListenerHandle>;
}

const NAME = 'TcpSockets';

export class PhoneTcpSockets implements TcpSockets {
  readonly present: boolean;
  private readonly sockets = new Map<number, PhoneSocket>();
  private opened = 0;

  constructor(
    private readonly plugin = Capacitor.isPluginAvailable(NAME)
      ? registerPlugin<TcpSocketsPlugin>(NAME)
      : null,
  ) {
    this.present = plugin !== null;
    void plugin?.addListener('data', ({ socket, bytes }) =>
      this.sockets.get(socket)?.events.data(fromBase64(bytes)),
    );
    void plugin?.addListener('closed', ({ socket, error }) => {
      this.sockets.get(socket)?.ended(error);
      this.sockets.delete(socket);
    });
  }

  connect(address: string, port: number, seconds: number, events: TcpSocketEvents): TcpSocket {
    if (!this.plugin) throw new Error(`This phone app was built without its native part "${NAME}"`);
    const id = ++this.opened;
    const opened = this.plugin.connect({ socket: id, address, port, seconds });
    const socket = new PhoneSocket(this.plugin, id, opened, events);
    this.sockets.set(id, socket);
    socket.opened.catch(() => this.sockets.delete(id));
    return socket;
  }

  async ping(address: string, seconds: number, retries: number): Promise<boolean> {
    const answer = await this.plugin?.ping({ address, seconds, retries });
    return answer?.answered === true;
  }
}

class PhoneSocket implements TcpSocket {
  readonly opened: Promise<void>;
  isOpen = false;

  constructor(
    private readonly plugin: TcpSocketsPlugin,
    private readonly socket: number,
    opened: Promise<void>,
    readonly events: TcpSocketEvents,
  ) {
    this.opened = opened.then(() => {
      this.isOpen = true;
    });
  }

  write(bytes: Uint8Array): Promise<void> {
    return this.plugin.write({ socket: this.socket, bytes: toBase64(bytes) });
  }

  close(): void {
    this.isOpen = false;
    this.plugin.close({ socket: this.socket }).catch(() => undefined);
  }

  ended(error?: string): void {
    this.isOpen = false;
    if (error === undefined) this.events.closed();
    else this.events.failed(new Error(error));
  }
}

function toBase64(bytes: Uint8Array): string {
  return btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''));
}
