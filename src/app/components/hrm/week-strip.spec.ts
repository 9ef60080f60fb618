import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { fakePlatform } from '../../../testing/fake-platform';
import { Clock } from '../../core/clock';
import { EventBus } from '../../core/event-bus';
import { WeekStrip } from './week-strip';

afterEach(() => vi.useRealTimers());

async function show(date: string, today: string) {
  TestBed.configureTestingModule({
    providers: [provideIonicAngular({ animated: false }), fakePlatform()],
  });
  const clock = vi.spyOn(TestBed.inject(Clock), 'today').mockReturnValue(today);
  const strip = TestBed.createComponent(WeekStrip);
  strip.componentRef.setInput('days', [{ date }]);
  strip.componentRef.setInput('date', date);
  await strip.whenStable();
  const text = (selector: string) =>
    (strip.nativeElement as HTMLElement).querySelector(selector)?.textContent?.trim() ?? null;
  return { clock, strip, text };
}

it.each([
  ['2027-01-01', null],
  ['2027-02-01', '2027'],
  ['2026-12-31', '2026'],
])('a week strip says the year of %s: %s', async (date, year) => {
  const { text } = await show(date, '2027-01-02');
  expect(text('.month > span')).toBe(year);
});

it.each([
  ['wakes', () => TestBed.inject(EventBus).emit('app-resume-event', 'resume')],
  ['never sleeps', () => vi.advanceTimersByTime(60_000)],
])('a week strip calls no earlier day today on a tablet that %s', async (_, comesMorning) => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  const { clock, strip, text } = await show('2026-12-31', '2026-12-31');
  expect(text('h2')).toBe('Today');
  clock.mockReturnValue('2027-01-01');
  comesMorning();
  await strip.whenStable();
  expect(text('h2')).toBe('Thursday');
  expect(text('.today')).toBeNull();
});
