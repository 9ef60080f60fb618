/*
 * Lists, reads, saves and deletes appraisals, and offers the items and levels to choose from. A
 * record holds three parts that are stored and replaced together: the appraisal, its assessments
 * and its objectives. Access depends on the person appraised, so knownAppraisal finds the record
 * first and then passes its personId to managedStaff. A save turns the body into a complete new
 * record before it touches the stored list.
 */
import type {
  AppraisalAssessment,
  AppraisalObjective,
} from '../../../src/common/employees/appraisal-records';
import type { AppraisalRecord } from '../../sample/staff/staff';
import { Refusal, type Call, type Service } from '../../service';
import { appraisalReport } from './appraisal-report';
import { knownId, sentNote } from './sent-values';
import { managedOutlet, managedStaff } from '../staff-access';
import { sentDay } from '../sent-day';

export function appraisalRoutes(service: Service): void {
  service.get('hrm/appraisals/person/:personId', (call) => {
    const { id } = managedStaff(call, call.param('personId'));
    // The list carries only the appraisals themselves; assessments and objectives come with a
    // single one.
    return call.world.staffRecords.appraisals
      .map(({ appraisal }) => appraisal)
      .filter(({ personId }) => personId === id);
  });

  service.get('hrm/appraisals/items/:outletId', (call) => {
    const { id, corporateId } = managedOutlet(call, call.param('outletId'));
    // Items belong either to an outlet or to its corporate, and those of the corporate are added
    // only on request.
    const owners = call.query('includeCorporate') === 'true' ? [id, corporateId] : [id];
    return call.world.staffRecords.appraisalItems.filter(({ companyId }) =>
      owners.includes(companyId),
    );
  });

  // This path also fits the pattern hrm/appraisals/:id, which is registered after it.
  service.get('hrm/appraisals/levels', (call) => call.world.staffRecords.appraisalLevels);

  service.get('hrm/appraisals/:id', (call) => {
    const { appraisal, assessments, objectives } = knownAppraisal(call, call.param('id'));
    return {
      appraisal,
      appraisalAssessmentsExtended: assessments,
      apprisalObjectives: objectives,
    };
  });

  // An appraisal without an id is new, as often as it comes.
  service.post('hrm/appraisals', (call) => {
    const { world, body } = call;
    const { appraisals } = world.staffRecords;
    const sent = body['appraisal'] ?? {};
    const stored = sent.id ? knownAppraisal(call, sent.id) : null;
    // For a stored appraisal its own personId counts and the one sent is ignored, so a save cannot
    // move it to somebody else.
    const person = managedStaff(call, stored?.appraisal.personId ?? String(sent.personId));
    // The sent fields are spread first, so the ones set below win. The appraisor stays whoever
    // saved it first, and an empty date skips sentDay.
    const record: AppraisalRecord = {
      appraisal: {
        ...sent,
        id: stored?.appraisal.id ?? world.newId(),
        personId: person.id,
        companyId: person.employee.companyId,
        appraisor: stored?.appraisal.appraisor ?? call.person.employee.displayName,
        appraisalDate: sent.appraisalDate && sentDay(sent.appraisalDate),
        nextAppraisalDate: sent.nextAppraisalDate && sentDay(sent.nextAppraisalDate),
      },
      assessments: sentList(body['appraisalAssessments']).map((each) => sentAssessment(call, each)),
      objectives: sentList(body['apprisalObjectives']).map((each) => sentObjective(call, each)),
    };
    // The new record replaces the old one whole, so an assessment or objective that was not sent
    // again is lost.
    if (stored) appraisals[appraisals.indexOf(stored)] = record;
    else appraisals.push(record);
    return { id: record.appraisal.id };
  });

  service.delete('hrm/appraisals/:id', (call) => {
    const { staffRecords } = call.world;
    const deleted = knownAppraisal(call, call.param('id'));
    // Puts a new array in place of the old one, so the list has to be read from staffRecords
    // afresh, as the other routes do.
    staffRecords.appraisals = staffRecords.appraisals.filter((other) => other !== deleted);
  });

  service.page('hrm/employee-appraisal.report', appraisalReport);
}

function knownAppraisal(call: Call, appraisalId: string): AppraisalRecord {
  const record = call.world.staffRecords.appraisals.find(
    ({ appraisal }) => appraisal.id === appraisalId,
  );
  if (!record) throw new Refusal(404, 'There is no such appraisal.');
  managedStaff(call, record.appraisal.personId);
  return record;
}

/**
 * An empty list is fine, but a missing one is refused, so that a save cannot drop the assessments
 * or objectives by leaving them out.
 */
function sentList(sent: unknown): Record<string, unknown>[] {
  if (!Array.isArray(sent)) throw new Refusal(400, 'An appraisal has assessments and objectives.');
  return sent;
}

/**
 * The level is looked up among the known ones, but the item only has to be named.
 */
function sentAssessment({ world }: Call, sent: Record<string, unknown>): AppraisalAssessment {
  // What is no longer asked keeps its answer.
  const appraisalItemId = String(sent['appraisalItemId'] ?? '');
  if (!appraisalItemId) throw new Refusal(400, 'What does this assessment judge?');
  return {
    ...sent,
    id: String(sent['id'] ?? world.newId()),
    appraisalItemId,
    appraisalLevel: knownId(sent['appraisalLevel'], world.staffRecords.appraisalLevels, 'level'),
    note: sentNote(sent['note']),
  };
}

/**
 * An id that was sent is kept, and an objective without one gets a new id.
 */
function sentObjective({ world }: Call, sent: Record<string, unknown>): AppraisalObjective {
  return {
    ...sent,
    id: String(sent['id'] ?? world.newId()),
    dueDate: sent['dueDate'] ? sentDay(sent['dueDate']) : sentNote(sent['dueDate']),
    details: sentNote(sent['details']),
    results: sentNote(sent['results']),
  };
}
