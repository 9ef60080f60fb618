import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../common/api.service';
import { fakePlatform } from '../../../testing/fake-platform';
import { brokenJson, FakeServer, later, status } from '../../../testing/fake-server';
import { fakeTimeLimits, timeUntilEnd } from '../../../testing/time-limits';
import { Clock } from '../../core/clock';
import { BusinessDates } from './business-dates';

describe('the day to which work belongs', () => {
  const server = new FakeServer();
  const read = (answer: unknown) => {
    server.on('GET companyDates/currentBusinessDate/7', answer);
    TestBed.configureTestingModule({
      providers: [
        server.provider,
        fakePlatform(),
        { provide: Clock, useValue: { today: () => '2027-03-06' } },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    return TestBed.inject(BusinessDates).of('7');
  };
  const typed = (text: string, type: string) =>
    new Response(new TextEncoder().encode(text), { headers: type ? { 'Content-Type': type } : {} });

  it.each<[string, unknown, string]>([
    ["the outlet's, as JSON", '2027-03-05', '2027-03-05'],
    ["the outlet's, as plain text", typed('2027-03-05', 'text/plain'), '2027-03-05'],
    ["the outlet's, as what is no JSON", brokenJson('2027-03-05\n'), '2027-03-05'],
    ["the outlet's, as a page", typed('2027-03-05', 'text/html'), '2027-03-05'],
    ["the outlet's, without a type", typed('2027-03-05', ''), '2027-03-05'],
    [
      "the device's for a page about dates",
      typed('2027-03-05 was fine', 'text/html'),
      '2027-03-06',
    ],
    ["the device's after a failure", status(500), '2027-03-06'],
  ])('is %s', async (_, answer, expected) => {
    expect(await read(answer)).toBe(expected);
  });

  it('is not told to somebody who would wait too long for it', async () => {
    fakeTimeLimits();
    try {
      void read(later().promise);
      const told = TestBed.inject(BusinessDates).told('7');
      expect(await timeUntilEnd(told)).toBeLessThanOrEqual(5000);
      expect(await told).toBeNull();
    } finally {
      vi.useRealTimers();
      vi.restoreAllMocks();
    }
  });

  it.each<[string, number[], string, number]>([
    ["the outlet's, however late it comes", [12_000, Infinity], '2027-03-05', 12_100],
    ["the outlet's, though one answer is lost", [Infinity, 1000], '2027-03-05', 6100],
    ["the device's once no answer can come", [Infinity, Infinity], '2027-03-06', 35_100],
  ])('is %s', async (_, delays, expected, limit) => {
    fakeTimeLimits();
    try {
      const date = read(() => {
        const delay = delays.shift()!;
        const answer = later<string>();
        if (delay < Infinity) setTimeout(() => answer.resolve('2027-03-05'), delay);
        return answer.promise;
      });
      expect(await timeUntilEnd(date)).toBeLessThanOrEqual(limit);
      expect(await date).toBe(expected);
    } finally {
      vi.useRealTimers();
      vi.restoreAllMocks();
    }
  });
});
