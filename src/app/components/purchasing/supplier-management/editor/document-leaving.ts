/*
 * Settles whether the local draft is deleted or kept when its document is left. `backToList` asks
 * where there is something to lose, carries out the answer, and navigates only after that has
 * worked. `left` serves the other ways out: it asks nothing and deletes only drafts without
 * changes. Both read the state from `DocumentInHand` and delete through `DocumentDraft` by the
 * local id.
 */
import { inject, Injectable } from '@angular/core';
import { Dialogs, type PopupOptions } from '../../../../core/dialogs/dialogs';
import { DocumentDraft } from './document-draft';
import { DocumentInHand } from './document-in-hand';
import { DocumentOpening } from './document-opening';

type Answer = 'keep' | 'discard' | 'stay';

const SAVE_OR_DISCARD: PopupOptions = {
  title: 'Save Local Changes',
  text: 'Would you like to save a local draft or discard all changes?',
};
const DISCARD: PopupOptions = {
  title: 'Discard changes',
  text: 'Your changes will not be saved!',
};
const NOT_DELETED: PopupOptions = {
  title: 'Error',
  text: 'The draft could not be deleted from this device. Please try again.',
};
const NOT_STORED: PopupOptions = {
  title: 'Error',
  text: 'The draft could not be saved on this device. Please try again.',
};

/** What becomes of the draft when its document is left. */
@Injectable()
export class DocumentLeaving {
  private readonly dialogs = inject(Dialogs);
  private readonly draft = inject(DocumentDraft);
  private readonly inHand = inject(DocumentInHand);
  private readonly opening = inject(DocumentOpening);

  /**
   * True from the tap on Back until the draft is settled, so that a second tap opens no second
   * question and starts no second deletion.
   */
  private isAsking = false;

  /** Back to the list, the draft kept or discarded as the person wants it. */
  async backToList(): Promise<void> {
    if (this.isAsking) return;
    this.isAsking = true;
    // `finally` frees the flag after a failure too; otherwise Back would stay dead.
    const problem = await this.settleDraft().finally(() => (this.isAsking = false));
    if (problem === 'stay') return;
    if (problem) await this.dialogs.alert(problem);
    else this.opening.goToList();
  }

  /**
   * By another way than back to the list, or for another outlet: a transfer, or a document of the service, that was only
   * looked at leaves nothing behind.
   */
  left(): void {
    const { type, isChanged } = this.inHand;
    const header = this.inHand.header();
    // An unchanged draft stays when it has no id from the service and is no transfer: it can be
    // resumed later.
    if (!header || isChanged() || !(header.id || type?.isTransfer)) return;
    void this.draft.delete(header.localId).catch(console.error);
  }

  /**
   * Null means that the way is free, `stay` keeps the editor open silently, and popup options name
   * a failure to show before staying.
   */
  private async settleDraft(): Promise<PopupOptions | 'stay' | null> {
    // Read before the question, so that the draft deleted is the one that was asked about. It is
    // empty before loading, when there is nothing to settle.
    const { localId } = this.inHand;
    if (!localId) return null;
    const answer = await this.ask();
    if (answer === 'stay') return 'stay';
    if (answer === 'keep') return (await this.draft.catchUp()) ? null : NOT_STORED;
    try {
      await this.draft.delete(localId);
      return null;
    } catch (error) {
      console.error(error);
      return NOT_DELETED;
    }
  }

  private async ask(): Promise<Answer> {
    const { type, isSent, isChanged } = this.inHand;
    // Nothing to ask about: without changes, or for a sent document other than a transfer, the
    // draft goes even if it was changed.
    if (!isChanged() || (isSent && !type?.isTransfer)) return 'discard';
    // Holds unless a button with a handler is tapped, so "Cancel" ends here as well.
    let answer: Answer = 'stay';
    const choose = (choice: Answer) => () => void (answer = choice);
    const question = type?.isTransfer
      ? {
          ...DISCARD,
          buttons: [
            { text: 'Cancel', main: true },
            { text: 'Discard', destructive: true, tapped: choose('discard') },
          ],
        }
      : {
          ...SAVE_OR_DISCARD,
          buttons: [
            { text: 'Discard', destructive: true, tapped: choose('discard') },
            { text: 'Save', main: true, tapped: choose('keep') },
          ],
        };
    await this.dialogs.open(question).closed;
    return answer;
  }
}
