/*
 * Builds and shows a popup that tells whose absence it is, from when to when, and what was written
 * about it. `noteOn` picks the text that fits the state of a request, and `show` joins it with the
 * name and dates into one markup string.
 */
import { inject, Injectable } from '@angular/core';
import type { AbsenceRequest } from '../../../common/hrm/absence-records';
import { Dialogs } from '../../core/dialogs/dialogs';
import { nameAsMarkup } from '../../core/dialogs/name-as-markup';
import { AppLocale } from '../../core/format/app-locale';
import { convertLocalDateToUserLocale } from '../../core/format/locale-dates';

/** The popup with what was written about an absence. */
@Injectable({ providedIn: 'root' })
export class AbsenceNotes {
  private readonly dialogs = inject(Dialogs);
  private readonly locale = inject(AppLocale);

  show(
    personName: string | null | undefined,
    { startDate, endDate }: { startDate: string; endDate: string },
    notes: string | null,
  ): Promise<void> {
    const [from, to] = [startDate, endDate].map((date) =>
      convertLocalDateToUserLocale(this.locale.getLocale(), date),
    );
    // The name and the notes are free text inside markup, so both pass through `nameAsMarkup`
    // first. Another piece of free text added here needs the same.
    const markup = [
      nameAsMarkup(personName),
      `From ${from} to ${to}`,
      '<b>Notes:</b>',
      `<i>${nameAsMarkup(notes)}</i>`,
    ].join('<br/>');
    return this.dialogs.alert({ title: 'Absence Notes', markup }, 'Close');
  }
}

/** The person's reason until there is an answer, then the manager's message. */
export function noteOn({ status, reason, approvalMessage }: AbsenceRequest): string | null {
  return status === 'PENDING' ? reason : approvalMessage;
}
