import { matchingChoices } from './unmatched-employees';

it('offers employees without an id first, each group by name', () => {
  const person = (id: string, firstName: string, lastName = 'Reid') => ({
    id,
    firstName,
    lastName,
  });
  const choices = matchingChoices({
    employeesNoEposId: [person('1', 'Cleo'), person('2', 'adam', 'Young'), person('3', 'Adam')],
    employeesWithEposId: [person('4', 'Abe')],
  });
  expect(choices.map(({ id, display, status }) => `${id} ${display} ${status}`.trim())).toEqual([
    'Select Employee',
    'unknown Employee Not Found',
    '3 Adam Reid (Not Linked)',
    '2 adam Young (Not Linked)',
    '1 Cleo Reid (Not Linked)',
    '4 Abe Reid (Already Linked)',
  ]);
  expect(matchingChoices({})).toHaveLength(2);
});
