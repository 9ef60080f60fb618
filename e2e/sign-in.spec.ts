/*
 * Tries the ways into the app: looking up the address, the password, choosing or checking a PIN,
 * and the switch to another server. Failures are provoked at the local server or in the simulated
 * phone's network, then lifted, and the same form has to work again without a reload. The last
 * test also reads the tokens in the server's request log, to prove that the login and the
 * remembered password of one server do not reach the other.
 */
import { typePin } from './support/gestures';
import { expect, findAccount, test } from './support/test';

const LOGIN = 'POST security/userAccount/login';
const TRY_LATER = 'Please check your user name/password or try again later.';

test('says that an address could not be looked up, keeps it and looks again', async ({
  page,
  server,
  openApp,
}) => {
  const lookUp = 'POST security/userAccount/list';
  const email = page.getByLabel('Email');
  await openApp();
  await email.fill('outlet@harbour.test');
  // A failing status, a body that is no JSON and an empty body must all end in the same message.
  for (const provoke of [
    () => server.fail(lookUp),
    () => server.answer(lookUp, '<html>'),
    () => server.answer(lookUp, ''),
  ]) {
    // Lifts the fault of the round before, so that each round meets only its own; in the first
    // round there is nothing to lift.
    server.mend();
    provoke();
    // The address has not changed since the last round, so pressing Enter has to start a new
    // look-up even for the same text.
    await email.press('Enter');
    await expect(page.getByText('Error occurred while checking your account')).toBeVisible();
    await page.getByRole('button', { name: 'OK' }).tap();
    await expect(email).toHaveValue('outlet@harbour.test');
  }
  server.mend();
  await email.press('Enter');
  await expect(page.getByLabel('Password')).toBeEnabled();
});

test('says why a sign-in fails, keeps what was typed, and takes the next try', async ({
  page,
  server,
  openApp,
}) => {
  // The fourth entry is what the password field holds after the message. Where it is left out,
  // keeps becomes '' and the field must be empty; only the broken connection leaves the password
  // standing.
  const problems: [what: string, provoke: () => void, said: string, keeps?: string][] = [
    ['a status of 500', () => server.fail(LOGIN), TRY_LATER],
    ['an answer that is no JSON', () => server.answer(LOGIN, 'Try later'), TRY_LATER],
    ['an empty answer', () => server.answer(LOGIN, ''), TRY_LATER],
    ['a broken connection', () => server.drop(LOGIN), 'The server did not answer', 'harbour'],
    ['an account that cannot be read', () => server.fail('GET security/user/*'), TRY_LATER],
  ];
  await openApp();
  const email = page.getByLabel('Email');
  const password = page.getByLabel('Password');
  const logIn = page.getByRole('button', { name: 'Log In' });
  await email.fill('outlet@harbour.test');
  for (const [what, provoke, said, keeps = ''] of problems) {
    await test.step(what, async () => {
      // The fault is set before the tap and lifted at the end of the step. The last one spares the
      // login call and hits the reading of the account, yet the message is the same.
      provoke();
      await password.fill('harbour');
      await logIn.tap();
      await expect(page.getByRole('alertdialog')).toContainText(said);
      await page.getByRole('button', { name: 'OK' }).tap();
      await expect(password).toHaveValue(keeps);
      await expect(email).toHaveValue('outlet@harbour.test');
      server.mend();
    });
  }

  // With no fault set, a wrong password gets a message of its own, not the one that asks to try
  // later.
  await password.fill('wrong');
  await logIn.tap();
  await expect(page.getByText('This password does not fit the account.')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).tap();
  await password.fill('harbour');
  await logIn.tap();
  await expect(page.getByRole('button', { name: 'Orders' })).toBeVisible();
});

test('says that the network is gone and goes on when it is back', async ({ page, openApp }) => {
  // The callback runs in the browser and cannot see variables of the test, so the name of the
  // method is handed over as an argument.
  const network = (to: 'goOffline' | 'goOnline') =>
    page.evaluate((change) => simulatedPhone.network[change](), to);
  const email = page.getByLabel('Email');
  const password = page.getByLabel('Password');
  const logIn = page.getByRole('button', { name: 'Log In' });
  const ok = page.getByRole('button', { name: 'OK' });
  await openApp({ device: 'android' });
  await expect(email).toBeVisible();
  await network('goOffline');
  await email.fill('outlet@harbour.test');
  await expect(page.getByText('Quorvane app requires network connection.')).toBeVisible();
  await ok.tap();
  await network('goOnline');
  await email.press('Enter');
  await password.fill('harbour');

  // The network goes after the password is typed and before the tap, so it is the sign-in itself
  // that finds no connection. The address has to outlast that.
  await network('goOffline');
  await logIn.tap();
  await expect(page.getByText('No internet connection')).toBeVisible();
  await ok.tap();
  await network('goOnline');
  await expect(email).toHaveValue('outlet@harbour.test');
  await password.fill('harbour');
  await logIn.tap();
  await expect(page.getByRole('button', { name: 'Orders' })).toBeVisible();
});

test('someone without a role mistypes the new PIN once and reaches the staff portal', async ({
  page,
  openApp,
}) => {
  await openApp();
  await findAccount(page, 'staff@harbour.test');
  await page.getByLabel('Password').fill('harbour');
  await page.getByRole('button', { name: 'Log In' }).tap();
  await expect(page.getByText('Create PIN')).toBeVisible();
  await typePin(page, '1234');
  await expect(page.getByText('Confirm PIN')).toBeVisible();
  // The same digits in another order, so a comparison that ignored their order would let it
  // through. After the message both entries are asked for again, not just the second.
  await typePin(page, '1243');
  await expect(page.getByText('PIN does not match')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).tap();
  await expect(page.getByText('Create PIN')).toBeVisible();
  await typePin(page, '1234');
  await expect(page.getByText('Confirm PIN')).toBeVisible();
  await typePin(page, '1234');
  await expect(page.getByRole('navigation', { name: 'Staff portal' })).toBeVisible();
  // Given a list, toHaveText demands these links in this order and no others.
  await expect(page.getByRole('link')).toHaveText([
    'Home',
    'Profile',
    'Inventory',
    'Dashboard',
    'Inbox',
    'Menu',
  ]);
  await expect(page.locator('staff-portal ion-title')).toHaveText('Home');
});

test('the PIN check lets nobody in with a wrong PIN', async ({ page, signIn }) => {
  await signIn('outlet@harbour.test');
  await page.goto('#/enterPIN');
  await typePin(page, '4321');
  await expect(page.getByText('Please Try Again')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).tap();
  // The refused digits have to be gone before the next try starts.
  await expect(page.getByLabel('PIN', { exact: true })).toHaveValue('');
  await typePin(page, '1234');
  await expect(page.getByRole('button', { name: 'Orders' })).toBeVisible();
});

test('another server gets no password, no login and no remembered account of the usual one', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  const email = page.getByLabel('Email');
  const password = page.getByLabel('Password');
  const remember = page.getByRole('checkbox', { name: 'Remember Me' });
  const demo = page.getByRole('switch', { name: 'Demo App' });
  const tile = page.getByRole('button', { name: 'Orders' });
  const atSandbox = () => server.requests().filter(({ base }) => base === '/sandbox/rest/');
  // undefined stands for requests without a token. A set with only undefined therefore says two
  // things: the other server was called, and no login went with it. With no calls at all the set
  // would be empty and the check would fail.
  const logins = () => new Set(atSandbox().map(({ headers }) => headers['velmic-login-token']));
  const logIn = async () => {
    await password.fill('harbour');
    await page.getByRole('button', { name: 'Log In' }).tap();
    await expect(tile).toBeVisible();
  };
  await openApp();
  await findAccount(page, 'outlet@harbour.test');
  await remember.tap();
  await logIn();

  // Leaving for an empty page unloads the app, so the password found after the next start can only
  // come from what was remembered.
  await page.goto('about:blank');
  await openApp();
  await expect(password).toHaveValue('harbour');
  await page.locator('ion-refresher').dispatchEvent('ionRefresh');
  await demo.tap();
  await expect(password).toHaveValue('');
  await expect(remember).toBeHidden();
  await expect(password).toBeEnabled();
  expect(logins()).toEqual(new Set([undefined]));
  await logIn();
  // The token appears here only after somebody has signed in at this server itself.
  expect(logins()).toEqual(new Set([undefined, 'Tom Ashby']));

  await page.getByRole('button', { name: 'Menu' }).tap();
  await page.getByText('Logout').tap();
  await expect(demo).toBeChecked();
  await expect(email).toHaveValue('');
  // Switching back brings the remembered password of the usual server, and switching once more
  // returns to the other one for a second sign-in.
  await demo.tap();
  await expect(password).toHaveValue('harbour');
  await demo.tap();
  await expect(password).toBeEnabled();
  await logIn();

  // The next start is at the usual server, to which nobody has signed in.
  await page.goto('about:blank');
  // The start asks for the home directly while the last login was at the other server. Landing at
  // the password field shows that this login does not open the usual one.
  await openApp({ at: '/tab/home' });
  await expect(password).toHaveValue('harbour');
});
