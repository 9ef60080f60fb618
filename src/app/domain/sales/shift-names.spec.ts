import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../common/api.service';
import { FakeServer, later, settled, status } from '../../../testing/fake-server';
import { ServerService } from '../../core/server/server.service';
import { ShiftNames } from './shift-names';

it('reads each name once, and again only after a failure', async () => {
  const slow = later();
  const server = new FakeServer()
    .on('GET hrm/employees/7', slow.promise)
    .on('GET hrm/sections/3', status(500));
  TestBed.configureTestingModule({
    providers: [
      server.provider,
      { provide: ServerService, useValue: { getServerURL: () => FakeServer.baseUrl } },
    ],
  });
  TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
  const names = TestBed.inject(ShiftNames);
  const shown = () => [names.getEmployeeName('7'), names.getSectionName('3')];
  const shifts = [1, 2].map(() => ({ personId: '7', rosterSectionId: '3' }));

  names.load(shifts);
  await settled();
  expect(shown()).toEqual(['Loading', 'Error']);
  slow.resolve({ firstName: 'Ann', lastName: 'Lee' });
  server.on('GET hrm/sections/3', { id: 3, description: 'Bar' });
  names.load(shifts);
  await settled();
  expect(shown()).toEqual(['Ann Lee', 'Bar']);
  names.load(shifts);
  expect(server.calls).toEqual(['GET hrm/employees/7', 'GET hrm/sections/3', 'GET hrm/sections/3']);
});
