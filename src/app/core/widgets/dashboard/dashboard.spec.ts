import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import type { DashboardSection } from '../../../../common/dashboard/dashboard-format.service';
import { fakePlatform } from '../../../../testing/fake-platform';
import { FakeServer, settled, status } from '../../../../testing/fake-server';
import { DashboardFormat } from './dashboard-format';
import { DASHBOARD_PANELS, type DashboardPanel, panelsInOrder } from './dashboard-panels';

const entry = (title: string, url = 'partials/dailyPL') => ({ title, panel: { url } });
const columns = ['a', 'b', 'c', 'd'].map((title) => ({ panels: [entry(title)] }));

describe('panels of a dashboard', () => {
  it.each([
    ['THREE_COLUMN', 'abc'],
    ['TWO_COLUMN', 'ab'],
    ['TWO_ONE', 'ab'],
    ['ONE_TWO', 'ab'],
    ['ROW', 'r'],
    ['FOUR_COLUMN', ''],
  ])('takes of a section %s the panels %s', (type, expected) => {
    const section: DashboardSection = { type, columns, panels: [entry('r')] };
    const shown = panelsInOrder({ sections: [section] });
    expect(shown.map(({ title }) => title).join('')).toBe(expected);
  });

  it('puts saved option values in place of the defaults, by name', () => {
    const [{ options }] = panelsInOrder({
      sections: [
        {
          type: 'ROW',
          panels: [
            {
              ...entry('r'),
              defaultOptions: [
                { id: '7', optionName: 'showLYNetSales', defaultValue: 'false' },
                { id: '9', optionName: 'maxResults', defaultValue: '10' },
                { id: '12', optionName: 'order', defaultValue: 'later' },
                { id: '11', optionName: 'order', defaultValue: 'earlier' },
                { id: '13', optionName: 'rows', defaultValue: 5 },
              ],
              options: [
                { dashboardPanelOptionId: '7', value: 'true' },
                { dashboardPanelOptionId: '99', value: 'of no option' },
              ],
            },
          ],
        },
      ],
    });
    expect(options).toEqual({ showLYNetSales: true, maxResults: '10', order: 'later', rows: 5 });
  });
});

@Component({
  template: '{{ panel().title }} ({{ panel().panel.url }})',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class DailyPL {
  readonly panel = input.required<DashboardPanel>();
}

describe('dashboard page', () => {
  let server: FakeServer;
  let page: ComponentFixture<DashboardFormat>;

  beforeEach(() => {
    server = new FakeServer();
    TestBed.configureTestingModule({
      providers: [
        server.provider,
        ...fakePlatform({
          settings: { currentCompanyId: '7', currentCorporateId: '3' },
          secrets: { userInfo: '{"userId":"5"}' },
        }),
        {
          provide: DASHBOARD_PANELS,
          useValue: { 'components/ods/partials/dailyPL': async () => DailyPL },
        },
      ],
    });
    page = TestBed.createComponent(DashboardFormat);
    const params = { dashboard: 'ODS', companyId: '8', urlPrefix: 'components/ods/' };
    page.componentRef.setInput('params', params);
  });

  const element = () => page.nativeElement as HTMLElement;
  const loadingImage = () => element().querySelector('loading-image');

  it('shows the panels that the app has, and nothing for other views', async () => {
    const unknown = [entry('x', '../constructor'), entry('y', 'partials/other')];
    server.on('GET dashboard/format', {
      sections: [{ type: 'ROW', panels: [...unknown, entry('Daily P&L')] }],
    });
    page.detectChanges();
    expect(loadingImage()).not.toBeNull();
    await settled();
    await page.whenStable();
    expect(server.requests[0].query).toEqual({
      dashboard: 'ODS',
      personId: '5',
      companyId: '8',
      corporateId: '3',
    });
    expect(element().textContent).toBe('Daily P&L (components/ods/partials/dailyPL)');
    expect(loadingImage()).toBeNull();
  });

  it('says when the format could not be loaded, and tries again', async () => {
    server.on('GET dashboard/format', () => status(500));
    page.detectChanges();
    await settled();
    await page.whenStable();
    expect(element().textContent).toContain('The report could not be loaded');
    expect(loadingImage()).toBeNull();

    server.on('GET dashboard/format', { sections: [{ type: 'ROW', panels: [entry('P&L')] }] });
    element().querySelector('ion-button')!.click();
    await settled();
    await page.whenStable();
    expect(element().textContent).toBe('P&L (components/ods/partials/dailyPL)');
  });
});
