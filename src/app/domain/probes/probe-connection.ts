import { inject, Injectable } from '@angular/core';
import { DeviceFacts, InOrder } from '../../../platform/ports';
import { Dialogs } from '../../core/dialogs/dialogs';
import type { ProbeRecord } from './local-probes-sql.service';
import type { ProbeCommunicationService } from './probe-communication.service';
import { ProbeService } from './probe.service';

/** What every screen does that lets people choose a probe. */
@Injectable({ providedIn: 'root' })
export class ProbeConnection {
  private readonly probes = inject(ProbeService);
  private readonly dialogs = inject(Dialogs);
  private readonly facts = inject(DeviceFacts);
  /** Somebody may have left a probe that takes long to answer, and choose another one elsewhere. */
  private readonly changes = new InOrder();

  /** Bluetooth is on, or the user has let the app switch it on. Otherwise it says what is missing. */
  async enableBluetooth(): Promise<boolean> {
    if (await this.probes.isEnabled()) return true;
    if (this.facts.platform === 'android') {
      const enabled = await this.probes.enable().then(
        () => true,
        () => false,
      );
      if (enabled) return true;
    }
    const text = 'To use temperature probe first you have to enable Bluetooth';
    void this.dialogs.alert({ title: 'Info', text });
    return false;
  }

  /** The probes around, and the linked one first: most don't show themselves to a scan meanwhile. */
  async scan(seconds: number): Promise<ProbeRecord[]> {
    const found = (await this.probes.scan(seconds)) ?? [];
    const linked = (await this.current())?.getDeviceObject();
    return linked ? [linked, ...found.filter(({ id }) => id !== linked.id)] : found;
  }

  /** The probe whose link holds. One whose link is gone is forgotten. */
  async current(): Promise<ProbeCommunicationService | null> {
    const probe = this.probes.getSelectedDevice();
    const device = probe?.getDeviceObject();
    if (!probe) return null;
    if (device && (await this.isLinked(device))) return probe;
    if (probe.getDeviceObject() === device) this.probes.discardSelectedDevice();
    return null;
  }

  /** Links this probe in place of the one that was linked; a link that it has already stays. */
  connect(device: ProbeRecord): Promise<ProbeCommunicationService> {
    return this.changes.run(async () => {
      const current = await this.current();
      const linked = current?.getDeviceObject();
      if (current && linked?.id === device.id) return current;
      if (linked) await this.probes.disconnect(linked).catch(() => undefined);
      // What it has measured says nothing any more, however long the next one takes to answer.
      this.probes.discardSelectedDevice();
      return this.probes.connect(device);
    });
  }

  private async isLinked(device: ProbeRecord): Promise<boolean> {
    try {
      return (await this.probes.isEnabled()) && (await this.probes.isConnected(device));
    } catch {
      return false;
    }
  }
}
