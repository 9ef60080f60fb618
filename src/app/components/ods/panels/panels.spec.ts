/*
 * Opens the daily summary with chosen panels against a fake server and compares the text they
 * show. Answers are registered by method and path before the summary opens, then each table is
 * read back as lines with their cells joined by bars, headings first. The two tables of cases
 * cover plain answers and answers with gaps; the tests after them cover faults, retries, reloads
 * and panels that need more than one answer.
 */
import type { SentRequest } from '../../../../testing/fake-server';
import { DailySummaryTest } from '../../../../testing/daily-summary';

/**
 * Taken from the helper's own signature, so the cases are checked against what it accepts.
 */
type Options = Parameters<DailySummaryTest['panel']>[1];

/**
 * The query of reports that take the day as day/month/year. Others send 2024-03-12, in the query
 * or in the path, for the same day.
 */
const day = { date: '12/03/2024', companyId: '2' };
/**
 * Net and gross differ so that a case proves which one was shown. The share is already a
 * percentage, 12.5 for 12.50%, and belongs to the net sales, so the gross table leaves that cell
 * empty.
 */
const categorySales = [
  { categoryName: 'Mains', netSales: 80, grossSales: 96, quantitySold: 8, netSalesPercent: 12.5 },
];
/**
 * Cash has no subtypes, tips or service charge: it shows empty cells in the plain table and has no
 * line in the table of subtypes. The tips of the cards sit on Amex alone, so Visa shows none.
 */
const payments = [
  {
    paymentType: 'CREDIT_CARD',
    display: 'Cards',
    count: 2,
    amount: 1500,
    serviceChargeAmount: 30,
    tipsAmount: 20,
    subtypes: [
      { display: 'Visa', amount: 1000 },
      { display: 'Amex', amount: 500, tipsAmount: 20 },
    ],
  },
  { paymentType: 'CASH', display: 'Cash', count: 1, amount: 10 },
];
/**
 * The percentages are shown differently: a person's 12.345 is rounded to 12.35%, while the total
 * keeps its three decimals.
 */
const upsellers = {
  personUpsells: [
    { name: 'Ann', transactionsWithUpsellCount: 3, upsellValue: 7.5, upsellPercent: 12.345 },
  ],
  totalUpsellTransactions: 3,
  totalUpsellValue: 7.5,
  totalUpsellTransactionPercent: 12.345,
};

describe('panels of the daily summary', () => {
  // Each case gives the view, its options, the path, the expected query, the answer and the
  // expected lines. In the first, costs sent as 30, 10, 20 come out ascending; 10 of 60 is 16.7%
  // of the total, and its 5.0% is a share of 200, which is not in the answer. An empty
  // excludeTypes sends no parameter, and the spaces around included types are trimmed. An unknown
  // product leaves a blank line in its place. Product shares are fractions, so 0.125 reads 12.5%.
  it.each<[string, Options, string, object, object, string[]]>([
    [
      'costOfSaleBreakdown',
      {},
      'salesReporting/cost/2/SALES/postingGroup',
      { start: '2024-03-12' },
      [30, 10, 20].map((cost) => ({ postingGroup: { name: `PG${cost}` }, cost })),
      [
        'Posting Group | Cost | Cost % | Total %',
        'PG10 | 10.00 | 5.0% | 16.7%',
        'PG20 | 20.00 | 10.0% | 33.3%',
        'PG30 | 30.00 | 15.0% | 50.0%',
        'Total | 60.00 | |',
      ],
    ],
    [
      'costOfGoodsBreakdown',
      {},
      'salesReporting/cost/2/COGS/postingGroup',
      { start: '2024-03-12' },
      [],
      ['Posting Group | Cost | Cost % | Total %', 'Total | 0.00 | |', 'No Data'],
    ],
    [
      'dailyStockVariance',
      { maxResults: '5' },
      'stockReporting/dailyStockVariance',
      { ...day, maxResults: '5' },
      [{ name: 'Ale', quantity: -1.5, stockUnit: 'Keg', value: -1234.5 }],
      ['Product | Quantity | Unit | Value', 'Ale | -1.500 | Keg | -1,234.50'],
    ],
    [
      'topWastage',
      {},
      'stockReporting/stockWastage/2/2024-03-12/items/top',
      {},
      [{ productName: 'Cod', quantity: 0.25, stockUnitName: 'kg', cost: 3 }],
      ['Product | Quantity | Unit | Value', 'Cod | 0.250 | kg | 3.00'],
    ],
    [
      'clockExceptions',
      { maxResults: '10' },
      'hrm/roster/reporting/clockingExceptionsForDate',
      { ...day, maxResults: '10' },
      [{ name: 'Ann', error: 'Did not clock out' }],
      ['Name | Error', 'Ann | Did not clock out'],
    ],
    [
      'paymentsBreakdown',
      { excludeTypes: 'PAY_OUT', includeTypes: ' CASH , CREDIT_CARD' },
      'payments/summary/2',
      // The last of the repeated keys.
      { date: '2024-03-12', companyId: '2', excludeType: 'PAY_OUT', type: 'CREDIT_CARD' },
      payments,
      [
        'Type | Count | Amount | Service | Tips',
        'Cards | 2 | 1,500.00 | 30.00 | 20.00',
        'Cash | 1 | 10.00 | |',
      ],
    ],
    [
      'paymentsBreakdown',
      { showSubtypes: 'true', excludeTypes: '' },
      'payments/summary/2',
      { date: '2024-03-12', companyId: '2' },
      payments,
      [
        'Type | Subtype | Amount | Service | Tips',
        'Cards | Visa | 1,000.00 | |',
        'Cards | Amex | 500.00 | | 20.00',
      ],
    ],
    [
      'salesByPostingGroup',
      { showNet: 'false' },
      'salesReporting/salesByPostingGroup',
      day,
      [{ desc: 'Food', quantity: 4, net: 25, gross: 30 }],
      ['Posting Group | Qty | Gross Sales | %', 'Food | 4 | 30.00 | 12.50%'],
    ],
    [
      'topCategorySales',
      { useNet: 'true', maxResults: '5', treeId: '7' },
      'salesReporting/salesByCategory',
      { ...day, maxResults: '5', treeId: '7' },
      categorySales,
      ['Category | Net Sales | Quantity | %', 'Mains | 80.00 | 8 | 12.50%'],
    ],
    [
      'topCategorySales',
      {},
      'salesReporting/salesByCategory',
      day,
      categorySales,
      ['Category | Gross Sales | Quantity | %', 'Mains | 96.00 | 8 |'],
    ],
    [
      'topComps',
      {},
      'salesReporting/topComps',
      day,
      [{ compName: 'Late Order', quantity: 4, checkQuantity: 2, discount: 21.5 }],
      ['Promo | Items | Trans | Discount', 'Late Order | 4 | 2 | 21.50'],
    ],
    [
      'topProductSalesItemized',
      { maxItems: 3, postingGroupId: '9' },
      'salesReporting/topProductSales',
      { ...day, maxResults: '3', postingGroupId: '9' },
      [
        { productName: 'Cod', grossSales: 12, quantity: 1, grossPercent: 0.125 },
        { productName: 'UNKNOWN_PRODUCT', grossSales: 9, quantity: 1, grossPercent: 0.09 },
        { productName: 'Eel', grossSales: 6, quantity: 1, grossPercent: 0.0625 },
      ],
      [
        'Product | Gross Sales | Qty | %',
        'Cod | 12.00 | 1 | 12.5%',
        '| | |',
        'Eel | 6.00 | 1 | 6.3%',
      ],
    ],
    [
      'upsellTable',
      { showUpsellCount: 'true' },
      'salesReporting/topUpsellers',
      day,
      upsellers,
      ['Name | Count | %', 'Ann | 3 | 12.35%', 'Outlet Total | 3 | 12.345%'],
    ],
    [
      'upsellTable',
      {},
      'salesReporting/topUpsellers',
      day,
      { ...upsellers, personUpsells: [] },
      ['Name | Value | %', 'Outlet Total | 7.50 | 12.345%', 'No Data'],
    ],
  ])('%s %j', async (view, options, path, query, answer, rows) => {
    const summary = new DailySummaryTest().panel(view, options);
    // Registered before the summary opens, because the panels send their requests as they load.
    summary.server.on(`GET ${path}`, answer);
    await summary.open();
    expect(summary.shown(view)).toEqual(rows);
    // Query values arrive as text, so a numeric maxItems of 3 is expected as maxResults '3'. The
    // whole query is compared, so an unexpected parameter fails the case too.
    expect(summary.queryOf(path)).toEqual(query);
  });

  // Missing names become empty cells, and null lists count as empty. A posting group without a
  // cost shows blanks and leaves the total at 30, whereas categories by the hour show 0.00 for a
  // missing sale. The day parts have equal columns and no variance because both weeks are
  // requested on one path and get the same answer here.
  it.each<[string, string, object | null, string[]]>([
    [
      'costOfSaleBreakdown',
      'salesReporting/cost/2/SALES/postingGroup',
      [{ postingGroup: null, cost: 30 }, { postingGroup: { name: 'Drinks' } }],
      ['Drinks | | |', '| 30.00 | 15.0% | 100.0%', 'Total | 30.00 | |'],
    ],
    [
      'upsellTable',
      'salesReporting/topUpsellers',
      { personUpsells: null, totalUpsellValue: 7.5 },
      ['Outlet Total | 7.50 |', 'No Data'],
    ],
    [
      'hourlyCategorySalesBreakdown',
      'salesReporting/hourlyCategorySales',
      {
        categories: [{ id: 1 }, { id: 2, description: 'Wine' }],
        hours: [
          { hourlySales: null },
          { hour: 9, hourlySales: [{ categoryId: 2, grossSales: 5 }] },
        ],
      },
      ['| 0.00 | 0.00', '9:00 | 0.00 | 5.00', 'Total | 0.00 | 5.00'],
    ],
    [
      'hourlyCategorySalesBreakdown',
      'salesReporting/hourlyCategorySales',
      { categories: null, hours: null },
      ['Total', 'No Data'],
    ],
    [
      'dayPartSalesSummary',
      'dayPartSales/getDayPartData',
      [{ parts: null }, { parts: [{ gross: 2 }, { description: 'Lunch', gross: 3 }] }],
      ['| 2.00 | 2.00 | 0.00', 'Lunch | 3.00 | 3.00 | 0.00', 'Total | 5.00 | 5.00 | 0.00'],
    ],
  ])('%s shows what there is besides a gap', async (view, path, answer, rows) => {
    const summary = new DailySummaryTest().panel(view);
    summary.server.on(`GET ${path}`, answer);
    await summary.open();
    // Leaves out the headings, so the expected lines begin with the first row or the total.
    expect(summary.shown(view).slice(1)).toEqual(rows);
  });

  it('keeps the fault of one panel from those after it', async () => {
    // Silences the expected error and counts it, so that the log can be checked below.
    const log = vi.spyOn(console, 'error').mockReturnValue();
    const summary = new DailySummaryTest().panel('upsellTable').panel('topComps');
    // A null inside the list breaks the first panel, unlike a null list, which counts as empty.
    // The second panel has a good answer and comes after the broken one.
    summary.server
      .on('GET salesReporting/topUpsellers', { personUpsells: [null] })
      .on('GET salesReporting/topComps', [{ compName: 'Late Order' }]);
    await summary.open();
    expect(summary.shown('upsellTable')).toEqual(['These figures cannot be shown']);
    expect(summary.shown('topComps')).toContain('Late Order | | |');
    // One broken panel is logged once, and the panel after it adds nothing to the log.
    expect(log).toHaveBeenCalledOnce();
    log.mockRestore();
  });

  it('adds up the checks of each till, and names them once the names are known', async () => {
    // Each check carries one item, so the quantity shown equals the number of checks added up for
    // the till.
    const sold = (terminalNumber: number, netSales: number) => ({
      terminalNumber,
      netSales,
      quantityItems: 1,
    });
    const summary = new DailySummaryTest().panel('tillSales', { salesType: 'netSales' });
    // Till 3 has two checks around that of till 1, so its line needs both to be gathered. 0.1 +
    // 0.2 is not exactly 0.3 in floating point, but must read 0.30.
    summary.server.on('GET salesReporting/epos/transactions', [
      sold(3, 0.1),
      sold(1, 5),
      sold(3, 0.2),
    ]);
    await summary.open();
    const heading = 'Till Name | Till ID | Qty | Sales';
    const missing = 'The names of the tills could not be loaded';
    // Nothing answers the request for names yet. The sales are shown all the same, with empty
    // names and a message, since they do not depend on the names.
    expect(summary.shown('tillSales')).toEqual([
      heading,
      '| 3 | 2 | 0.30',
      '| 1 | 1 | 5.00',
      missing,
    ]);

    // '03' has to match till 3 in spite of its leading zero. The entry with id 1 is a card
    // terminal and must not lend its name to till 1, and an entry without an id matches no till.
    summary.server.on('GET OSDCashManager/posSiteItems/2', [
      { internalId: '03', description: 'Bar' },
      { internalId: '1', description: 'Terminal', isCreditCard: true },
      { internalId: null, description: 'Drawer' },
    ]);
    await summary.tap('Try Again');
    // Once the names are known, a till without one reads 'Not Setup' instead of staying blank, and
    // the message is gone.
    expect(summary.shown('tillSales')).toEqual([
      heading,
      'Bar | 3 | 2 | 0.30',
      'Not Setup | 1 | 1 | 5.00',
    ]);
  });

  it('compares the parts of the day with those of the week before, in the order of the day', async () => {
    // Gross is 1 throughout, so the expected sums come out only if the net sales are used.
    const sold = (description: string, net: number) => ({ description, net, gross: 1 });
    // Neither list of parts holds the whole day: Mains lacks Breakfast today, and Night occurs
    // only in the week before. The order has to be merged from them.
    const days: Record<string, object[]> = {
      '12/03/2024': [
        { description: 'Mains', parts: [sold('Lunch', 10), sold('Dinner', 20)] },
        {
          description: 'Drinks',
          parts: [sold('Breakfast', 1), sold('Lunch', 0.1), sold('Dinner', 0.2)],
        },
      ],
      '05/03/2024': [{ description: 'Mains', parts: [sold('Night', 4), sold('Dinner', 25)] }],
    };
    const summary = new DailySummaryTest().panel('dayPartSalesSummary', { useNet: 'true' });
    const path = 'GET dayPartSales/getDayPartData';
    // Both weeks are requested on the same path, so the start date decides which one is answered.
    summary.server.on(path, ({ query }: SentRequest) => days[query['startDate']]);
    await summary.open();
    // Parts of the same name are added up across categories: Dinner is 20 + 0.2 = 20.20, and
    // against 25.00 the variance is -4.80. A part missing from one week counts as 0 there, because
    // that week is known.
    expect(summary.shown('dayPartSalesSummary')).toEqual([
      'Day Part | Today | Last Week | Variance',
      'Breakfast | 1.00 | 0.00 | 1.00',
      'Lunch | 10.10 | 0.00 | 10.10',
      'Dinner | 20.20 | 25.00 | -4.80',
      'Night | 0.00 | 4.00 | -4.00',
      'Total | 31.30 | 29.00 | 2.30',
    ]);

    // The week before now fails, and today gets other figures than at first, so the lines below
    // can come only from the new load.
    summary.server.on(path, ({ query }: SentRequest) =>
      query['startDate'] === '05/03/2024' ? Promise.reject(new Error()) : days['05/03/2024'],
    );
    // Has to be answered before the button is tapped; the panels load again as the summary is
    // regenerated.
    summary.server.on('GET ods/regenerate', { success: true });
    await summary.tap('Regenerate Report');
    // Unknown sales of last week leave blanks rather than 0.00, and no variance is made up. Night
    // now precedes Dinner, as in the answer, so the order follows the data and not a fixed list of
    // names.
    expect(summary.shown('dayPartSalesSummary')).toEqual([
      'Day Part | Today | Last Week | Variance',
      'Night | 4.00 | |',
      'Dinner | 25.00 | |',
      'Total | 29.00 | |',
      'The sales of last week could not be loaded',
    ]);
  });

  it('shows at most four categories by the hour', async () => {
    // Five ids are asked for, one more than the four that the request has room for.
    const summary = new DailySummaryTest().panel('hourlyCategorySalesBreakdown', {
      categoryIds: '11,12,13,14,15',
      useQuantity: 'true',
    });
    summary.server.on('GET salesReporting/hourlyCategorySales', {
      categories: [
        { id: 11, description: 'Beer' },
        { id: 12, description: 'Wine' },
      ],
      hours: [
        { hour: 9, hourlySales: [{ categoryId: 12, quantitySold: 2 }] },
        { hour: 10, hourlySales: [{ categoryId: 11 }, { categoryId: 12, quantitySold: 1 }] },
      ],
    });
    await summary.open();
    // Columns follow the categories in the answer, two here, not the ids that were sent. Beer has
    // no entry at 9 and no quantity at 10, and both count as 0.
    expect(summary.shown('hourlyCategorySalesBreakdown')).toEqual([
      'Hour | Beer | Wine',
      '9:00 | 0 | 2',
      '10:00 | 0 | 1',
      'Total | 0 | 3',
    ]);
    // The first four ids go out under numbered names, and 15 is dropped.
    const categories = { category1: '11', category2: '12', category3: '13', category4: '14' };
    expect(summary.queryOf('salesReporting/hourlyCategorySales')).toEqual({
      ...day,
      ...categories,
    });
  });

  // Zero overhead is shown unless the option hides it, and an overhead of 8 is shown even with the
  // option.
  it.each([
    [{}, 0, ['Overhead Wages | | 0.00 | | | |']],
    [{ hideOverheadLabourWhenZero: 'true' }, 0, []],
    [{ hideOverheadLabourWhenZero: 'true' }, 8, ['Overhead Wages | | 8.00 | | | |']],
  ])('shows the hours with all wages: %j', async (options, costBase, overhead) => {
    // Used for the single hour and, spread into the answer, for the whole day, so both lines have
    // the same figures: 100 / 8 = 12.50 a ticket, 100 / 2.5 = 40.00 an hour, and wages of 30 / 100
    // = 30%.
    const hour = {
      hour: 9,
      sales: { netSales: 100, transactionCount: 8 },
      wages: { dataTypes: { BASE_COST: 30 } },
      durationWorked: 2.5,
    };
    const summary = new DailySummaryTest().panel('hourlySalesAndWagesV2', options);
    // The default data type picks which wages are read. The cost of the hidden shift makes up the
    // overhead line, and the wages on the ALL line stay at 30.00 without it.
    summary.server.on('GET hrm/salesAndWages/2/2024-03-12', {
      ...hour,
      defaultRosterDataType: 'BASE_COST',
      hours: [hour],
      shifts: [{ personId: 1, hiddenShift: true, costBase }],
    });
    await summary.open();
    const figures = '12.50 (8) | 30.00 | 40.00 | 100.00 | 30% | 2.5';
    expect(summary.shown('hourlySalesAndWagesV2')).toEqual([
      'Hour | Tkt Avg | Wages | SPLH | Sales | Wage % | Man Hours',
      `9 | ${figures}`,
      `ALL | ${figures}`,
      ...overhead,
    ]);
  });

  it('shows the day’s own record', async () => {
    const summary = new DailySummaryTest().panel('kpi').panel('keyTimings').panel('odsNotes');
    // Changed before the summary opens, so the panels load the record with these values.
    Object.assign(summary.records[0], {
      modificationVoids: 62.26,
      modificationVoidsQuantity: 9,
      cashVariance: -2.4,
      timingFirstClockTime: '08:30',
      timingFirstClockName: 'Ann',
    });
    await summary.open();
    // Figures that the record lacks leave empty cells, but their lines stay. Cash has no quantity
    // in any case.
    expect(summary.shown('kpi')).toEqual([
      'Item | Quantity | Value',
      'Voids | 9 | 62.26',
      'Refunds | |',
      'Staff Meals | |',
      'Cash O/S +/- | | -2.40',
    ]);
    expect(summary.shown('keyTimings')).toContain('First Clock-In | 08:30 | Ann');
    // The record has no note, which shows as an empty panel and not as a failure.
    expect(summary.shown('odsNotes')).toEqual(['No Data']);
  });

  it('says that samples are no figures of the outlet, and shows nothing for reports of weeks', async () => {
    const summary = new DailySummaryTest()
      .panel('samplePanel')
      .panel('sampleChart')
      .panel('weeklyKPI');
    await summary.open();
    const panels = [...summary.page.querySelectorAll('report-panel')];
    // Three panels are asked for, but two are found: the weekly one puts no report panel on the
    // page, while the samples carry a heading that marks them.
    expect(panels.map((panel) => panel.querySelector('h3')?.textContent)).toEqual([
      'Sample data',
      'Sample data',
    ]);
  });
});
