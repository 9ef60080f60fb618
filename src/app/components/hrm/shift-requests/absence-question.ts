/*
 * Asks a manager in a dialog what to do when a pickup falls on a day of absence, and resolves to
 * the chosen action. The service and the select inside the dialog share one writable signal: ask
 * creates it, hands it down through a child injector, and reads it back once the dialog has
 * closed.
 */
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
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { Dialogs } from '../../../core/dialogs/dialogs';

/** Empty for none, which keeps the absence. */
export type AbsenceAction = '' | 'reject' | 'remove absence' | 'keep absence';

/**
 * Not exported, so the signal can be provided and injected within this module alone.
 */
const ACTION = new InjectionToken<WritableSignal<AbsenceAction>>('absence action');

@Component({
  selector: 'absence-actions',
  imports: [IonSelect, IonSelectOption],
  template: `
    <ion-select
      aria-label="Action"
      interface="popover"
      fill="outline"
      [value]="action()"
      (ionChange)="action.set($event.detail.value)"
    >
      <ion-select-option value="">--Select Action--</ion-select-option>
      <ion-select-option value="reject">Reject pickup</ion-select-option>
      <ion-select-option value="remove absence">Approve pickup & remove absence</ion-select-option>
      <ion-select-option value="keep absence">Approve pickup & keep absence</ion-select-option>
    </ion-select>
  `,
  host: { style: 'display: block; margin-top: var(--space-4)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class AbsenceActions {
  protected readonly action = inject(ACTION);
}

/** Somebody asks to work on a day of absence: the manager decides about both. */
@Injectable({ providedIn: 'root' })
export class AbsenceQuestion {
  private readonly dialogs = inject(Dialogs);
  private readonly injector = inject(Injector);

  async ask(): Promise<AbsenceAction> {
    // New for each call, so an earlier choice can't show up in the next question.
    const action = signal<AbsenceAction>('');
    await this.dialogs.open({
      title: 'Warning',
      text: 'The user already has an absence approved on this day!',
      component: AbsenceActions,
      injector: Injector.create({
        parent: this.injector,
        providers: [{ provide: ACTION, useValue: action }],
      }),
    }).closed;
    // How the dialog was closed plays no part: after picking 'reject' this gives 'reject', and
    // with nothing picked the initial ''.
    return action();
  }
}
