/*
 * Opens a popup in which people read or write the note of one sub-task. `edit` first gets the
 * newest result, then hands `TaskNote` a `NoteInHand` through the `NOTE` token; the textarea
 * writes into the same signals that the Save button reads. A save goes through `TaskResults`,
 * which updates the row and queues the change behind others of that row. When it fails, the typed
 * text stays in the popup under an alert.
 */
import {
  ChangeDetectionStrategy,
  Component,
  EnvironmentInjector,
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
import { showLoadingLater } from '../../core/dialogs/late-overlay';
import { CURRENT_SCREEN } from '../../core/navigation/current-screen';
import { closeWithTask } from './next-day';
import { isSameTask, type OpenTask } from './open-task';
import { TaskResults } from './task-results';

interface NoteInHand {
  text: WritableSignal<string>;
  isSaving: WritableSignal<boolean>;
  /**
   * Not a signal, because it is settled before the popup opens and does not change while it is
   * open.
   */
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

/** The popup for a sub-task's note. It stays open until the service has what was typed. Its screen provides it. */
@Injectable()
export class TaskNotes {
  private readonly results = inject(TaskResults);
  private readonly dialogs = inject(Dialogs);
  private readonly here = inject(CURRENT_SCREEN);
  /** The popup can outlive the screen. */
  private readonly injector = inject(EnvironmentInjector);
  /** Nothing covers the screen at first: a second tap would open another popup. */
  private isReading = false;

  async edit(held: WritableSignal<OpenTask | null>, subTask: SubTaskRecord): Promise<void> {
    // The task as it was at the tap. Everything after an `await` is compared with it or written to
    // it, since `held` may show another day by then.
    const open = held();
    if (!open || this.isReading) return;
    const { id, name } = subTask;
    let { result } = subTask;
    // A signed-off result is shown read-only, so nothing can be overwritten and the row's own copy
    // is enough.
    if (!result?.approvalRecordId) {
      // Somebody else may have written a note since: what is typed here would replace it unseen.
      this.isReading = true;
      const hideLoading = showLoadingLater(this.dialogs);
      // `latest` falls back on the row's result when the read fails or takes too long, so the two
      // lines that end the waiting are reached in those cases too.
      result = await this.results.latest(open, subTask);
      hideLoading();
      this.isReading = false;
      if (!this.here.shown() || !isSameTask(held(), open)) return;
    }
    // Built from the result just read: a sign-off that the row did not show yet locks the popup as
    // well.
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
      // `popup` is assigned further down, which works because `save` runs only from a tap on its
      // button.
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
              // Returning false leaves the closing to `save`, which does it only after the service
              // has taken the note. Further taps during a save send nothing.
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
