import {
  ChangeDetectionStrategy,
  Component,
  inject,
  Injectable,
  InjectionToken,
  Injector,
  type WritableSignal,
} from '@angular/core';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { Dialogs } from '../../../core/dialogs/dialogs';

export interface NoteQuestion<Answer extends string> {
  title: string;
  text: string;
  placeholder?: string;
  answers: readonly Answer[];
  /** Leaves everything as it is. */
  no: string;
  /** The answers stand one below the other. */
  stacked?: boolean;
}

interface Field {
  note: WritableSignal<string>;
  placeholder: string;
}

const FIELD = new InjectionToken<Field>('note of a request');

@Component({
  selector: 'request-note',
  imports: [IonTextarea],
  template: `
    <ion-textarea
      fill="outline"
      aria-label="Note"
      helperText="Maximum 200 characters"
      [rows]="3"
      [maxlength]="200"
      [placeholder]="field.placeholder"
      [value]="field.note()"
      (ionInput)="field.note.set($event.detail.value ?? '')"
    />
  `,
  styles: `
    ion-textarea {
      margin-top: var(--space-4);
      text-align: start;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class RequestNote {
  protected readonly field = inject(FIELD);
}

/** The popup in which somebody asks for something, with a note that may stay empty. */
@Injectable({ providedIn: 'root' })
export class RequestNotePopup {
  private readonly dialogs = inject(Dialogs);
  private readonly injector = inject(Injector);

  /** The tapped answer, null for none. The note begins as it is handed over, and ends as it was typed. */
  async ask<Answer extends string>(
    { title, text, answers, no, ...field }: NoteQuestion<Answer>,
    note: WritableSignal<string>,
  ): Promise<Answer | null> {
    let tapped: Answer | null = null;
    const { placeholder = 'Request message, reason, etc.', stacked = false } = field;
    const useValue: Field = { note, placeholder };
    const buttons = answers.map((answer) => ({
      text: answer,
      main: true,
      tapped: () => void (tapped = answer),
    }));
    await this.dialogs.open({
      title,
      text,
      component: RequestNote,
      injector: Injector.create({
        parent: this.injector,
        providers: [{ provide: FIELD, useValue }],
      }),
      stacked,
      buttons: stacked ? [...buttons, { text: no }] : [{ text: no }, ...buttons],
    }).closed;
    return tapped;
  }
}
