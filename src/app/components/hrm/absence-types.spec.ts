/*
 * Checks which absence types each pay type is offered, and their order. "Jury" is valid for
 * neither pay type and so never appears; "holiday" stands before "Sabbatical" although plain text
 * order would put lower case last.
 */
import { allowedTypes } from './absence-types';

const type = (description: string, validHourly: boolean, validSalaried: boolean) => ({
  id: description,
  description,
  validHourly,
  validSalaried,
});
const types = [
  type('Unpaid', true, false),
  type('holiday', true, true),
  type('Jury', false, false),
  type('Sabbatical', false, true),
  type('Appointment', true, true),
];

it.each([
  ['salaried', '1003001', ['Appointment', 'holiday', 'Sabbatical']],
  ['hourly', '1003002', ['Appointment', 'holiday', 'Unpaid']],
  ['no known', '1003009', ['Appointment', 'holiday']],
  ['no', undefined, ['Appointment', 'holiday']],
])('offers somebody with %s pay type what it allows, by name', (_, payType, expected) => {
  expect(allowedTypes(types, payType).map(({ description }) => description)).toEqual(expected);
});
