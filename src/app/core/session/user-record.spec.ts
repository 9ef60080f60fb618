import { displayNameOf, type UserRecord } from './user-record';

it.each<[UserRecord, string]>([
  [{ firstName: 'Ann', lastName: 'Lee', username: 'al' }, 'Ann Lee'],
  [{ firstName: 'Ann', lastName: null }, 'Ann '],
  [{ firstName: null, lastName: null, username: 'al' }, ' '],
  [{ firstName: 'Ann', username: 'al' }, 'al'],
  [{ firstName: 'Ann', username: '' }, 'Quorvane'],
  [{}, 'Quorvane'],
])('the display name of %j is "%s"', (record, name) => {
  expect(displayNameOf(record)).toBe(name);
});
