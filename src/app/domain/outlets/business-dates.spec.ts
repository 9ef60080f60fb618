import { TestBed } from '@angular/core/testing';
import { CompanyDatesService } from '../../../common/company-dates/company-dates.service';
import { fakeTimeLimits, timeUntilEnd } from '../../../testing/time-limits';
import { Clock } from '../../core/clock';
import { BusinessDates } from './business-dates';

it("is the device's date for somebody who would wait too long for the outlet's", async () => {
  const getCurrentBusinessDate = () => new Promise(() => undefined);
  TestBed.configureTestingModule({
    providers: [
      { provide: CompanyDatesService, useValue: { getCurrentBusinessDate } },
      { provide: Clock, useValue: { today: () => '2027-03-06' } },
    ],
  });
  fakeTimeLimits();
  try {
    const date = TestBed.inject(BusinessDates).of('7');
    expect(await timeUntilEnd(date)).toBeLessThanOrEqual(5000);
    expect(await date).toBe('2027-03-06');
    const told = TestBed.inject(BusinessDates).told('7');
    await timeUntilEnd(told);
    expect(await told).toBeNull();
  } finally {
    vi.useRealTimers();
    vi.restoreAllMocks();
  }
});
