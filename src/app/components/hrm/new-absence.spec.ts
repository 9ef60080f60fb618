/*
 * Checks how NewAbsence deals with a request whose answer was lost, against a fake server. A try
 * fails with a 504, the lists of the service hold what a test needs, and a second request follows.
 * The outcome is the calls that change something, in their order.
 */
import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../common/api.service';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, status } from '../../../testing/fake-server';
import { NewAbsence } from './new-absence';

const wanted = { startDate: '2027-03-01', endDate: '2027-03-02', reason: '', absenceTypeId: '5' };
/**
 * Counts as the same as the wanted one, because isSame takes a reason of null for an empty one.
 */
const stored = { ...wanted, id: '9', reason: null, status: 'PENDING', cancelledByEmployee: false };
const SEND = 'POST hrm/absences/personRequests/31';
const SEND_TO_OTHER = 'POST hrm/absences/personRequests/32';
const CANCEL = 'PUT hrm/absences/employeeAbsenceRequest/31/request/9/cancel';

/** Two people; the first one has asked for these absences. */
function open(requests: readonly object[] = []) {
  const server = new FakeServer()
    .on('GET hrm/absences/personRequests/31/upcoming', requests)
    .on('GET hrm/absences/personRequests/31/past', [])
    .on('GET hrm/absences/personRequests/32/upcoming', [])
    .on('GET hrm/absences/personRequests/32/past', [])
    .on(SEND, null)
    .on(SEND_TO_OTHER, null)
    .on(CANCEL, null);
  TestBed.configureTestingModule({ providers: [server.provider, fakePlatform(), NewAbsence] });
  TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
  return {
    server,
    absence: TestBed.inject(NewAbsence),
    changes: () => server.calls.filter((call) => !call.startsWith('GET')),
    has: (...now: readonly object[]) =>
      server.on('GET hrm/absences/personRequests/31/upcoming', now),
  };
}

// A row holds the title, what the service has after the lost answer, the person and request of the
// second try, and the calls it causes. With 'Moving' as reason, request 9 still matches the
// earlier try but not the new one, so it is cancelled before the new one goes out.
it.each([
  ['sent again', [], '31', wanted, [SEND]],
  [
    'sent again where an answered one is the same',
    [{ ...stored, status: 'REJECTED' }],
    '31',
    wanted,
    [SEND],
  ],
  ['not sent twice', [stored], '31', wanted, []],
  [
    'replaced when it was changed meanwhile',
    [stored],
    '31',
    { ...wanted, reason: 'Moving' },
    [CANCEL, SEND],
  ],
  ['taken back when it is for somebody else', [stored], '32', wanted, [CANCEL, SEND_TO_OTHER]],
])('an absence is %s after a lost answer', async (_, now, personId, changed, expected) => {
  const { server, absence, changes, has } = open();
  server.on(SEND, () => status(504));
  await expect(absence.request('31', wanted)).rejects.toThrow();
  server.on(SEND, null);
  has(...now);
  await absence.request(personId, changed);
  expect(changes()).toEqual([SEND, ...expected]);
});

it('an absence that did not come through leaves the same one that was there before', async () => {
  const { server, absence, changes } = open([stored]);
  server.on(SEND, () => status(504));
  await expect(absence.request('31', wanted)).rejects.toThrow();
  // Request 9 was there before the first try, so find passes over it and nothing is cancelled.
  await absence.request('32', wanted);
  expect(changes()).toEqual([SEND, SEND_TO_OTHER]);
});

it('an absence that is asked for with a double tap is sent once', async () => {
  const { server, absence, changes, has } = open();
  // The list changes only when the first request arrives. The second waits behind it, finds
  // request 9 and returns; side by side, both would send.
  server.on(SEND, () => {
    has(stored);
    return null;
  });
  await Promise.all([absence.request('31', wanted), absence.request('31', wanted)]);
  expect(changes()).toEqual([SEND]);
});
