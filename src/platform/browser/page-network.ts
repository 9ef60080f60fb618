import type { ConnectionType, NetworkState } from '../ports';

export const pageNetwork: NetworkState = {
  type(): ConnectionType {
    if (!navigator.onLine) return 'none';
    // Only some browsers tell the kind of connection.
    const { connection } = navigator as { connection?: { type?: string } };
    return connection?.type === 'wifi' || connection?.type === 'cellular'
      ? connection.type
      : 'unknown';
  },
  onChange(listener) {
    const online = () => listener(true);
    const offline = () => listener(false);
    window.addEventListener('online', online);
    window.addEventListener('offline', offline);
    return () => {
      window.removeEventListener('online', online);
      window.removeEventListener('offline', offline);
    };
  },
};
