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
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { Dialogs, type PopupOptions } from './dialogs';

/** A text that is asked for, in a popup with the given title and words. */
export interface NoteRequest extends Omit<
  PopupOptions,
  'component' | 'injector' | 'buttons' | 'subtitle'
> {
  /** What is there already. */
  note?: string | null;
  placeholder?: string;
  /** Nobody can type more characters. */
  maxLength?: number;
  rows?: number;
  /** The button that takes the text. */
  save: string;
  /** The one that leaves things as they are; without it there is no other way out. */
  cancel?: string;
  /** Without a text "save" does nothing but say this. */
  demand?: string;
}

interface Field extends Pick<NoteRequest, 'placeholder' | 'maxLength' | 'rows'> {
  text: WritableSignal<string>;
  fault: WritableSignal<string>;
}

const FIELD = new InjectionToken<Field>('note');

@Component({
  selector: 'note-field',
  imports: [IonTextarea],
  template: `
    <ion-textarea
      fill="outline"
      aria-label="Note"
      autofocus
      [rows]="field.rows ?? 5"
      [maxlength]="field.maxLength"
      [placeholder]="field.placeholder"
      [value]="field.text()"
      (ionInput)="type($event.detail.value ?? '')"
    />
    <p class="fault" role="status">{{ field.fault() }}</p>
  `,
  styles: `
    /* Apart from the words above it, where there are some. */
    :host(:not(:nth-child(2))) ion-textarea {
      margin-top: var(--space-4);
    }
    ion-textarea {
      text-align: start;
    }
    .fault {
      margin: 0;
      color: var(--danger);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class NoteField {
  protected readonly field = inject(FIELD);

  protected type(text: string): void {
    this.field.text.set(text);
    this.field.fault.set('');
  }
}

/** The popup for the note of a record, or for a text that something depends on. */
@Injectable({ providedIn: 'root' })
export class NotePopup {
  private readonly dialogs = inject(Dialogs);
  private readonly injector = inject(Injector);

  /** Null when the note stays as it was. */
  edit(
    note: string | null | undefined,
    title = note ? 'Edit Note' : 'Add Note',
  ): Promise<string | null> {
    return this.ask({ note, title, save: 'Save', cancel: 'Cancel' });
  }

  /**
   * The text, or null for "cancel".
   *
   *     const reason = await this.notes.ask({
   *       title: 'Large Variance', text, save: 'Submit', demand: 'Please enter an explanation.',
   *     });
   */
  async ask({
    note,
    placeholder,
    maxLength,
    rows,
    save,
    cancel,
    demand,
    ...popup
  }: NoteRequest): Promise<string | null> {
    const text = signal(note ?? '');
    const fault = signal('');
    let saved: string | null = null;
    const tapped = () => {
      if (demand !== undefined && !text().trim()) {
        fault.set(demand);
        return false;
      }
      saved = text();
      return true;
    };
    const buttons = [{ text: save, main: true, tapped }];
    const way = cancel === undefined ? [] : [{ text: cancel }];
    const useValue: Field = { text, fault, placeholder, maxLength, rows };
    await this.dialogs.open({
      ...popup,
      component: NoteField,
      injector: Injector.create({
        parent: this.injector,
        providers: [{ provide: FIELD, useValue }],
      }),
      buttons: popup.stacked ? [...buttons, ...way] : [...way, ...buttons],
    }).closed;
    return saved;
  }
}
