import { Network } from '@capacitor/network';
import { Listeners } from '../listeners';
import type { ConnectionType, NetworkState } from '../ports';

export async function readPhoneNetwork(): Promise<NetworkState> {
  const changes = new Listeners<boolean>();
  let current: ConnectionType = 'unknown';
  // The plugin also tells of a change from one kind of connection to another.
  const update = (type: ConnectionType) => {
    const wasOnline = current !== 'none';
    current = type;
    if (wasOnline !== (type !== 'none')) changes.tell(type !== 'none');
  };
  await Network.addListener('networkStatusChange', (status) => update(status.connectionType));
  update((await Network.getStatus()).connectionType);
  return { type: () => current, onChange: (listener) => changes.add(listener) };
}
