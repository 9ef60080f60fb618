import { TestBed } from '@angular/core/testing';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, status } from '../../../testing/fake-server';
import { CompanySettings } from './company-settings.service';
import { UserPermission } from './user-permission.service';

describe('settings and permissions of the server', () => {
  const server = new FakeServer();

  beforeEach(() => {
    server.requests.length = 0;
    TestBed.configureTestingModule({ providers: [server.provider, fakePlatform()] });
  });

  it('asks for a view only when one is named, and answers cached reads from memory', async () => {
    server.on('GET settings/31/DAY_CUT_OFF_TIME', { value: '04:00' });
    const settings = TestBed.inject(CompanySettings);
    const read = (view?: 'DETAILED' | null, cache?: boolean) =>
      settings.getSettingPromise('31', 'DAY_CUT_OFF_TIME', view, cache);

    expect(await read(null, true)).toEqual({ value: '04:00' });
    expect(await read(null, true)).toEqual({ value: '04:00' });
    expect(server.requests.map(({ query }) => query)).toEqual([{}]);
    await read();
    await read('DETAILED', true);
    expect(server.requests.map(({ query }) => query)).toEqual([{}, {}, { view: 'DETAILED' }]);
  });

  it('fills a setting that was handed out, also with the reason of a failure', async () => {
    server.on('GET settings/group/31/OSD_SETTINGS', { settings: { A: { value: '1' } } });
    server.on('GET settings/31/EMPTY', null);
    const settings = TestBed.inject(CompanySettings);
    const group = settings.getSettingGroup('31', 'OSD_SETTINGS');
    const empty = settings.getSetting('31', 'EMPTY');
    const missing = settings.getSetting('31', 'MISSING');
    expect(group.value()).toEqual({});
    await Promise.allSettled([group.$promise, empty.$promise, missing.$promise]);
    expect(group.value()).toEqual({ settings: { A: { value: '1' } } });
    expect(empty.value()).toEqual({});
    expect(missing.value()).toEqual({ error: 'HTTP 404' });
    await expect(settings.getSettingPromise('31', 'MISSING')).rejects.toBe(false);
  });

  it.each([
    ['says so', { success: true, message: 'Allowed' }, true],
    ['refuses', { success: false }, false],
    ['says nothing', null, false],
    ['fails', () => status(500), false],
  ])('when the server %s, an action is allowed accordingly', async (_, answer, allowed) => {
    server.on('GET security/isAllowed', answer);
    const permission = TestBed.inject(UserPermission).isAllowed('Product Management');
    expect(permission.value()).toEqual({ allowed: false });
    await permission.$promise.catch(() => undefined);
    expect(permission.value()).toEqual({ allowed });
    expect(server.requests[0].query).toEqual({ action: 'Product Management' });
  });

  it('asks for no permission without an action', async () => {
    const asked = TestBed.inject(UserPermission).isAllowedPromise('');
    await expect(asked).rejects.toBe('Action name is not defined!');
    expect(server.calls).toEqual([]);
  });
});
