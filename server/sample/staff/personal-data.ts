/*
 * Derives address, bank and next-of-kin details from an employee's numeric id, so the same person
 * gets the same values each time, apart from an end date counted from today. The company decides
 * between American and British formats. A short table of exceptions, looked up by id, is laid over
 * the result at the end.
 */
import dayjs from 'dayjs';
import type { PersonRecord } from '../../../src/common/employees/employee-records';
import { PRAIRIE } from '../corporates';
import type { Employee } from '../people';

const STREETS = ['Harbour Street', 'Mill Lane', 'Chapel Road', 'Station Terrace', 'Quay Hill'];
const BRITISH_TOWNS = [
  ['Whitby', 'North Yorkshire', 'YO21 3PU'],
  ['Scarborough', 'North Yorkshire', 'YO11 1PQ'],
  ['Saltburn', 'Cleveland', 'TS12 1HJ'],
];
const AMERICAN_TOWNS = [
  ['Madison', 'WI', '53703'],
  ['Middleton', 'WI', '53562-1104'],
  ['Dubuque', 'IA', '52001'],
];

/** What differs from the rest. */
const special = (): Record<string, Partial<PersonRecord>> => ({
  // How an old system wrote that there is no number.
  '3105': { mobile: 'NULL' },
  '3106': { mobile: 'NULL' },
  // He has given notice.
  '3108': {
    endDate: dayjs().add(12, 'day').format('YYYY-MM-DD'),
    reasonForLeaving: 'Moving to Leeds',
    managersComments: 'Would be welcome back.',
  },
  '3203': { securityLevelId: undefined },
  '4203': { mobile: null },
});

/** Where somebody lives, where their pay goes, and whom to call for them. */
export function personalData({
  id,
  firstName,
  lastName,
  companyId,
}: Employee): Partial<PersonRecord> {
  // The id must be numeric: with NaN no town would be found below and the destructuring would
  // throw.
  const number = Number(id);
  const isAmerican = Object.values(PRAIRIE).includes(companyId);
  // For 3102, 3102 % 90 is 42, so the house is 43, and 3102 % 5 is 2, so it stands in the third
  // street.
  const street = `${(number % 90) + 1} ${STREETS[number % STREETS.length]}`;
  const towns = isAmerican ? AMERICAN_TOWNS : BRITISH_TOWNS;
  const [town, state, postCode] = towns[number % towns.length];
  // The remainder keeps the last part at three digits, 100 to 199 or 100 to 999. Callers add
  // different offsets so that one person's numbers differ.
  const phone = (last: number) =>
    isAmerican ? `(608) 555-0${100 + (last % 100)}` : `01632 960${100 + (last % 900)}`;
  // The exceptions are spread last and win over derived values, even when they are null or
  // undefined. Birthdays go no further than day 28, which exists in each month: 3102 gives 23 July
  // 1992.
  return {
    birthDate: new Date(1970 + (number % 35), number % 12, 1 + (number % 28)).getTime(),
    middleName: null,
    knownAs: firstName,
    address1: street,
    address2: null,
    address3: town,
    address4: state,
    address5: postCode,
    phone: phone(number),
    mobile: isAmerican ? phone(number + 50) : `07700 900${100 + (number % 900)}`,

    bankAccountName: `${firstName} ${lastName}`,
    bankAccountNumber: String(20_000_000 + number * 137),
    bankBIC: isAmerican ? '125000024' : 'HRBRGB2L',
    bankName: isAmerican ? 'Prairie Savings Bank' : 'Harbour & Dales Bank',
    bankAddress1: isAmerican ? '12 Capitol Square' : '3 Market Place',
    bankAddress2: null,
    bankAddress3: town,
    bankAddress4: state,
    bankPhone: phone(number + 7),

    kinName: `Robin ${lastName}`,
    kin_phone: phone(number + 13),
    kinAddress1: street,
    kinAddress2: null,
    kinAddress3: town,
    kinAddress4: state,
    ...special()[id],
  };
}
