/*
 * Asks the person for an answer and a note, sends the result to the service, and tells the caller
 * whether to read the requests again. The public methods build the question and a send function,
 * and ask repeats popup and sending until a try goes through or the person backs out. New requests
 * pass through request and sendOnce, which looks for a pending one before it creates another.
 * Withdrawing calls the service's cancel directly.
 */
import { inject, Injectable, signal } from '@angular/core';
import type { Shift } from '../../../../common/hrm/roster-records';
import type {
  NewShiftRequest,
  RequestedShift,
  ShiftRequest,
} from '../../../../common/hrm/shift-request-records';
import { ShiftRequestService } from '../../../../common/hrm/shift-request.service';
import { idAs } from '../../../../common/record-json';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { momentFormat } from '../../../core/format/locale-dates';
import { shownTimes } from '../../../core/format/shift-text';
import { OwnRequests } from './own-requests';
import { isAbout, isDrop } from './request-matching';
import { type NoteQuestion, RequestNotePopup } from './request-note';

/** Asks the manager about a shift, and takes that back. Each answers whether the requests may have changed. */
@Injectable()
export class ShiftAsking {
  private readonly client = inject(ShiftRequestService);
  private readonly notes = inject(RequestNotePopup);
  private readonly dialogs = inject(Dialogs);
  private readonly work = inject(ScreenWork);
  /**
   * OwnRequests is not provided in root, so whoever provides this service has to provide that one
   * too, as MyRequestsCtrl does.
   */
  private readonly personId = inject(OwnRequests).currentPersonId;

  dropShiftRequestByEmp(shift: Shift, section: string): Promise<boolean> {
    // The type allows only labels that are keys of DROPS, so a new answer needs its request type
    // there first.
    const question: NoteQuestion<keyof typeof DROPS> = {
      title: 'Drop Shift Request',
      text: `${timeOf(shift.shiftDate, shownTimes(shift))}\n${section}`,
      answers: ['Cannot Work', 'Prefer Not to Work'],
      no: 'Cancel',
      stacked: true,
    };
    return this.ask(question, 'POST failed!', (answer, requestNote) =>
      this.request(
        {
          ...idAs('requesterId', shift, 'personId'),
          ...idAs('shiftId', shift),
          shiftType: 'SHIFT',
          requestType: DROPS[answer],
          requestNote,
        },
        DROP_SENT,
      ),
    );
  }

  /**
   * Serves a colleague's shift as well as an open one, since the type is taken from the shift. The
   * requester is the person asking.
   */
  sendOpenShiftRequest(shift: RequestedShift): Promise<boolean> {
    const question: NoteQuestion<'Next'> = {
      title: 'Request Note',
      text: `${timeOf(shift.shiftDate, shift.shiftText.time12Hr)}\n${placeOf(shift)}`,
      placeholder: 'Request message, reason, etc. (optional) ',
      answers: ['Next'],
      no: 'Cancel',
      stacked: true,
    };
    return this.ask(question, 'POST failed!', (_, requestNote) =>
      this.request(
        {
          requesterId: this.personId,
          ...idAs('shiftId', shift, 'shiftId'),
          shiftType: shift.shiftType,
          requestType: 'CAN_WORK',
          requestNote,
        },
        PICKUP_SENT,
      ),
    );
  }

  /**
   * Takes back drops and pickups alike. A drop is described by its section alone, a pickup by job
   * and section, as in "Waiter, Dining Room".
   */
  cancelRequest(request: ShiftRequest, shift: RequestedShift): Promise<boolean> {
    const text = [
      'Drop Shift Request',
      timeOf(shift.shiftDate, shift.shiftText.time12Hr),
      isDrop(request) ? shift.section.description : placeOf(shift, ', '),
      '',
      'Your request will be cancelled',
      'and you cannot undo this',
      'action.',
    ].join('\n');
    const question = { title: 'Cancel Request', text, answers: ['Cancel Request'], no: 'Back' };
    // What cancel resolves to is not used: a call that does not throw counts as done.
    return this.ask(question, 'DELETE failed!', async (_, note) => {
      await this.work.cover(() => this.client.cancel({ ...idAs('shiftRequestId', request), note }));
      return true;
    });
  }

  /** After a failure the popup returns with the note as it was typed. */
  private async ask<Answer extends string>(
    question: NoteQuestion<Answer>,
    problem: string,
    send: (answer: Answer, note: string) => Promise<boolean>,
  ): Promise<boolean> {
    const note = signal('');
    // Kept over all rounds. A try that failed may still have reached the service, so backing out
    // after it answers true and the caller reads again.
    let hasFailed = false;
    while (!this.work.isOver) {
      const answer = await this.notes.ask(question, note);
      if (!answer) break;
      try {
        // The await has to stay inside the try: a promise returned without it would reject past
        // the catch, and the popup would not come back.
        return (await send(answer, note())) || hasFailed;
      } catch {
        hasFailed = true;
        await this.dialogs.alert({ text: problem });
      }
    }
    return hasFailed;
  }

  /**
   * A false answer from the service ends in the message that requests are closed and is not tried
   * again; only a thrown failure brings the popup back.
   */
  private async request(request: NewShiftRequest, sent: string): Promise<boolean> {
    const isTaken = await this.work.cover(() => this.sendOnce(request));
    if (isTaken) await this.dialogs.alert({ title: 'Request Sent', markup: sent });
    else await this.dialogs.alert(errorPopup('Requests on that shift already closed'));
    return isTaken;
  }

  /** The answer to an earlier try may have been lost: then the service has the request already. */
  private async sendOnce(request: NewShiftRequest): Promise<boolean> {
    // Only a pending request on the same shift and in the same direction counts, so a pickup is
    // not taken for a drop.
    const stored = (await this.client.getOfPerson(request.requesterId)).findLast(
      (other) =>
        other.status === 'PENDING' && isAbout(request, other) && isDrop(other) === isDrop(request),
    );
    // Notes are compared trimmed, and an absent one as empty: a stored "Exam " equals a typed
    // "Exam", and nothing is sent twice.
    const isSame =
      stored?.requestType === request.requestType &&
      (stored.requesterNote ?? '').trim() === request.requestNote.trim();
    if (isSame) return true;
    // A pending request with another type or note is replaced: the old one is cancelled before the
    // new one is created. This happens when CANNOT_WORK is pending and the person now answers
    // 'Prefer Not to Work'.
    if (stored) await this.client.cancel({ ...idAs('shiftRequestId', stored), note: '' });
    return this.client.create(request);
  }
}

/** "Waiter | Dining Room" */
export function placeOf({ job, section }: RequestedShift, separator = ' | '): string {
  // Without a job the section stands alone, with no separator before it.
  return [job?.description, section.description].filter(Boolean).join(separator);
}

/** "3/01, 9:00 AM - 5:00 PM": on other days the times are often the same. */
function timeOf(date: string, times: string): string {
  return [momentFormat(date, 'M/DD'), times].filter(Boolean).join(', ');
}

/**
 * The keys are the button labels and the values go to the service. Neither value is CAN_WORK,
 * which is how isDrop recognises both as drops.
 */
const DROPS = { 'Cannot Work': 'CANNOT_WORK', 'Prefer Not to Work': 'PREFER_NOT_WORK' } as const;

/**
 * Handed to the dialog as markup and not as text, so that the line breaks and bold words take
 * effect.
 */
const DROP_SENT = [
  'Your drop request has',
  'successfully been sent!',
  '',
  'You are <b>still assigned</b> to the',
  'shift until your manager',
  'approves the drop request.',
].join('<br/>');

const PICKUP_SENT = [
  'Your open shift request has',
  'successfully been sent!',
  '',
  'You are <b>not</b> assigned to the',
  'shift until your manager',
  'approves the request and',
  'assigns you.',
].join('<br/>');
