import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { ApiService } from '../../../../../common/api.service';
import { fakePlatform } from '../../../../../testing/fake-platform';
import { FakeServer, later, status } from '../../../../../testing/fake-server';
import { screenReady } from '../../../../../testing/screen-ready';
import { Clock } from '../../../../core/clock';
import { EventBus } from '../../../../core/event-bus';
import { OutletDay } from '../../outlet-day';
import { OutletCategoryDetailCtrl } from '../categories/outlet-category-detail.ctrl';
import { OutletDayOverviewCtrl } from './outlet-day-overview.ctrl';

const DAY = 'GET hrm/salesAndWages/1/2026-03-12';

const dayWith = (net: number, wages: number) => {
  const figures = {
    sales: { netSales: net },
    forecastSales: { netSales: 80 },
    wages: { dataTypes: { BASE_COST: wages } },
  };
  const company = { id: 1, name: 'Quay' };
  return {
    company,
    defaultRosterDataType: 'BASE_COST',
    ...figures,
    hours: [{ hour: 9, ...figures }],
  };
};

describe('an outlet’s day', () => {
  let server: FakeServer;
  let day: OutletDay;

  beforeEach(async () => {
    server = new FakeServer()
      .on(DAY, dayWith(100, 30))
      .on(`${DAY}/prevWeek`, dayWith(50, 40))
      .on('GET salesReporting/comps/1/2026-03-12/2026-03-12', [
        { compName: 'Late', type: 'COMP', quantity: 3 },
        { compName: 'Dropped', type: 'WASTE', quantity: 9 },
      ]);
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular({ animated: false }),
        server.provider,
        ...fakePlatform(),
        { provide: StateService, useValue: {} },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    day = TestBed.inject(OutletDay);
    await day.open('1', '2026-03-12');
  });

  async function open(screen: typeof OutletDayOverviewCtrl | typeof OutletCategoryDetailCtrl) {
    const fixture = TestBed.createComponent<unknown>(screen);
    const page = fixture.nativeElement as HTMLElement;
    const ready = () => screenReady(fixture);
    await ready();
    const words = (part: Element) => part.innerHTML.replace(/(<[^>]*>|\s)+/g, ' ').trim();
    return {
      ready,
      page,
      text: () => words(page),
      tiles: () => [...page.querySelectorAll('.column > button')].map(words),
    };
  }

  it('shows what is known, whatever else could not be loaded', async () => {
    server.on(`${DAY}/prevWeek`, status(500));
    day.moveTo();
    const { text, tiles, page, ready } = await open(OutletDayOverviewCtrl);
    expect(tiles()[0]).toBe('Sales 100 50 100%');
    expect(text()).toContain('The comparison could not be refreshed');
    expect(text()).toContain('The summary of the checks could not be loaded');
    expect(tiles()[3]).toBe('Discounts 3');

    day.moveTo('2026-03-11');
    await ready();
    expect(tiles().join()).not.toMatch(/\d/);
    expect(text()).toContain('The sales and wages could not be loaded');
    expect(page.querySelector('h2')!.textContent).toBe('Quay');
  });

  it('compares wages with another day alone, and calls less of them good', async () => {
    const { tiles, page, ready } = await open(OutletDayOverviewCtrl);
    const marks = () => [...page.querySelectorAll('change-mark')].map((mark) => mark.className);
    expect(tiles().slice(1, 3)).toEqual([
      'Labour 30 40 -25%',
      'Sales Labor Labor % 30% Comp. % 80% -50% SPLH 0 Shifts Status:',
    ]);
    expect(marks()).toEqual(['good', 'good', 'good']);
    day.nextComparison(day.comparisonOptions[0]);
    await ready();
    expect(tiles().slice(0, 2)).toEqual(['Sales 100 80 25%', 'Labour 30 N/A']);
  });

  it('is read again once it is over, when it was still running before', async () => {
    const now = vi.spyOn(TestBed.inject(Clock), 'now');
    const resumeAt = (...time: [day: number, hour: number]) => {
      now.mockReturnValue(new Date(2026, 2, ...time).getTime());
      TestBed.inject(EventBus).emit('app-resume-event', 'resume');
    };
    const evening = dayWith(100, 30);
    server.on(DAY, { ...evening, hours: [...evening.hours, { hour: 22, futureHour: true }] });
    day.moveTo();
    const { tiles, ready } = await open(OutletDayOverviewCtrl);
    server
      .on(DAY, dayWith(180, 30))
      .on('GET salesReporting/comps/1/2026-03-12/2026-03-12', [{ type: 'VOID', quantity: 7 }]);
    resumeAt(13, 4);
    await ready();
    expect([tiles()[0], tiles()[3]]).toEqual(['Sales 100 50 100%', 'Discounts 3']);
    resumeAt(13, 5);
    await ready();
    expect([tiles()[0], tiles()[3]]).toEqual(['Sales 180 50 260%', 'Discounts 7']);

    const { length } = server.calls;
    resumeAt(14, 5);
    await ready();
    expect(server.calls).toHaveLength(length);
  });

  it('reads what was sold of a category on each day', async () => {
    const items = 'GET dayPartSales/getDayPartData';
    const slow = later();
    server.on(items, ({ query }: { query: Record<string, string> }) =>
      query['startDate'] === '12/03/2026'
        ? [{ description: 'Cod', parts: [{ description: 'Lunch', count: 2, gross: 9.5 }] }]
        : slow.promise,
    );
    day.category.set({ categoryId: '5', categoryName: 'Mains' });
    const { text, ready } = await open(OutletCategoryDetailCtrl);
    expect(text()).toContain('Mains Sales');
    expect(text()).toContain('Cod 2.00 9.50');
    day.moveBy(1);
    await ready();
    expect(text()).not.toContain('Cod');
    slow.resolve([]);
    await ready();
    expect(text()).toContain('Nothing was sold');
  });
});
