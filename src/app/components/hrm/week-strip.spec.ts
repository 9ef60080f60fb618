import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Clock } from '../../core/clock';
import { fakePlatform } from '../../../testing/fake-platform';
import { WeekStrip } from './week-strip';

it.each([
  ['2027-01-01', null],
  ['2026-12-31', '2026'],
])('a week strip says the year of %s: %s', async (date, year) => {
  TestBed.configureTestingModule({
    providers: [provideIonicAngular({ animated: false }), fakePlatform()],
  });
  vi.spyOn(TestBed.inject(Clock), 'today').mockReturnValue('2027-01-02');
  const strip = TestBed.createComponent(WeekStrip);
  strip.componentRef.setInput('days', [{ date }]);
  strip.componentRef.setInput('date', date);
  await strip.whenStable();
  const shown = (strip.nativeElement as HTMLElement).querySelector('.month > span');
  expect(shown?.textContent ?? null).toBe(year);
});
