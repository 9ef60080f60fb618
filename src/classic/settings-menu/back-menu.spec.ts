/*
 * Opens the support dialog once without settings and once with both, then compares its text, its
 * buttons and what the browser was asked to open.
 */
import { DEPLOYMENT } from '../../app/core/server/deployment-settings';
import { SystemBrowser } from '../../platform/ports';
import { TestScreen } from '../../testing/test-screen';
import { BackMenuController } from './back-menu.controller';

it.each([
  [{}, ['Ok'], 'Web: \nEmail: '],
  [
    { supportWebAddress: 'help.test', supportEmail: 'help@quorvane.test' },
    ['Send Email', 'Ok'],
    'Web: help.test\nEmail: help@quorvane.test',
  ],
])('offers an e-mail to the support where the deployment names one: %o', (support, names, text) => {
  const open = vi.fn();
  const screen = new TestScreen();
  const menu = screen.control(
    BackMenuController,
    { provide: DEPLOYMENT, useValue: support },
    { provide: SystemBrowser, useValue: { open } },
  );
  menu.showSupport();
  const popup = screen.dialogs.shown[0];
  expect([popup.title, popup.text]).toEqual(['Contact Information', text]);
  expect(popup.buttons?.map((button) => button.text)).toEqual(names);
  // Taps every button in turn. "Ok" has no action of its own, hence the optional call.
  for (const button of popup.buttons ?? []) void button.tapped?.();
  // Two names mean that the mail button is there, so exactly one mailto address is expected; with
  // "Ok" alone the browser must stay untouched.
  expect(open.mock.calls).toEqual(names.length > 1 ? [['mailto:help@quorvane.test']] : []);
});
