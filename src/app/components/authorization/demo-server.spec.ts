import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../common/api.service';
import { fakePlatform } from '../../../testing/fake-platform';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { ServerService } from '../../core/server/server.service';
import { LoginTokenService } from '../../core/session/login-token.service';
import { DemoServer } from './demo-server';

const USUAL = 'http://server.test/rest/';

describe('the demo server', () => {
  let inForce: { normal: string; developer: string };
  let demoAddress: string;
  const forgetSession = vi.fn();
  const library = () => TestBed.inject(ApiService).getBaseUrl();

  function openScreen(): DemoServer {
    TestBed.resetTestingModule().configureTestingModule({
      providers: [
        DemoServer,
        ...fakePlatform(),
        { provide: LoginTokenService, useValue: { forgetSession } },
        {
          provide: ServerService,
          useValue: {
            isDeveloperMode: () => false,
            getServerURL: () => inForce.normal,
            setServerUrl: (url: string) => (inForce.normal = url),
            setDevServerUrl: (url: string) => (inForce.developer = url),
            getOriginServerURL: () => USUAL,
            getOriginalDevServerURL: () => USUAL,
            getSandBoxServerURL: () => 'http://sandbox.test/rest/',
            getDemoServerUrl: () => demoAddress,
            setDemoServerUrl: (url: string) => (demoAddress = url),
          },
        },
      ],
    });
    return TestBed.inject(DemoServer);
  }

  beforeEach(() => {
    inForce = { normal: USUAL, developer: USUAL };
    demoAddress = 'http://beta.test';
    forgetSession.mockReset();
  });

  it('leaves no login behind for another server, nor for the next start', () => {
    const demo = openScreen();
    const isMarked = () => TestBed.inject(LocalStorageService).get('atOtherServer') === 'true';
    const steps: [change: () => void, changes: number, isUsual: boolean, isMarked: boolean][] = [
      [() => demo.turn(true), 1, false, true],
      [() => demo.choose(demo.demoEndpoints[4]), 1, false, true],
      [() => demo.choose(demo.demoEndpoints[3]), 2, true, false],
      [() => demo.choose(demo.demoEndpoints[0]), 2, false, false],
      [() => demo.customUrl.set('https://mine.test'), 2, false, false],
      [() => demo.useCustomAddress(), 3, false, true],
      [() => demo.useCustomAddress(), 3, false, true],
      [() => demo.turn(false), 4, true, false],
    ];
    for (const [change, changes, isUsual, marked] of steps) {
      change();
      expect(forgetSession).toHaveBeenCalledTimes(changes);
      expect([demo.isUsualServer(), isMarked()]).toEqual([isUsual, marked]);
    }
  });

  it('takes over while it is switched on', () => {
    const demo = openScreen();
    expect([demo.isDemoOptionsShown(), demo.isDemoOptionEnabled()]).toEqual([false, false]);
    demo.turn(true);
    expect(demo.selectedDemoEndpoint().title).toBe('Beta');
    expect([inForce.normal, inForce.developer, library()]).toEqual(
      Array(3).fill('http://beta.test/rest/'),
    );
    demo.choose(demo.demoEndpoints[2]);
    expect([demoAddress, library()]).toEqual(['http://rc.test', 'http://rc.test/rest/']);
    demo.turn(false);
    expect([inForce.normal, inForce.developer, library()]).toEqual(Array(3).fill(USUAL));
  });

  it.each([
    ['', 'http://sandbox.test/rest/'],
    [' https://mine.test/ ', 'https://mine.test/rest/'],
  ])('takes the typed address "%s" at sign-in', (typed, url) => {
    const demo = openScreen();
    demo.turn(true);
    demo.choose(demo.demoEndpoints[0]);
    demo.customUrl.set(typed);
    expect(library()).toBe('http://beta.test/rest/');
    demo.useCustomAddress();
    expect([inForce.normal, inForce.developer, library()]).toEqual([url, url, url]);
  });

  it.each([
    ['http://rc.test/rest/', 'Release Candidate', ''],
    ['https://mine.test/rest/', 'Custom', 'https://mine.test'],
  ])('shows as on when %s is in force', (url, title, typed) => {
    inForce.normal = url;
    const demo = openScreen();
    expect([demo.isDemoOptionsShown(), demo.isDemoOptionEnabled()]).toEqual([true, true]);
    expect([demo.selectedDemoEndpoint().title, demo.customUrl()]).toEqual([title, typed]);
  });
});
