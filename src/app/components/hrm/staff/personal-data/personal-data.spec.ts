/*
 * Drives the banking and personal sections through a rendered screen against a fake server, and
 * judges them by the requests sent, the faults marked and the dialogs shown. Each test opens a
 * screen with a person's record, types into fields found by their labels and taps Save. The PIN
 * rule is checked on its own as a plain function. A fresh screen before each test keeps requests
 * and dialogs from adding up.
 */
import { TestBed } from '@angular/core/testing';
import type { PersonRecord } from '../../../../../common/employees/employee-records';
import { withTextIds } from '../../../../../common/record-json';
import { later, status } from '../../../../../testing/fake-server';
import { StaffScreen } from '../../../../../testing/staff-screen';
import { StaffSync } from '../staff-sync';
import { pinFault } from './personal-rules';
import { StaffBankingCtrl } from './staff-banking.ctrl';
import { StaffPersonalCtrl } from './staff-personal.ctrl';

const SAVE = 'POST hrm/employees/5';
/**
 * The ids are numbers here, while the app works with the text ids that ines() makes of them. The
 * expected bodies spread this object, so they also prove that numbers go back out. No test types
 * into hobby: its return shows that the record is sent whole.
 */
const stored = {
  id: 5,
  companyId: 7,
  firstName: 'Ines',
  lastName: 'Duarte',
  email: 'ines@staff.test',
  address5: '53703',
  pin: '1234',
  serverNumber: '1234',
  bankName: 'Bank',
  hobby: 'Sailing',
};
const ines = (more: object = {}): PersonRecord => withTextIds({ ...stored, ...more }) as never;

// '12a4' has the right length, so just the digit rule can catch it. '0007' passes because a PIN is
// text and keeps its leading zeros.
it.each([
  [undefined, null],
  ['', null],
  ['0007', null],
  ['12a4', 'PIN Code entry can only contain numbers!'],
  ['123', 'PIN Code must be 4 digit number!'],
  ['12345', 'PIN Code must be 4 digit number!'],
])('the PIN "%s" has the fault %s', (pin, fault) => {
  expect(pinFault(pin)).toBe(fault);
});

describe('a section of somebody’s record', () => {
  let screen: StaffScreen;
  // A function, so that each call reads the requests made up to then.
  const sent = () => screen.server.requests.filter(({ method }) => method === 'POST');

  beforeEach(() => {
    screen = new StaffScreen();
    // The save succeeds by default; a test that needs a refusal sets another answer for the same
    // route.
    screen.server.on(SAVE, null);
  });

  it('saves what breaks a rule as it was typed, without double quotes in names', async () => {
    await screen.open(StaffPersonalCtrl, ines());
    await screen.type('First Name*', '"Ines" Maria');
    await screen.type('Address Line 1*', 'The "Old" Mill');
    await screen.type('Zip Code*', 'YO21 3PU');
    await screen.type('Home Phone', '');
    await screen.type('PIN*', '');
    const faults = [...screen.page.querySelectorAll('ion-input')].map((field) => field.errorText);
    expect(faults.filter(Boolean)).toEqual(['Not a US zip code', 'Required']);
    await screen.tap('Save');
    expect(sent().map(({ body }) => body)).toEqual([
      {
        ...stored,
        firstName: 'Ines Maria',
        address1: 'The "Old" Mill',
        address5: 'YO21 3PU',
        pin: '',
        serverNumber: '',
      },
    ]);
    expect(screen.goBack).toHaveBeenCalledOnce();
  });

  it('is sent once, and stays with its entries when the service refuses it', async () => {
    await screen.open(StaffBankingCtrl, ines());
    await screen.type('Bank Name', 'City Bank');
    // The answer is held back so that the second tap falls while the first save is still under
    // way.
    const answer = later<Response>();
    screen.server.on(SAVE, answer.promise);
    // Not awaited yet, because the answer is resolved on the next line.
    const saving = screen.tap('Save', 2);
    answer.resolve(status(500));
    await saving;
    expect(sent()).toHaveLength(1);
    expect(screen.dialogs.shown.map(({ text }) => text)).toEqual([
      'The changes could not be saved. Please try again.',
    ]);
    expect(screen.goBack).not.toHaveBeenCalled();
    // A refusal with a message of its own shows that message; the bare 500 above got the general
    // text.
    screen.server.on(SAVE, status(400, { message: 'There is no such bank.' }));
    await screen.tap('Save');
    expect(screen.dialogs.shown.at(-1)!.text).toBe('There is no such bank.');
    screen.server.on(SAVE, null);
    await screen.tap('Save');
    // Index 2 is the third attempt, after the 500 and the 400. The bank name typed before the
    // first one is still in it.
    expect(sent()[2].body).toEqual({ ...stored, bankName: 'City Bank' });
    expect(screen.goBack).toHaveBeenCalledOnce();
  });

  it('needs an e-mail address, but for the PIN of somebody whom another system keeps', async () => {
    await screen.open(StaffPersonalCtrl, ines({ email: null }));
    await screen.tap('Save');
    expect([screen.dialogs.shown[0].title, sent()]).toEqual(['Email is not valid', []]);

    // From here the e-mail address is closed, so its being null no longer stops the save, while
    // the PIN is still checked: '42' has two digits and is refused.
    TestBed.inject(StaffSync).externalSyncSuccessData.set(true);
    await screen.type('PIN*', '42');
    await screen.tap('Save');
    expect([screen.dialogs.shown[1].title, sent()]).toEqual(['PIN is not valid', []]);
    await screen.type('PIN*', '0042');
    await screen.tap('Save');
    expect(sent()[0].body).toMatchObject({ email: null, pin: '0042', serverNumber: '0042' });
  });
});
