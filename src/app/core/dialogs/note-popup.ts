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
import { Dialogs } from './dialogs';

const NOTE = new InjectionToken<WritableSignal<string>>('note');

@Component({
  selector: 'note-field',
  imports: [IonTextarea],
  template: `
    <ion-textarea
      fill="outline"
      aria-label="Note"
      autofocus
      [rows]="5"
      [value]="note()"
      (ionInput)="note.set($event.detail.value ?? '')"
    />
  `,
  styles: `
    ion-textarea {
      text-align: start;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class NoteField {
  protected readonly note = inject(NOTE);
}

/** The popup for the note of a record. */
@Injectable({ providedIn: 'root' })
export class NotePopup {
  private readonly dialogs = inject(Dialogs);
  private readonly injector = inject(Injector);

  /** Null when the note stays as it was. */
  async edit(
    note: string | null | undefined,
    title = note ? 'Edit Note' : 'Add Note',
  ): Promise<string | null> {
    const text = signal(note ?? '');
    let saved: string | null = null;
    await this.dialogs.open({
      title,
      component: NoteField,
      injector: Injector.create({
        parent: this.injector,
        providers: [{ provide: NOTE, useValue: text }],
      }),
      buttons: [
        { text: 'Cancel' },
        { text: 'Save', main: true, tapped: () => void (saved = text()) },
      ],
    }).closed;
    return saved;
  }
}
