import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { IonInputPasswordToggle } from '@ionic/angular/ion-input-password-toggle';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { WirelessSettings } from './wireless-settings';

/** The fields of `WirelessSettings`. */
@Component({
  selector: 'wireless-form',
  imports: [IonInput, IonInputPasswordToggle, IonSelect, IonSelectOption],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (settings.isTyped) {
      <ion-input
        fill="outline"
        labelPlacement="stacked"
        autocapitalize="off"
        autocorrect="off"
        placeholder="Wifi network name"
        [label]="'Network' + mark()"
        [value]="settings.network()"
        (ionInput)="settings.setNetwork($event.detail.value ?? '')"
      />
    } @else {
      <ion-select
        interface="popover"
        [interfaceOptions]="{ cssClass: 'over-popups' }"
        fill="outline"
        labelPlacement="stacked"
        [label]="'Network' + mark()"
        [placeholder]="settings.networks().length ? 'Choose a network' : 'No network found'"
        [disabled]="!settings.networks().length"
        [value]="settings.network() || null"
        (ionChange)="settings.setNetwork($event.detail.value); changed.emit()"
      >
        @for (network of settings.networks(); track network) {
          <ion-select-option [value]="network">{{ network }}</ion-select-option>
        }
      </ion-select>
    }
    <ion-input
      type="password"
      fill="outline"
      labelPlacement="stacked"
      autocomplete="off"
      placeholder="Password"
      [label]="'Password' + mark()"
      [class.ion-invalid]="passwordFault()"
      [class.ion-touched]="passwordFault()"
      [errorText]="passwordFault() ?? ''"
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
  protected readonly passwordFault = computed(() => {
    const fault = this.settings.passwordFault();
    return fault && this.mark() && !this.settings.password() ? 'Required' : fault;
  });
  /** Somebody has chosen another network, or typed. */
  readonly changed = output();
}
