import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../common/api.service';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, status } from '../../../testing/fake-server';
import { NewAbsence } from './new-absence';

const wanted = { startDate: '2027-03-01', endDate: '2027-03-02', reason: '', absenceTypeId: '5' };
const stored = { ...wanted, id: '9', reason: null, status: 'PENDING', cancelledByEmployee: false };
const SEND = 'POST hrm/absences/personRequests/31';
const CANCEL = 'PUT hrm/absences/employeeAbsenceRequest/31/request/9/cancel';

it.each([
  ['sent again', [], wanted, [SEND]],
  [
    'sent again where an answered one is the same',
    [{ ...stored, status: 'REJECTED' }],
    wanted,
    [SEND],
  ],
  ['not sent twice', [stored], wanted, []],
  [
    'replaced when it was changed meanwhile',
    [stored],
    { ...wanted, reason: 'Moving' },
    [CANCEL, SEND],
  ],
])('an absence is %s after a lost answer', async (_, upcoming, changed, expected) => {
  const LIST = 'GET hrm/absences/personRequests/31';
  const server = new FakeServer()
    .on(SEND, () => status(504))
    .on(`${LIST}/upcoming`, upcoming)
    .on(`${LIST}/past`, []);
  TestBed.configureTestingModule({ providers: [server.provider, fakePlatform(), NewAbsence] });
  TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
  const absence = TestBed.inject(NewAbsence);
  await expect(absence.request('31', wanted)).rejects.toThrow();
  expect(server.calls).toEqual([SEND]);
  server.on(SEND, null).on(CANCEL, null);
  await absence.request('31', changed);
  expect(server.calls.slice(1).filter((call) => !call.startsWith('GET'))).toEqual(expected);
});

it('an absence whose answer was lost goes from the one to whom the form said first to the other', async () => {
  const LIST = 'GET hrm/absences/personRequests/31';
  const server = new FakeServer()
    .on(SEND, () => status(504))
    .on(`${LIST}/upcoming`, [stored])
    .on(`${LIST}/past`, [])
    .on(CANCEL, null)
    .on('POST hrm/absences/personRequests/32', null);
  TestBed.configureTestingModule({ providers: [server.provider, fakePlatform(), NewAbsence] });
  TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
  const absence = TestBed.inject(NewAbsence);
  await expect(absence.request('31', wanted)).rejects.toThrow();
  await absence.request('32', wanted);
  const changes = server.calls.filter((call) => !call.startsWith('GET'));
  expect(changes).toEqual([SEND, CANCEL, 'POST hrm/absences/personRequests/32']);
});

it('an absence that was refused leaves the same one that was there before', async () => {
  const server = new FakeServer().on(SEND, () => status(409));
  TestBed.configureTestingModule({ providers: [server.provider, fakePlatform(), NewAbsence] });
  TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
  const absence = TestBed.inject(NewAbsence);
  await expect(absence.request('31', wanted)).rejects.toThrow();
  server.on(SEND, null);
  await absence.request('31', { ...wanted, reason: 'Moving' });
  expect(server.calls).toEqual([SEND, SEND]);
});
