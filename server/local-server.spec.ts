/*
 * Tests the local server itself: sign-in, login tokens, files, the faults that can be switched on,
 * and how it serves the app. Most calls go through `ask`, with a token from `signIn`; plain
 * `fetch` is used where headers, forms or raw bytes matter. Faults are set on the shared `server`
 * and either used up after a number of answers or ended by a call. One test builds a `Service` of
 * its own to look at the order of routes.
 */
import { existsSync } from 'node:fs';
import { get } from 'node:http';
import type { AddressInfo } from 'node:net';
import { relative, resolve } from 'node:path';
import express from 'express';
import { describe, expect, it } from 'vitest';
import { HARBOUR } from './sample/corporates';
import { navigationOf } from './sample/navigation';
import { Service } from './service';
import { accounts, appFolder, ask, server, signIn } from './test-server';

describe('sign-in', () => {
  // Each row gives the account's name and the number of roles and outlets it should see; a null
  // PIN means that none is set.
  it.each([
    ['manager', { roles: 1, pin: null, companies: 5 }],
    ['outlet', { roles: 1, pin: '1234', companies: 1 }],
    ['staff', { roles: 0, pin: null, companies: 1 }],
  ])('lets %s@harbour.test in with their rights', async (name, expected) => {
    const { success, token, userId } = await signIn(`${name}@harbour.test`);
    expect(success).toBe(true);
    const { body } = await ask(`GET security/user/${userId}`, { token });
    expect({
      roles: body.userRoles.length,
      pin: body.pin,
      companies: body.allowedCompanies.length,
    }).toEqual(expected);
  });

  it('refuses a wrong password and a closed account with a message', async () => {
    // The first password differs from the right one only in its capital letter. The second account
    // is refused although no wrong password is given.
    for (const refused of [
      await signIn('manager@harbour.test', 'Harbour'),
      await signIn('closed@harbour.test'),
    ]) {
      expect(refused).toMatchObject({ success: false, message: expect.any(String) });
      // A refusal must not carry a token along with its message.
      expect(refused.token).toBeUndefined();
    }
    expect(await accounts('closed@harbour.test')).toMatchObject([{ disabled: true }]);
  });

  it('offers an account in each corporate, with its own currency and words', async () => {
    // The last argument chooses among the corporates of the account; 1 is the second.
    const { token, message } = await signIn('group@harbour.test', 'harbour', 1);
    expect(message).toContain('\n');
    const { companyId, corporateId } = (await ask('GET security/userAccount/current', { token }))
      .body;
    const currency = await ask(`GET cash/companyCurrency/${companyId}`, { token });
    expect(currency.body.symbol).toBe('$');
    const words = await ask(`GET language-service/corporate/words-key-map/${corporateId}`, {
      token,
    });
    expect(words.body.VELMIC_WORDS.OUTLET).toBe('Location');
  });

  it('has its ids as numbers in the second corporate, or in all', async () => {
    // Gives the types of three ids and of the PIN. The PIN is there for contrast: it is made of
    // digits too, but its field does not match `ID_FIELD`, so it has to stay text.
    const idsOf = async (place: number) => {
      const { userId, token } = await signIn('group@harbour.test', 'harbour', place);
      const { body } = await ask(`GET security/user/${userId}`, { token });
      return [userId, body.id, body.allowedCompanies[0].corporateId, body.pin].map(
        (value) => typeof value,
      );
    };
    expect(await idsOf(0)).toEqual(['string', 'string', 'string', 'string']);
    expect(await idsOf(1)).toEqual(['number', 'number', 'number', 'string']);
    // From here on the first corporate sends numbers as well, as the same call on the next line
    // shows.
    server.sendNumericIds();
    expect(await idsOf(0)).toEqual(['number', 'number', 'number', 'string']);
    // The id was received as a number and is sent back as one; the list of requests shows it in
    // the form in which it came.
    expect(server.requests('POST security/userAccount/login').at(-1)?.body.userId).toBe(3401);
  });

  it('signs a new customer in to an outlet of their own', async () => {
    const { body } = await ask('POST RestWebServiceManager/trial/signup', {
      body: {
        firstName: 'Ana Maria',
        lastName: 'de Sousa',
        email: 'Ana@new.test',
        companyName: 'Sousa Grill',
        password: 'secret',
      },
    });
    const [{ id }] = body.allowedCompanies;
    const setting = `GET settings/${id}/TEMPERATURE_MEASUREMENT_UNIT`;
    // The token from the sign-up is enough to read a setting of the new outlet, without signing in
    // first.
    expect((await ask(setting, { token: body.loginToken })).body.value).toBe('CELSIUS');
    expect((await signIn('ana@new.test', 'secret')).success).toBe(true);
  });
});

describe('login tokens', () => {
  it('are asked for, end, and are worth nothing at another address', async () => {
    const call = 'GET security/userAccount/current';
    expect((await ask(call)).status).toBe(401);

    const { token } = await signIn('manager@harbour.test');
    expect((await ask(call, { token })).status).toBe(200);
    // The token has just worked and is not yet expired, so only the other base path can be the
    // cause of the 401.
    expect((await ask(call, { token, base: '/sandbox/rest/' })).status).toBe(401);

    server.expireTokens('manager@harbour.test');
    // An expired token gets the same status as a missing one, but with a code and a constant by
    // which the reader can tell what happened.
    expect(await ask(call, { token })).toMatchObject({
      status: 401,
      body: { message: expect.any(String), exceptionCode: 3, exceptionConstant: 'INVALIDATED' },
    });
  });

  // All these calls ask for something of another outlet or person. The answer is 403 and not 401,
  // because the token itself is valid.
  it.each([
    'GET settings/10100000001/APP_SHOW_REMEMBER_ME',
    'GET cash/companyCurrency/10200000001',
    'GET security/user/3101',
    'GET permission/allowedCompanies/3101',
    'GET MessagingWebService/messages/person?personId=3101',
    'POST security/updatePIN/3101?pin=1111',
    'POST security/subUserLoginToken/3101',
  ])('of one outlet do not open %s', async (call) => {
    const { token } = await signIn('outlet@harbour.test');
    // One body serves all the POST calls; a GET is sent without one.
    const body = call.startsWith('POST') ? { pin: '1111' } : undefined;
    expect((await ask(call, { token, body })).status).toBe(403);
  });

  it('of a shared tablet pass to the staff member and back', async () => {
    const { token } = await signIn('outlet@harbour.test');
    const staff = await ask('POST security/subUserLoginToken/3202', { token, body: {} });
    // A function and not a result, as the same question is asked again once the token has ended.
    const current = () => ask('GET security/userAccount/current', { token: staff.body.token });
    expect((await current()).body.userName).toBe('Freya Holm');

    // Asks about the PIN of another person, 3201, with the staff member's token. The outcome is in
    // `result`, for a wrong PIN too.
    const managersPin = 'GET security/verifyPIN?personId=3201&pin=';
    const verify = (pin: string) => ask(managersPin + pin, { token: staff.body.token });
    expect((await verify('1234')).body.result).toBe('SUCCESS');
    expect((await verify('1235')).body.result).toBe('ERROR');

    // Spreading the body passes its `token` on, so the call is made with the very token that it
    // ends.
    await ask(`POST security/invalidateToken/${staff.body.token}`, { ...staff.body, body: {} });
    expect((await current()).status).toBe(401);
  });
});

it('keeps files and hands them out to whoever may use their outlet', async () => {
  const { token } = await signIn('outlet@harbour.test');
  const outletId = server.world.person('3201')!.outletIds[0];
  const body = new FormData();
  // Bytes that would not survive being treated as text: 255 is not valid UTF-8, and 13 and 10 form
  // a line end that could be converted.
  body.set('file', new File([new Uint8Array([0, 255, 13, 10])], 'log.bin'));
  // No content type is given: `fetch` sets it for a form, together with the boundary between its
  // parts.
  const upload = (outlet: string) =>
    fetch(`${server.url}/rest/documents/upload/${outlet}/2/77/202`, {
      method: 'POST',
      headers: { 'velmic-login-token': token },
      body,
    });
  expect((await upload(outletId)).status).toBe(200);
  expect((await upload('10200000001')).status).toBe(403);

  // The path and the query repeat the numbers from the upload, by which the file is found again.
  const list = await ask('GET documents/list/2/77?subTypeId=202', { token });
  const [{ id, documentName }] = list.body;
  expect(documentName).toBe('log.bin');
  const file = await fetch(`${server.url}/rest/documents/id/${id}/download`, {
    headers: { 'velmic-login-token': token },
  });
  // Compares byte by byte, so a changed length or a converted line end would show.
  expect([...new Uint8Array(await file.arrayBuffer())]).toEqual([0, 255, 13, 10]);
});

describe('control', () => {
  const ping = 'GET server/ping';

  it('fails, garbles, empties and drops as many answers as told', async () => {
    // The last argument is the number of answers affected. Each fault is used up by the one `ask`
    // after it, so the next begins clean and the last ping gets the usual answer.
    server.fail('server/*', 503, 'Down', 1);
    expect(await ask(ping)).toMatchObject({ status: 503, body: { message: 'Down' } });
    server.answer('server/ping', 'Try later', 1);
    expect((await ask(ping)).text).toBe('Try later');
    // The pattern may name the method too, or be a path, a path with a star or a star alone, as
    // the lines around this show.
    server.answer(ping, '', 1);
    expect(await ask(ping)).toMatchObject({ status: 200, text: '' });
    server.drop('*', 1);
    // A dropped answer has no status at all: the call itself fails.
    await expect(ask(ping)).rejects.toThrow();
    expect((await ask(ping)).body).toEqual({ success: true });
  });

  it('leaves out a field, in the first record of a list', async () => {
    const { token } = await signIn('manager@harbour.test');
    const staff = async () =>
      (await ask(`GET hrm/employees/${HARBOUR.quayside}/currentStaff`, { token })).body;
    // Read before anything is left out, to have the complete records to compare with.
    const [first, second] = await staff();
    server.leaveOut('hrm/*', 'lastName');
    // The field is set to null and not removed, and only in the first record; the second stays as
    // it was.
    expect((await staff()).slice(0, 2)).toEqual([{ ...first, lastName: null }, second]);
    server.leaveOut('hrm/*', '*');
    // A star leaves out the other fields, but the id stays, so the record can still be told apart.
    expect((await staff())[0]).toMatchObject({ id: first.id, firstName: null, email: null });
  });

  it('delays until it is mended, over HTTP too', async () => {
    const post = (path: string) => fetch(`${server.url}/control/${path}`, { method: 'POST' });
    await post('delay?call=server/ping&milliseconds=300');
    const start = performance.now();
    await ask(ping);
    // Ten milliseconds less than the delay, as timers and clocks do not agree exactly.
    expect(performance.now() - start).toBeGreaterThan(290);
    // The test would end before this answer came.
    await post('delay?call=server/ping&milliseconds=60000');
    // Mending has to end the delay that was set just before, or the next answer would take a
    // minute.
    await post('mend');
    expect((await ask(ping)).body).toEqual({ success: true });
  });

  it('asks for an update', async () => {
    server.requireUpdate('Please update.');
    // No token is passed: the version can be asked for before anybody has signed in.
    const { body } = await ask('GET version/checkAppVersion/IOS/3.9.0');
    expect(body).toEqual({ needUpdate: true, message: 'Please update.' });
  });

  it('lists the requests without a secret', async () => {
    const { token } = await signIn('manager@harbour.test');
    // The PIN stands in the query and in the body, and has to be hidden in both.
    await ask('POST security/updatePIN/3101?pin=4821', {
      token,
      body: { personId: '3101', pin: '4821' },
    });
    // Here the token is part of the path as well as in the header.
    await ask(`POST security/invalidateToken/${token}`, { token, body: {} });

    // The header shows the name of the token's owner in place of the token, so a reader still sees
    // who asked.
    expect(server.requests('POST security/updatePIN/*')).toMatchObject([
      { headers: { 'velmic-login-token': 'Nora Keane' }, body: { personId: '3101' } },
    ]);
    const all = JSON.stringify(server.requests());
    // The password is looked for with its quotes, as a whole JSON value: the bare word also occurs
    // in the e-mail addresses, which may be listed.
    for (const secret of [token, '4821', '"harbour"']) expect(all).not.toContain(secret);
  });

  it('starts afresh', async () => {
    server.world.person('3101')!.employee.pin = '4821';
    // Without a count the fault has no end of its own, so the ping below can succeed only if the
    // fresh start removed it.
    server.fail('*');
    server.startAfresh();
    expect(server.world.person('3101')!.employee.pin).toBeNull();
    expect((await ask(ping)).status).toBe(200);
  });
});

it('takes a route with a fixed name before one with a parameter, in any order', async () => {
  const service = new Service('/rest/', '');
  // The route with the parameter is opened first on purpose. Express takes the first route that
  // matches, so in this order "person" would be read as an id; `router()` has to put the fixed
  // name before it.
  service.open('get', 'employees/:id', (call) => ({ id: call.param('id') }));
  service.open('get', 'employees/person', () => ({ fixed: true }));
  // Port 0 lets the system pick a free one, which is then read from the address.
  const http = express().use(service.router()).listen(0);
  const { port } = http.address() as AddressInfo;
  const get = async (path: string) => (await fetch(`http://localhost:${port}/${path}`)).json();
  expect(await get('employees/person')).toEqual({ fixed: true });
  expect(await get('employees/7')).toEqual({ id: '7' });
  // `fetch` keeps its connections open for reuse, and closing the server would wait for them.
  http.closeAllConnections();
  http.close();
});

it('hands out no file from outside its folder', async () => {
  const { port } = new URL(server.url);
  /** As sent by hand: `fetch` would tidy the path up. */
  const statusOf = (path: string) =>
    new Promise<number>((answered, failed) => {
      const headers = { 'Accept-Encoding': 'gzip' };
      // `resume()` lets the unread body flow away, so that the connection is released; it returns
      // the answer itself, from which the status is read.
      const its = get({ port, path, headers }, (answer) => answered(answer.resume().statusCode!));
      its.on('error', failed);
    });
  // Leads from the app's folder up to a file that lies outside it, so the path begins with "..".
  const outside = relative(appFolder, resolve('eslint.config.js'));
  // Tries the path as it is, then with its slashes encoded, then a broken escape and a zero byte,
  // which cannot name a file.
  for (const path of [outside, outside.replaceAll('/', '%2f'), '%', '%00.js']) {
    const status = await statusOf(`/${path}`);
    // Any status from 400 to 499 will do: 404 / 100 rounds down to 4, while a 500 from an
    // unhandled error gives 5 and fails.
    expect(Math.floor(status / 100), path).toBe(4);
  }
});

it('serves the app compressed, to be kept only under hashed names', async () => {
  const file = (name: string) => fetch(`${server.url}/${name}`).then(({ headers }) => headers);
  const script = await file('main-7XQ2KD4A.js');
  // The hash in the name changes with the content, so a browser may keep the file without asking
  // again.
  expect(script.get('Cache-Control')).toContain('immutable');
  expect(script.get('Content-Encoding')).not.toBeNull();
  // These names stay the same from one build to the next. With "no-cache" a browser may store them
  // but has to ask before it uses them, and so learns of new scripts.
  for (const name of ['', 'index.html', 'deployment.json']) {
    expect((await file(name)).get('Cache-Control')).toBe('no-cache');
  }
});

it('names icons that there are', () => {
  const { actionGroups, quickLinks } = navigationOf(server.world.person('3101')!);
  const actions = actionGroups.flatMap((group) => group.actions);
  // A group names its icon without the ending, whereas actions, their children and quick links
  // give the whole file name.
  const files = [
    ...actionGroups.map((group) => `${group.iconClass}.svg`),
    ...[...actions, ...actions.flatMap(({ children = [] }) => children), ...quickLinks].map(
      ({ appIcon }) => appIcon,
    ),
  ];
  // Compares the list of absent files with an empty one, so that a failure names them. The path is
  // relative, so the tests have to run from the project's folder.
  expect(files.filter((file) => !existsSync(`node_modules/ionicons/dist/svg/${file}`))).toEqual([]);
});
