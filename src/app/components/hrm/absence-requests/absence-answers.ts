/*
 * Holds the form in which a manager accepts or rejects an absence request, and carries the answer
 * out. Opening a form fills the `form` signal, `change` merges edits into it, and `acceptAbsence`
 * or `rejectAbsence` passes it to `send`. For an approval, the manager is first asked what to do
 * with shifts inside the absence. The roster is touched only once the service is known to have the
 * answer, because shifts must not be lost to an absence that was not approved. The form stays open
 * or comes back when the answer fails.
 */
import { inject, Injectable, signal } from '@angular/core';
import type { AbsenceRequest, AbsenceType } from '../../../../common/hrm/absence-records';
import { AbsenceService } from '../../../../common/hrm/absence.service';
import { RosterEditorV2Service } from '../../../../common/hrm/roster-editor-v2.service';
import type { Shift } from '../../../../common/hrm/roster-records';
import { idAs } from '../../../../common/record-json';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { AppLocale } from '../../../core/format/app-locale';
import { convertLocalDateToUserLocale } from '../../../core/format/locale-dates';
import { askAboutChanges } from '../../../core/navigation/form-changes';
import { AbsenceTypes } from '../absence-types';
import { RosterWeek } from '../roster-week';
import { SchedulingOutlet } from '../scheduling-outlet';
import { AbsenceLists } from './absence-lists';
import { collidingShifts, shiftLine, shiftsWithin } from './rostered-shifts';
import { type ReleaseAction, ShiftRelease } from './shift-release';
import { ShiftsQuestion } from './shifts-question';

/** The manager's answer to a request, while it is written. */
export interface AnswerForm {
  request: AbsenceRequest;
  approved: boolean;
  absenceTypeId: string;
  startDate: string;
  endDate: string;
  /** To the employee. */
  message: string;
  types: readonly AbsenceType[];
  /** What the employee is rostered for on days of the request. */
  shifts: readonly Shift[];
}

/**
 * What to do with the employee's shifts once the approval has arrived. Keeping them needs no
 * `Release` at all.
 */
interface Release {
  shifts: Shift[];
  action: ReleaseAction;
}

/** Accepts and rejects absence requests. First comes the answer, then what it changes in the roster. */
@Injectable()
export class AbsenceAnswers {
  private readonly outlet = inject(SchedulingOutlet);
  private readonly types = inject(AbsenceTypes);
  private readonly absences = inject(AbsenceService);
  private readonly rosters = inject(RosterEditorV2Service);
  private readonly lists = inject(AbsenceLists);
  private readonly week = inject(RosterWeek);
  private readonly question = inject(ShiftsQuestion);
  private readonly roster = inject(ShiftRelease);
  private readonly work = inject(ScreenWork);
  private readonly dialogs = inject(Dialogs);
  private readonly locale = inject(AppLocale);
  /**
   * True from the start of `send` until its work ends. It is set before the first wait, so a
   * second tap cannot get past it.
   */
  private isBusy = false;

  /** Null while no form is open. */
  readonly form = signal<AnswerForm | null>(null);

  private readonly changes = askAboutChanges(() => this.form() && written(this.form()!));

  /** False when somebody goes on with what is written. */
  async close(): Promise<boolean> {
    // The form is emptied only if `mayReplace` agrees. Otherwise it stays as it is and the caller
    // learns that nothing was closed.
    const isLeft = await this.changes.mayReplace();
    if (isLeft) this.form.set(null);
    return isLeft;
  }

  async showAcceptAbsenceModal(request: AbsenceRequest): Promise<void> {
    const form = this.formOf(request, true);
    const { employee, startDate, endDate } = request;
    // Without an employee there are no choices or shifts to read. The form opens with the
    // request's own type and no shifts, so accepting it asks no question.
    if (!employee) return this.form.set(form);

    const answers = await this.work
      .cover(() =>
        Promise.all([
          this.types.choicesFor(employee.id, this.outlet.selectedCompanyId()),
          this.rosters.getEmployeeShifts(employee.id, { start: startDate, end: endDate }),
        ]),
      )
      .catch(() => null);
    // Both reads are needed. Without the shifts, the approval would go out without asking about
    // them, so no form opens if either read fails.
    if (!answers) return this.work.say(EMPLOYEE_UNKNOWN);
    const [choices, days] = answers;
    // What was asked for stays to choose, also when the employee may no longer take it.
    const others = choices.filter(({ id }) => id !== request.absenceTypeId);
    // If filtering took one out, the request's type is among the choices and their order stands.
    // Otherwise it is put in front: for a request of type '5', choices of only '6' become '5',
    // '6'.
    const types = others.length < choices.length ? choices : [...form.types, ...others];
    this.form.set({ ...form, types, shifts: collidingShifts(days) });
  }

  rejectAbsenceRequestModal(request: AbsenceRequest): void {
    this.form.set(this.formOf(request, false));
  }

  change(changes: Partial<AnswerForm>): void {
    // Does nothing when no form is open, so a late edit cannot bring a closed form back.
    this.form.update((form) => form && { ...form, ...changes });
  }

  async acceptAbsence(): Promise<void> {
    const form = this.form();
    if (!form) return;
    // Uses the dates now in the form, not those of the request. For an absence moved from 1–2
    // March to 2 March only, a shift on 1 March is left out.
    const shifts = shiftsWithin(form.shifts, form);
    // Without shifts there is nothing to ask, and the answer is sent as if they were to be kept.
    const action = shifts.length ? await this.question.ask(shifts) : 'keep shifts';
    // Null leaves the form open and unsent, while an empty choice closes it. 'reject' keeps it
    // open as a refusal with an empty message, which `rejectAbsence` sends later.
    if (action === null) return;
    if (!action) this.form.set(null);
    else if (action === 'reject') this.change({ approved: false, message: '' });
    else if (action === 'keep shifts') await this.send(form);
    else await this.send(form, { shifts, action });
  }

  async rejectAbsence(): Promise<void> {
    const form = this.form();
    if (form) await this.send(form);
  }

  private formOf(request: AbsenceRequest, approved: boolean): AnswerForm {
    const { absenceTypeId, startDate, endDate } = request;
    // The type can be missing when the lists do not know it. The form then starts with no types to
    // choose, but still holds the request's type id.
    const type = this.lists.typeOf(request);
    const types = type ? [type] : [];
    return { request, approved, absenceTypeId, startDate, endDate, message: '', types, shifts: [] };
  }

  private async send(form: AnswerForm, release?: Release): Promise<void> {
    if (this.isBusy) return;
    this.isBusy = true;
    // `answer` gives a failure back as text, which is shown only after the covered work has ended.
    const failure = await this.work.cover(() => this.answer(form, release));
    this.isBusy = false;
    // Evaluated after the work, since the manager may have left the screen while it ran.
    this.week.loadIfLeft(this.work.isOver);
    if (failure) void this.dialogs.alert(errorPopup(failure));
  }

  /** Tells what failed. The form stays open until the service has the answer. */
  private async answer(form: AnswerForm, release?: Release): Promise<string | null> {
    // An answer that did not arrive ends here, before any shift is released. The same `form`
    // object is put back, so what was written is not lost.
    if (!(await this.hasArrived(form))) {
      // The phone's back button may have closed it meanwhile.
      this.form.set(form);
      return `Failed to ${form.approved ? 'accept' : 'reject'} absence request!`;
    }
    // `kept` holds the shifts that could not be released. The approval stands all the same, so the
    // form closes and these shifts are only named in the message.
    const kept = release ? await this.roster.release(release.shifts, release.action) : [];
    this.form.set(null);
    await this.lists.load();
    if (!kept.length) return null;
    const change = release?.action === 'open shifts' ? 'set to open' : 'deleted';
    return [
      `The absence is approved, but these shifts could not be ${change}:`,
      ...kept.map((shift) => `${this.dayOf(shift)}\n${shiftLine(shift)}`),
    ].join('\n\n');
  }

  private async hasArrived(form: AnswerForm): Promise<boolean> {
    const { request, approved, startDate, endDate, message } = form;
    // This same object is sent and, after a failure, looked up in the lists, so both steps speak
    // of the same type and dates.
    const answer = {
      ...idAs('requestId', request),
      ...typeOf(form),
      ...{ approved, startDate, endDate, message },
    };
    try {
      await this.absences.respond(answer);
      return true;
    } catch {
      // Only its confirmation may have been lost: sent again, it would be refused.
      await this.lists.load();
      // Relies on the lists loaded just before. True means the approval or refusal is already
      // recorded, and the caller goes on as after a normal reply.
      return this.lists.has(answer);
    }
  }

  private dayOf({ shiftDate }: Shift): string {
    return convertLocalDateToUserLocale(this.locale.getLocale(), shiftDate);
  }
}

/** As the request has it, or the type that was chosen in its place. */
function typeOf({ request, absenceTypeId, types }: AnswerForm): { absenceTypeId: string } {
  // Another type counts only if it is among those offered. With '5' requested and '6' chosen, the
  // id comes from the chosen type; with '5' unchanged, or an id not in `types`, it comes from the
  // request.
  const chosen = types.find(({ id }) => id === absenceTypeId);
  return chosen && absenceTypeId !== request.absenceTypeId
    ? idAs('absenceTypeId', chosen)
    : idAs('absenceTypeId', request, 'absenceTypeId');
}

/**
 * These are the fields that count as written by the manager. A new field in the form has to be
 * added here if leaving it unsent should lead to a question.
 */
function written({ absenceTypeId, startDate, endDate, message }: AnswerForm) {
  return [absenceTypeId, startDate, endDate, message];
}

const EMPLOYEE_UNKNOWN = errorPopup(
  'What is needed to accept this request could not be read. Please try again.',
);
