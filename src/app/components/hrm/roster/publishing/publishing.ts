/*
 * Publishes the roster of the loaded week in two rounds under a loading overlay, with a question
 * to the manager between them. The first round fetches the staff and whether the week was
 * published before; that answer selects the wording of the question and is also passed on as the
 * flag for sending changes only. The week is marked as published only after the server has
 * accepted the request, so a failure leaves the unpublished shifts as they were.
 */
import { inject, Injectable } from '@angular/core';
import type { StaffMember } from '../../../../../common/hrm/roster-records';
import { RosterEditorV2Service } from '../../../../../common/hrm/roster-editor-v2.service';
import { Dialogs, type PopupOptions } from '../../../../core/dialogs/dialogs';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { nameAsMarkup } from '../../../../core/dialogs/name-as-markup';
import { fullName } from '../../../../core/format/full-name';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { RosterWeek } from '../../roster-week';
import { SchedulingOutlet } from '../../scheduling-outlet';

/** Tells staff of their shifts: of all the first time, then of the changes alone. */
@Injectable()
export class Publishing {
  private readonly rosters = inject(RosterEditorV2Service);
  private readonly outlet = inject(SchedulingOutlet);
  private readonly week = inject(RosterWeek);
  private readonly dialogs = inject(Dialogs);
  private readonly here = inject(CURRENT_SCREEN);

  async publishShifts(): Promise<void> {
    const { id: rosterId, startDate } = this.week.roster() ?? {};
    // Without a loaded roster there is nothing to publish, and while a dialog is busy a second tap
    // ends here.
    if (!rosterId || !startDate || this.dialogs.busy()) return;
    const outletId = this.outlet.selectedCompanyId();
    // Both answers come wrapped in an object, so a roster that was not published yet (false) stays
    // distinct from a failure (null).
    const known = await this.underOverlay(async () => ({
      staff: await this.rosters.getOutletStaff(outletId),
      isPublished: await this.rosters.isPublished(outletId, startDate),
    }));
    // Checked ahead of the error as well: whoever has left the screen gets neither the message nor
    // the question.
    if (!this.here.shown()) return;
    if (!known) return this.dialogs.alert(NOT_PUBLISHED);

    const question = known.isPublished ? UPDATES_ONLY : firstPublication(known.staff);
    if (!(await this.dialogs.confirm(question, { no: 'Cancel', yes: 'Publish' }))) return;
    const isDone = await this.underOverlay(async () => {
      // True sends the changes alone, false sends everything.
      await this.rosters.publishRoster(rosterId, known.isPublished);
      // publishRoster is awaited for its success only; true tells that apart from the null of a
      // failure.
      return true;
    });
    if (isDone) this.week.markPublished(rosterId);
    else await this.dialogs.alert({ text: 'PUT(update) failed!' });
  }

  /** Null when it failed. */
  private async underOverlay<T>(work: () => Promise<T>): Promise<T | null> {
    const hideLoading = this.dialogs.showLoading();
    try {
      return await work();
    } catch {
      return null;
    } finally {
      // Runs on success and on failure alike, and before the caller opens its next dialog, so the
      // overlay never covers a question.
      hideLoading();
    }
  }
}

const NOT_PUBLISHED = errorPopup('The shifts could not be published. Please try again.');

const UPDATES_ONLY: PopupOptions = {
  title: 'Updates Only',
  text: 'This notifies only the staff whose shift information you have just changed.\n\nAre you sure you wish to\nnotify the updates?',
};

function firstPublication(staff: readonly StaffMember[]): PopupOptions {
  // Loose equality catches null and undefined, while an empty text would count as an email.
  const withoutEmail = staff.filter(({ email }) => email == null).map(fullName);
  // The names are escaped because these lines are joined as markup. With everybody reachable the
  // bracketed part drops out: the first line is followed directly by the blank one and the
  // question.
  const lines = [
    'All unpublished shifts will be published.',
    ...(withoutEmail.length
      ? [
          `<b>(${nameAsMarkup(withoutEmail.join(','))}</b>`,
          "employees will <b>NOT</b> be notified as they haven't setup email).",
        ]
      : []),
    '',
    'Are you sure you wish to',
    'publish?',
  ];
  return { title: 'Publish Shifts', markup: lines.join('<br/>') };
}
