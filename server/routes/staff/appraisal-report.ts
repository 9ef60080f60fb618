/*
 * Looks up one appraisal by the id in the query and lays it out as lines of a PDF: a heading with
 * name and job, the dates, then the assessments and the objectives.
 */
import { pdf } from '../../pdf';
import { Refusal, type Call } from '../../service';

/** The appraisal on paper. A browser asks for it, without a login token. */
export function appraisalReport(call: Call): Blob {
  // Only this one report is served, and only as PDF.
  if (call.query('reportId') !== '10000113123' || call.query('mimeType') !== 'application/pdf') {
    throw new Refusal(404, 'There is no such report.');
  }
  const { appraisals, appraisalItems, appraisalLevels } = call.world.staffRecords;
  const record = appraisals.find(({ appraisal }) => appraisal.id === call.query('APPRAISAL_ID'));
  if (!record) throw new Refusal(404, 'There is no such appraisal.');

  const { appraisal, assessments, objectives } = record;
  const { displayName, job } = call.world.person(appraisal.personId)!.employee;
  return pdf(`Appraisal of ${displayName}, ${job}`, [
    `On ${appraisal.appraisalDate ?? '?'} by ${appraisal.appraisor}`,
    `Next appraisal: ${appraisal.nextAppraisalDate ?? 'not planned'}`,
    '',
    ...assessments.map(({ appraisalItemId, appraisalLevel, note }) => {
      // An assessment may outlive its item, so a title that is not found becomes 'Earlier item',
      // and a missing level becomes a dash.
      const item = appraisalItems.find(({ id }) => id === appraisalItemId)?.title ?? 'Earlier item';
      const level = appraisalLevels.find(({ id }) => id === appraisalLevel)?.description ?? '-';
      // An empty note is dropped, so no stray full stop follows the level.
      return [`${item}: ${level}`, note].filter(Boolean).join('. ');
    }),
    '',
    ...objectives.map(({ dueDate, details, results }) =>
      [`${dueDate ?? 'Some day'}: ${details}`, results].filter(Boolean).join('. '),
    ),
  ]);
}
