/*
 * Shows the stored probes and lets somebody scan, connect, disconnect, edit and remove them. The
 * rows are computed from three sources: the stored records, the probe that ProbeService has
 * selected, and the ids that are in reach; an action changes one of these and the rows follow.
 * Scanning, connecting and disconnecting go through run, which turns their errors into warnings,
 * whereas storing and removing report their own. After the records change, the list is loaded
 * again from the store.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonNote } from '@ionic/angular/ion-note';
import { addIcons } from 'ionicons';
import {
  bluetooth,
  linkOutline,
  settingsOutline,
  syncOutline,
  unlinkOutline,
} from 'ionicons/icons';
import { LoadedList } from '../../../../core/async/loaded-list';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { ActionsButton } from '../../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../../core/widgets/row-actions/row-action';
import {
  LocalProbesSqlService,
  type ProbeRecord,
} from '../../../../domain/probes/local-probes-sql.service';
import { ProbeConnection } from '../../../../domain/probes/probe-connection';
import { ProbeService } from '../../../../domain/probes/probe.service';
import { ProbeSettings } from './probe-settings';

addIcons({ bluetooth, linkOutline, settingsOutline, syncOutline, unlinkOutline });

const SCAN_SECONDS = 3;

/** The thermometers that this device remembers. One at a time is connected, for all screens that measure. */
@Component({
  selector: 'probe-setup',
  imports: [
    ActionsButton,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonLabel,
    IonList,
    IonNote,
    NotLoaded,
    ProbeSettings,
    RowAction,
  ],
  providers: [ScreenWork],
  templateUrl: './probes.view.html',
  styleUrls: ['../setup-lists.css', './probes.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProbesCtrl {
  private readonly probes = inject(ProbeService);
  private readonly connection = inject(ProbeConnection);
  private readonly stored = inject(LocalProbesSqlService);
  private readonly dialogs = inject(Dialogs);
  private readonly work = inject(ScreenWork);

  protected readonly hasBluetooth = this.probes.present;
  protected readonly devices = new LoadedList<ProbeRecord>();
  /** Ids of those that can be connected: the last scan has found them, or their link was ended here. */
  private readonly inReach = signal<readonly string[]>([]);
  private readonly connectedId = computed(
    () => this.probes.getSelectedDevice()?.getDeviceObject()?.id,
  );
  /**
   * Nothing is listed until the records are loaded. A connected probe counts as one that can be
   * connected without being in inReach, which is empty when the screen opens.
   */
  protected readonly rows = computed(() =>
    this.devices.entries()?.map((device) => {
      const connected = device.id === this.connectedId();
      return { device, connected, canConnect: connected || this.inReach().includes(device.id) };
    }),
  );
  protected readonly selectedDevice = signal<ProbeRecord | null>(null);

  constructor() {
    void this.loadLocalDevices();
    // A link that was lost unnoticed is forgotten.
    void this.connection.current();
  }

  protected async loadLocalDevices(): Promise<void> {
    await this.devices.load('this device', () => this.stored.getAllDevices());
  }

  protected async scanDevices(): Promise<void> {
    await this.run(async () => {
      // Without Bluetooth the scan ends here. The screen may have been left during a wait, so
      // isOver is asked again before the scan starts and before its result is stored.
      if (!(await this.connection.enableBluetooth()) || this.work.isOver) return;
      const found = await this.connection.scan(SCAN_SECONDS);
      if (this.work.isOver) return;
      if (found.length) return this.keep(found);
      const text = 'No temperature probe was found. Make sure that it is switched on and near.';
      this.work.say({ title: 'Info', text });
    });
  }

  protected async connect(device: ProbeRecord): Promise<void> {
    await this.run(() => this.connection.connect(device));
  }

  protected async disconnect(device: ProbeRecord): Promise<void> {
    await this.run(async () => {
      // If this fails, the two steps below are skipped and the probe stays selected. Once it
      // succeeds the id has to go to inReach, or the row would count as out of reach until the
      // next scan. An id that is in there twice does no harm, as it is only looked up.
      await this.probes.disconnect(device);
      this.probes.discardSelectedDevice();
      this.inReach.update((ids) => [...ids, device.id]);
    });
  }

  protected async remove({ id, title }: ProbeRecord): Promise<void> {
    const text = `Are you sure you want to remove configuration for ${title}`;
    const answers = { no: 'Cancel', yes: 'OK', destructive: true };
    if (!(await this.dialogs.confirm({ title: 'Warning', text }, answers))) return;
    try {
      // Deletes the record alone; a link to the probe stays, so a later scan can bring it back
      // into the list.
      await this.stored.deleteDevice(id);
    } catch {
      return this.dialogs.alert(errorPopup(`${title} could not be removed.`));
    }
    await this.loadLocalDevices();
  }

  protected async settingsSaved(): Promise<void> {
    // Clearing the device closes the dialog before the list is read again.
    this.selectedDevice.set(null);
    await this.loadLocalDevices();
  }

  /** Stores those that are new, and marks all of them. */
  private async keep(found: readonly ProbeRecord[]): Promise<void> {
    // Replaces the former ids: a probe that is not in this result is no longer in reach, unless it
    // is connected.
    this.inReach.set(found.map(({ id }) => id));
    const listed = this.devices.entries()?.map(({ id }) => id) ?? [];
    // Known probes are skipped, as storing the found record would overwrite a title given by hand:
    // with A listed and A and B found, B alone is saved.
    const others = found.filter(({ id }) => !listed.includes(id));
    try {
      // Stored one after another; if one fails, those before it are stored already, so the list is
      // loaded again in either case.
      for (const device of others) await this.stored.saveDevice({ ...device, scan: true });
    } catch {
      this.work.say(errorPopup('The probes that were found could not be stored.'));
    }
    await this.loadLocalDevices();
  }

  /** Bluetooth does one thing at a time: a second tap starts none. */
  private async run(work: () => Promise<unknown>): Promise<void> {
    if (this.dialogs.busy()) return;
    try {
      await this.work.cover(work);
    } catch (failure) {
      // The message of the error is shown as it stands, so whatever is thrown inside work should
      // carry a text meant for the user.
      this.work.say({ title: 'Warning', text: (failure as Error).message });
    }
  }
}
