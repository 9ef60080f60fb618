import { TestBed } from '@angular/core/testing';
import type { ChartFigures } from '../../app/core/widgets/chart/chart-figures';
import { CHART_LIBRARY } from '../../app/core/widgets/chart/figure-chart';
import { later, status } from '../../testing/fake-server';
import { TestScreen } from '../../testing/test-screen';
import { results, summary } from './demos/medals';
import { SampleChart } from './demos/sample-chart';
import { grossProfitStates } from './gross-profit.states';
import { OutletFilterService } from './outlet-filter.service';

const OUTLETS = 'GET permission/allowedCompaniesOfType';
const TABLE = 'GET gp_act_theo.data';
const outlets = [
  { id: 7, name: 'Quay' },
  { id: 8, name: 'Mill' },
];

let screen: TestScreen;
let drawn: ChartFigures[];
// The list starts empty for each test, and the drawing function has to be provided before the test
// screen is created.
beforeEach(() => {
  drawn = [];
  const draw = (_: HTMLCanvasElement, figures: ChartFigures) => {
    drawn.push(figures);
    return () => undefined;
  };
  const library = () => Promise.resolve(draw);
  TestBed.configureTestingModule({ providers: [{ provide: CHART_LIBRARY, useValue: library }] });
  screen = new TestScreen();
});

describe('the gross profit chart', () => {
  // Gets the screen through its state, so the way that navigation takes to it is tested too.
  const open = async () => screen.open(await grossProfitStates[0].screen!());

  it('is drawn once its file has answered, and again for each choice', async () => {
    const file = later();
    screen.server.on(OUTLETS, outlets).on(TABLE, file.promise);
    await open();
    expect(screen.server.requests[0].query).toEqual({ typeId: '1', userId: '31' });
    // The outlets are there but the file has not answered, so there are no figures and no chart
    // yet.
    expect(drawn).toEqual([]);
    file.resolve([
      ['Period', 'Revenue', 'Actual GP %', 'Theoretical GP %'],
      ['May', 9000, 64.5, 68],
      ['June', 9500, 66, 68],
    ]);
    await screen.ready();
    // Changes the title only; the file is not needed again for another outlet.
    await screen.choose('SHOW', '8');
    expect(drawn.map(({ title }) => title)).toEqual([
      'Gross Profit - Actual vs Theoretical (ALL Allowed)',
      'Gross Profit - Actual vs Theoretical (Mill)',
    ]);
    // The header names the series. The first column after the period stays bars, the later ones
    // become lines on the right axis.
    expect(drawn[0]).toMatchObject({
      labels: ['May', 'June'],
      series: [
        { name: 'Revenue', values: [9000, 9500] },
        { name: 'Actual GP %', values: [64.5, 66], line: true, right: true },
        { name: 'Theoretical GP %', values: [68, 68], line: true, right: true },
      ],
    });
  });

  // The first answer is refused by its status. The second has a good status but is not JSON, so
  // parsing fails. Both end in the same table of one blank period with zeros.
  it.each([
    ['is missing', status(404)],
    ['is the start page', new Response('<!doctype html>')],
  ])('shows zeros when its file %s', async (_, answer) => {
    screen.server.on(OUTLETS, outlets).on(TABLE, answer);
    await open();
    expect(
      drawn.map(({ labels, series }) => [labels, ...series.map(({ values }) => values)]),
    ).toEqual([[[' '], [0], [0], [0]]]);
  });

  // The file is requested only when there are allowed outlets, so the list of outlets stays the
  // only call.
  it('needs an outlet', async () => {
    screen.server.on(OUTLETS, []);
    await open();
    expect(screen.server.calls).toEqual([OUTLETS]);
    expect(drawn).toEqual([]);
  });
});

it('lets all outlets pass, those of a category, or one', async () => {
  const filter = TestBed.runInInjectionContext(() => new OutletFilterService());
  // No answer is set for the outlets yet, so this load fails. There are no options then, and each
  // outlet passes.
  await filter.loadCompanies('32');
  expect(filter.filterOptions()).toEqual([]);
  expect(filter.isCompanyAllowed('9')).toBe(true);

  // What failed can be asked for again.
  screen.server.on(OUTLETS, outlets);
  await filter.loadCompanies('32');
  await filter.loadCompanies('32');
  // Three calls for person 32 make two requests: the one that failed and the one that was
  // answered. What is loaded is not asked for again.
  expect(screen.server.requests.map(({ query }) => query['userId'])).toEqual(['31', '32', '32']);
  // Outlet 9 belongs to the category but not to the loaded outlets, which shows that a category
  // passes its members by their ids.
  filter.allowedCategories.set([{ id: '1', description: 'Pubs', members: ['8', '9'] }]);
  const passing = filter.filterOptions().map((option) => {
    filter.selectedFilterOption.set(option);
    return [option.display, ...filter.getAllowedCompanyIds(['7', '8', '9'])];
  });
  expect(passing).toEqual([
    ['ALL Allowed', '7', '8', '9'],
    ['Pubs', '8', '9'],
    ['Quay', '7'],
    ['Mill', '8'],
  ]);
  // The loop has left its last option, Mill, selected, so only outlet 8 passes.
  expect(filter.getAllowedCompanies([{ id: '7' }, { id: '8' }])).toEqual([{ id: '8' }]);
});

it('has sample figures for a chart of medals, and for one of coffee', async () => {
  // Each total is the sum of three medals, for example 14 + 7 + 5 = 26 for Canada.
  expect(results['2010'].map(({ Country, Total }) => `${Country} ${Total}`)).toEqual([
    'Canada 26',
    'Germany 30',
    'Norway 23',
    'Russia 15',
    'USA 37',
  ]);
  expect(summary[4]).toMatchObject({ className: '.USA', country: 'USA' });
  // Keys that are whole numbers are listed in ascending order, so the last point is the latest
  // year: 9 + 15 + 13 = 37.
  expect(summary[4].data.at(-1)).toEqual({ x: 2010, y: 37 });

  await screen.open(SampleChart);
  // The five countries are bars, and the average after them is the only line.
  expect(drawn[0].series.map(({ line }) => line ?? false)).toEqual([
    ...[false, false, false, false, false],
    true,
  ]);
});
