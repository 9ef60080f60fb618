import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { ChartFigures } from './chart-figures';
import { CHART_LIBRARY, FigureChart } from './figure-chart';

@Component({
  imports: [FigureChart],
  template: `<figure-chart [figures]="figures()" />
    <table></table>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Page {
  readonly figures = signal<ChartFigures>({
    type: 'pie',
    title: 'Wages',
    labels: ['Bar', 'Kitchen'],
    series: [{ name: 'Cost', values: [1234.5, 80] }],
  });
}

it('says when its library can’t be loaded, and draws what is current once it can', async () => {
  const drawn: string[] = [];
  let isOnline = false;
  const library = () => {
    if (!isOnline) return Promise.reject(new TypeError());
    return Promise.resolve((_: HTMLCanvasElement, { labels }: ChartFigures) => {
      drawn.push(`+${labels}`);
      return () => drawn.push(`-${labels}`);
    });
  };
  TestBed.configureTestingModule({ providers: [{ provide: CHART_LIBRARY, useValue: library }] });
  const fixture = TestBed.createComponent(Page);
  const page = fixture.nativeElement as HTMLElement;
  await fixture.whenStable();
  expect(page.textContent).toContain('The chart could not be loaded');
  expect(page.querySelector('table')).not.toBeNull();

  isOnline = true;
  page.querySelector('ion-button')!.dispatchEvent(new Event('click'));
  await fixture.whenStable();
  await fixture.whenStable();
  const canvas = page.querySelector('canvas')!;
  expect(canvas.getAttribute('aria-label')).toBe('Wages. Bar: 1,234.5. Kitchen: 80');

  const [labels, values] = [['Floor'], [3]];
  fixture.componentInstance.figures.set({
    type: 'bars',
    labels,
    series: [{ name: 'Cost', values }],
  });
  await fixture.whenStable();
  fixture.destroy();
  expect(drawn).toEqual(['+Bar,Kitchen', '-Bar,Kitchen', '+Floor', '-Floor']);
});
