/*
 * Runs the lookup of shift names against a fake server and checks what is shown beside which
 * requests went out. Answers held back with `later()` freeze a read midway, so that a test can
 * look at the state in between. `settled()` lets pending work run before each look.
 */
import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../common/api.service';
import { FakeServer, later, settled, status } from '../../../testing/fake-server';
import { ServerService } from '../../core/server/server.service';
import { ShiftNames } from './shift-names';

function open(server: FakeServer): ShiftNames {
  TestBed.configureTestingModule({
    providers: [
      server.provider,
      { provide: ServerService, useValue: { getServerURL: () => FakeServer.baseUrl } },
    ],
  });
  TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
  return TestBed.inject(ShiftNames);
}

it('reads each name once, and again only after a failure', async () => {
  const slow = later();
  const server = new FakeServer()
    .on('GET hrm/employees/7', slow.promise)
    .on('GET hrm/sections/3', status(500));
  const names = open(server);
  const shown = () => [names.getEmployeeName('7'), names.getSectionName('3')];
  // Both shifts name the same person and section; the first marks each id as loading, so the
  // second asks for nothing.
  const shifts = [1, 2].map(() => ({ personId: '7', rosterSectionId: '3' }));

  names.load(shifts);
  await settled();
  expect(shown()).toEqual(['Loading', 'Error']);
  slow.resolve({ firstName: 'Ann', lastName: 'Lee' });
  server.on('GET hrm/sections/3', { id: 3, description: 'Bar' });
  // The employee is still loading and is skipped; only the failed section is asked for again.
  names.load(shifts);
  await settled();
  expect(shown()).toEqual(['Ann Lee', 'Bar']);
  names.load(shifts);
  expect(server.calls).toEqual(['GET hrm/employees/7', 'GET hrm/sections/3', 'GET hrm/sections/3']);
});

it('reads the names of hundreds a few at a time', async () => {
  const answers: (() => void)[] = [];
  const server = new FakeServer();
  const ids = Array.from({ length: 100 }, (_, index) => String(index));
  for (const id of ids) {
    const answer = later();
    answers.push(() => answer.resolve({ firstName: `Ann ${id}` }));
    server.on(`GET hrm/employees/${id}`, answer.promise);
  }
  const names = open(server);
  names.load(ids.map((personId) => ({ personId })));
  await settled();
  const asked = server.calls.length;
  expect(asked).toBeLessThan(10);
  answers[3]();
  await settled();
  // The freed reader takes exactly one further id from the queue.
  expect(server.calls).toHaveLength(asked + 1);
  for (const answer of answers) answer();
  // Id 99 is queued last, so its name appears only after the readers have worked through the rest.
  await vi.waitFor(() => expect(names.getEmployeeName('99')).toBe('Ann 99'));
});
