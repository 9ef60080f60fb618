/*
 * Asks the manager what to do about an absence request that falls on rostered days, and hands back
 * the chosen action without carrying it out. ask() opens a dialog whose body lists the shifts
 * above a select. Body and caller share one signal, passed through an injection token: the select
 * writes the choice into it and the OK button reads it. The promise settles only after the dialog
 * has closed.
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
import type { Shift } from '../../../../common/hrm/roster-records';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { ConvertLocalDateToUserLocalePipe } from '../../../core/format/display.pipes';
import { shiftLine } from './rostered-shifts';
import type { ReleaseAction } from './shift-release';

/** What becomes of the request, and of the shifts on its days. */
export type ShiftsAction = 'reject' | 'keep shifts' | ReleaseAction;

interface Question {
  shifts: readonly Shift[];
  /**
   * Empty is also the value of the "--Select Action--" option, so picking that again takes a
   * choice back.
   */
  action: WritableSignal<ShiftsAction | ''>;
}

/**
 * The interface does not exist at run time, so the body needs a token to inject its question by.
 */
const QUESTION = new InjectionToken<Question>('rostered shifts');

@Component({
  selector: 'rostered-shifts',
  imports: [ConvertLocalDateToUserLocalePipe, IonSelect, IonSelectOption],
  template: `
    @for (shift of question.shifts; track shift.id) {
      <p>
        <strong>{{ shift.shiftDate | convertLocalDateToUserLocale }}</strong>
        <br />{{ shiftLine(shift) }}
      </p>
    }
    <ion-select
      aria-label="Action"
      labelPlacement="stacked"
      interface="popover"
      fill="outline"
      [value]="question.action()"
      (ionChange)="question.action.set($event.detail.value)"
    >
      <ion-select-option value="">--Select Action--</ion-select-option>
      <ion-select-option value="reject">Reject Absence</ion-select-option>
      <ion-select-option value="open shifts"
        >Approve absence and set shifts to open</ion-select-option
      >
      <ion-select-option value="delete shifts">Approve absence and delete shifts</ion-select-option>
      <ion-select-option value="keep shifts"
        >Approve absence and keep original shifts</ion-select-option
      >
    </ion-select>
  `,
  styles: `
    /* Stays in sight below the shifts of a long absence. */
    ion-select {
      position: sticky;
      bottom: 0;
      text-align: start;
      background: var(--surface);
      box-shadow: 0 0 0 var(--space-3) var(--surface);
    }
    /* The actions begin alike. */
    ion-select::part(text) {
      white-space: normal;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class RosteredShifts {
  protected readonly question = inject(QUESTION);
  /**
   * A template reaches only members of its class, so the imported function is repeated as a field.
   */
  protected readonly shiftLine = shiftLine;
}

/** Somebody asks to be absent on days on which they are rostered: the manager decides about both. */
@Injectable({ providedIn: 'root' })
export class ShiftsQuestion {
  private readonly dialogs = inject(Dialogs);
  private readonly injector = inject(Injector);

  /** Empty when "OK" was tapped without an action, null when the question could not be shown. */
  async ask(shifts: readonly Shift[]): Promise<ShiftsAction | '' | null> {
    const action = signal<ShiftsAction | ''>('');
    // Stays null unless the handler of "OK" runs, which keeps "no action chosen" apart from "never
    // answered".
    let confirmed: ShiftsAction | '' | null = null;
    // Each call builds its own child injector, so a dialog sees just its own shifts and signal,
    // while other services still come from the parent. The choice is copied when "OK" is tapped;
    // "void" keeps it from becoming the return value of the handler.
    await this.dialogs.open({
      title: 'Warning',
      text: 'This user is already rostered for dates',
      component: RosteredShifts,
      injector: Injector.create({
        parent: this.injector,
        providers: [{ provide: QUESTION, useValue: { shifts, action } satisfies Question }],
      }),
      buttons: [{ text: 'OK', main: true, tapped: () => void (confirmed = action()) }],
    }).closed;
    return confirmed;
  }
}
