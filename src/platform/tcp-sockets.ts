export interface TcpSocketEvents {
  data(bytes: Uint8Array): void;
  /** The other side, or this one, has ended the connection. */
  closed(): void;
  /** An open connection broke. */
  failed(error: unknown): void;
}

/** A TCP connection, handed out while it is still opening. */
export interface TcpSocket {
  /** Rejects when the connection cannot be opened, takes too long, or is closed meanwhile. */
  readonly opened: Promise<void>;
  readonly isOpen: boolean;
  /** Settles when the device has taken the bytes. */
  write(bytes: Uint8Array): Promise<void>;
  close(): void;
}

export abstract class TcpSockets {
  /** The device has TCP sockets, and Wi-Fi to use them on. */
  abstract readonly present: boolean;
  abstract connect(
    address: string,
    port: number,
    seconds: number,
    events: TcpSocketEvents,
  ): TcpSocket;
  /** Whether the address answers an ICMP ping; false as well where the device cannot ping. */
  abstract ping(address: string, seconds: number, retries: number): Promise<boolean>;
}
