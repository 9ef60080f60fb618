import {
  ChangeDetectionStrategy,
  Component,
  inject,
  Injectable,
  InjectionToken,
  Injector,
  signal,
  type WritableSignal,
} from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { Dialogs } from '../../core/dialogs/dialogs';
import { POPUP } from '../../core/dialogs/popup-token';
import { NgEnter } from '../../core/widgets/enter-key.directive';

export interface PasswordRequest {
  title: string;
  text: string;
  /** What each field asks for: "Password", and "Confirm Password" where a new one is chosen. */
  fields: readonly string[];
  /** The button that takes what was typed. */
  submit: string;
  /** What is wrong with it, for the line below the fields; null lets the person go on. */
  faultOf(...typed: string[]): string | null;
}

/** What is typed lives no longer than the popup. */
class TypedPasswords {
  readonly fault = signal('');
  readonly typed: WritableSignal<string>[];

  constructor(readonly request: PasswordRequest) {
    this.typed = request.fields.map(() => signal(''));
  }

  submit(): boolean {
    const fault = this.request.faultOf(...this.typed.map((field) => field()));
    this.fault.set(fault ?? '');
    // Two that differ can be mended; nobody sees what is wrong with one.
    if (fault && this.typed.length === 1) this.typed[0].set('');
    return !fault;
  }
}

const TYPED = new InjectionToken<TypedPasswords>('typed passwords');

@Component({
  selector: 'password-fields',
  imports: [IonInput, NgEnter],
  template: `
    @for (field of passwords.typed; track $index; let first = $first) {
      <ion-input
        type="password"
        fill="outline"
        autocomplete="off"
        [attr.autofocus]="first ? '' : null"
        [attr.aria-label]="passwords.request.fields[$index]"
        [placeholder]="passwords.request.fields[$index]"
        [value]="field()"
        (ionInput)="field.set($event.detail.value ?? '')"
        (ngEnter)="submit()"
      />
    }
    <p class="fault" role="status">{{ passwords.fault() }}</p>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-3);
      margin-top: var(--space-4);
      text-align: start;
    }
    .fault {
      min-height: 1.5em;
      margin: 0;
      color: var(--danger);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class PasswordFields {
  private readonly popup = inject(POPUP);
  protected readonly passwords = inject(TYPED);

  /** As the popup's own button does it. */
  protected submit(): void {
    if (this.popup.options.buttons?.at(-1)?.tapped?.() !== false) this.popup.close();
  }
}

/** Asks for a password that the device itself can check. */
@Injectable({ providedIn: 'root' })
export class PasswordPopup {
  private readonly dialogs = inject(Dialogs);
  private readonly injector = inject(Injector);

  /** True once nothing is wrong with what was typed; false for "Cancel". */
  async ask(request: PasswordRequest): Promise<boolean> {
    const passwords = new TypedPasswords(request);
    let isDone = false;
    await this.dialogs.open({
      title: request.title,
      text: request.text,
      component: PasswordFields,
      injector: Injector.create({
        parent: this.injector,
        providers: [{ provide: TYPED, useValue: passwords }],
      }),
      buttons: [
        { text: 'Cancel' },
        { text: request.submit, main: true, tapped: () => (isDone = passwords.submit()) },
      ],
      closesWithScreen: true,
    }).closed;
    return isDone;
  }
}
