import { signal } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { ODSController } from '../app/components/ods/ods.ctrl';
import { Clock } from '../app/core/clock';
import { Dialogs } from '../app/core/dialogs/dialogs';
import { CURRENT_SCREEN } from '../app/core/navigation/current-screen';
import { CHART_LIBRARY } from '../app/core/widgets/chart/figure-chart';
import { ApiService } from '../common/api.service';
import type { DashboardOptionValue } from '../common/dashboard/dashboard-format.service';
import type { DailySummary } from '../common/ods/daily-summary-records';
import { textOf } from './editor-test';
import { fakePlatform } from './fake-platform';
import { FakeServer } from './fake-server';
import { screenReady } from './screen-ready';
import { TestDialogs } from './test-dialogs';

const allowedCompanies = [
  { id: '2', companyName: 'Quay' },
  { id: '12', companyName: 'Mill' },
];

/** The daily summary of an outlet, with the panels that the test lists. */
export class DailySummaryTest {
  readonly server = new FakeServer();
  readonly wentTo: object[] = [];
  /** Of the day. */
  records: DailySummary[] = [
    { businessDate: '2024-03-12', salesGrossTotal: 240, salesNetTotal: 200 },
  ];
  private readonly panels: object[] = [];
  private screen!: ComponentFixture<ODSController>;

  constructor() {
    this.server
      .on('GET dashboard/format', () => ({ sections: [{ type: 'ROW', panels: this.panels }] }))
      .on('GET ods/getByCompanyForRange', () => this.records)
      .on('GET ods/cosPostingGroupNames', ['Food', 'Drinks', 'Gifts']);
  }

  /** `view` is the name that the service has for it. */
  panel(view: string, options: Record<string, DashboardOptionValue> = {}, title = view): this {
    const defaultOptions = Object.entries(options).map(([optionName, defaultValue], id) => {
      return { id, optionName, defaultValue };
    });
    this.panels.push({ title, panel: { url: `partials/${view}.html` }, defaultOptions });
    return this;
  }

  async open(params = { companyId: '2', date: '2024-03-12' }, outlets = allowedCompanies) {
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular(),
        this.server.provider,
        ...fakePlatform({
          settings: { currentCompanyId: '2' },
          secrets: { userInfo: JSON.stringify({ allowedCompanies: outlets }) },
        }),
        { provide: Dialogs, useClass: TestDialogs },
        { provide: CHART_LIBRARY, useValue: async () => () => () => undefined },
        {
          provide: StateService,
          useValue: { go: async (_: string, to: object) => this.wentTo.push(to) },
        },
        { provide: CURRENT_SCREEN, useValue: { params, shown: signal(true) } },
      ],
    });
    vi.spyOn(TestBed.inject(Clock), 'now').mockReturnValue(new Date(2024, 2, 13, 1).getTime());
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    this.screen = TestBed.createComponent(ODSController);
    await this.ready();
  }

  ready(): Promise<void> {
    return screenReady(this.screen);
  }

  leave(): void {
    this.screen.destroy();
  }

  get page(): HTMLElement {
    return this.screen.nativeElement as HTMLElement;
  }

  get dialogs(): TestDialogs {
    return TestBed.inject(Dialogs) as TestDialogs;
  }

  async tap(button: string): Promise<void> {
    const buttons = [...this.page.querySelectorAll('ion-button')];
    buttons.find((one) => textOf(one) === button)!.click();
    await this.ready();
  }

  /** What a panel says, its table row by row. */
  shown(title: string): string[] {
    const panels = [...this.page.querySelectorAll('report-panel')];
    const panel = panels.find((one) => textOf(one.querySelector('h2')) === title)!;
    const rows = [...panel.querySelectorAll('tr')].map((row) =>
      [...row.children].map(textOf).join(' | ').replaceAll('  ', ' ').trim(),
    );
    return [...rows, ...[...panel.querySelectorAll('p, loading-image')].map(textOf)].filter(
      Boolean,
    );
  }

  /** The query of the only request to that path. */
  queryOf(path: string): Record<string, string> {
    const asked = this.server.requests.filter((request) => request.path === path);
    expect(asked).toHaveLength(1);
    return asked[0].query;
  }
}
