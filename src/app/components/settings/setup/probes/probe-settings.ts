/*
 * Edits the title and measure unit of a stored probe in a dialog that is open as long as a device
 * is set. The fields start from the record and hold what is entered until Save writes it to the
 * local store, then to the connected probe if it is the same one. Saving does not close the dialog
 * by itself: it emits saved, and the parent has to set device to null.
 */
import {
  ChangeDetectionStrategy,
  Component,
  inject,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { addIcons } from 'ionicons';
import { checkmarkOutline } from 'ionicons/icons';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { EditDialog } from '../../../../core/widgets/edit-dialog';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import {
  LocalProbesSqlService,
  type ProbeRecord,
} from '../../../../domain/probes/local-probes-sql.service';
import { ProbeService } from '../../../../domain/probes/probe.service';
import { measureUnits } from '../../../../domain/probes/temperature-unit';

addIcons({ checkmarkOutline });

/** The name that lists give to a probe, and the unit that its own display shows. */
@Component({
  selector: 'probe-settings',
  imports: [ChoiceField, EditDialog, IonButton, IonIcon, IonInput],
  template: `
    <edit-dialog heading="Probe Settings" [isOpen]="!!device()" (closed)="closed.emit()">
      @if (device(); as device) {
        <ion-input
          fill="outline"
          labelPlacement="stacked"
          label="Title"
          [placeholder]="device.name"
          [value]="title()"
          (ionInput)="title.set($event.detail.value ?? '')"
        />
        <choice-field
          label="Measure Unit"
          text="name"
          placeholder="Select Unit"
          [options]="units"
          [value]="unitId()"
          (chosen)="unitId.set($event)"
        />
        <ion-button expand="block" (click)="save(device)">
          <ion-icon slot="start" name="checkmark-outline" aria-hidden="true" />
          Save
        </ion-button>
      }
    </edit-dialog>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProbeSettings {
  private readonly probes = inject(ProbeService);
  private readonly stored = inject(LocalProbesSqlService);
  private readonly dialogs = inject(Dialogs);

  /** The probe that is edited; none while the dialog is closed. */
  readonly device = input.required<ProbeRecord | null>();
  readonly closed = output();
  readonly saved = output();

  /**
   * The field works with text ids, so numbers become strings here and are compared as strings
   * again in save.
   */
  protected readonly units = measureUnits.map(({ id, name }) => ({ id: String(id), name }));
  /**
   * Follows the device and yet can be overwritten by typing: another device resets it, which
   * discards what was typed for the one before.
   */
  protected readonly title = linkedSignal(() => this.device()?.title ?? '');
  protected readonly unitId = linkedSignal(() => String(this.device()?.measure_unit ?? ''));

  protected async save(device: ProbeRecord): Promise<void> {
    // A title of blanks falls back to the name of the probe. A unit that was not chosen is '' and
    // matches none, so null is stored; an id of 0 passes, since ?? replaces only null and
    // undefined.
    const changes = {
      title: this.title().trim() || device.name,
      measure_unit: measureUnits.find(({ id }) => String(id) === this.unitId())?.id ?? null,
    };
    // On a failure saved is not emitted, so the dialog stays open with what was typed.
    try {
      await this.stored.saveDevice({ ...device, ...changes });
    } catch {
      return this.dialogs.alert(errorPopup('The settings could not be saved. Please try again.'));
    }
    this.applyToLinked(device.id, changes);
    this.saved.emit();
  }

  /** The probe may be in use, and known there by its record of before. */
  private applyToLinked(
    id: string,
    { title, measure_unit }: Pick<ProbeRecord, 'title' | 'measure_unit'>,
  ): void {
    const probe = this.probes.getSelectedDevice();
    const linked = probe?.getDeviceObject();
    if (!probe || linked?.id !== id) return;
    linked.title = title;
    if (measure_unit === null) return;
    // Not awaited: the settings are stored at this point, and a probe that refuses the unit only
    // causes a warning.
    probe.setTemperatureMeasureUnit(measure_unit).catch(() => {
      const text = "The settings are saved, but the probe's own display could not be changed.";
      void this.dialogs.alert({ title: 'Warning', text });
    });
  }
}
