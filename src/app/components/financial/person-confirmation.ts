import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonInput } from '@ionic/angular/ion-input';
import type { CashUser } from '../../../common/cash/cash-session-records';
import { idAsReceived } from '../../../common/record-json';
import { errorPopup } from '../../core/dialogs/error-popup';
import { ScreenWork } from '../../core/dialogs/screen-work';
import { ServerService } from '../../core/server/server.service';
import { NgEnter } from '../../core/widgets/enter-key.directive';
import { ChoiceField } from '../../core/widgets/fields/choice-field';
import { AuthenticationService } from '../../domain/sign-off/authentication.service';
import { inOrderOf } from '../../core/format/in-order-of';

/**
 * Somebody is chosen and confirms with a PIN or a password, which stays here.
 *
 *     <person-confirmation [people]="users()" by="PIN" area="Cash management" (confirmed)="open($event)">
 *       what else has to be chosen, with [isComplete]
 *     </person-confirmation>
 */
@Component({
  selector: 'person-confirmation',
  imports: [ChoiceField, IonButton, IonInput, NgEnter],
  providers: [ScreenWork],
  template: `
    <ng-content />
    @if (people()) {
      <choice-field
        placeholder="Required"
        text="knownAs"
        [label]="who() + '*'"
        [options]="choices()"
        [value]="chosen()?.id"
        [fault]="left() && !chosen() && 'Required'"
        (chosen)="choose($event)"
        (left)="left.set(true)"
      />
      <ion-input
        type="password"
        fill="outline"
        labelPlacement="stacked"
        placeholder="Required"
        autocomplete="off"
        [inputmode]="by() === 'PIN' ? 'numeric' : 'text'"
        [label]="by() + '*'"
        [value]="typed()"
        (ionInput)="typed.set($event.detail.value ?? '')"
        (ngEnter)="verify()"
      />
    }
    <ion-button expand="block" (click)="verify()">Verify</ion-button>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-4);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PersonConfirmation {
  private readonly authentication = inject(AuthenticationService);
  private readonly server = inject(ServerService);
  private readonly work = inject(ScreenWork);

  /** Other people empty the form; without any there are no fields. */
  readonly people = input.required<readonly CashUser[] | null | undefined>();
  readonly by = input.required<'PIN' | 'Password'>();
  /** A witness stands beside somebody who has been confirmed already. */
  readonly who = input<'Employee' | 'Witness'>('Employee');
  /** What cannot be done without a connection: asked for before anything else. */
  readonly area = input<string>();
  /** False while the screen misses something of its own. */
  readonly isComplete = input(true);
  readonly confirmed = output<CashUser>();

  protected readonly choices = computed(() => {
    const people = [...(this.people() ?? [])];
    if (this.who() === 'Witness') return people;
    return people.sort(inOrderOf(({ knownAs }) => knownAs));
  });
  protected readonly chosen = linkedSignal<unknown, CashUser | null>({
    source: this.people,
    computation: () => null,
  });
  protected readonly typed = linkedSignal<unknown, string>({
    source: this.people,
    computation: () => '',
  });

  /** The choice was touched, perhaps to leave it empty. */
  protected readonly left = linkedSignal<unknown, boolean>({
    source: this.people,
    computation: () => false,
  });

  private verifying = false;

  protected choose(id: string): void {
    this.chosen.set(this.choices().find((person) => person.id === id) ?? null);
  }

  protected async verify(): Promise<void> {
    if (this.verifying) return;
    this.verifying = true;
    const person = await this.work.cover(() => this.confirmedPerson());
    this.verifying = false;
    if (person && !this.work.isOver) this.confirmed.emit(person);
  }

  /** Says why there is none. */
  private async confirmedPerson(): Promise<CashUser | null> {
    const area = this.area();
    if (area && !(await this.server.checkConnection()).connected) {
      this.work.say({
        title: 'Poor Internet Connection',
        text: `${area} requires internet connection.\n\nPlease move to an area with better connection and try again.`,
      });
      return null;
    }
    const [people, person, typed] = [this.people(), this.chosen(), this.typed()];
    if (!person || !typed || !this.isComplete()) {
      this.work.say(MISSING_FIELDS, 'Ok');
      return null;
    }
    // A witness is named as the service does, an employee by text.
    const userId = this.who() === 'Witness' ? idAsReceived(person, 'id') : person.id;
    const credential = this.by() === 'PIN' ? { pin: typed } : { password: typed };
    try {
      const accepted = await this.authentication.authenticateUser(userId, credential);
      // Another outlet's people have come meanwhile.
      if (people !== this.people()) return null;
      if (accepted) return person;
      this.work.say(REFUSED);
    } catch {
      this.work.say(errorPopup(`The ${this.by()} could not be checked. Please try again.`));
    }
    return null;
  }
}

const MISSING_FIELDS = {
  icon: 'alert',
  title: 'Missing Fields',
  text: 'Please fill out all required (*) fields before submitting.',
} as const;

const REFUSED = errorPopup(
  'Authentication error. Please re-enter your credentials or try again later.',
);
