import type { Type } from '@angular/core';
import { PaymentsBreakdownController } from './panels/cash/payments-breakdown';
import { PaymentsReconciliationController } from './panels/cash/payments-reconciliation';
import { ClockExceptionsController } from './panels/labour/clock-exceptions';
import { HourlySalesAndWagesV2Controller } from './panels/labour/hourly-sales-and-wages';
import { DailyPLController } from './panels/record/daily-pl';
import { KeyTimingsController } from './panels/record/key-timings';
import { KPIController } from './panels/record/kpi';
import { OdsNotesController } from './panels/record/ods-notes';
import { DayPartSalesSummaryController } from './panels/sales/day-part-sales-summary';
import { HourlyCategorySalesBreakdownController } from './panels/sales/hourly-category-sales-breakdown';
import { SalesByPostingGroupController } from './panels/sales/sales-by-posting-group';
import { TillSalesController } from './panels/sales/till-sales';
import { TopCategorySalesController } from './panels/sales/top-category-sales';
import { TopCompsController } from './panels/sales/top-comps';
import { TopProductSalesController } from './panels/sales/top-product-sales';
import { UpsellController } from './panels/sales/upsell-table';
import { SampleChart } from './panels/samples/sample-chart';
import { SamplePanel } from './panels/samples/sample-panel';
import { CostOfGoodsController, CostOfSaleController } from './panels/stock/cost-breakdown';
import { DailyStockVarianceController } from './panels/stock/daily-stock-variance';
import { TopWastageController } from './panels/stock/top-wastage';

/** By the names that the service has for them. Reports of weeks are left to larger screens. */
const views: Record<string, Type<unknown>> = {
  clockExceptions: ClockExceptionsController,
  costOfGoodsBreakdown: CostOfGoodsController,
  costOfSaleBreakdown: CostOfSaleController,
  dailyPL: DailyPLController,
  dailyStockVariance: DailyStockVarianceController,
  dayPartSalesSummary: DayPartSalesSummaryController,
  hourlyCategorySalesBreakdown: HourlyCategorySalesBreakdownController,
  hourlySalesAndWagesV2: HourlySalesAndWagesV2Controller,
  keyTimings: KeyTimingsController,
  kpi: KPIController,
  odsNotes: OdsNotesController,
  paymentsBreakdown: PaymentsBreakdownController,
  paymentsReconciliation: PaymentsReconciliationController,
  salesByPostingGroup: SalesByPostingGroupController,
  sampleChart: SampleChart,
  samplePanel: SamplePanel,
  tillSales: TillSalesController,
  topCategorySales: TopCategorySalesController,
  topComps: TopCompsController,
  topProductSalesItemized: TopProductSalesController,
  topWastage: TopWastageController,
  upsellTable: UpsellController,
};

/** What a daily summary may show, for `DASHBOARD_PANELS`. */
export const panelViews = Object.fromEntries(
  Object.entries(views).map(([name, view]) => [
    `components/ods/partials/${name}.html`,
    () => Promise.resolve(view),
  ]),
);
