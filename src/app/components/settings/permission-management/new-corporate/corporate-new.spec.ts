/*
 * Takes the corporate wizard through one failed and one complete attempt, reading the text of the
 * latest dialog after each.
 */
import { TestScreen } from '../../../../../testing/test-screen';
import { CorporateNewController } from './corporate-new.ctrl';

it('the wizard leads back to what is missing, and says that it creates nothing', async () => {
  // A plain function and not an arrow, because the class is called with `new`; the object it
  // returns replaces the new instance.
  vi.stubGlobal('ResizeObserver', function () {
    return { observe: () => undefined, disconnect: () => undefined };
  });
  const screen = new TestScreen();
  await screen.open(CorporateNewController);
  const message = () => screen.dialogs.shown.at(-1)?.text;
  await screen.tap('Next');
  await screen.type('First Name', 'Ann');
  await screen.type('Last Name', 'Lee');
  await screen.type('Email', 'ann@');
  await screen.type('Password', 'one');
  await screen.type('Confirm Password', 'two');
  await screen.tap('Save');
  // Faults of both slides in one message: three empty fields of the first, and "ann@" from the
  // second.
  expect(message()).toBe('Please fill in: Name, Code, Report Server.\nNot valid: Email.');
  await screen.type('Name', 'Lee');
  await screen.type('Code', 'L');
  await screen.type('Report Server', 'reports');
  await screen.type('Email', 'ann@lee.test');
  await screen.tap('Next');
  await screen.tap('Save');
  expect(message()).toContain('Nothing was saved or sent');
});
