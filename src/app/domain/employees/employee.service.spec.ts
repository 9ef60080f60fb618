/*
 * Checks both outcomes of loading an employee against a fake server that knows employee 7 but not
 * 8. A record has to be usable and empty before its reply, then take the answer or stay empty.
 */
import { TestBed } from '@angular/core/testing';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer } from '../../../testing/fake-server';
import { EmployeeService } from './employee.service';

it('hands out an employee at once, who stays nameless when the server does not answer', async () => {
  const warned = vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  const server = new FakeServer().on('GET hrm/employees/7', { firstName: 'Ada' });
  TestBed.configureTestingModule({ providers: [server.provider, fakePlatform()] });
  const employees = TestBed.inject(EmployeeService);

  const known = employees.getEmployee('7');
  const unknown = employees.getEmployee('8');
  expect(known.value()).toEqual({});
  expect(await known.$promise).toEqual({ firstName: 'Ada' });
  expect(known.value().firstName).toBe('Ada');
  await expect(unknown.$promise).rejects.toMatchObject({ status: 404 });
  expect(unknown.value()).toEqual({});
  // One warning for the failed 8, and none for 7.
  expect(warned).toHaveBeenCalledOnce();
});
