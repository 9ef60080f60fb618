import { TestBed } from '@angular/core/testing';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, later } from '../../../testing/fake-server';
import { memoryDatabase } from '../../../testing/memory-database';
import { Dialogs } from '../../core/dialogs/dialogs';
import { CurrencyLoadService } from '../../core/format/currency-load.service';
import { LoginTokenService } from '../../core/session/login-token.service';
import { OutletChoice } from '../outlets/outlet-choice';
import { AutoConnectPrinterService } from '../printing/auto-connect-printer.service';
import { PersonAtTablet } from './person-at-tablet';

const statusOf = (id: string, eventType: string) => ({
  person: { id, displayName: id, pin: '1111' },
  lastClockEvent: { eventType, eventTime: Date.now() },
});

describe('the person at the tablet', () => {
  let server: FakeServer;
  let person: PersonAtTablet;

  beforeEach(() => {
    server = new FakeServer().on('GET hrm/clocking/companyClockStatus/today/7', {
      personClockStatus: [statusOf('anna', 'CLOCK_IN'), statusOf('ben', 'CLOCK_OUT')],
    });
    const platform = fakePlatform({
      settings: { currentUserCompanyId: '7' },
      secrets: { accessToken: 'tablet', userInfo: '{"userId":"1"}' },
    });
    TestBed.configureTestingModule({ providers: [server.provider, memoryDatabase(), platform] });
    person = TestBed.inject(PersonAtTablet);
  });

  const lastEvent = () => person.status()?.lastClockEvent?.eventType;

  it('is found in the staff list after a link, and has the PIN that stands there', async () => {
    person.arrive('anna');
    expect(person.status()).toBeNull();
    await vi.waitFor(() => expect(lastEvent()).toBe('CLOCK_IN'));
    expect([await person.hasPin('1111'), await person.hasPin('2222')]).toEqual([true, false]);
    person.arrive('nobody');
    expect([person.status(), await person.hasPin('1111')]).toEqual([null, false]);
  });

  it('has nothing of the last one, not even by a late answer', async () => {
    const answers = [later<unknown>(), later<unknown>(), later<unknown>()];
    server
      .on('GET hrm/clocking/personClockStatus/today/anna', answers[0].promise)
      .on('GET hrm/clocking/breakTypes/anna', answers[1].promise)
      .on('GET security/isAllowed', answers[2].promise);
    person.arrive('anna');
    person.overrideBreak.set(true);
    const questions = [person.getStatus(), person.getBreakTypes(), person.askExemption()];
    person.arrive('ben');
    answers[0].resolve(statusOf('anna', 'CLOCK_OUT_BREAK'));
    answers[1].resolve([{ id: 1, name: 'Meal' }]);
    answers[2].resolve({ success: true });
    await Promise.all(questions);
    await vi.waitFor(() => expect(lastEvent()).toBe('CLOCK_OUT'));
    expect(person.confirmBreakTypesData()).toEqual([]);
    expect([person.overrideBreak(), person.bypassManagerOverride()]).toEqual([false, false]);
  });

  it('clocks for the outlet of the tablet, and leaves that to the next one', async () => {
    const storage = TestBed.inject(LocalStorageService);
    storage.set('currentCompanyId', '7');
    server
      .on('POST security/subUserLoginToken/anna', { token: 'anna' })
      .on('GET cash/companyCurrency/7', { symbol: '£' })
      .on('GET cash/companyCurrency/8', { symbol: '€' });
    const currency = TestBed.inject(CurrencyLoadService);
    const printer = vi.spyOn(TestBed.inject(AutoConnectPrinterService), 'autoConnect');
    const popup = vi.spyOn(TestBed.inject(Dialogs), 'open');
    for (const returns of [() => person.arrive('anna'), () => person.handBack()]) {
      await TestBed.inject(LoginTokenService).setSubUser('anna');
      TestBed.inject(OutletChoice).choose('8');
      await vi.waitFor(() => expect(currency.symbol()).toBe('€'));
      expect(printer).not.toHaveBeenCalled();
      returns();
      TestBed.inject(Dialogs).personLeft();
      expect(storage.get('currentCompanyId')).toBe('7');
      await vi.waitFor(() => expect(currency.symbol()).toBe('£'));
      await vi.waitFor(() => expect(printer).toHaveBeenCalledOnce());
      printer.mock.lastCall![1]!.open({ title: 'Printer connect error' });
      expect(popup).not.toHaveBeenCalled();
      printer.mockClear();
    }
  });

  it('keeps on the next clock screen what is known', async () => {
    server.on('GET hrm/clocking/personClockStatus/today/anna', statusOf('anna', 'CLOCK_OUT'));
    server.on('GET security/isAllowed', { success: true });
    person.arrive('anna');
    person.overrideBreak.set(true);
    await Promise.all([person.getStatus(), person.askExemption()]);
    person.arrive('anna');
    expect([lastEvent(), person.overrideBreak()]).toEqual(['CLOCK_OUT', true]);
    expect(JSON.stringify(person.status())).not.toContain('"1111"');
    expect(person.bypassManagerOverride()).toBe(true);
  });
});
