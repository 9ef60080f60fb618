import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  input,
  output,
  signal,
  untracked,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonPopover } from '@ionic/angular/ion-popover';
import { addIcons } from 'ionicons';
import { alertCircle, bluetooth, checkmark } from 'ionicons/icons';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { Dialogs } from '../../core/dialogs/dialogs';
import { listen } from '../../core/event-bus';
import { CURRENT_SCREEN } from '../../core/navigation/current-screen';
import type { ProbeRecord } from './local-probes-sql.service';
import type { ProbeCommunicationService } from './probe-communication.service';
import { ProbeConnection } from './probe-connection';
import { ProbeService } from './probe.service';
import { TemperatureMeasureUnitService } from './temperature-measure-unit.service';

/** Time to look at a held temperature once its release is asked for. */
const RELEASE_AFTER = 1500;

/**
 * The thermometer button of a screen's title bar. It lists the probes around, connects the chosen one and gives
 * its readings to the screen. The connection outlives the screen: the next one with a picker takes it over.
 *
 *     <probe-picker *frameEnd captureOnce (temperature)="reading.set($event)" (capture)="submit()" />
 *     <temperature-field label="Temperature*" [(temperature)]="reading" />
 */
@Component({
  selector: 'probe-picker',
  imports: [IonButton, IonIcon, IonItem, IonLabel, IonList, IonPopover],
  templateUrl: './probe-picker.view.html',
  styleUrl: './probe-picker.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProbePicker {
  readonly scanSeconds = input(3);
  /** A capture sets `tempLock`, and the next one counts only after its release. */
  readonly captureOnce = input(false, { transform: booleanAttribute });
  /** The outlet whose unit counts, where that is not the current one. */
  readonly outletId = input<string>();
  /** Each reading in the outlet's unit; null when the probe has none, which empties the figure shown. */
  readonly temperature = output<number | null>();
  /** The probe's button was pressed: it means the temperature that the screen shows. */
  readonly capture = output<void>();

  private readonly probes = inject(ProbeService);
  private readonly connection = inject(ProbeConnection);
  private readonly dialogs = inject(Dialogs);
  private readonly storage = inject(LocalStorageService);
  private readonly units = inject(TemperatureMeasureUnitService);
  private readonly screen = inject(CURRENT_SCREEN, { optional: true });
  private readonly destroyRef = inject(DestroyRef);

  readonly bluetoothDeviceConnected = computed(() => this.probes.getSelectedDevice() !== null);
  /** While set, the screen gets no readings. Every entry to the screen releases it. */
  readonly tempLock = signal(false);

  protected readonly present = this.probes.present;
  protected readonly linkLost = signal(false);
  protected readonly bluetoothDevices = signal<(ProbeRecord & { connected: boolean })[]>([]);
  /** The tap that the list opens at; none while it is closed. */
  protected readonly listAt = signal<Event | null>(null);
  protected readonly label = computed(() => {
    if (this.bluetoothDeviceConnected()) return 'Thermometer, connected';
    return this.linkLost() ? 'Thermometer, connection lost' : 'Thermometer, not connected';
  });

  private release: ReturnType<typeof setTimeout> | undefined;

  constructor() {
    addIcons({ alertCircle, bluetooth, checkmark });
    effect(() => {
      if (this.shown()) untracked(() => this.enter());
    });
    effect(() => {
      // Also one that was chosen on another screen, and answers now.
      if (this.probes.getSelectedDevice() && this.shown()) {
        untracked(() => void this.checkBluetooth());
      }
    });
    effect(() => {
      const outletId = this.outletId();
      if (this.shown()) untracked(() => this.takeUnit(outletId));
    });
    listen('companyChanged', () => this.takeUnit(this.outletId()));
    listen('companyChangedChild', () => this.takeUnit(this.outletId()));
    effect(() => {
      this.units.inUse();
      untracked(() => this.probes.getSelectedDevice()?.tellTemperature());
    });
  }

  protected async showBluetoothDevices(tap: Event): Promise<void> {
    void this.checkBluetooth();
    if (!(await this.connection.enableBluetooth())) return;
    const hideLoading = this.dialogs.showLoading();
    try {
      await this.scanProbes();
    } catch (failure) {
      void this.warn(failure);
    } finally {
      hideLoading();
    }
    if (this.bluetoothDevices().length > 0 && this.shown()) this.listAt.set(tap);
  }

  protected onBluetoothDeviceClick(device: ProbeRecord): void {
    this.listAt.set(null);
    void this.tryConnectToProbe(device);
  }

  private enter(): void {
    this.tempLock.set(false);
    this.linkLost.set(false);
    this.probes.setOnDisconnect(() => this.linkLost.set(true));
  }

  private takeUnit(outletId = this.storage.get('currentCompanyId')): void {
    if (outletId) void this.units.getMeasureUnit(outletId);
  }

  /** Takes over the connected probe. */
  private async checkBluetooth(): Promise<void> {
    const probe = await this.connection.current();
    if (probe) this.takeOver(probe);
  }

  private async scanProbes(): Promise<void> {
    this.bluetoothDevices.set([]);
    const found = await this.connection.scan(this.scanSeconds());
    const connectedId = this.probes.getSelectedDevice()?.getDeviceObject()?.id;
    this.bluetoothDevices.set(
      found.map((device) => ({ ...device, connected: device.id === connectedId })),
    );
  }

  private async tryConnectToProbe(device: ProbeRecord): Promise<void> {
    const hideLoading = this.dialogs.showLoading();
    try {
      this.takeOver(await this.connection.connect(device));
    } catch (failure) {
      this.linkLost.set(false);
      void this.warn(failure);
    } finally {
      hideLoading();
    }
  }

  /** From now on the probe's readings and presses come to this screen. */
  private takeOver(probe: ProbeCommunicationService): void {
    if (!this.shown()) return;
    this.linkLost.set(false);
    probe.setOnTemperatureChange((degrees) => {
      if (this.shown() && !this.tempLock()) this.temperature.emit(degrees);
    });
    probe.setOnTemperatureCapture(() => this.onTemperatureCapture());
    clearTimeout(this.release);
    if (this.tempLock()) {
      this.release = setTimeout(() => this.tempLock.set(false), RELEASE_AFTER);
    }
  }

  private onTemperatureCapture(): void {
    if (!this.shown() || (this.captureOnce() && this.tempLock())) return;
    clearTimeout(this.release);
    if (this.captureOnce()) this.tempLock.set(true);
    this.capture.emit();
  }

  /** A screen that has been left neither shows readings nor saves a check at a press. */
  private shown(): boolean {
    return !this.destroyRef.destroyed && (this.screen?.shown() ?? true);
  }

  private warn(failure: unknown): Promise<void> {
    return this.dialogs.alert({ title: 'Warning', text: (failure as Error).message });
  }
}
