/*
 * Checks the document on screen and sends it, either as plain edits or with approval. A tap enters
 * at validateTransaction, which keeps isUnderWay set while submit tests quantities, photos,
 * connection and header in that order. Where the person may approve, a promise then waits for the
 * menu to report a choice through choose; otherwise the document is saved directly. Both ways of
 * sending run their requests through behindOverlay, which turns a thrown error into an outcome, so
 * each ends either in finish or in an alert that leaves the person on the document.
 */
import { inject, Injectable, signal } from '@angular/core';
import { RequestFailure } from '../../../../../../common/http/server-http';
import { LocalStorageService } from '../../../../../../common/storage/local-storage.service';
import {
  type CommandAnswer,
  refusalReason,
  type Transaction,
} from '../../../../../../common/transactions/transaction-records';
import { Dialogs, type PopupOptions } from '../../../../../core/dialogs/dialogs';
import { nameAsMarkup } from '../../../../../core/dialogs/name-as-markup';
import { TrackService } from '../../../../../core/log/track.service';
import { CURRENT_SCREEN } from '../../../../../core/navigation/current-screen';
import { isRefusal } from '../../../../../core/server/refusal';
import { DocumentConnection } from '../../../../../domain/transactions/document-connection';
import { NOT_ACCEPTED } from '../../../document-messages';
import { DocumentDraft } from '../document-draft';
import { DocumentInHand } from '../document-in-hand';
import { DocumentLines } from '../document-lines';
import { DocumentOpening } from '../document-opening';
import { DocumentTemperatures } from '../temperatures/document-temperatures';
import { DocumentPhotos } from './document-photos';
import { type DocumentOutcome, DocumentPosts } from './document-posts';
import { documentToSend } from './document-to-send';
import {
  canBeApproved,
  headerProblem,
  invalidQuantity,
  isBooked,
  lacksTemperature,
  NO_QUANTITIES,
  TEMPERATURES_MISSING,
  typeIdForChecking,
} from './submission-checks';

export type SubmitAction = 'edits' | 'approve';

/**
 * Sends the document in hand, and has it approved where the person may. The document on screen and its draft stay as
 * they are until the service has it.
 */
@Injectable()
export class DraftSubmission {
  private readonly screen = inject(CURRENT_SCREEN);
  private readonly storage = inject(LocalStorageService);
  private readonly track = inject(TrackService);
  private readonly dialogs = inject(Dialogs);
  private readonly connection = inject(DocumentConnection);
  private readonly draft = inject(DocumentDraft);
  private readonly inHand = inject(DocumentInHand);
  private readonly lines = inject(DocumentLines);
  private readonly opening = inject(DocumentOpening);
  private readonly temperatures = inject(DocumentTemperatures);
  private readonly photos = inject(DocumentPhotos);
  private readonly posts = inject(DocumentPosts);

  readonly isUnderWay = signal(false);
  /** The tap that the menu opens at; none while it is closed. */
  readonly menuAt = signal<Event | null>(null);
  /**
   * Settles the promise that showSavePopover has handed to submit. It starts as a function that
   * does nothing, so a call of choose before the first menu has no effect.
   */
  private chosen: (action: SubmitAction | null) => void = () => undefined;

  /** Whatever way a submission ends, the next one may begin then, and not before. */
  async validateTransaction(tap: Event): Promise<void> {
    // A second tap during a submission is dropped, not queued. The header test also backs the
    // header()! further down, which would otherwise hand null to the checks.
    if (this.isUnderWay() || !this.inHand.header()) return;
    this.isUnderWay.set(true);
    try {
      // The await matters: without it, finally would clear isUnderWay at the first pause inside
      // submit, and a second tap could send the document again.
      await this.submit(tap);
    } finally {
      this.isUnderWay.set(false);
    }
  }

  /** Null when the menu was closed without a choice. */
  choose(action: SubmitAction | null): void {
    // Clearing menuAt closes the popover, whose dismissal calls choose(null) in turn. That late
    // null does no harm, because the promise has already been settled with the action and a
    // promise settles only once.
    this.menuAt.set(null);
    this.chosen(action);
  }

  private async submit(tap: Event): Promise<void> {
    // Of these four, type is a plain value read now. The others are functions called further down,
    // so they give what is current after the awaits.
    const { header, type, config, requireYourRef } = this.inHand;
    const mistyped = this.lines.mistyped();
    // Comes before the search for booked lines, so a mistyped quantity gets the message that names
    // its product, whatever the other lines hold.
    if (mistyped) return this.dialogs.alert(invalidQuantity(mistyped.line()));
    if (!this.lines.lines().some(isBooked)) return this.dialogs.alert(NO_QUANTITIES);
    // The connection is asked about only once the photos have passed. A no from either ends the
    // submission without a further alert from here.
    if (!(await this.photos.checkImageUpload()) || !(await this.connection.isConnected())) return;
    // A question that nobody answered lets the document go on: it waits on the device.
    if (!this.screen.shown()) return;
    const rules = { config: config(), requireYourRef: requireYourRef() };
    const problem = headerProblem(header()!, type!, rules);
    if (problem) return this.dialogs.alert(problem);
    // Without the right to approve there is nothing to choose, so the menu is skipped and the
    // edits are sent at once.
    if (!canBeApproved(type!, config())) return this.saveTransaction();

    const action = await this.showSavePopover(tap);
    // The menu may have stayed open for a long time, so the connection is tested again before
    // anything is sent.
    if (!action || !(await this.connection.isConnected())) return;
    await (action === 'approve' ? this.approveTransaction() : this.saveTransaction());
  }

  private showSavePopover(tap: Event): Promise<SubmitAction | null> {
    this.menuAt.set(tap);
    // The promise stays pending until choose is called, and isUnderWay with it. Only one resolver
    // is kept, which is enough because no second submission can begin meanwhile.
    return new Promise((resolve) => (this.chosen = resolve));
  }

  /** "Submit Edits" */
  private async saveTransaction(): Promise<void> {
    const isUnmeasured = this.temperatures.areTaken() && this.lines.lines().some(lacksTemperature);
    if (isUnmeasured) return this.dialogs.alert(TEMPERATURES_MISSING);
    const document = this.document();
    // The person is added at the moment of sending, since documentToSend is given only the header,
    // the lines and the removed lines.
    document.transactionHeader['userId'] = this.storage.get('currentPersonId');
    const outcome = await this.behindOverlay(this.posts.submit(this.inHand.localId, document));
    // isSaved has three states: true when stored, false when turned down with a reason, and null
    // when the request broke off, as behindOverlay reports it. The null must be tested by itself,
    // because the plain negation below would take it for a refusal.
    if (outcome.isSaved === null) {
      return this.dialogs.alert(failure(refusalReason(answerOf(outcome.error)), true));
    }
    if (!outcome.isSaved) return this.dialogs.alert(refused(outcome));
    await this.finish(outcome);
  }

  /** "Submit & Approve" */
  private async approveTransaction(): Promise<void> {
    const { localId, type, requireYourRef } = this.inHand;
    // With references required, anything but a transfer is checked under the invoice type;
    // otherwise no type is passed on.
    const checkedAs = requireYourRef() ? typeIdForChecking(type!) : undefined;
    const stored = await this.behindOverlay(
      this.posts.submitToApprove(localId, this.document(), checkedAs),
    );
    if (stored.isSaved === null) {
      return this.dialogs.alert(
        stored.id ? this.notApproved(null) : failure(refusalReason(answerOf(stored.error))),
      );
    }
    if (!stored.isSaved) return this.dialogs.alert(refused(stored));
    // Without an id there is nothing to approve, and after an earlier approval nothing is left to
    // do; finish tells the two apart.
    if (!stored.id || stored.wasApproved) return this.finish(stored);

    // The stored version goes on screen before approval is tried, so that after a refused approval
    // the person goes on from what the service has. Photos go up before the approval too.
    await this.showDraft(stored.id);
    await this.photos.uploadWaiting(stored.id);
    const approved = await this.behindOverlay(this.posts.approve(stored.id));
    if (approved.isSaved) return this.finish(approved);
    // A thrown error may carry the service's answer; an outcome returned without an error has its
    // reason in approved.reason. If neither says anything, failure falls back to advising another
    // try.
    const { payload, message } = answerOf(approved.error) ?? { payload: approved.reason };
    // An outcome without an error, or an error that is a refusal, settles that approval was not
    // given. After other errors, such as a lost reply, it may have gone through, so the message
    // says only that it is not confirmed.
    const isKnown = !approved.error || isRefusal(approved.error);
    await this.dialogs.alert(this.notApproved(payload || message, isKnown));
  }

  /** Nobody may enter again what the service has. */
  private notApproved(reason: unknown, isKnown = true): PopupOptions {
    const name = this.inHand.type!.name.toLowerCase();
    const state = isKnown
      ? 'is saved and waits for approval'
      : 'is saved, but its approval is not confirmed';
    // The markup is taken out of the popup so that the sentence about the saved document can stand
    // before the error, while the title stays. A type named "Delivery" gives "The delivery is
    // saved and waits for approval."
    const { markup, ...popup } = failure(reason);
    return { ...popup, markup: `The ${name} ${state}.<br><br>${markup}` };
  }

  /** Goes on with what the service has now: its ids are those of the draft, too. */
  private async showDraft(localId: string): Promise<void> {
    const draft = await this.draft.read(localId);
    // With no draft under this id, the screen keeps what it shows.
    if (!draft) return;
    this.inHand.header.set(draft.header);
    // What was measured of products that were not sent is on this device alone.
    this.inHand.isChanged.set(draft.lines.some((its) => its.newLine && its.haccpTemperatureCheck));
    this.lines.show(draft.lines, draft.removedLines);
  }

  private async finish({ id, wasApproved }: DocumentOutcome): Promise<void> {
    // After an earlier approval the person is told so and waiting photos are not sent from here.
    // Without an id there is no document to attach them to.
    if (wasApproved) await this.dialogs.alert(APPROVED_BEFORE);
    else if (id) await this.photos.uploadWaiting(id);
    // Someone who has moved to another screen meanwhile is not pulled back to the list.
    if (this.screen.shown()) this.opening.goToList();
  }

  private document(): Transaction {
    return documentToSend({
      header: this.inHand.header()!,
      lines: this.lines.lines(),
      removedLines: this.lines.removedLines(),
    });
  }

  /**
   * The request is already running when it arrives here; the overlay covers only the wait. Errors
   * are logged and returned with isSaved null, so callers need no try of their own, and the
   * overlay is gone before they show an alert.
   */
  private async behindOverlay(
    request: Promise<DocumentOutcome>,
  ): Promise<DocumentOutcome & { error?: unknown }> {
    const hideLoading = this.dialogs.showLoading();
    try {
      return await request;
    } catch (error) {
      this.track.error('Documents', 'Error while submitting a document', String(error));
      return { isSaved: null, error };
    } finally {
      hideLoading();
    }
  }
}

function answerOf(error: unknown): CommandAnswer | null {
  return error instanceof RequestFailure ? (error.data as CommandAnswer | null) : null;
}

function refused({ reason }: DocumentOutcome): PopupOptions {
  return { icon: 'alert', title: 'Submission Error', text: reason || NOT_ACCEPTED };
}

/** Without a reason, too, people are told what to do. */
function failure(reason: unknown, mayPass = !reason): PopupOptions {
  // A missing reason becomes empty text, not the word "null". The reason goes through nameAsMarkup
  // because it is placed inside markup.
  const said = nameAsMarkup(String(reason ?? ''));
  const advice = mayPass ? '<br> Please try again later.' : '';
  return {
    title: 'Submission Error',
    markup: `There is an error with your submission: <b>${said}</b>${advice}`,
  };
}

const APPROVED_BEFORE: PopupOptions = {
  title: 'Approved Before',
  text: 'An earlier try had reached the server. The document is approved as it was then.',
};
