import { TestBed } from '@angular/core/testing';
import { StateService, type Transition } from '@uirouter/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import {
  type PushMessage,
  PushMessages,
  SettingsStore,
  UsageAnalytics,
} from '../../../platform/ports';
import {
  type FakeAnalytics,
  fakePlatform,
  type FakePush,
  type MemoryStore,
} from '../../../testing/fake-platform';
import { settled } from '../../../testing/fake-server';
import { Dialogs, type PopupOptions } from '../dialogs/dialogs';
import { EventBus } from '../event-bus';
import { NavigationHooks } from '../startup/navigation-hooks';
import { messageTexts } from './push-message-texts';
import { PushNotificationsService } from './push-notifications.service';

const first = { velmicMessageId: '1', title: 'Fridge', text: 'Too warm' };
const second = { velmicMessageId: '2', title: 'Roster', text: 'Is out <now>' };

describe('push messages', () => {
  let opened: string[];
  let popups: (PopupOptions & { closed: boolean })[];
  let badge: number;
  let push: PushNotificationsService;
  let phone: FakePush;

  /** Starts the app anew; the settings are what the run before left. */
  function start({
    settings = {} as Record<string, string>,
    signedIn = true,
    hasDevice = true,
  } = {}) {
    opened = [];
    popups = [];
    badge = 0;
    TestBed.resetTestingModule();
    TestBed.configureTestingModule({
      providers: [
        ...fakePlatform({
          settings: { currentPersonId: '5', ...settings },
          secrets: signedIn ? { accessToken: 'token' } : {},
          facts: { hasDevice, uuid: 'tablet', platform: 'android' },
        }),
        {
          provide: StateService,
          useValue: {
            go: async (name: string, params?: { id: unknown }) =>
              void opened.push(params ? `${name} ${params.id}` : name),
          },
        },
        {
          provide: Dialogs,
          useValue: {
            open(options: PopupOptions) {
              const popup = { ...options, closed: false };
              popups.push(popup);
              return { options, closed: new Promise(() => {}), close: () => (popup.closed = true) };
            },
          },
        },
      ],
    });
    phone = TestBed.inject(PushMessages) as FakePush;
    push = TestBed.inject(PushNotificationsService);
    TestBed.inject(EventBus).on('add-new-notification', () => badge++);
    push.init();
  }
  const enter = (name: string) =>
    TestBed.inject(NavigationHooks).beforeChange({ to: () => ({ name }) } as Transition);
  const stored = () =>
    Object.fromEntries((TestBed.inject(SettingsStore) as unknown as MemoryStore).values);
  const held = () => {
    const message = push.getBackgroundNotification();
    return message && message.velmicMessageId;
  };

  it.each([
    { screen: 'tab.home', waits: false },
    { screen: 'lockScreen', waits: false },
    { screen: 'signin', waits: true },
    { screen: 'enterPIN', waits: true },
    { screen: 'createPIN', waits: true },
    { screen: 'confirmPIN', waits: true },
    { screen: 'pinEntry', waits: true },
    { screen: 'pinEntryOverride', waits: true },
    { screen: 'resetPassword', waits: true },
    { screen: 'signup.profile', waits: true },
    { screen: 'sso', waits: true },
    { screen: 'oops', waits: false },
    { screen: 'oops', signedIn: false, waits: true },
    { screen: null, waits: true },
  ])('on $screen a message waits for a sign-in: $waits', ({ screen, signedIn, waits }) => {
    start({ signedIn });
    if (screen) enter(screen);
    phone.send(first);
    expect([popups.length, badge]).toEqual([waits ? 0 : 1, 1]);
    phone.tap(second);
    expect([opened, held()]).toEqual(waits ? [[], '2'] : [['tab.message 2'], false]);
  });

  it('keeps the newest tapped message over restarts until one is opened', () => {
    start();
    phone.tap(first);
    phone.tap({ ...second, section: 'bar' });
    start({ settings: stored(), signedIn: false });
    enter('signin');
    expect(push.getBackgroundNotification()).toEqual({
      ...second,
      section: 'bar',
      tap: 'background',
    });

    // A shared tablet goes home after a sign-in, and the message stays.
    start({ settings: stored() });
    enter('tab.home');
    expect(held()).toBe('2');
    phone.tap(first);
    expect([opened, held()]).toEqual([['tab.message 1'], false]);
    start({ settings: stored() });
    expect(held()).toBe(false);
  });

  it('opens no message of the person before after a sign-in, now or later', () => {
    const record = (userId: string) => JSON.stringify({ id: 'd', userId });
    const backgroundNotification = JSON.stringify(first);
    start({ settings: { backgroundNotification, 'mobile-device-obj': record('5') } });
    expect(held()).toBe('1');
    start({ settings: { backgroundNotification, 'mobile-device-obj': record('4') } });
    expect(held()).toBe(false);
    start({ settings: { ...stored(), 'mobile-device-obj': record('5') } });
    expect(held()).toBe(false);
  });

  it('asks about the newest message alone, and no longer on a screen that asks for a PIN', () => {
    start();
    enter('tab.home');
    TestBed.inject(LocalStorageService).set('backgroundNotification', first);
    phone.send(first);
    phone.send({ ...second, tap: 'foreground' });
    phone.send({ title: 'No message of the inbox' });
    expect(popups.map(({ closed }) => closed)).toEqual([true, false]);
    expect(badge).toBe(2);
    const [cancel, open] = popups[1].buttons!;
    expect(popups[1]).toMatchObject({
      title: 'Notification',
      subtitle: 'Roster',
      markup: '<b>Is out &lt;now&gt;</b><br>Do you want to open message?',
    });
    expect([cancel.text, open.text]).toEqual(['Cancel', 'Open']);
    open.tapped!();
    expect([opened, held()]).toEqual([['tab.message 2'], '1']);
    enter('pinEntry');
    expect(popups[1].closed).toBe(true);
  });

  it('asks nobody at the clock of a shared tablet', () => {
    start();
    enter('clockIn');
    push.isToBeSilent = () => true;
    phone.send(first);
    expect([popups.length, badge]).toEqual([0, 1]);
  });

  it('opens home where there is no message, or no push service', () => {
    start();
    push.gotoMessage({});
    expect(opened).toEqual(['tab.home']);
    start({ hasDevice: false, settings: { backgroundNotification: JSON.stringify(first) } });
    push.gotoMessage(first);
    expect([opened, held()]).toEqual([['tab.home'], false]);
  });

  it('hands on every push token, and is set up once', async () => {
    start();
    const analytics = TestBed.inject(UsageAnalytics) as FakeAnalytics;
    expect([analytics.collecting, analytics.userId]).toEqual([true, '5']);
    await settled();
    expect(stored()['pushToken']).toBe('android-push-token');
    phone.renewToken('new');
    expect(stored()['pushToken']).toBe('new');
    push.init();
    enter('tab.home');
    phone.send(first);
    await settled();
    expect([popups.length, stored()['pushToken']]).toEqual([1, 'new']);
  });

  it.each<[PushMessage, 'android' | 'ios' | 'browser', string, string]>([
    [{ title: 'T', text: 'X', body: 'Y' }, 'android', 'T', 'X'],
    [{ title: null, text: null, body: 'Y' }, 'browser', '', 'Y'],
    [{ title: 'T', aps: { alert: { title: 'A', body: 'B' } } }, 'ios', 'T', 'B'],
    [{ text: 'X', aps: { alert: { title: 'A', body: 'B' } } }, 'ios', 'A', 'X'],
    [{ title: 'T', text: 'X', aps: {} }, 'ios', '', ''],
  ])('shows of %j on %s "%s" and "%s"', (message, platform, title, body) => {
    expect(messageTexts(message, platform)).toEqual({ title, body });
  });
});
