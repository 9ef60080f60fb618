import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../common/api.service';
import { fakePlatform } from '../../../testing/fake-platform';
import { ServerService } from '../../core/server/server.service';
import { DemoServer } from './demo-server';

const USUAL = 'http://server.test/rest/';

describe('the demo server', () => {
  let inForce: { normal: string; developer: string };
  let demoAddress: string;
  const library = () => TestBed.inject(ApiService).getBaseUrl();

  function openScreen(): DemoServer {
    TestBed.resetTestingModule().configureTestingModule({
      providers: [
        DemoServer,
        ...fakePlatform(),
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
