/*
 * Builds the texts that rows and popups share about a request, as plain text or as markup.
 */
import type {
  RequestedShift,
  ShiftRequest,
  ShiftRequestGroup,
} from '../../../../common/hrm/shift-request-records';
import { nameAsMarkup } from '../../../core/dialogs/name-as-markup';
import { fullName } from '../../../core/format/full-name';

export function requesterName({ requesterEmployee }: ShiftRequest): string {
  return fullName(requesterEmployee);
}

/** "Waiter | Dining Room" */
export function placeOf({ job, section }: Pick<RequestedShift, 'job' | 'section'>): string {
  // Without a job only "Dining Room" is left, with no separator.
  return [job?.description, section.description].filter(Boolean).join(' | ');
}

/** Who asks about which shift, as the markup of a popup. */
export function requestMarkup(
  { job, section, shiftText }: ShiftRequestGroup,
  request: ShiftRequest,
  day: string,
): string {
  const name = requesterName(request) + (job ? ` (${job.description})` : '');
  const time = [day, shiftText.time12Hr].filter(Boolean).join(', ');
  // Each part is converted on its own before the joining, so the line breaks added here remain
  // markup. A missing time leaves just the day.
  return [name, time, section.description].map(nameAsMarkup).join('<br/>');
}

/**
 * The heading is markup, while the note goes through the same conversion as names.
 */
export function notesMarkup({ requesterNote }: ShiftRequest): string {
  return `<b>Notes:</b><br/><i>${nameAsMarkup(requesterNote)}</i>`;
}
