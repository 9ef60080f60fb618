import { TestBed } from '@angular/core/testing';
import { CHART_LIBRARY } from '../../../../core/widgets/chart/figure-chart';
import { DayFigures } from '../../../../domain/sales/day-figures';
import { hourlyChart, HoursView } from './hours-view';

it('shows an hour beside its forecast once it has begun; the chart’s line stops at 100 %', async () => {
  const hour = (hour: number, netSales: number, forecast: number, rest = {}) => ({
    hour,
    sales: { netSales },
    forecastSales: { netSales: forecast },
    wages: { dataTypes: { BASE_COST: 50 } },
    ...rest,
  });
  const figures = new DayFigures({
    company: { id: '1', name: 'Quay' },
    date: '2026-03-12',
    defaultRosterDataType: 'BASE_COST',
    hours: [
      hour(11, 25, 100),
      hour(12, 150.009, 150),
      hour(13, 100, 99.99),
      hour(0, 0, 200, { futureHour: true }),
    ],
  });
  const { labels, series } = hourlyChart(figures);
  expect(labels).toEqual(['11a', '12p', '1p', '12a']);
  expect(series[0].values.map(Math.round)).toEqual([100, 33, 50, 25]);

  TestBed.configureTestingModule({
    providers: [{ provide: CHART_LIBRARY, useValue: async () => () => () => undefined }],
  });
  const fixture = TestBed.createComponent(HoursView);
  fixture.componentRef.setInput('figures', figures);
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  const column = (place: number) =>
    [...page.querySelectorAll(`tbody td:nth-of-type(${place})`)].map((cell) =>
      cell.textContent.trim(),
    );
  expect(column(3)).toEqual(['-75%', '', '+0%', '']);
  expect(column(4)).toEqual(['200.00%', '33.33%', '50.00%', '25.00%']);
});
