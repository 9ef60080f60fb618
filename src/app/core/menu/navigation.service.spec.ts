/*
 * Drives the navigation service against a fake server and fake storage, and checks whose menu and
 * tiles are shown, stored or withheld. A test calls start, which signs in person 7 with the token
 * "seven"; work then switches person and token, and load asks for the navigation and waits for the
 * outcome. The token matters as much as the person, since the service ties a load to it and takes
 * the navigation to belong to the device user while that user's token is in force. Answers are
 * named after their owner, so a wrong tile shows at once.
 */
import { TestBed } from '@angular/core/testing';
import { DefaultHeaders } from '../../../common/http/default-headers';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, later, settled, status } from '../../../testing/fake-server';
import { type ActionRows, NavigationService, type PersonNavigation } from './navigation.service';

const NAVIGATION = 'GET permission/personNavigation';

/**
 * An empty cell becomes undefined, so the padding of a row can be checked too; null means that no
 * rows were laid out.
 */
const names = (rows: ActionRows | null) => rows?.map((row) => row.map((action) => action?.name));
const tile = (name: string): PersonNavigation => ({ quickLinks: [{ name }] });

describe('NavigationService', () => {
  let server: FakeServer;
  let storage: LocalStorageService;
  let navigation: NavigationService;

  function start(settings: Record<string, string> = {}, secrets: Record<string, string> = {}) {
    // The words of corporate 5, fetched before the navigation itself: "Stock" in an action's name
    // becomes "Inventory", "Tasks" becomes "Checklists".
    server = new FakeServer().on('GET language-service/corporate/words-key-map/5', {
      VELMIC_WORDS: { STOCK: 'Inventory', TASKS: 'Checklists' },
    });
    const platform = fakePlatform({
      settings: { currentCorporateId: '5', currentPersonId: '7', ...settings },
      secrets,
    });
    TestBed.configureTestingModule({ providers: [server.provider, platform] });
    storage = TestBed.inject(LocalStorageService);
    navigation = TestBed.inject(NavigationService);
    work('7', 'seven');
  }

  // Changes both marks of who is at work. A new token alone is enough to void an answer that is
  // still on its way.
  function work(personId: string, token: string) {
    storage.set('currentPersonId', personId);
    TestBed.inject(DefaultHeaders).set('velmic-login-token', token);
  }

  // loadNavigation returns nothing to wait for, hence the wait for pending work.
  async function load(force = false) {
    navigation.loadNavigation(force);
    await settled();
  }

  it('lays out the answer in the words of the corporate, and stores it as it came', async () => {
    start();
    const children = [{ name: 'Stock child' }, { name: 'Other child' }];
    server.on(NAVIGATION, {
      actionGroups: [
        {
          code: 'STOCK',
          iconClass: 'box',
          actions: [{ name: 'Stock counts', children }, { name: 'stock' }],
        },
        { code: 'HRM' },
      ],
      quickLinks: [
        ...['a', 'b', 'c', 'd', 'e', 'f'].map((name) => ({ name })),
        { name: 'Stock', appLink: 'ods' },
      ],
    });
    await load();

    // Two actions and two children make four cells, so a second row is opened and padded. Only the
    // names of the actions themselves are translated; children keep theirs.
    expect(names(navigation.stockNav())).toEqual([
      ['Inventory counts', 'Inventory', 'Stock child'],
      ['Other child', undefined, undefined],
    ]);
    // A group without actions gives one empty row, while a group that the answer lacks leaves its
    // rows null.
    expect(navigation.hrmNav()).toEqual([[]]);
    expect(navigation.haccpNav()).toBeNull();
    expect(names(navigation.quickLinks())).toEqual([
      ['a', 'b', 'c'],
      ['d', 'e', 'f'],
      ['Stock', undefined, undefined],
    ]);
    // The link is renamed only in the rows on screen; the stored navigation below keeps "ods", and
    // is renamed again whenever it is laid out.
    expect(navigation.quickLinks()?.[2][0]?.appLink).toBe('tab.ods');

    const stored = storage.getObject<PersonNavigation>('navigation');
    // The service adds the person itself, since a stored copy is used only for the person it
    // names.
    expect(stored.personId).toBe('7');
    expect(stored.quickLinks?.[6].appLink).toBe('ods');
    expect(stored.actionGroups?.[0]).toMatchObject({
      iconClass: 'box',
      actions: [{ name: 'Inventory counts' }, {}],
    });
  });

  it.each([
    ['true', true],
    ['3', true],
    ['false', false],
    [false, false],
    ['', false],
    [undefined, false],
  ])('with USE_CHECKLISTS_V3 %o the old checklists are gone: %s', async (value, gone) => {
    // Without a current company the setting is not even asked for, and the old checklists would
    // stay.
    start({ currentCompanyId: '31' });
    server.on('GET settings/31/USE_CHECKLISTS_V3', { value });
    // Old checklists are recognised by an id, as number or text, or by their translated name:
    // "Tasks" counts because it has become "Checklists" by then. Quick links are not translated,
    // so theirs already bears that name.
    server.on(NAVIGATION, {
      actionGroups: [
        { code: 'OPERATIONS', actions: [{ id: 516, name: 'x' }, { name: 'Tasks' }, { id: 1 }] },
        { code: 'HACCP', actions: [{ id: '513', name: 'kept' }] },
      ],
      quickLinks: [{ id: '70005' }, { name: 'Checklists' }, { name: 'kept' }],
    });
    await load();
    expect(navigation.navigation()?.actionGroups?.[0].actions).toHaveLength(gone ? 1 : 3);
    expect(names(navigation.haccpNav())).toEqual([['kept']]);
    expect(navigation.quickLinks()?.[0]).toHaveLength(gone ? 1 : 3);
  });

  it('asks the server once for a person, until forced or cleared', async () => {
    start();
    server.on(NAVIGATION, tile('seven'));
    const requests = () => server.calls.filter((call) => call === NAVIGATION).length;
    navigation.loadNavigation();
    // Same person and same token as the load just begun, so this call joins it and sends no
    // request of its own.
    await expect(navigation.navigationPromise('7')).resolves.toBe(true);
    await load();
    expect(requests()).toBe(1);
    await load(true);
    expect(requests()).toBe(2);
    navigation.clearNav();
    await load();
    expect(requests()).toBe(3);
    // Unlike loadNavigation, this asks again even though the navigation is already held.
    await navigation.navigationPromise('7');
    expect(requests()).toBe(4);
  });

  it('loads nothing without a token or a corporate', async () => {
    start();
    // Without a token even a forced load returns at once.
    TestBed.inject(DefaultHeaders).set('velmic-login-token', null);
    await load(true);
    work('7', 'seven');
    // Now the token is there but the corporate is not, which ends the load before the words are
    // fetched; hence no call at all below.
    storage.remove('currentCorporateId');
    await load();
    await expect(navigation.navigationPromise('7')).rejects.toBe(false);
    expect(server.calls).toEqual([]);
  });

  it.each<[string, () => unknown]>([
    ['fails', () => status(500)],
    ['answers nothing', () => null],
  ])('keeps to what is stored of the person when the server %s', async (_, answer) => {
    start({ navigation: JSON.stringify({ ...tile('stored'), personId: '7' }) });
    server.on(NAVIGATION, answer);
    // A failed promise leaves the screen as it was, while loadNavigation below falls back to the
    // stored copy.
    await expect(navigation.navigationPromise('7')).rejects.toBe(false);
    expect(navigation.navigation()).toBeNull();
    await load();
    expect(names(navigation.quickLinks())).toEqual([['stored']]);

    // Showing a stored copy does not count as loaded, so the next call asks the server again
    // without being forced.
    server.on(NAVIGATION, tile('fresh'));
    await load();
    expect(names(navigation.quickLinks())).toEqual([['fresh']]);
  });

  it('keeps the tiles of a shared tablet beside those of whoever used it last', async () => {
    // The login token equals the one in userInfo, which makes user 1 the owner of the navigation
    // although person 7 is set as current.
    const userInfo = JSON.stringify({ userId: 1, accessToken: 'manager' });
    start({}, { accessToken: 'manager', userInfo });
    // The second round overwrites the general copy with that of person 7; the manager's tiles
    // survive only under the key kept for the device user.
    for (const user of ['manager', 'seven']) {
      work('7', user);
      server.on(NAVIGATION, tile(user));
      await load(true);
    }
    work('7', 'manager');
    server.on(NAVIGATION, () => status(503));
    await load(true);
    expect(names(navigation.quickLinks())).toEqual([['manager']]);
  });

  it('shows what is stored when the answer takes long, and then the answer', async () => {
    start({ navigation: JSON.stringify({ ...tile('stored'), personId: '7' }) });
    const late = later<unknown>();
    server.on(NAVIGATION, late.promise);
    vi.useFakeTimers();
    navigation.loadNavigation();
    // By now the service has stopped waiting and turned to the stored copy, but the load itself
    // goes on.
    await vi.advanceTimersByTimeAsync(5000);
    vi.useRealTimers();
    expect(names(navigation.quickLinks())).toEqual([['stored']]);
    // The late answer is still current, as neither token nor person has changed, and so replaces
    // the copy.
    late.resolve(tile('fresh'));
    await settled();
    expect(names(navigation.quickLinks())).toEqual([['fresh']]);
  });

  describe('never shows the tiles of one person to another', () => {
    it('after a failed load', async () => {
      start();
      server.on(NAVIGATION, {
        ...tile('seven'),
        actionGroups: [{ code: 'STOCK', actions: [{ name: 'seven' }] }],
      });
      await load();
      work('8', 'eight');
      server.on(NAVIGATION, () => status(500));
      await load();
      // An empty object says that the load is over and there is nothing to show; null would mean
      // that no outcome is known yet.
      expect(navigation.navigation()).toEqual({});
      // The stock rows need checking as well, since laying out a navigation leaves the rows of a
      // group it lacks untouched.
      expect([navigation.quickLinks(), navigation.stockNav()]).toEqual([null, null]);
    });

    it.each<[string, () => unknown]>([
      ['the next person works', () => work('8', 'eight')],
      ['a sign-out', () => navigation.cancelRequests()],
    ])('from an answer that arrives after %s', async (_, overtake) => {
      start();
      const late = later<unknown>();
      server.on(NAVIGATION, late.promise);
      // The expectation is attached before the load is overtaken, so the rejection has a handler
      // when it comes.
      const overtaken = expect(navigation.navigationPromise('7')).rejects.toBe(false);
      // Lets the load get as far as waiting for the navigation, so that it is overtaken in the
      // middle of the request.
      await settled();
      overtake();
      late.resolve(tile('seven'));
      await overtaken;
      expect(navigation.navigation()).toBeNull();
      expect(storage.get('navigation')).toBeNull();

      // The voided load must not stand in the way of the next one, whichever person that is for.
      server.on(NAVIGATION, tile('new'));
      await load();
      expect(names(navigation.quickLinks())).toEqual([['new']]);
    });

    it('from what the device user loaded after the person had left', async () => {
      const userInfo = JSON.stringify({ userId: 1, accessToken: 'manager' });
      start({}, { accessToken: 'manager', userInfo });
      work('7', 'manager');
      server.on(NAVIGATION, tile('manager'));
      await load();
      // The holder is user 1 and not the current person 7. Comparing with the current person would
      // send a second request here.
      await load();
      expect(names(navigation.quickLinks())).toEqual([['manager']]);
      expect(server.calls.filter((call) => call === NAVIGATION)).toHaveLength(1);

      work('7', 'seven');
      server.on(NAVIGATION, () => status(500));
      await load(true);
      // Both stored copies belong to user 1, so person 7 gets nothing from them.
      expect(navigation.navigation()).toEqual({});
      expect(navigation.quickLinks()).toBeNull();
    });
  });

  it.each([
    ['online', 'tab.food', 'tab.orders'],
    ['offline', 'tab.orders', 'tab.food'],
  ])('tells %s what the person reaches: %s, not %s', async (network, offered, other) => {
    const reaching = (appLink: string) => ({
      actionGroups: [{ code: 'HACCP', actions: [{ appLink }] }],
    });
    // The stored link carries parameters and the server's has blanks around it; both must match by
    // the bare name of the screen.
    start({ navigation: JSON.stringify({ ...reaching("tab.orders({id: '1'})"), personId: '7' }) });
    server.on(NAVIGATION, () => (network === 'online' ? reaching(' tab.food ') : status(503)));
    // Online the fresh answer alone decides, so the stored orders screen is no longer offered.
    expect([await navigation.offers(offered), await navigation.offers(other)]).toEqual([
      true,
      false,
    ]);
    // The copy is another person's.
    work('8', 'eight');
    // In the online case the stored copy is by now the fresh one of person 7, so person 8 must be
    // refused in both cases.
    server.on(NAVIGATION, () => status(503));
    expect(await navigation.offers(offered)).toBe(false);
  });
});
