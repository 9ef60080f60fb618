import dayjs from 'dayjs/esm';
import advancedFormat from 'dayjs/esm/plugin/advancedFormat';
import type { TrackedCase } from '../../../../common/operations/case-records';
import { idAsReceived, sentAsText } from '../../../../common/record-json';
import { isCalendarDay } from '../../../core/format/local-day';
import { SQLDateParser } from '../../../core/format/sql-date-parser';

dayjs.extend(advancedFormat);

/** A case as the service takes it. What it lacks is left out, but for the fields that have a stand-in here. */
export function caseBody(entry: TrackedCase, personId: string | null, now: number) {
  const trimmed = (text: string | number | null | undefined) =>
    typeof text === 'string' ? text.trim() : text;
  return {
    ...sentAsText({ companyId: entry.companyId }),
    id: idAsReceived(entry, 'id'),
    assignedUserId: idAsReceived(entry, 'assignedUserId'),
    createdByUserId: idAsReceived(entry, 'createdByUserId') || personId,
    modifiedUsedId: idAsReceived(entry, 'modifiedUsedId') || personId,
    type: entry.type,
    status: entry.status,
    priority: entry.priority,
    billable: entry.billable,
    internal: entry.internal,
    subject: trimmed(entry.subject),
    description: trimmed(entry.description),
    hoursRequired: trimmed(entry.hoursRequired),
    reporter: trimmed(entry.reporter),
    reporterContactEmail: trimmed(entry.reporterContactEmail),
    reporterContactPhone: trimmed(entry.reporterContactPhone),
    lastUpdate: trimmed(entry.lastUpdate),
    resolution: entry.resolution,
    workLog: entry.workLog || '',
    caseNumber: entry.caseNumber || null,
    caseOrder: entry.caseNumber,
    deleted: entry.deleted || false,
    hidden: entry.hidden || false,
    dateReported: entry.dateReported || '',
    dateDue: entry.dateDue || '',
    dateEntered: entry.dateEntered || '',
    dateClosed: entry.dateClosed || '',
    dateModified: instant(entry.dateModified),
    timestampString: dayjs(now).locale('en').format('ddd, MMMM, Do, YYYY, h:mm:ss a'),
  };
}

export type CaseBody = ReturnType<typeof caseBody>;

/** A stored case names the day, a new one the moment. */
function instant(date: string | null | undefined): string {
  if (!date) return '';
  return isCalendarDay(date) ? SQLDateParser.getDate(date).toISOString() : date;
}
