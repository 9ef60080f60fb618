import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  input,
  output,
} from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import {
  arrowBackOutline,
  arrowForwardOutline,
  backspaceOutline,
  lockClosedOutline,
} from 'ionicons/icons';

/** A whole screen to type a PIN on, by touch or with a keyboard. What the keys do is its user's. */
@Component({
  selector: 'pin-pad',
  imports: [IonContent, IonHeader, IonIcon, IonTitle, IonToolbar],
  templateUrl: './pin-pad.view.html',
  styleUrls: ['./pin-keys.css', './pin-pad.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '(document:keydown)': 'pressed($event)' },
})
export class PinPad {
  readonly heading = input.required<string>();
  readonly passcode = input.required<string>();
  /** Shows the arrow that submits; without it the PIN counts by its length. */
  readonly submits = input(false, { transform: booleanAttribute });
  /** The arrow submits an empty field too. */
  readonly submitsNothing = input(false, { transform: booleanAttribute });
  /** The field can be typed into, also with the keyboard that the device puts on its screen. */
  readonly takesText = input(false, { transform: booleanAttribute });

  readonly digit = output<string>();
  /** The whole text of a field that can be typed into. */
  readonly typed = output<string>();
  readonly erase = output();
  readonly back = output();
  readonly enter = output();

  protected readonly digits = ['1', '2', '3', '4', '5', '6', '7', '8', '9'];
  /** The digits themselves stay out of the page. */
  protected readonly dots = computed(() => '●'.repeat(this.passcode().length));

  constructor() {
    addIcons({ arrowBackOutline, arrowForwardOutline, backspaceOutline, lockClosedOutline });
  }

  protected submit(): void {
    if (this.passcode() || this.submitsNothing()) this.enter.emit();
  }

  protected pressed(event: KeyboardEvent): void {
    const target = event.target as Element;
    const elsewhere = target.closest('ion-modal, ion-alert, ion-loading');
    if (elsewhere || event.ctrlKey || event.metaKey || event.altKey) return;
    const isTypedInField = this.takesText() && target.matches('input');
    if (/^\d$/.test(event.key) && !isTypedInField) this.digit.emit(event.key);
    else if (event.key === 'Backspace' && !isTypedInField) this.erase.emit();
    // A button that has the focus takes this key for itself.
    else if (event.key === 'Enter' && this.submits() && !target.closest('button')) this.submit();
  }
}
