/*
 * Leads an order through the checks and questions that must be settled before it is posted, and
 * leaves the editor afterwards. save picks the path by mode, and both paths pass through run,
 * which admits one submission at a time and turns errors into dialogs. A receipt goes through
 * receive first; then either kind goes through send, which can hand a receipt back to receive when
 * others have booked goods meanwhile, and ends in saveOrder. The lines come from the stored copy
 * and not from the screen, while OrderInHand holds the mode, the header and the saving flag that
 * all steps share.
 */
import { computed, inject, Injectable } from '@angular/core';
import { StateService } from '@uirouter/core';
import { RequestFailure } from '../../../../../../common/http/server-http';
import { LocalStorageService } from '../../../../../../common/storage/local-storage.service';
import {
  refusalReason,
  type Transaction,
} from '../../../../../../common/transactions/transaction-records';
import { Clock } from '../../../../../core/clock';
import { underBriefOverlay } from '../../../../../core/dialogs/brief-overlay';
import { Dialogs, type PopupOptions } from '../../../../../core/dialogs/dialogs';
import { nameAsMarkup } from '../../../../../core/dialogs/name-as-markup';
import { momentFormat } from '../../../../../core/format/locale-dates';
import { SQLDateParser } from '../../../../../core/format/sql-date-parser';
import { TrackService } from '../../../../../core/log/track.service';
import { CURRENT_SCREEN } from '../../../../../core/navigation/current-screen';
import { NOT_ACCEPTED } from '../../../document-messages';
import { OrderConnection } from '../../../order-connection';
import {
  outstandingQuantity,
  type ResidualLine,
  residualLines,
} from '../../../outstanding-quantities';
import { ResidualItems } from '../../../residual-items';
import { OrderCopy } from '../order-copy';
import { OrderInHand } from '../order-in-hand';
import { OrderKeys } from '../order-keys';
import type { OrderLine } from '../order-records';
import { OrderRow, OrderSheet } from '../order-sheet';
import { OrderHeading } from './order-heading';
import { deliveredSince } from './order-marks';
import { OrderPhotos } from './order-photos';
import { OrderPosts } from './order-posts';
import { orderToSend } from './order-to-send';
import {
  exceedsExpectation,
  isReceived,
  temperatureReminder,
  unclearTotals,
} from './receipt-checks';

/** Sends the order in hand. The order on screen stays as it is until the service has accepted it. */
@Injectable()
export class OrderSubmission {
  private readonly screen = inject(CURRENT_SCREEN);
  private readonly states = inject(StateService);
  private readonly storage = inject(LocalStorageService);
  private readonly clock = inject(Clock);
  private readonly track = inject(TrackService);
  private readonly dialogs = inject(Dialogs);
  private readonly connection = inject(OrderConnection);
  private readonly residual = inject(ResidualItems);
  private readonly copy = inject(OrderCopy);
  private readonly inHand = inject(OrderInHand);
  private readonly keys = inject(OrderKeys);
  private readonly sheet = inject(OrderSheet);
  private readonly heading = inject(OrderHeading);
  private readonly photos = inject(OrderPhotos);
  private readonly posts = inject(OrderPosts);

  /**
   * Serves the button and also guards run, so a second tap during a submission does nothing,
   * whatever the button shows.
   */
  readonly disableSaveOrder = computed(() => this.inHand.isSaving() || this.heading.lacksDueDate());

  save(): Promise<void> {
    return this.inHand.mode() === 'receive' ? this.validateQuantities() : this.verifyDate();
  }

  /** Saves an order that was written. */
  private verifyDate(): Promise<void> {
    return this.run(async (lines) => {
      // A receipt that was begun earlier opens as an order to write.
      if (lines.some(isReceived) || unclearTotals(this.inHand.header()!).length) {
        // The mode stays changed, so the next save goes straight to the checks for a receipt.
        this.inHand.mode.set('receive');
        await this.receive(lines);
      } else if (await this.heading.checkDueDate()) {
        await this.send(lines);
      }
    });
  }

  /** Saves what was received. */
  private validateQuantities(): Promise<void> {
    return this.run((lines) => this.receive(lines));
  }

  /** Whatever way a submission ends, the next one may begin then, and not before. */
  private async run(submission: (lines: OrderLine[]) => Promise<void>): Promise<void> {
    if (this.disableSaveOrder()) return;
    // Set before the first await. Otherwise two taps in quick succession could both pass the check
    // above.
    this.inHand.isSaving.set(true);
    this.keys.hideKeyboard();
    this.sheet.clearSearch();
    try {
      // Figures that did not reach the copy must be stored first, since the lines are read from
      // there. Without this step the order would go out with older figures than those on screen.
      if (await this.copy.storeAgain()) {
        await submission(await this.copy.lines(this.inHand.localId));
      } else {
        await this.dialogs.alert(FIGURES_MISSING);
      }
    } catch (error) {
      // Failed requests end here as well as errors in any step. A refusal by the service does not:
      // it comes back as a result and is shown by saveOrder.
      this.track.error('New/Edit Order', 'Error while sending the order', String(error));
      await this.dialogs.alert(failure(error));
    } finally {
      this.inHand.isSaving.set(false);
    }
  }

  /**
   * Each check may end the submission, and up to send nothing is posted or written off, so the
   * user can correct the order and start again. send may call this a second time with the same
   * lines, and then all checks and questions are repeated.
   */
  private async receive(copied: OrderLine[]): Promise<void> {
    const told = await this.deliveredMeanwhile(copied);
    // null means that the service did not tell, and an empty list that nothing has changed. Both
    // go on without a question, but only the second lets send look again, so the difference is
    // kept in told.
    const since = told ?? [];
    // Only lines that are also received here could be booked twice. The others just get their new
    // delivered figure.
    const again = since.filter(isReceived);
    const isWanted = !again.length || (await this.wantsAgain(again));
    // Whoever has left is asked the next time.
    if (!this.screen.shown()) return;
    // Done even after a no, so that the next save asks only about what has come since. It must
    // stay behind the check of the screen: figures taken over unasked would hide the difference
    // next time.
    this.updateCopy(since);
    if (!isWanted) return;
    // Lines that others have received take the newer version, the rest stay as copied. The
    // outstanding quantities below therefore count what has come meanwhile.
    const lines = copied.map((line) => since.find((its) => its.localId === line.localId) ?? line);
    const unclear = unclearTotals(this.inHand.header()!);
    if (unclear.length) return this.dialogs.alert(invalidTotals(unclear));
    const reminders = lines.flatMap((line) => temperatureReminder(line) ?? []);
    // Shown one after another, so that each product is named before the submission stops.
    for (const reminder of reminders) await this.dialogs.alert(reminder);
    if (reminders.length) return;
    // By the figures of the copy: about what others have received since, the question above was asked.
    const isExpected = !copied.some(exceedsExpectation);
    if (!isExpected && !(await this.dialogs.confirm(TOO_MUCH, { no: 'No', yes: 'Yes' }))) return;

    // With 5 ordered and 3.5 received, 1.5 remain and the user must choose what becomes of them.
    // When nothing remains the question is skipped, and a question closed without a choice ends
    // the submission.
    const residual = residualLines(lines, outstandingQuantity, (line) => line.quantityReceived);
    const choice = residual.length ? await this.residual.ask(residual) : 'leaveResidual';
    if (!choice) return;

    const { yourRef, dueDate } = this.inHand.header()!;
    if (this.inHand.requiresPartnerReference() && !yourRef) {
      await this.dialogs.alert(REFERENCE_MISSING);
      return;
    }
    // Asks about any day other than today, earlier or later. An order without a due date passes.
    if (dueDate && dueDate !== this.clock.today() && !(await this.isDayRight(dueDate))) return;
    // The remaining lines go along only when the order is to be closed. They are written off in
    // the order that is sent, so giving up later leaves the copy as it was.
    await this.send(lines, choice === 'closeOrder' ? residual : [], !!told);
  }

  /** The lines of which somebody else has received more since these were read; null when the service does not tell. */
  private async deliveredMeanwhile(lines: OrderLine[]): Promise<OrderLine[] | null> {
    const { id, localId } = this.inHand.header()!;
    // An order that has no id yet is not known to the service, so there is nothing to compare.
    if (!id || !localId) return null;
    const stored = await underBriefOverlay(this.dialogs, this.posts.stored(localId, id));
    return stored && deliveredSince(lines, stored);
  }

  private updateCopy(since: readonly OrderLine[]): void {
    for (const line of since) {
      // A line may have no row on the sheet. A row made for it lets the new figure take the same
      // way into the copy.
      const row = this.sheet.row(line.localId) ?? new OrderRow(line);
      void this.sheet.change(row, { quantityDelivered: line.quantityDelivered });
    }
  }

  private wantsAgain(lines: readonly OrderLine[]): Promise<boolean> {
    const answers = { no: 'No', yes: 'Yes', destructive: true };
    return this.dialogs.confirm(receivedSince(lines), answers);
  }

  private isDayRight(dueDate: string): Promise<boolean> {
    const day = momentFormat(SQLDateParser.getDate(dueDate), 'ddd, MMM D, YYYY');
    const markup = `This was due on <b>${day}</b><br><br>Save anyway?`;
    return this.dialogs.confirm({ markup }, { no: 'Cancel', yes: 'Save' });
  }

  /**
   * The connection is checked first, so that nobody is asked for a photo when the order cannot go
   * out. What follows may take the user a while, which is why the service and the screen are
   * looked at again before the order is built.
   */
  private async send(
    lines: OrderLine[],
    closed: readonly ResidualLine<OrderLine>[] = [],
    looksAgain = false,
  ): Promise<void> {
    if (!(await this.connection.isGoodEnough())) return;
    const photo = await this.photos.checkImageUpload();
    // No result means that the order must not go out now. A result whose file is null means that
    // it goes without a photo.
    if (!photo) return;
    // While the questions were open, and the photo was taken, somebody else may have received the same.
    const since = looksAgain ? await this.deliveredMeanwhile(lines) : null;
    // A question that nobody answered lets the order go on: it waits on the device.
    if (!this.screen.shown()) return;
    // The lines already hold the figures of the first look, so only later bookings count here.
    // They lead back through all checks, because the rest that was agreed on may no longer be
    // right.
    if (since?.length) return this.receive(lines);
    const { localId } = this.inHand;
    const order = orderToSend({
      header: this.inHand.header()!,
      lines,
      removedLines: await this.copy.removedLines(localId),
      closed,
      userId: this.storage.get('currentPersonId'),
    });
    // orderToSend gives null when no line is left to order.
    if (order) await this.saveOrder(localId, order, photo.file);
    else await this.dialogs.alert(NOTHING_ORDERED);
  }

  private async saveOrder(
    localId: string,
    order: Transaction,
    photo: string | null,
  ): Promise<void> {
    // The overlay is taken away in finally, so it also goes when the request fails, before run
    // shows its dialog.
    const hideLoading = this.dialogs.showLoading();
    const { isSaved, orderId, reason, tooMuch } = await this.posts
      .post(localId, order, this.inHand.requiresPartnerReference())
      .finally(hideLoading);
    if (!isSaved) {
      // Only an order that was being written falls back to viewing. A receipt stays open, so that
      // its figures can be corrected.
      if (this.inHand.mode() === 'edit') this.inHand.mode.set('view');
      await this.dialogs.alert({ ...SUBMISSION_ERROR, text: reason || NOT_ACCEPTED });
      return;
    }
    // The order is saved at this point; this only tells that an earlier attempt had already booked
    // more than was entered since.
    if (tooMuch?.length) await this.dialogs.alert(bookedBefore(tooMuch));
    // Comes after the post, because a new order has no id to attach the photo to before the
    // service has answered.
    if (photo) await this.photos.uploadTo(orderId, photo);
    // Somebody who has left the screen is not pulled back to the list. Replacing the location
    // keeps the finished editor out of the browser's history.
    if (this.screen.shown()) await this.states.go('tab.orders', {}, { location: 'replace' });
  }
}

function failure(error: unknown): PopupOptions {
  // Prefers the reason in the service's answer to the general message of the failure. Errors of
  // other kinds are not shown in their own words, which only the log gets.
  const reason = error instanceof RequestFailure ? refusalReason(error.data) || error.message : '';
  // The reason comes from outside and is placed in markup, so nameAsMarkup must escape it.
  const said = reason ? `<b>${nameAsMarkup(reason)}</b>` : 'Please try again.';
  return { ...SUBMISSION_ERROR, markup: `There is an issue with your submission:<br>${said}` };
}

function receivedSince(lines: readonly OrderLine[]): PopupOptions {
  // The delivered figure is already the service's, for instance Eel: 5 of 5.
  const products = lines.map(
    (line) => `${line.lineItemDescription}: ${line.quantityDelivered} of ${line.quantityOrdered}`,
  );
  return {
    icon: 'alert',
    title: 'Already Received',
    text: `These products have been received since this order was opened on this device:\n\n${products.join('\n')}\n\nDo you want to receive them all the same?`,
    closesWithScreen: true,
  };
}

function bookedBefore(products: readonly string[]): PopupOptions {
  return {
    icon: 'alert',
    title: 'Received Before',
    text: `An earlier try had reached the server, with more of these products than you have entered since. They are booked as they were then:\n\n${products.join('\n')}`,
  };
}

function invalidTotals(labels: readonly string[]): PopupOptions {
  return {
    title: 'Invalid Partner Total',
    text: `Please check ${labels.join(' and ')}.\n\nInputs must be valid numerical values (e.g., 10, 3.5).`,
  };
}

/**
 * Has to stand before the constants below, which spread it while the module loads. The class above
 * uses them only when its methods run.
 */
const SUBMISSION_ERROR = { icon: 'alert', title: 'Submission Error' } as const;
const NOTHING_ORDERED: PopupOptions = {
  ...SUBMISSION_ERROR,
  markup:
    'There is an issue with your submission: <b>List of items to order is empty!</b><br>Please try again.',
};
const FIGURES_MISSING: PopupOptions = {
  ...SUBMISSION_ERROR,
  text: 'Some figures could not be saved on this device. Please enter them again.',
};
const TOO_MUCH: PopupOptions = {
  text: 'This order has product(s) with received quantity that is more than expectd outstanding quantity or less than zero (0).\n\nAre you sure you wish to continue?',
};
const REFERENCE_MISSING: PopupOptions = {
  icon: 'alert',
  title: 'Missing Field',
  text: 'Please enter required (*) Partner Reference.',
};
