/*
 * Tests the rules for the PIN and for termination, and then the screen that opens a person's
 * record and leads on to its sections. The server's answer for the person is replaced in the
 * middle of several tests, to imitate a failure, a recovery or a change by somebody else. What
 * counts in the end is mostly the record left in PersonHandOver, since the next screen starts from
 * it.
 */
import { TestBed } from '@angular/core/testing';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import { later, type SentRequest, status } from '../../../../../testing/fake-server';
import { StaffScreen } from '../../../../../testing/staff-screen';
import { PersonHandOver } from '../person-record/person-hand-over';
import { StaffBankingCtrl } from '../personal-data/staff-banking.ctrl';
import { UnfinishedTerminations } from '../termination/unfinished-terminations';
import { mayBeTerminated, withPin } from './opened-person';
import { StaffDetailCtrl } from './staff-detail.ctrl';

const PERSON = 'GET hrm/employees/person';
const listed = { id: '5', firstName: 'Ines', lastName: 'Duarte', companyId: '7' };

// An end date of null counts as none, and a status has to be true to speak against it.
it.each([
  [{}, true],
  [{ endDate: null, statuses: { leaving: false, loanedIn: false } }, true],
  [{ endDate: '2027-03-01' }, false],
  [{ statuses: { leaving: true } }, false],
  [{ statuses: { loanedIn: true } }, false],
])('somebody with %j may be terminated: %s', (more, may) => {
  expect(mayBeTerminated({ ...listed, ...more })).toBe(may);
});

// An empty PIN counts as missing and is replaced by the number, whose leading zeros stay because
// it is text. Without a number, a PIN of null is left alone.
it.each([
  [{ serverNumber: '0007' }, '0007'],
  [{ pin: '', serverNumber: '0007' }, '0007'],
  [{ pin: '1234', serverNumber: '0007' }, '1234'],
  [{ pin: null }, null],
])('the PIN of %j is %s', (pins, pin) => {
  expect(withPin({ ...listed, ...pins }).pin).toBe(pin);
});

it('opens nothing until the person is there, and shows the person when a setting cannot be read', async () => {
  const screen = new StaffScreen({ id: '5', employeeDetails: listed });
  screen.server.on('GET settings/7/ENABLE_EMPLOYEE_SYNCING', () => status(500));
  const handOver = TestBed.inject(PersonHandOver);
  // Somebody else, person 4, is still handed over from before. Opening a section now would show
  // that person's data, so the taps below must lead nowhere until person 5 has been read.
  handOver.give({ ...listed, id: '4' });
  await screen.open(StaffDetailCtrl);
  expect(screen.text).toContain('The employee could not be loaded');
  for (const section of ['Banking', 'Requests', 'Security']) await screen.tap(section);
  expect(screen.go).not.toHaveBeenCalled();

  // The server gives the id as the number 5 and no PIN. The hand-over at the end must have the
  // text '5' and the PIN taken from serverNumber.
  screen.server.on(PERSON, { ...listed, id: 5, serverNumber: '0007' });
  await screen.tap('Try Again');
  expect(screen.text).toContain('Ines Duarte');
  // The row of the staff list allows it, but while the setting can't be read Terminate is not
  // offered.
  expect(screen.text).not.toContain('Terminate');
  const { query, headers } = screen.server.requests.find(({ path }) => PERSON.endsWith(path))!;
  expect(query).toEqual({ personId: '5' });
  expect(headers).toMatchObject({ userId: '31', access_token: 'nora' });
  await screen.tap('Requests');
  expect(screen.go).toHaveBeenLastCalledWith('tab.staffRequests', { id: '5' });
  expect(handOver.take()).toMatchObject({ id: '5', pin: '0007' });
});

it('never offers to terminate somebody lent in, not even after the browser’s back button', async () => {
  // The screen gets no row of the staff list here, so at first nothing speaks against a
  // termination.
  const screen = new StaffScreen({ id: '5', employeeDetails: '' });
  screen.server.on(PERSON, listed);
  await screen.open(StaffDetailCtrl);
  expect(screen.text).toContain('Terminate');
  // The second opening still has no row among its parameters. The one kept by PersonHandOver for
  // person 5 has to tell that the person is lent in.
  TestBed.inject(PersonHandOver).rowOf('5', { ...listed, statuses: { loanedIn: true } });
  await screen.open(StaffDetailCtrl);
  expect(screen.text).toContain('Ines Duarte');
  expect(screen.text).not.toContain('Terminate');
});

it('offers to finish a termination that was begun here, and none that somebody else has made since', async () => {
  const leaving = { ...listed, endDate: '2027-03-01', statuses: { leaving: true } };
  const screen = new StaffScreen({ id: '5', employeeDetails: leaving });
  const begun = { endDate: '2027-03-01', reasonForLeaving: 'Moved', managersComments: '' };
  TestBed.inject(UnfinishedTerminations).add('5', begun);
  // The end date agrees with what was begun here but the reason does not, so this termination was
  // made by somebody else and there is nothing to finish.
  screen.server.on(PERSON, { ...leaving, reasonForLeaving: 'Retired' });
  await screen.open(StaffDetailCtrl);
  expect(screen.text).not.toContain('Terminate');
  // Now date and reason agree, and comments of null count as the same as the empty ones noted.
  screen.server.on(PERSON, { ...leaving, reasonForLeaving: 'Moved', managersComments: null });
  await screen.open(StaffDetailCtrl);
  expect(screen.text).toContain('Terminate');
});

it('offers to finish what the device has noted without its particulars', async () => {
  const leaving = { ...listed, endDate: '2027-03-01', statuses: { leaving: true } };
  const screen = new StaffScreen({ id: '5', employeeDetails: leaving });
  // The note is a bare true, without a date or reason to compare, so finishing is offered on the
  // note alone.
  TestBed.inject(LocalStorageService).set('unfinishedTerminations', { 5: true });
  screen.server.on(PERSON, leaving);
  await screen.open(StaffDetailCtrl);
  expect(screen.text).toContain('Terminate');
  const unfinished = TestBed.inject(UnfinishedTerminations);
  // With particulars the comparison is possible: the noted 2 March differs from the stored 1
  // March, so the note remains but is not stored in the record.
  unfinished.add('5', { endDate: '2027-03-02', reasonForLeaving: '', managersComments: '' });
  expect([unfinished.has('5'), unfinished.isStoredIn(leaving)]).toEqual([true, false]);
});

it('reads somebody only when the section that was left has saved: the next one would bring back the old record', async () => {
  const screen = new StaffScreen({ id: '5', employeeDetails: listed });
  const answer = later<null>();
  let stored: object = listed;
  screen.server
    .on(PERSON, () => stored)
    .on('POST hrm/employees/5', async ({ body }: SentRequest) => {
      // The record changes only once the answer is released, so a reading before that would still
      // get the one without a bank.
      await answer.promise;
      stored = body as object;
      return null;
    });
  await screen.open(StaffBankingCtrl, listed);
  await screen.type('Bank Name', 'City Bank');
  const saved = screen.tap('Save');
  // Neither the save nor the opening is awaited before the answer is released, so the two overlap.
  const opened = screen.open(StaffDetailCtrl);
  answer.resolve(null);
  await Promise.all([saved, opened]);
  await screen.tap('Emergency');
  expect(TestBed.inject(PersonHandOver).take()).toMatchObject({ bankName: 'City Bank' });
});

it('hands over what somebody else has saved since, and the known record when nobody can tell', async () => {
  const screen = new StaffScreen({ id: '5', employeeDetails: listed });
  screen.server.on(PERSON, listed);
  await screen.open(StaffDetailCtrl);
  // Changed after the screen has read the person, so only a new reading at the tap can hand over
  // the bank's name. The double tap must still open one screen.
  screen.server.on(PERSON, { ...listed, bankName: 'City Bank' });
  await screen.tap('Emergency', 2);
  expect(screen.go).toHaveBeenCalledOnce();
  const handedOver = () => TestBed.inject(PersonHandOver).take();
  expect(handedOver()).toMatchObject({ bankName: 'City Bank' });
  screen.server.on(PERSON, () => status(503));
  await screen.tap('Banking');
  expect(screen.go).toHaveBeenLastCalledWith('tab.staffBanking', undefined);
  // When the new reading fails, the record read on opening is handed over, which is why the bank's
  // name from the tap before is absent.
  expect(handedOver()).toEqual(listed);
});
