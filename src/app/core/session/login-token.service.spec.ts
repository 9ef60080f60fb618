/*
 * Checks which token, person and outlet the app works with by sending requests to a fake server
 * and reading their headers. The shared-tablet tests begin with account 1 signed in under the
 * token manager; setSubUser swaps in a token fetched for a person, and resetSubUser swaps it back.
 * Headers, storage, outlet and navigation change together in these steps, so the tests look at
 * them side by side.
 */
import { TestBed } from '@angular/core/testing';
import { ServerHttp } from '../../../common/http/server-http';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { DeviceFacts } from '../../../platform/ports';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, later, settled, status } from '../../../testing/fake-server';
import { NavigationService } from '../menu/navigation.service';
import { LoginTokenService } from './login-token.service';

const TOKEN = 'velmic-login-token';

describe('LoginTokenService', () => {
  let server: FakeServer;
  let tokens: LoginTokenService;

  function start(platform: Parameters<typeof fakePlatform>[0]) {
    // Changing the token header also reloads the navigation, so this route needs an answer in the
    // tests that set a token.
    server = new FakeServer().on('GET permission/personNavigation', {});
    TestBed.configureTestingModule({ providers: [server.provider, fakePlatform(platform)] });
    tokens = TestBed.inject(LoginTokenService);
  }

  /** The token of the next request. */
  async function tokenInForce(): Promise<string | undefined> {
    // The outcome of this request does not matter: a rejection is swallowed, and the headers it
    // was sent with are what counts.
    await TestBed.inject(ServerHttp)
      .get(`${FakeServer.baseUrl}any`)
      .catch(() => undefined);
    return server.requests.at(-1)?.headers[TOKEN];
  }

  it('names version, device and user in the requests as soon as they are known', async () => {
    start({});
    const headers = async () => {
      await tokenInForce();
      return server.requests.at(-1)?.headers;
    };
    tokens.setAppVersion('3.9.0');
    tokens.updateDeviceUUID();
    // Nobody is signed in yet, so the token is null and the expected headers lack it.
    tokens.setBaseLoginTokenInHttpRequests();
    expect(await headers()).toEqual({
      Accept: 'application/json',
      'velmic-app-version': 'RAVoz-3.9.0',
      'velmic-app-device-uuid': 'browser',
    });

    Object.assign(TestBed.inject(DeviceFacts), { uuid: 'device-1' });
    tokens.updateDeviceUUID();
    // Null leaves the header alone, so 3.9.0 is still sent below.
    tokens.setAppVersion(null);
    tokens.setBaseLoginToken('manager');
    expect(await headers()).toEqual({
      Accept: 'application/json',
      'velmic-app-version': 'RAVoz-3.9.0',
      'velmic-app-device-uuid': 'device-1',
      [TOKEN]: 'manager',
    });
    expect(TestBed.inject(LocalStorageService).get('accessToken')).toBe('manager');
  });

  describe('on a shared tablet', () => {
    beforeEach(() => {
      // Person 7 is left over as the current one while the account belongs to user 1; setting the
      // base token puts 1 back.
      start({
        settings: { currentCorporateId: '5', currentPersonId: '7' },
        secrets: { accessToken: 'manager', userInfo: '{"userId":"1","accessToken":"manager"}' },
      });
      tokens.setBaseLoginTokenInHttpRequests();
      server.on('POST security/subUserLoginToken/7', { token: 'seven' });
    });

    const storage = () => TestBed.inject(LocalStorageService);

    it("works under the person's token until the lock screen ends it", async () => {
      expect(storage().get('currentPersonId')).toBe('1');
      await expect(tokens.setSubUser('7')).resolves.toBe(true);
      // setSubUser swaps the token but not the current person, so the test sets that itself.
      storage().set('currentPersonId', '7');
      expect(await tokenInForce()).toBe('seven');
      await settled();

      // Empties the log so that what follows holds just the requests caused by the resets.
      server.requests.length = 0;
      tokens.resetSubUser();
      expect([await tokenInForce(), storage().get('currentPersonId')]).toEqual(['manager', '1']);
      // The first reset cleared the person's token, so this one finds nothing to invalidate and a
      // single POST is expected.
      tokens.resetSubUser();
      await settled();
      const sent = server.requests.map(({ method, path, headers }) => [
        method,
        path,
        headers[TOKEN],
      ]);
      // The last field is the token the request was sent under: it is still seven because the
      // header changes after the post.
      expect(sent.filter(([method]) => method === 'POST')).toEqual([
        ['POST', 'security/invalidateToken/seven', 'seven'],
      ]);
      expect(sent).toContainEqual(['GET', 'permission/personNavigation', 'manager']);
    });

    it('works for its own outlet again after somebody who chose another one', async () => {
      const outlet = () => storage().get('currentCompanyId');
      const choose = (id: string) => storage().set('currentCompanyId', id);
      choose('7');
      await tokens.setSubUser('7');
      choose('8');
      // Outlet 7 was kept at the first PIN. A second PIN without a reset in between must not
      // overwrite it with 8, so the reset goes back to 7.
      await tokens.setSubUser('7');
      tokens.resetSubUser();
      expect(outlet()).toBe('7');
      // What the account itself chooses, stays.
      choose('9');
      tokens.resetSubUser();
      expect(outlet()).toBe('9');
      server.on('POST security/subUserLoginToken/1', { token: 'own' });
      // Person 1 is the device user, so no outlet is kept and the later choice of 8 survives the
      // reset.
      await tokens.setSubUser('1');
      choose('8');
      tokens.resetSubUser();
      expect(outlet()).toBe('8');

      // Keeps 8 in storage, where setting the base token finds it and puts it back in place of 9,
      // without a reset.
      await tokens.setSubUser('7');
      choose('9');
      // The app begins anew.
      tokens.setBaseLoginTokenInHttpRequests();
      expect(outlet()).toBe('8');
    });

    it.each([
      ['refused', () => status(403)],
      ['answered without a token', () => ({})],
    ])(
      'keeps the token in force, without a navigation, when a request is %s',
      async (_, answer) => {
        // Lets the first navigation load finish; otherwise the null checked at the end would prove
        // nothing.
        await settled();
        server.on('POST security/subUserLoginToken/7', answer);
        const navigation = TestBed.inject(NavigationService);
        expect(navigation.navigation()).not.toBeNull();
        // A refusal and an answer without a token both become null in requestToken, hence the same
        // rejection with false.
        await expect(tokens.setSubUser('7')).rejects.toBe(false);
        expect(await tokenInForce()).toBe('manager');
        expect(navigation.navigation()).toBeNull();
      },
    );

    it('leaves nothing for another server when the session is forgotten', async () => {
      await tokens.setSubUser('7');
      await settled();
      storage().set('mobile-device-obj', { id: '7' });
      storage().set('backgroundNotification', { velmicMessageId: '9' });
      tokens.forgetSession();
      expect(TestBed.inject(NavigationService).navigation()).toBeNull();
      const keys = ['accessToken', 'userInfo', 'mobile-device-obj', 'backgroundNotification'];
      expect(keys.filter((key) => storage().get(key) !== null)).toEqual([]);
      server.requests.length = 0;
      // Not even the end of the token that a person worked under.
      tokens.resetSubUser();
      // The probe is the sole call: forgetSession has cleared the person's token, so nothing is
      // invalidated, and no navigation is requested.
      expect([await tokenInForce(), server.calls]).toEqual([undefined, ['GET any']]);
    });

    // Each of these voids the pending request for person 6, by starting a newer one or by
    // cancelling it.
    it.each<[string, () => unknown, string]>([
      ['the next person', () => tokens.setSubUser('7'), 'seven'],
      ['the lock screen', () => tokens.resetSubUser(), 'manager'],
      ['a sign-out', () => tokens.cancelRequests(), 'manager'],
    ])('drops a token that arrives after %s', async (_, overtake, expected) => {
      const late = later<unknown>();
      server.on('POST security/subUserLoginToken/6', late.promise);
      // Not awaited yet, since the request stays open until late resolves. Attaching the
      // expectation now also means the rejection is handled when it comes.
      const overtaken = expect(tokens.setSubUser('6')).rejects.toBe(false);
      await overtake();
      // The token six arrives after the run was voided, so it must reach neither the header nor
      // the field.
      late.resolve({ token: 'six' });
      await overtaken;
      expect(await tokenInForce()).toBe(expected);
    });
  });
});
