import { Listeners } from '../listeners';
import type { ConnectionType, NetworkState } from '../ports';

const LEFT_OFFLINE = 'simulatedPhone.offline';

export class SimulatedNetwork implements NetworkState {
  private readonly changes = new Listeners<boolean>();

  constructor(private connection: ConnectionType = 'wifi') {}

  /** Starting the app anew brings no network back. */
  static asLeft(): SimulatedNetwork {
    const network = new SimulatedNetwork(sessionStorage.getItem(LEFT_OFFLINE) ? 'none' : 'wifi');
    network.onChange((online) => {
      if (online) sessionStorage.removeItem(LEFT_OFFLINE);
      else sessionStorage.setItem(LEFT_OFFLINE, 'true');
    });
    return network;
  }

  goOffline(): void {
    this.connect('none');
  }

  goOnline(connection: 'wifi' | 'cellular' = 'wifi'): void {
    this.connect(connection);
  }

  type(): ConnectionType {
    return this.connection;
  }

  onChange(listener: (online: boolean) => void): () => void {
    return this.changes.add(listener);
  }

  private connect(connection: ConnectionType): void {
    const wasOnline = this.connection !== 'none';
    this.connection = connection;
    const online = connection !== 'none';
    if (online !== wasOnline) this.changes.tell(online);
  }
}

/** Requests fail while the phone is offline, also those under way. */
export function fetchThrough(network: SimulatedNetwork, fetch: typeof window.fetch): typeof fetch {
  return (input, init) => {
    if (isPartOfApp(input)) return fetch(input, init);
    return new Promise((resolve, reject) => {
      const fail = () => reject(new TypeError('Failed to fetch'));
      if (network.type() === 'none') return fail();
      const stop = network.onChange(fail);
      fetch(input, init).then(resolve, reject).finally(stop);
    });
  };
}

/** A phone has the app's own files on it: everything at the page's address that is named like a file. */
function isPartOfApp(input: RequestInfo | URL): boolean {
  const url = new URL(input instanceof Request ? input.url : input, document.baseURI);
  return (
    url.protocol === 'data:' ||
    url.protocol === 'blob:' ||
    (url.origin === location.origin &&
      /\.(css|html|js|json|png|jpg|svg|wasm|woff2)$/.test(url.pathname))
  );
}
