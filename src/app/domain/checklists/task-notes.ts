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
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import type { SubTaskRecord } from '../../../common/checklists/checklist-records';
import { Dialogs } from '../../core/dialogs/dialogs';
import { errorPopup } from '../../core/dialogs/error-popup';
import { dialogsForNow } from '../../core/dialogs/late-dialogs';
import { closeWithTask } from './next-day';
import type { OpenTask } from './open-task';
import { TaskResults } from './task-results';

interface NoteInHand {
  text: WritableSignal<string>;
  isSaving: WritableSignal<boolean>;
  isLocked: boolean;
}

const NOTE = new InjectionToken<NoteInHand>('note of a sub-task');

@Component({
  selector: 'task-note',
  imports: [IonProgressBar, IonTextarea],
  template: `
    <ion-textarea
      fill="outline"
      aria-label="Note"
      autofocus
      [rows]="5"
      [readonly]="note.isLocked || note.isSaving()"
      [value]="note.text()"
      (ionInput)="note.text.set($event.detail.value ?? '')"
    />
    @if (note.isSaving()) {
      <ion-progress-bar type="indeterminate" aria-label="Saving" />
    }
  `,
  styles: `
    :host {
      display: block;
      position: relative;
    }
    ion-textarea {
      text-align: start;
    }
    ion-progress-bar {
      position: absolute;
      bottom: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class TaskNote {
  protected readonly note = inject(NOTE);
}

/** The popup for a sub-task's note. It stays open until the service has what was typed. */
@Injectable({ providedIn: 'root' })
export class TaskNotes {
  private readonly results = inject(TaskResults);
  private readonly dialogs = inject(Dialogs);
  private readonly injector = inject(Injector);

  async edit(
    held: WritableSignal<OpenTask | null>,
    { id, name, result }: SubTaskRecord,
  ): Promise<void> {
    const open = held();
    if (!open) return;
    const note: NoteInHand = {
      text: signal(result?.note ?? ''),
      isSaving: signal(false),
      isLocked: !!result?.approvalRecordId,
    };
    const dialogs = dialogsForNow(this.dialogs);
    const save = async () => {
      note.isSaving.set(true);
      const isSaved = await this.results.saveNote(held, open, id, note.text());
      note.isSaving.set(false);
      if (isSaved) popup.close();
      else await dialogs.alert(NOT_SAVED);
    };
    const popup = dialogs.open({
      title: `${name} - Note`,
      component: TaskNote,
      injector: Injector.create({
        parent: this.injector,
        providers: [{ provide: NOTE, useValue: note }],
      }),
      buttons: note.isLocked
        ? undefined
        : [
            { text: 'Cancel', tapped: () => !note.isSaving() },
            {
              text: 'Save',
              main: true,
              tapped: () => {
                if (!note.isSaving()) void save();
                return false;
              },
            },
          ],
    });
    closeWithTask(popup, open, held, this.injector);
    await popup.closed;
  }
}

const NOT_SAVED = errorPopup('The note could not be saved. Please try again.');
