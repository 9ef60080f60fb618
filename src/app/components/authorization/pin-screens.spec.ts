import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { StateService } from '@uirouter/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, later, status } from '../../../testing/fake-server';
import { fakeTimeLimits } from '../../../testing/time-limits';
import { Dialogs, type PopupOptions } from '../../core/dialogs/dialogs';
import { ApiService } from '../../../common/api.service';
import { CURRENT_SCREEN } from '../../core/navigation/current-screen';
import { makeCheckValue, matchesCheckValue } from '../../core/session/check-value';
import { ConfirmPinCtrl } from './confirm-pin.ctrl';
import { CreatePinCtrl } from './create-pin.ctrl';
import { EnterPinCtrl } from './enter-pin.ctrl';
import type { PinTyping } from './pin-typing';

const UPDATE = 'POST security/updatePIN/7';

describe('the device PIN', () => {
  let server: FakeServer;
  let storage: LocalStorageService;
  let opened: string[];
  let popups: PopupOptions[];
  let triesAgain: () => boolean;

  /** A screen without its view, which only passes the keys on. */
  function open(screen: Type<object>, userRoles?: number) {
    if (userRoles !== undefined) storage.set('userInfo', { userRoles });
    const { typing } = TestBed.runInInjectionContext(
      () => new screen() as unknown as { typing: PinTyping },
    );
    return {
      passcode: typing.passcode,
      async type(keys: string, pause = 300) {
        for (const key of keys) {
          if (key === '<') typing.delete();
          else typing.add(key);
        }
        await vi.advanceTimersByTimeAsync(pause);
      },
    };
  }

  beforeEach(() => {
    fakeTimeLimits();
    opened = [];
    popups = [];
    triesAgain = () => false;
    server = new FakeServer().on(UPDATE, null);
    TestBed.configureTestingModule({
      providers: [
        ...fakePlatform({ settings: { currentPersonId: '7' } }),
        server.provider,
        { provide: CURRENT_SCREEN, useValue: { shown: () => true } },
        { provide: StateService, useValue: { go: (name: string) => opened.push(name) } },
        {
          provide: Dialogs,
          useValue: {
            showLoading: () => () => undefined,
            alert: async (popup: PopupOptions) => void popups.push(popup),
            confirm: async (popup: PopupOptions) => {
              popups.push(popup);
              return triesAgain();
            },
          },
        },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    storage = TestBed.inject(LocalStorageService);
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  it.each([
    [0, 'staffportal.home'],
    [1, 'tab.home'],
    [undefined, 'signin'],
  ])('is set by typing it twice; with %s roles %s follows', async (userRoles, next) => {
    await open(CreatePinCtrl).type('12345');
    expect(opened).toEqual(['confirmPIN']);
    await open(ConfirmPinCtrl, userRoles).type('1234');
    expect(server.requests).toMatchObject([
      {
        path: 'security/updatePIN/7',
        query: { pin: '1234' },
        body: { personId: '7', pin: '1234' },
      },
    ]);
    expect(matchesCheckValue('1234', storage.get('PIN'))).toBe(true);
    expect(opened).toEqual(['confirmPIN', next]);
  });

  it('counts once the fourth digit has stood for a moment', async () => {
    const screen = open(CreatePinCtrl);
    await screen.type('1234', 299);
    await screen.type('<');
    expect([screen.passcode(), opened]).toEqual(['123', []]);
    await screen.type('5');
    await open(ConfirmPinCtrl, 1).type('1235');
    expect(opened).toEqual(['confirmPIN', 'tab.home']);
  });

  it.each(['another PIN was typed first', 'none was'])('is not set when %s', async (first) => {
    if (first.startsWith('another')) await open(CreatePinCtrl).type('1234');
    opened = [];
    await open(ConfirmPinCtrl, 1).type('4321');
    expect(popups).toEqual([{ title: 'Error', text: 'PIN does not match' }]);
    expect([opened, server.calls, storage.get('PIN')]).toEqual([['createPIN'], [], null]);
  });

  it.each([
    ['fails', status(500), 'could not save'],
    ['refuses it', { success: false, message: 'Too easy' }, 'Too easy'],
    ['refuses it with an error', status(400, { message: 'Too easy' }), 'Too easy'],
    ['does not answer', later().promise, 'check your connection'],
  ])('counts here also when the server %s, and leads on', async (_case, answer, reason) => {
    await open(CreatePinCtrl).type('1234');
    server.on(UPDATE, () => (answer instanceof Response ? answer.clone() : answer));
    const tries = [true, false];
    triesAgain = () => tries.shift()!;
    await open(ConfirmPinCtrl, 1).type('1234', 60_000);
    expect(matchesCheckValue('1234', storage.get('PIN'))).toBe(true);
    expect(popups).toEqual(
      Array(2).fill({
        title: 'PIN Not Saved',
        text: expect.stringMatching(new RegExp(`${reason}.*"Cancel" goes on`, 's')),
      }),
    );
    expect(server.calls).toEqual([UPDATE, UPDATE]);
    expect(opened).toEqual(['confirmPIN', 'tab.home']);
  });

  it('leads to a new sign-in when the session has ended', async () => {
    await open(CreatePinCtrl).type('1234');
    server.on(UPDATE, status(401, { message: 'Token has expired' }));
    await open(ConfirmPinCtrl, 1).type('1234');
    expect(popups).toMatchObject([{ text: expect.stringContaining('Token has expired') }]);
    expect(popups).not.toMatchObject([{ text: expect.stringContaining('Cancel') }]);
    expect(opened).toEqual(['confirmPIN', 'signin']);
  });

  it('opens the app to whoever knows it', async () => {
    storage.set('PIN', makeCheckValue('1234'));
    const screen = open(EnterPinCtrl, 1);
    await screen.type('4321');
    expect(popups).toEqual([{ title: 'Wrong PIN', text: 'Please Try Again' }]);
    expect([opened, screen.passcode()]).toEqual([[], '']);
    await screen.type('1234');
    expect(opened).toEqual(['tab.home']);
  });
});
