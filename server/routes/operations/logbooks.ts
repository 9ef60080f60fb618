/*
 * Keeps three kinds of records in call.world.logbooks: cases, incidents and diary entries. The
 * lists pick records by outlet and put a short form of the person in place of a bare id. Writes
 * first pass through a function that checks the body and builds the record from it, and changes to
 * an existing record find it with ofMine. Ids and authors are set here and not taken from the
 * body.
 */
import type { CaseRecord, DiaryRecord, IncidentRecord } from '../../sample/operations/logbooks';
import { Refusal, type Call, type Service } from '../../service';
import { worksIn } from '../staff-access';
import { sentDay } from '../sent-day';

/** Diary, incident log and request tracker. A new record that comes twice is kept twice. */
export function logbookRoutes(service: Service): void {
  caseRoutes(service);
  incidentRoutes(service);
  diaryRoutes(service);
}

function caseRoutes(service: Service): void {
  service.get('operations/cases', (call) => {
    const { outletIds } = call.person;
    // Cases come from all outlets of the person at once, while incidents and diary entries are
    // asked for one outlet at a time. The spread makes a copy, so assignedUser never gets into the
    // stored case.
    return call.world.logbooks.cases
      .filter(({ companyId }) => outletIds.includes(companyId))
      .map((one) => ({ ...one, assignedUser: author(call, one.assignedUserId) }));
  });

  service.get('operations/cases/persons', (call) => {
    const outlet = call.outlet(call.query('companyId'));
    return call.world.staff
      .filter((person) => worksIn(person, outlet.id))
      .map(({ id, employee }) => ({
        id,
        firstName: employee.firstName,
        lastName: employee.lastName,
      }));
  });

  service.delete('operations/cases/:id', (call) => {
    const { logbooks } = call.world;
    const gone = ofMine(call, logbooks.cases);
    // A case really leaves the list, unlike incidents and diary entries, which are only marked.
    // The array is replaced by a new one, so no other code should hold on to the old one.
    logbooks.cases = logbooks.cases.filter((one) => one !== gone);
  });

  // The gateway takes the writes. It knows nobody but by these headers.
  service.post('gateway/operations/case', (call) => {
    // The whole body is checked before anything is stored. The new id and number are written after
    // the spread, so those that were sent do not count.
    const sent = sentCase(call);
    const caseNumber = call.world.logbooks.cases.length + 1;
    call.world.logbooks.cases.push({ ...sent, id: call.world.newId(), caseNumber });
  });
  service.put('gateway/operations/case/:id', (call) => {
    const stored = ofMine(call, call.world.logbooks.cases);
    const { id } = stored;
    // The stored object is changed in place. Its own id goes in last, since the body may carry
    // another.
    Object.assign(stored, sentCase(call), { id });
  });
}

function sentCase(call: Call): CaseRecord {
  if (call.header('user-id') !== call.person.id) throw new Refusal(401, 'Who are you?');
  call.corporate(call.header('corporate-id'));
  call.outlet(call.id('companyId'));
  for (const field of ['subject', 'description', 'type', 'priority', 'status', 'reporter']) {
    call.text(field);
  }
  // The time stamp and caseOrder serve only to build the record, and taking them out here keeps
  // them from being stored as fields of their own.
  const { timestampString, caseOrder, ...sent } = call.body;
  const { lastUpdate, workLog } = sent;
  // A new note is added to the log under its time. With the log "09:00: Called", the time "10:30"
  // and the note "Fixed", the log gets a second row, "10:30: Fixed". An empty note or log is
  // dropped by the filter, so no blank row arises. lastUpdate is stored empty, or the same note
  // would be logged again when the case is sent back.
  const entry = lastUpdate && `${timestampString}: ${lastUpdate}`;
  const log = [workLog, entry].filter(Boolean).join('\n');
  return {
    ...(sent as CaseRecord),
    caseNumber: sent['caseNumber'] ?? caseOrder,
    lastUpdate: '',
    workLog: log,
  };
}

function incidentRoutes(service: Service): void {
  service.get('operations/incidents', (call) => {
    const outlet = call.outlet(call.query('companyList'));
    return call.world.logbooks.incidents
      .filter(({ companyId, incidentDate, details, followUpDetails }) => {
        // Details and follow-up are searched as one text. A missing follow-up must become an empty
        // text, or a search for "null" would find it.
        const isFound = holdsText(call, `${details} ${followUpDetails ?? ''}`);
        return companyId === outlet.id && isWithin(call, incidentDate!, 'incidentDate') && isFound;
      })
      .map((one) => ({ ...one, user: author(call, one.personId) }));
  });
  service.post('operations/incidents', (call) => {
    const { id: personId } = call.person;
    const id = call.world.newId();
    // The author is the signed-in person, whatever the body says, because sentIncident passes on
    // no person.
    call.world.logbooks.incidents.push({ ...sentIncident(call), id, personId, deleted: 0 });
  });
  service.put('operations/incidents/:id', (call) => {
    // sentIncident gives neither id, author nor the deleted mark, so these survive a change.
    Object.assign(ofMine(call, call.world.logbooks.incidents), sentIncident(call));
  });
  service.delete('operations/incidents/:id', (call) => {
    // The record stays, and the list above still returns it with its mark.
    ofMine(call, call.world.logbooks.incidents).deleted = 1;
  });
}

function sentIncident(call: Call): Omit<IncidentRecord, 'id' | 'personId'> {
  const time = call.text('time');
  // Two digits are needed on both sides, from 00:00 to 23:59, so 9:05 is refused and 09:05
  // accepted.
  if (!/^([01]\d|2[0-3]):[0-5]\d$/.test(time)) throw new Refusal(400, '"time" is no time.');
  const { followUpRequired, followUpDetails, closed } = call.body;
  return {
    companyId: call.outlet(call.id('companyId')).id,
    incidentDate: sentDay(call.body['incidentDate']),
    time,
    details: call.text('details'),
    followUpRequired: followUpRequired ? 1 : 0,
    followUpDetails: followUpDetails ?? null,
    closed: closed ? 1 : 0,
  };
}

function diaryRoutes(service: Service): void {
  service.get('operations/diary', (call) => {
    const outlet = call.outlet(call.query('companyId'));
    return call.world.logbooks.diary
      .filter(({ companyId, entryDate, entryHtml }) => {
        // Tags are cut out before the search, so "<b>Late</b> delivery" is found by "late
        // delivery" and not by the name of a tag.
        const isFound = holdsText(call, (entryHtml ?? '').replace(/<[^>]*>/g, ''));
        return companyId === outlet.id && isWithin(call, entryDate, 'date') && isFound;
      })
      .map((one) => ({ ...one, user: author(call, one.personId) }));
  });
  service.post('operations/diary', (call) => {
    call.world.logbooks.diary.push({
      ...sentEntry(call),
      id: call.world.newId(),
      personId: call.person.id,
      createTime: Date.now(),
      lastModifiedTime: null,
      deleted: null,
    });
  });
  service.put('operations/diary/:id', (call) => {
    const entry = ofMine(call, call.world.logbooks.diary);
    // Author and creation time stay as they were, since sentEntry does not contain them.
    Object.assign(entry, sentEntry(call), { lastModifiedTime: Date.now() });
  });
  service.delete('operations/diary/:id', (call) => {
    ofMine(call, call.world.logbooks.diary).deleted = true;
  });
}

function sentEntry(call: Call): Pick<DiaryRecord, 'companyId' | 'entryHtml' | 'entryDate'> {
  return {
    companyId: call.outlet(call.id('companyId')).id,
    entryHtml: call.text('entryHtml'),
    entryDate: sentDay(call.body['entryDate']),
  };
}

/** The record that the path names, of an outlet that the signed-in person may use. */
function ofMine<T extends { id: string; companyId: string }>(call: Call, records: T[]): T {
  const record = records.find(({ id }) => id === call.param('id'));
  if (!record) throw new Refusal(404, 'There is no such record.');
  // The outlet checked is that of the stored record. One named in the body could be any other.
  call.outlet(record.companyId);
  return record;
}

function isWithin(call: Call, day: string, first: string): boolean {
  // Days are compared as text, which follows the calendar as long as they are written year first
  // with leading zeros. Both ends belong to the range. An empty start lies before any day, and
  // without an end "9999" stands after any day with a four-digit year.
  return day >= call.query(first) && day <= (call.query('toDate') || '9999');
}

function holdsText(call: Call, text: string): boolean {
  // An empty search text is contained in any text, so it leaves the list unfiltered.
  return text.toLowerCase().includes(call.query('text').toLowerCase());
}

function author(call: Call, personId: string | null | undefined) {
  const person = call.world.person(personId ?? '');
  // Only id and name go out, not the whole person with account and PIN. Null lets a record without
  // a known person still be listed.
  return person ? { id: person.id, name: person.employee.displayName } : null;
}
