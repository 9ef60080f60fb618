/*
 * Runs the reset screen against a fake server and checks what it shows and what it sends. Each
 * case names the answer to the PUT, the h1 and p expected afterwards, and the text of the alert,
 * or null where none may open. An answer replaces the form, whereas a failure leaves it in place
 * and speaks through a popup.
 */
import { TestBed } from '@angular/core/testing';
import { StateService } from '@uirouter/core';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, status } from '../../../testing/fake-server';
import { Dialogs, type PopupOptions } from '../../core/dialogs/dialogs';
import { NavigationHistory } from '../../core/navigation/navigation-history';
import { ResetPasswordController } from './reset-password.ctrl';

const RESET = 'PUT security/resetPassword';
/**
 * Rejects with a TypeError, as fetch does when no response arrives.
 */
const noAnswer = () => Promise.reject(new TypeError('Failed to fetch'));

/**
 * The page while the form is still there: no h1, hence undefined, and the prompt for an address in
 * p.
 */
const FORM = [undefined, expect.stringContaining('Please enter your email address.')];

it.each([
  ['a success', { success: true }, ['Success', expect.stringContaining('We have sent')], null],
  [
    'a refusal',
    { success: false, message: 'Unknown address' },
    ['Failed', 'Unknown address'],
    null,
  ],
  ['a bare refusal', { success: false }, ['Failed', undefined], null],
  ['a failure', () => status(500), FORM, 'Please try again later'],
  ['no answer', noAnswer, FORM, 'The server did not answer'],
  ['no connection', null, FORM, 'requires network connection'],
])('a password reset shows %s', async (_case, answer, shown, said) => {
  const popups: PopupOptions[] = [];
  const server = new FakeServer().on(RESET, answer);
  // The null case leaves the ping without an answer, so the connection check must stop the reset
  // before a PUT is recorded.
  if (answer) server.on('GET server/ping', {});
  TestBed.configureTestingModule({
    providers: [
      ...fakePlatform(),
      server.provider,
      { provide: StateService, useValue: {} },
      { provide: NavigationHistory, useValue: {} },
      {
        provide: Dialogs,
        useValue: {
          showLoading: () => () => undefined,
          alert: async (popup: PopupOptions) => void popups.push(popup),
        },
      },
    ],
  });
  const screen = TestBed.createComponent(ResetPasswordController);
  // Blanks on both sides: the request must carry the trimmed address while the field keeps what
  // was typed.
  screen.componentInstance.typedEmail.set(' ann@harbour.test ');
  await screen.componentInstance.resetPassword(screen.componentInstance.email());
  await screen.whenStable();

  const sent = server.requests.filter((request) => request.path === 'security/resetPassword');
  expect(sent.map((request) => request.body)).toEqual(
    answer ? [{ email: 'ann@harbour.test' }] : [],
  );
  const text = (tag: string) => screen.nativeElement.querySelector(tag)?.textContent.trim();
  expect([text('h1'), text('p')]).toEqual(shown);
  expect(popups).toMatchObject(said ? [{ text: expect.stringContaining(said) }] : []);
  expect(screen.componentInstance.typedEmail()).toBe(' ann@harbour.test ');
});
