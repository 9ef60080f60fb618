import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../common/api.service';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { fakePlatform } from '../../../testing/fake-platform';
import { brokenJson, FakeServer, later, settled, status } from '../../../testing/fake-server';
import { fakeTimeLimits, timeUntilEnd } from '../../../testing/time-limits';
import { Clock } from '../clock';
import { Dialogs } from '../dialogs/dialogs';
import { ServerService } from './server.service';

describe('ServerService', () => {
  const alerts: string[] = [];
  const server = new FakeServer();
  let now = 0;
  let pingTime = 0;

  /** The server answers after `pingTime`. */
  function answering(answer: unknown) {
    server.on('GET server/ping', () => {
      now += pingTime;
      return answer;
    });
  }

  function service(...platform: Parameters<typeof fakePlatform>): ServerService {
    alerts.length = 0;
    TestBed.configureTestingModule({
      providers: [
        server.provider,
        fakePlatform(...platform),
        { provide: Clock, useValue: { now: () => now } },
        {
          provide: Dialogs,
          useValue: { alert: async (a: { title: string }) => alerts.push(a.title) },
        },
      ],
    });
    return TestBed.inject(ServerService);
  }

  it.each([
    [0, 100, 'EXCELLENT'],
    [270, 91, 'EXCELLENT'],
    [271, 90, 'GOOD'],
    [871, 70, 'OK'],
    [1260, 57, 'OK'],
    [1471, 50, 'POOR'],
    [2070, 31, 'POOR'],
    [2071, 30, 'BAD'],
    [2400, 20, 'BAD'],
    [2401, 19, 'BAD'],
    [2999, 0, 'BAD'],
    [3000, 0, 'BAD'],
  ])('grades an answer after %i ms with %i, "%s"', async (ms, connectionScore, grade) => {
    pingTime = ms;
    answering({ success: true });
    expect(await service().checkConnection()).toEqual({
      connected: true,
      ping: ms,
      status: grade,
      connectionScore,
    });
  });

  it.each([
    ['an error status', status(500), false],
    ['no answer', () => Promise.reject(new TypeError()), false],
    ['a body that is no JSON', brokenJson('pong'), true],
  ])(
    'takes %s for what it is, and says only a missing connection',
    async (_, answer, connected) => {
      pingTime = 2900;
      answering(answer);
      const called: string[] = [];
      service().checkConnectionAndContinue(
        (result) => called.push(`connected ${result.status}`),
        (result) => called.push(`disconnected ${result.status} ${result.ping}`),
      );
      await settled();
      expect(called).toEqual([connected ? 'connected BAD' : 'disconnected NOT_CONNECTED null']);
      expect(alerts).toEqual(connected ? [] : ['Cannot Connect To Server']);
    },
  );

  it('waits three seconds for a ping, not for as long as other requests', async () => {
    fakeTimeLimits();
    try {
      server.on('GET server/ping', later().promise);
      const connection = service().checkConnection();
      expect(await timeUntilEnd(connection)).toBe(3000);
      expect(await connection).toMatchObject({ connected: false });
    } finally {
      vi.useRealTimers();
      vi.restoreAllMocks();
    }
  });

  it('selects an environment by name, else production, and stores the name as given', () => {
    const addresses = service({ facts: { hasDevice: true } });
    addresses.setEnvironment('beta');
    addresses.setServerUrl('http://demo.test/rest/');
    expect(addresses.getServerURL()).toBe('http://demo.test/rest/');
    expect(addresses.getOriginServerURL()).toBe('http://beta.test/rest/');
    expect(addresses.getOriginalDevServerURL()).toBe('http://beta-dev.test/rest/');

    addresses.setEnvironment('toString');
    expect(addresses.getServerURL()).toBe('http://server.test/rest/');
    expect(TestBed.inject(ApiService).getBaseUrl()).toBe('http://server.test/rest/');
    expect(TestBed.inject(LocalStorageService).get('selectedEnv')).toBe('toString');
  });

  it.each([
    { device: true, stored: undefined, mode: false, toggled: true },
    { device: true, stored: 'true', mode: true, toggled: false },
    { device: false, stored: 'false', mode: true, toggled: true },
  ])('developer mode: %o', ({ device, stored, mode, toggled }) => {
    const settings: Record<string, string> = stored ? { developerMode: stored } : {};
    const addresses = service({ settings, facts: { hasDevice: device } });
    addresses.setEnvironment('beta');
    expect(addresses.isDeveloperMode()).toBe(mode);
    addresses.toggleDeveloperMode();
    expect(addresses.isDeveloperMode()).toBe(toggled);
    expect(addresses.getServerURL()).toBe(`http://beta${toggled ? '-dev' : ''}.test/rest/`);
    expect(TestBed.inject(LocalStorageService).get('developerMode')).toBe(String(!mode));
  });
});
