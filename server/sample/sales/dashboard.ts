/*
 * Builds the layout of the daily summary: sections, in them columns or panels, and for each panel
 * a title, a template and its options. `panel` turns a plain record of options into the numbered
 * entries of the format, and `dailySummaryFormat` puts them together. Whether an outlet is
 * American mostly changes the defaults themselves; only the daily P&L keeps its defaults and
 * states the differences as changed options. Categories and posting groups come from the menu, so
 * the ids in the options match those of the dishes sold.
 */
import type {
  DashboardFormat,
  DashboardOptionValue,
  DashboardPanelEntry,
} from '../../../src/common/dashboard/dashboard-format.service';
import { categories, postingGroups } from './menu';

/**
 * Values are given as text here, switches and numbers too: 'true', '10'.
 */
type Options = Record<string, DashboardOptionValue>;

/** The options of a panel stand as its defaults; `changed` are those that the corporate has set itself. */
function panel(
  name: string,
  title: string,
  defaults: Options = {},
  changed: Options = {},
): DashboardPanelEntry {
  // The order of the keys decides the ids, so a new option belongs at the end if the others are to
  // keep theirs.
  const names = Object.keys(defaults);
  // Numbers the options by their place, from 88001: for the daily P&L `showUSStyleGross` is 88002
  // and `showLabourCostSplit` is 88005. The count starts again with each panel, so an id means
  // something only within its own. A changed option has to be among the defaults too; otherwise
  // its place is -1 and it gets 88000, which belongs to no option.
  const idOf = (option: string) => String(88_001 + names.indexOf(option));
  // Defaults and changes stay apart: a changed value does not replace the default but points to it
  // by id.
  return {
    title,
    panel: { url: `partials/${name}.html` },
    defaultOptions: names.map((optionName) => ({
      id: idOf(optionName),
      optionName,
      defaultValue: defaults[optionName],
    })),
    options: Object.entries(changed).map(([option, value]) => ({
      dashboardPanelOptionId: idOf(option),
      value,
    })),
  };
}

/** Every panel that there is but the samples. `isAmerican` outlets read net figures. */
export function dailySummaryFormat(isAmerican: boolean): DashboardFormat {
  // Kept as an object so that it can be spread into the options of several panels.
  const useNet = { useNet: isAmerican ? 'true' : 'false' };
  // The names on both sides must stand in the same order. They have to match the menu letter by
  // letter: a category renamed there would make this throw when the format is built.
  const [hotDrinks, beer, mains] = ['Hot Drinks', 'Beer & Wine', 'Mains'].map(
    (name) => categories.find((category) => category.name === name)!.id,
  );
  // A ROW holds its panels directly, the other types hold them in columns. Top Products and Top
  // Drinks share one template and differ by title and options; the drinks are picked by the second
  // posting group, so the order of the groups in the menu counts.
  return {
    sections: [
      {
        type: 'ROW',
        panels: [
          panel(
            'dailyPL',
            'Daily P&L',
            {
              showPreGrossDeductions: 'true',
              showUSStyleGross: 'false',
              showLYNetSales: 'true',
              showLYNetSalesIndex: 'false',
              showLabourCostSplit: 'false',
              hideEmptyFields: 'true',
            },
            isAmerican ? { showUSStyleGross: 'true', showLabourCostSplit: 'true' } : {},
          ),
        ],
      },
      {
        type: 'THREE_COLUMN',
        columns: [
          {
            panels: [
              panel('tillSales', 'Sales by Till', { salesType: 'netSales' }),
              panel('paymentsBreakdown', 'Payments', {
                showSubtypes: isAmerican ? 'true' : 'false',
                excludeTypes: 'PAY_OUT, CASH_IN',
                includeTypes: '',
              }),
              panel('paymentsReconciliation', 'Payments Reconciliation', {
                excludeTypes: '',
                includeTips: 'false',
                includeSC: 'true',
              }),
            ],
          },
          {
            panels: [
              panel('salesByPostingGroup', 'Sales by Group', {
                showNet: useNet.useNet,
                maxResults: '10',
              }),
              panel('topCategorySales', 'Top Categories', { ...useNet, maxResults: '5' }),
              panel('topProductSalesItemized', 'Top Products', {
                ...useNet,
                maxItems: '8',
                postingGroupId: '',
              }),
              panel('topProductSalesItemized', 'Top Drinks', {
                ...useNet,
                maxItems: '5',
                postingGroupId: postingGroups[1].id,
              }),
              panel('topComps', 'Top Comps', { maxResults: '5' }),
              panel('upsellTable', 'Upsells', {
                maxResults: '5',
                showUpsellCount: 'false',
                subTitle: 'Sides and Desserts',
              }),
            ],
          },
          {
            panels: [
              panel('costOfSaleBreakdown', 'Cost of Sale'),
              panel('costOfGoodsBreakdown', 'Cost of Goods'),
              panel('dailyStockVariance', 'Stock Variance', { maxResults: '5' }),
              panel('topWastage', 'Top Wastage'),
            ],
          },
        ],
      },
      {
        type: 'TWO_ONE',
        columns: [
          {
            panels: [
              panel('hourlySalesAndWagesV2', 'Hourly Sales & Wages', {
                hideOverheadLabourWhenZero: 'true',
              }),
              panel('dayPartSalesSummary', 'Day Parts', useNet),
              panel('hourlyCategorySalesBreakdown', 'Hourly Categories', {
                ...useNet,
                useQuantity: isAmerican ? 'true' : 'false',
                categoryIds: [hotDrinks, beer, mains].join(),
              }),
            ],
          },
          {
            panels: [
              panel('clockExceptions', 'Clock Exceptions', { maxResults: '10' }),
              panel('keyTimings', 'Key Timings'),
              panel('kpi', 'KPI'),
              panel('odsNotes', 'Notes'),
            ],
          },
        ],
      },
      {
        type: 'TWO_COLUMN',
        columns: [
          { panels: [panel('hourlySales', 'Hourly Sales'), panel('splhChart', 'SPLH')] },
          {
            panels: [
              panel('weeklyDayPartSalesSummary', 'Week by Day Part'),
              panel('weeklyKPI', 'Weekly KPI'),
              panel('weeklyPL', 'Weekly P&L'),
            ],
          },
        ],
      },
    ],
  };
}
