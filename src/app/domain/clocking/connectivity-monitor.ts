import { inject, Injectable } from '@angular/core';
import { NetworkState } from '../../../platform/ports';

/** Whether the device has a network, and who is told when that changes. */
@Injectable({ providedIn: 'root' })
export class ConnectivityMonitor {
  private readonly network = inject(NetworkState);
  private startedWatching = false;

  isOnline(): boolean {
    return this.network.type() !== 'none';
  }

  isOffline(): boolean {
    return !this.isOnline();
  }

  /** The first handlers of a run stay for all of it; later ones are not taken. */
  startWatching(onOnline: () => void, onOffline: () => void): void {
    if (this.startedWatching) return;
    this.startedWatching = true;
    this.network.onChange((online) => (online ? onOnline() : onOffline()));
  }
}
