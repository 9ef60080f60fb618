import { TestBed } from '@angular/core/testing';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { status } from '../../../../testing/fake-server';
import { TestScreen } from '../../../../testing/test-screen';
import { ServerService } from '../../../core/server/server.service';
import { ChangePasswordCtrl } from './change-password.ctrl';

const CHANGE = 'PUT security/updatePassword';

async function open() {
  const screen = new TestScreen();
  screen.server.on('GET server/ping', {});
  await screen.open(ChangePasswordCtrl);
  const typed = () => [...screen.page.querySelectorAll('ion-input')].map(({ value }) => value);
  const fill = async (...texts: string[]) => {
    const labels = ['Old Password *', 'New Password *', 'Confirm New Password *'];
    for (const [index, text] of texts.entries()) await screen.type(labels[index], text);
  };
  const sent = () => screen.server.calls.filter((call) => call === CHANGE);
  const said = () => screen.dialogs.shown.at(-1)?.text;
  return { screen, typed, fill, sent, said };
}

it.each([
  [['', 'low tide', 'low tide'], 'Old Password Incorrect'],
  [['harbour', '', ''], 'Enter a New Password'],
  [['harbour', 'low tide', 'low tide '], /does not match/],
])('%j is not sent', async (texts, text) => {
  const { screen, typed, fill, sent, said } = await open();
  await fill(...texts);
  await screen.tap('Submit');
  expect(said()).toMatch(text);
  expect(sent()).toEqual([]);
  expect(typed()).toEqual(texts);
});

it('keeps what is typed while the connection will not do', async () => {
  const { screen, typed, fill, sent, said } = await open();
  await fill('harbour', 'low tide', 'low tide');
  const check = vi.spyOn(TestBed.inject(ServerService), 'checkConnection');
  for (const connected of [false, true]) {
    check.mockResolvedValue({ connected, connectionScore: 19, ping: 900, status: 'BAD' });
    await screen.tap('Submit');
    expect(said()).toContain(connected ? 'weak connection' : 'requires network connection');
  }
  expect(sent()).toEqual([]);
  expect(typed()).toEqual(['harbour', 'low tide', 'low tide']);
});

it.each([
  [{ success: false, message: 'OLD_PASSWORD_INCORRECT' }, /old password is incorrect/],
  [Response.json({ message: 'NEW_PASSWORD_INVALID' }, { status: 400 }), /not long enough/],
  [{ success: false, message: 'SYSTEM_ERROR' }, /^Error saving your update/],
  [status(503), /^Error saving your update/],
])('empties the fields after a refusal: %o', async (answer, text) => {
  const { screen, typed, fill, said } = await open();
  screen.server.on(CHANGE, answer);
  await fill('harbor', 'low tide', 'low tide');
  await screen.tap('Submit');
  expect(said()).toMatch(text);
  expect(typed()).toEqual(['', '', '']);
  expect(screen.go).not.toHaveBeenCalled();
});

it('changes the password once at two taps, and sign-in fills in the old one no more', async () => {
  const { screen, fill, sent } = await open();
  const storage = TestBed.inject(LocalStorageService);
  storage.set('save_password', 'harbour');
  screen.server.on(CHANGE, { success: true, message: 'Done, Nora.' });
  await fill('harbour', 'low tide', 'low tide');
  await screen.tap('Submit', 2);
  expect(sent()).toHaveLength(1);
  expect(screen.server.requests.at(-1)!.body).toEqual({
    oldPassword: 'harbour',
    newPassword: 'low tide',
  });
  expect(screen.dialogs.shown.map(({ text }) => text)).toEqual(['Done, Nora.']);
  expect(storage.get('save_password')).toBeNull();
  expect(screen.go).toHaveBeenCalledWith('tab.menu', {}, expect.anything());
});
