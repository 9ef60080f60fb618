import { TestBed } from '@angular/core/testing';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, later, settled, status } from '../../../testing/fake-server';
import { EventBus } from '../event-bus';
import { CurrencyLoadService } from './currency-load.service';

describe('CurrencyLoadService', () => {
  const late = later<unknown>();
  let server: FakeServer;
  let currency: CurrencyLoadService;

  beforeEach(() => {
    server = new FakeServer()
      .on('GET cash/companyCurrency/1', { symbol: '£' })
      .on('GET cash/companyCurrency/2', { symbol: '€' })
      .on('GET cash/companyCurrency/3', late.promise);
    TestBed.configureTestingModule({ providers: [server.provider, fakePlatform()] });
    currency = TestBed.inject(CurrencyLoadService);
  });

  it('remembers the last outlet', async () => {
    expect(await currency.getCurrency('1')).toEqual({ symbol: '£', companyId: '1' });
    await currency.getCurrency('1');
    expect(server.requests).toHaveLength(1);
    await currency.getCurrency('2');
    await currency.getCurrency('1');
    expect(server.requests).toHaveLength(3);
  });

  it('follows the current outlet, whichever selector has changed it', async () => {
    const events = TestBed.inject(EventBus);
    events.emit('companyChanged', '2');
    await settled();
    expect(currency.symbol()).toBe('€');
    events.emit('companyChangedChild', '1');
    await settled();
    expect(currency.symbol()).toBe('£');
  });

  it('shows the currency of the outlet asked for last, and none before it is known', async () => {
    const overtaken = currency.getCurrency('3');
    await currency.getCurrency('2');
    late.resolve({ symbol: '¥' });
    expect((await overtaken).symbol).toBe('¥');
    expect(currency.symbol()).toBe('€');
    vi.useFakeTimers({ toFake: ['setTimeout'] });
    try {
      server.on('GET cash/companyCurrency/4', () => status(503));
      await expect(currency.getCurrency('4')).rejects.toThrow();
      expect(currency.symbol()).toBe('');
      server.on('GET cash/companyCurrency/4', { symbol: 'kr' });
      await vi.advanceTimersByTimeAsync(30_000);
      await vi.waitFor(() => expect(currency.symbol()).toBe('kr'));
    } finally {
      vi.useRealTimers();
    }
  });
});
