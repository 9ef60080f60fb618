/*
 * Lists, reads and saves the disciplinary records of staff. Each route calls requireAccount before
 * anything else, and a record is reached only through managedStaff for the person it is about.
 * Saving builds a complete record from the body, then replaces the stored one or adds it to the
 * list.
 */
import type { DisciplinaryRecord } from '../../sample/staff/staff';
import { Refusal, type Call, type Service } from '../../service';
import { knownId, sentDate, sentNote } from './sent-values';
import { managedStaff } from '../staff-access';

export function disciplinaryRoutes(service: Service): void {
  service.get('HRMServicesManager/disciplinary/events', (call) => {
    call.requireAccount();
    const { id } = managedStaff(call, call.query('personId'));
    return call.world.staffRecords.disciplinary.filter(({ personId }) => personId === id);
  });

  // What the service calls an event is an outlet here, and a record below.
  service.get('HRMServicesManager/disciplinary/event/types', (call) => {
    call.requireAccount();
    // The outlet itself is not needed: the types are the same list whichever outlet is named.
    call.outlet(call.query('eventId'));
    return call.world.staffRecords.disciplinaryEventTypes;
  });

  service.get('HRMServicesManager/disciplinary/event', (call) => {
    call.requireAccount();
    return knownRecord(call, call.query('eventId'));
  });

  // A record without an id is new, as often as it comes.
  service.post('HRMServicesManager/disciplinary/event', (call) => {
    call.requireAccount();
    const { body, world } = call;
    const { disciplinary, disciplinaryEventTypes } = world.staffRecords;
    const stored = body['id'] ? knownRecord(call, call.id('id')) : null;
    // The body is spread first, so the checked values below replace what was sent under the same
    // names.
    const record: DisciplinaryRecord = {
      ...body,
      id: stored?.id ?? world.newId(),
      personId: stored?.personId ?? managedStaff(call, call.id('personId')).id,
      issueDate: sentDate(body['issueDate']),
      releaseDate: sentDate(body['releaseDate']),
      followUpDate: sentDate(body['followUpDate']),
      event: knownId(body['event'], disciplinaryEventTypes, 'type of event'),
      letterSent: body['letterSent'] === true,
      notes: sentNote(body['notes']),
      employeeNotes: sentNote(body['employeeNotes']),
    };
    // Nothing is stored until the values above have passed, so a refusal leaves the old record
    // whole.
    if (stored) disciplinary[disciplinary.indexOf(stored)] = record;
    else disciplinary.push(record);
    return { id: record.id };
  });
}

/**
 * The person to check is known only from the record, so it has to be found first.
 */
function knownRecord(call: Call, recordId: string): DisciplinaryRecord {
  const record = call.world.staffRecords.disciplinary.find(({ id }) => id === recordId);
  if (!record) throw new Refusal(404, 'There is no such record.');
  managedStaff(call, record.personId);
  return record;
}
