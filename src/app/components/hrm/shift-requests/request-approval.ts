/*
 * Turns a manager's tap on "approve" or "refuse" into an answer for the server. A drop first needs
 * a choice of what becomes of the shift; a pickup is first compared with what the person's roster
 * holds on that day. Both end in `AnswerSending.send`, whose result decides whether anything
 * further happens, such as deleting an absence or telling of success. While a pickup is being
 * prepared the screen can end, and then nothing is sent.
 */
import { inject, Injectable } from '@angular/core';
import { AbsenceService } from '../../../../common/hrm/absence.service';
import { RosterEditorV2Service } from '../../../../common/hrm/roster-editor-v2.service';
import type {
  ShiftRequest,
  ShiftRequestAnswer,
  ShiftRequestGroup,
} from '../../../../common/hrm/shift-request-records';
import { idAs } from '../../../../common/record-json';
import { Clock } from '../../../core/clock';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { nameAsMarkup } from '../../../core/dialogs/name-as-markup';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { AppLocale } from '../../../core/format/app-locale';
import { momentFormat, userLocaleDateShort } from '../../../core/format/locale-dates';
import { type AbsenceAction, AbsenceQuestion } from './absence-question';
import { AnswerSending } from './answer-sending';
import { isDrop, refusal } from './answers';
import { type Collision, collisionOn } from './collision';
import { requestMarkup } from './request-texts';

/** Approves or refuses the only request that waits on a shift, with the questions that this raises. */
@Injectable()
export class RequestApproval {
  private readonly rosters = inject(RosterEditorV2Service);
  private readonly absences = inject(AbsenceService);
  private readonly absenceQuestion = inject(AbsenceQuestion);
  private readonly sending = inject(AnswerSending);
  private readonly work = inject(ScreenWork);
  private readonly dialogs = inject(Dialogs);
  private readonly locale = inject(AppLocale);
  private readonly clock = inject(Clock);

  approve(group: ShiftRequestGroup, request: ShiftRequest): Promise<void> {
    return isDrop(request) ? this.approveDrop(group, request) : this.approvePickup(group, request);
  }

  /**
   * Only a refused pickup is confirmed by a popup. When sending fails, nothing is added here.
   */
  async refuse(request: ShiftRequest): Promise<void> {
    const isDone = await this.sending.send([refusal(request)]);
    if (isDone && !isDrop(request)) {
      await this.dialogs.alert({ title: 'Request is rejected' }, 'Ok');
    }
  }

  /** The shift loses its person: others can have it, or it is deleted. */
  private async approveDrop(group: ShiftRequestGroup, request: ShiftRequest): Promise<void> {
    // Stays undefined when the popup closes without one of the two choices, and then no answer is
    // sent.
    let response: ShiftRequestAnswer | undefined;
    await this.dialogs.open({
      title: 'Approve Drop Request',
      markup: [
        requestMarkup(group, request, momentFormat(request.date, 'M/DD')),
        '',
        `${nameAsMarkup(request.requesterEmployee.firstName)} will be <b>unassigned</b> from`,
        'this shift.',
        'What would you like to do',
        'with this unassigned shift?',
      ].join('<br/>'),
      buttons: [
        { text: 'Cancel' },
        { text: 'Delete Shift', destructive: true, tapped: () => void (response = 'CANCEL_SHIFT') },
        {
          text: 'Create Open Shift',
          main: true,
          tapped: () => void (response = 'CREATE_OPEN_SHIFT'),
        },
      ],
    }).closed;
    if (response) await this.sending.send([{ request, response }]);
  }

  private async approvePickup(group: ShiftRequestGroup, request: ShiftRequest): Promise<void> {
    const { date, requesterEmployee } = request;
    // Start and end are the same, so one day is read. A failure becomes null, which is told apart
    // from a day without shifts.
    const days = await this.work
      .cover(() => this.rosters.getEmployeeShifts(requesterEmployee.id, { start: date, end: date }))
      .catch(() => null);
    // Without the roster a collision would go unnoticed, so there is no approval.
    if (!days) return this.work.say(SHIFTS_UNKNOWN);
    if (this.work.isOver) return;

    // An empty action approves, "reject" refuses, and "remove absence" approves and then deletes
    // the absence.
    const action = await this.actionOn(collisionOn(date, days));
    // Nobody has answered: neither approve nor reject.
    if (this.work.isOver) return;
    if (action === 'reject') return this.refuse(request);
    // The request is its own assignee: request 2 is sent with 2 as `assigneeShiftRequestId` too.
    const assignee = idAs('assigneeShiftRequestId', request);
    const isApproved = await this.sending.send([
      { request, response: 'ASSIGN_OPEN_SHIFT', ...assignee },
    ]);
    if (!isApproved) return;

    // Taken from the roster read before the approval. It is undefined when no employee came back
    // or the day has no absence.
    const absence = days.employees[0]?.absences[date];
    // The deletion runs inside this condition, and only after the approval, so that a failed
    // approval costs nobody an absence. The result is true only if removal was wanted, there was
    // an absence, and deleting it failed.
    const isAbsenceLeft =
      action === 'remove absence' && !!absence && !(await this.isRemoved(absence.id));
    const markup = [
      requestMarkup(group, request, this.shortDate(date)),
      ...(isAbsenceLeft ? ['', '<b>The absence could not be removed.</b>'] : []),
    ].join('<br/>');
    await this.dialogs.alert({ title: 'Request Approved', markup }, 'Ok');
  }

  /**
   * An absence has its own question with three outcomes. For any other collision a plain yes or no
   * is enough, and no collision asks nothing.
   */
  private async actionOn(collision: Collision | null): Promise<AbsenceAction> {
    if (collision === 'absence') return this.absenceQuestion.ask();
    if (!collision) return '';
    return (await this.dialogs.confirm(ROSTERED, { no: 'Reject', yes: 'Approve' })) ? '' : 'reject';
  }

  /**
   * A failure becomes false instead of an error, because the approval already stands and still has
   * to be told.
   */
  private isRemoved(absenceId: string): Promise<boolean> {
    return this.work.cover(() =>
      this.absences.deleteAbsence(absenceId).then(
        () => true,
        () => false,
      ),
    );
  }

  /**
   * Today's year goes along with the date: "2027-03-02" gives 2027.
   */
  private shortDate(date: string): string {
    const year = Number(this.clock.today().slice(0, 4));
    return userLocaleDateShort(this.locale.getLocale(), year, date);
  }
}

/**
 * These constants may stand below the class, since they are read only when a method runs.
 */
const ROSTERED = { title: 'Warning', text: 'The user is already rostered for this day!' };
const SHIFTS_UNKNOWN = errorPopup(
  'The roster of this employee could not be read. Please try again.',
);
