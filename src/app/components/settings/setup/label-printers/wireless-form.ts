import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { IonInputPasswordToggle } from '@ionic/angular/ion-input-password-toggle';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { Fault } from '../../../../core/widgets/fields/fault';
import { WirelessSettings } from './wireless-settings';

/** The fields of `WirelessSettings`. */
@Component({
  selector: 'wireless-form',
  imports: [ChoiceField, Fault, IonInput, IonInputPasswordToggle],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (settings.isTyped) {
      <ion-input
        fill="outline"
        labelPlacement="stacked"
        autocapitalize="off"
        autocorrect="off"
        placeholder="Wifi network name"
        [fault]="networkFault()"
        [label]="'Network' + mark()"
        [value]="settings.network()"
        (ionInput)="settings.setNetwork($event.detail.value ?? '')"
      />
    } @else {
      <choice-field
        [label]="'Network' + mark()"
        [options]="settings.networks()"
        [fault]="networkFault()"
        [placeholder]="settings.networks().length ? 'Choose a network' : 'No network found'"
        [value]="settings.network()"
        (chosen)="settings.setNetwork($event); changed.emit()"
      />
    }
    <ion-input
      type="password"
      fill="outline"
      labelPlacement="stacked"
      autocomplete="off"
      placeholder="Password"
      [label]="'Password' + mark()"
      [fault]="passwordFault()"
      [value]="settings.password()"
      (ionInput)="settings.setPassword($event.detail.value ?? ''); changed.emit()"
    >
      <ion-input-password-toggle slot="end" />
    </ion-input>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-4);
      text-align: start;
    }
  `,
})
export class WirelessForm {
  protected readonly settings = inject(WirelessSettings);
  /** Stands behind the labels of fields that must be filled. */
  readonly mark = input('');
  protected readonly networkFault = computed(
    () => !!this.mark() && this.settings.networkEdited() && !this.settings.network() && 'Required',
  );
  protected readonly passwordFault = computed(() => {
    const fault = this.settings.passwordFault();
    return fault && this.mark() && !this.settings.password() ? 'Required' : fault;
  });
  /** Somebody has chosen another network, or typed. */
  readonly changed = output();
}
