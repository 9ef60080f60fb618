import { TestBed } from '@angular/core/testing';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { later, status } from '../../../testing/fake-server';
import { SharedTablet } from '../../../testing/shared-tablet';
import { ServerService } from '../../core/server/server.service';
import { makeCheckValue } from '../../core/session/check-value';
import { KioskMode } from '../../core/session/kiosk-mode';
import { KioskModeService } from '../../core/session/kiosk-mode.service';
import { PersonAtTablet } from '../../domain/clocking/person-at-tablet';
import { PinEntryOverrideCtrl } from './pin-entry-override.ctrl';
import { PinEntryCtrl } from './pin-entry.ctrl';

const VERIFY = 'GET security/verifyPIN';
const VERIFY_TEXT = 'Please verify your PIN and try again.';
const page = () =>
  new Response('<!doctype html><p>Welcome</p>', { headers: { 'Content-Type': 'text/html' } });
const invalidated = { exceptionCode: 3, exceptionConstant: 'INVALIDATED' };

describe('a PIN on the shared tablet', () => {
  let tablet: SharedTablet;
  let person: PersonAtTablet;
  let connectionScore: number;

  async function start(showClockScreen = true) {
    tablet = new SharedTablet({ PIN: makeCheckValue('9999') });
    tablet.server.on('POST security/subUserLoginToken/31', { token: 'thirty-one' });
    connectionScore = 0;
    vi.spyOn(TestBed.inject(ServerService), 'checkConnection').mockImplementation(async () => ({
      connected: connectionScore > 0,
      ping: null,
      status: 'OK',
      connectionScore,
    }));
    const kiosk = TestBed.inject(KioskModeService);
    await kiosk.createKisokModeTable();
    await kiosk.addKioskMode({ kioskMode: true, showClockScreen, kioskModePassword: '' });
    person = TestBed.inject(PersonAtTablet);
    vi.spyOn(person, 'hasPin').mockImplementation(async (typed) => typed === '1234');
  }
  const popups = () => tablet.dialogs.shown.map(({ title, text }) => [title, text]);
  const opened = () => tablet.go.mock.calls.map((call) => (call as unknown[])[0]);
  const field = (page: HTMLElement) => page.querySelector('input')!;

  it.each<[string, unknown, number, string, string | null, string[]]>([
    ['is right', { result: 'SUCCESS' }, 0, '1', null, ['clockIn']],
    ['is wrong', { result: 'ERROR', payload: 'Try 4 digits' }, 0, '1', 'Try 4 digits', []],
    ['is wrong without a word', { result: 'ERROR' }, 0, '1', VERIFY_TEXT, []],
    ['is right without a network', status(502), 0, '1234', null, ['clockIn']],
    ['is wrong without a network', status(502), 0, '1235', VERIFY_TEXT, []],
    ['is right on a weak connection', status(502), 19, '1234', null, ['clockIn']],
    ['fails on a good one', status(502), 20, '1234', 'Connection error please try again!', []],
    ['is right where a network answers with its page', page(), 99, '1234', null, ['clockIn']],
    ['is wrong where a network answers with its page', page(), 99, '1235', VERIFY_TEXT, []],
    ['fails with a message', status(500, { message: 'Down' }), 20, '1', 'Down', []],
    [
      'needs a login',
      status(401, { message: 'No Login Token in request' }),
      99,
      '1',
      'No Login Token in request',
      ['signin'],
    ],
    [
      'comes too late',
      status(401, invalidated),
      0,
      '1234',
      'Token has expired please login again!',
      ['signin'],
    ],
  ])('that %s', async (_, answer, score, pin, said, screens) => {
    await start();
    connectionScore = score;
    tablet.server.on(VERIFY, answer);
    const screen = await tablet.open(PinEntryCtrl, { id: '31' });
    await screen.tap('Continue', ...pin, 'Continue');
    await vi.waitFor(() =>
      expect([popups(), opened()]).toEqual([said ? [['Login Error', said]] : [], screens]),
    );
    const [{ query, headers }] = tablet.server.requests.filter(
      ({ path }) => path === 'security/verifyPIN',
    );
    expect([query, headers['access_token']]).toEqual([{ personId: '31', pin }, 'manager']);
    expect(tablet.logout).toHaveBeenCalledTimes(screens.includes('signin') ? 1 : 0);
    expect(person.isLetIn('31')).toBe(!said);
    if (said) expect(field(screen.page).value).toBe('');
    else expect(TestBed.inject(LocalStorageService).get('currentPersonId')).toBe('31');
  });

  it('is asked for in the name of the tablet, whoever was at the clock before', async () => {
    await start();
    tablet.server.on(VERIFY, { result: 'SUCCESS' });
    const first = await tablet.open(PinEntryCtrl, { id: '31' });
    await first.tap('1', 'Continue');
    first.leave();
    const next = await tablet.open(PinEntryCtrl, { id: '32' });
    expect(TestBed.inject(LocalStorageService).get('currentPersonId')).toBe('1');
    await next.tap('1', 'Continue');
    const tokens = tablet.server.requests
      .filter(({ path }) => path === 'security/verifyPIN')
      .map(({ headers }) => headers['velmic-login-token']);
    expect(tokens).toEqual([undefined, 'manager']);
  });

  it.each([
    ['their token', { token: 'thirty-one' }, ['tab.home']],
    ['nothing without one', status(403), []],
  ])('opens %s where people do not clock', async (_, answer, screens) => {
    await start(false);
    tablet.server
      .on(VERIFY, { result: 'SUCCESS' })
      .on('POST security/subUserLoginToken/31', answer);
    const screen = await tablet.open(PinEntryCtrl, { id: '31' });
    await screen.tap('1', 'Continue');
    await vi.waitFor(() =>
      expect([opened(), popups().length]).toEqual([screens, 1 - screens.length]),
    );
  });

  it('opens the clock of a shared tablet that was too full to store that it is one', async () => {
    await start();
    await TestBed.inject(KioskModeService).deleteFromKioskModeTable();
    TestBed.inject(KioskMode).km.set(true);
    tablet.server.on(VERIFY, { result: 'SUCCESS' });
    const screen = await tablet.open(PinEntryCtrl, { id: '31' });
    await screen.tap('1', 'Continue');
    await vi.waitFor(() => expect(opened()).toEqual(['clockIn']));
  });

  it('opens nothing for somebody who has gone, and ends what a manager allowed them', async () => {
    await start();
    const answer = later<unknown>();
    tablet.server.on(VERIFY, answer.promise);
    const first = await tablet.open(PinEntryCtrl, { id: '31' });
    await first.tap('1', 'Continue');
    person.overrideBreak.set(true);
    first.leave();
    await tablet.open(PinEntryCtrl, { id: '32' });
    answer.resolve({ result: 'SUCCESS' });
    await first.ready();
    expect([opened(), person.id(), person.overrideBreak()]).toEqual([[], '32', false]);
  });

  it.each<[string, unknown, number, string, string | null]>([
    ['is right', { result: 'SUCCESS' }, 0, '', null],
    ['is wrong', { result: 'ERROR', payload: 'No' }, 0, '1', VERIFY_TEXT],
    ['is that of the device', status(502), 0, '9999', null],
    ['is that of one of the staff', status(502), 0, '1234', VERIFY_TEXT],
    ['cannot be checked', status(500, { message: 'Down' }), 50, '9999', 'Down'],
  ])('of a manager that %s', async (_, answer, score, pin, said) => {
    await start();
    connectionScore = score;
    tablet.server.on(VERIFY, answer);
    person.arrive('31');
    const screen = await tablet.open(PinEntryOverrideCtrl);
    field(screen.page).value = pin;
    field(screen.page).dispatchEvent(new Event('input'));
    await screen.ready();
    await screen.tap('Continue');
    await vi.waitFor(() =>
      expect([popups(), opened()]).toEqual(
        said ? [[['Login Error', said]], []] : [[], ['clockIn']],
      ),
    );
    expect(tablet.server.requests.find(({ path }) => path === 'security/verifyPIN')!.query).toEqual(
      { personId: '1', pin },
    );
    expect([person.id(), person.overrideBreak(), person.isLetIn('31')]).toEqual([
      '31',
      !said,
      !said,
    ]);
    expect(field(screen.page).value).toBe(said ? '' : pin);
  });
});
