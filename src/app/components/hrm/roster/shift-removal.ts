/*
 * Deletes a shift, deletes an open shift or turns a shift into an open one, each after a question
 * that describes what will be hit. For a shift that belongs to somebody, the latest state is
 * fetched first, so that question and request both rest on what the roster holds now and not on
 * the row that was tapped. The request itself is passed as a function to RosterScreen.openAfter
 * together with the message for a failure.
 */
import { inject, Injectable } from '@angular/core';
import type { OpenShift, Shift } from '../../../../common/hrm/roster-records';
import { RosterEditorV2Service } from '../../../../common/hrm/roster-editor-v2.service';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { momentFormat } from '../../../core/format/locale-dates';
import { shownTimes } from '../../../core/format/shift-text';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { RosterScreen } from '../roster-screen';
import { RosterWeek } from '../roster-week';

/** Takes shifts out of the roster, or away from their people, once the manager has confirmed it. */
@Injectable()
export class ShiftRemoval {
  private readonly here = inject(CURRENT_SCREEN);
  private readonly rosters = inject(RosterEditorV2Service);
  private readonly week = inject(RosterWeek);
  private readonly roster = inject(RosterScreen);
  private readonly dialogs = inject(Dialogs);

  async deleteShift(known: Shift, departmentId?: string): Promise<void> {
    if (this.dialogs.busy()) return;
    // Nothing is asked or deleted when this gives no shift.
    const shift = await this.week.latest(known, this.here);
    if (!shift) return;
    // Another section may belong to another department.
    const isInDepartment = departmentId && shift.rosterSectionId === known.rosterSectionId;
    // The department passed in belongs to the section of the tapped row. If the shift has moved
    // from section 11 to section 12 meanwhile, the name is left out, since it could be the wrong
    // one; the section shown is the current one either way.
    const department = isInDepartment ? `${this.week.departmentName(departmentId)}, ` : '';
    const text = [
      this.personOf(shift),
      ...this.timeAndDay(shift),
      department + this.week.deptSection(shift.rosterSectionId),
      '',
      'Employee will be notified and',
      'you cannot undo this action.',
      'Are you sure you wish to',
      'delete?',
    ].join('\n');
    // The promise settles with the manager's answer, so nothing has been sent up to this point.
    const isWanted = await this.dialogs.confirm({ title: 'Delete Shift', text }, DELETE);
    if (isWanted)
      await this.roster.openAfter(() => this.rosters.deleteShift(shift.id), DELETE_FAILED);
  }

  async deleteOpenShift(openShift: OpenShift): Promise<void> {
    // An open shift belongs to nobody, so the text names no person and mentions no notice to an
    // employee.
    const text = [
      ...this.timeAndDay(openShift),
      this.week.deptSection(openShift.rosterSectionId),
      '',
      'Are you sure you wish to',
      'delete an open shift?',
    ].join('\n');
    const isWanted = await this.dialogs.confirm({ title: 'Delete Shift', text }, DELETE);
    if (!isWanted) return;
    // Wrapped in a function so that the request is not sent until openAfter calls it.
    await this.roster.openAfter(() => this.rosters.deleteOpenShift(openShift.id), DELETE_FAILED);
  }

  async convertToOpenShift(known: Shift): Promise<void> {
    if (this.dialogs.busy()) return;
    const shift = await this.week.latest(known, this.here);
    if (!shift) return;
    // The shift may have been given to another person since the row was drawn. If it was Ann's and
    // is now Bob's, the question opens with "By now it is the shift of Bob."
    const isReassigned = shift.personId !== known.personId;
    // An empty name, for a person who is not among the week's employees, would leave the sentence
    // unfinished.
    const person = this.personOf(shift) || 'somebody else';
    const note = isReassigned ? `By now it is the shift of ${person}.\n\n` : '';
    const question = {
      title: 'Convert to an Open Shift',
      text: `${note}This will convert shift to an open shift. Are you sure you wish to continue? `,
    };
    if (!(await this.dialogs.confirm(question, { no: 'Cancel', yes: 'Convert' }))) return;
    await this.roster.openAfter(() => this.rosters.convertToOpenShift(shift.id), 'PUT failed!');
  }

  private personOf({ personId }: Shift): string {
    // Gives an empty text when the person is not in the week's list; callers have to cope with
    // that.
    return this.week.allEmployees().find(({ id }) => id === personId)?.displayName ?? '';
  }

  /**
   * Accepts plain shifts too, as they have the fields it reads. It returns two lines, which the
   * callers spread into their text.
   */
  private timeAndDay(shift: OpenShift): string[] {
    return [shownTimes(shift), momentFormat(shift.shiftDate, 'MM/DD/YYYY')];
  }
}

/**
 * Marked as destructive, unlike the conversion to an open shift, which passes plain buttons.
 */
const DELETE = { no: 'Cancel', yes: 'Delete', destructive: true };
const DELETE_FAILED = 'DELETE failed!';
