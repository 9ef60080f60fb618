import { TestBed } from '@angular/core/testing';
import { AppLauncher, DeviceScreen, UsageAnalytics } from '../../../platform/ports';
import {
  type FakeAnalytics,
  fakePlatform,
  type FakeSiblingApps,
} from '../../../testing/fake-platform';
import { settled } from '../../../testing/fake-server';
import { FirebaseAnalyticsService } from './firebase-analytics.service';
import { InterAppCommunicationsService } from './inter-app-communications.service';
import { StatusBarUtility } from './status-bar-utility';

function setUp(platform: 'android' | 'ios' | 'browser' = 'android') {
  TestBed.resetTestingModule();
  TestBed.configureTestingModule({
    providers: fakePlatform({
      secrets: { accessToken: 'token' },
      facts: { hasDevice: platform !== 'browser', platform },
    }),
  });
}

it('launches the sibling apps that are there, with the login token', async () => {
  setUp();
  const phone = TestBed.inject(AppLauncher) as FakeSiblingApps;
  const apps = TestBed.inject(InterAppCommunicationsService);
  const asked = vi.spyOn(phone, 'canLaunch');
  vi.spyOn(console, 'debug').mockReturnValue();
  phone.install('vidodoredezi://');
  phone.install('quorvanecore://');
  apps.init(apps.CORE);
  await settled();
  expect(asked.mock.calls).toEqual([['vidodoredezi://'], ['duduzozivoderevode://']]);

  apps.go(apps.TEAM_MEMBERS, 'tab.home');
  apps.path(apps.TEAM_MEMBERS, '/tab/home');
  apps.go(apps.TEAM_MEMBERS, '');
  apps.go(apps.PRODUCTION_PLANNER, 'tab.home');
  apps.go(apps.CORE, 'tab.home');
  expect(phone.launched).toEqual([
    'vidodoredezi://#/sso?token=token&state=tab.home',
    'vidodoredezi://#/sso?token=token&path=/tab/home',
  ]);
});

it('tells the analytics service of a device how the app is used', () => {
  for (const [platform, screens, events] of [
    [
      'android',
      ['Home'],
      [{ name: 'select_content', parameters: { content_type: 'page_view', item_id: '7' } }],
    ],
    ['browser', [], []],
  ] as const) {
    setUp(platform);
    const service = TestBed.inject(FirebaseAnalyticsService);
    const told = TestBed.inject(UsageAnalytics) as FakeAnalytics;
    service.setViewName('too early');
    service.init();
    service.setViewName('Home');
    service.setViewName('');
    service.logEvent('7');
    expect([told.screens, told.events]).toEqual([screens, events]);
  }
});

it.each([
  ['ios', 1],
  ['android', 0],
] as const)('on %s the status bar is drawn anew %i times', (platform, times) => {
  setUp(platform);
  const screen = TestBed.inject(DeviceScreen);
  const steps: string[] = [];
  vi.spyOn(screen, 'hideStatusBar').mockImplementation(() => void steps.push('hide'));
  vi.spyOn(screen, 'showStatusBar').mockImplementation(() => void steps.push('show'));
  TestBed.inject(StatusBarUtility).resetStatusBar();
  expect(steps).toEqual(times ? ['hide', 'show'] : []);
});
