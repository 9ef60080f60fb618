import { rootStates } from '../classic/root.states';
import { authorizationStates } from './components/authorization/authorization.states';
import { checklistStates } from './components/checklists/checklists.states';
import { clockingStates } from './components/clocking/clocking.states';
import { cashManagementStates } from './components/financial/cash-management/cash-management.states';
import { cashierSessionStates } from './components/financial/cashier-sessions/cashier-sessions.states';
import { checkoutStates } from './components/financial/checkout/checkout.states';
import { cashUpStates } from './components/financial/cash-up/cash-up.states';
import { dayPartStates } from './components/financial/day-parts/day-parts.states';
import { financialHomeStates } from './components/financial/home/financial-home.states';
import { liveSalesStates } from './components/financial/live-sales/live-sales.states';
import { outletOverviewStates } from './components/financial/outlet-overview/outlet-overview.states';
import { safeStates } from './components/financial/safe/safe.states';
import { bodyCheckStates } from './components/haccp/body-check/body-check.states';
import { haccpTaskStates } from './components/haccp/checklists/haccp-tasks.states';
import { equipmentCheckStates } from './components/haccp/equipment-check/equipment-check.states';
import { foodCheckStates } from './components/haccp/food-check/food-check.states';
import { haccpHomeStates } from './components/haccp/home/haccp-home.states';
import { managerSignOffStates } from './components/haccp/manager-sign-off/manager-sign-off.states';
import { absenceRequestStates } from './components/hrm/absence-requests/absence-requests.states';
import { hrmDashboardStates } from './components/hrm/dashboard/hrm-dashboard.states';
import { endOfNightStates } from './components/hrm/end-of-night/end-of-night.states';
import { ownScheduleStates } from './components/hrm/own-schedule/own-schedule.states';
import { rosterStates } from './components/hrm/roster/roster.states';
import { shiftRequestStates } from './components/hrm/shift-requests/shift-requests.states';
import { staffStates } from './components/hrm/staff/staff.states';
import { inventoryHomeStates } from './components/inventory/home/inventory-home.states';
import { inventoryCountEditStates } from './components/inventory/inventory-count/editor/inventory-count-edit.states';
import { countListStates } from './components/inventory/inventory-count/list/count-list.states';
import { wasteCountStates } from './components/inventory/inventory-count/waste/waste-count.states';
import { inventoryLiveStates } from './components/inventory/inventory-live/inventory-live.states';
import { inventoryOutletStates } from './components/inventory/inventory-outlet/inventory-outlet.states';
import { inventoryReportStates } from './components/inventory/inventory-report/inventory-report.states';
import { productMarginAnalysisStates } from './components/inventory/product-margin-analysis/product-margin-analysis.states';
import { recipeStates } from './components/inventory/recipes/recipes.states';
import { wasteAdjustmentStates } from './components/inventory/waste-adjustments/waste-adjustments.states';
import { mainStates } from './components/main/main.states';
import { odsStates } from './components/ods/ods.states';
import { labelCategoryStates } from './components/production-labels/categories/label-categories.states';
import { customLabelStates } from './components/production-labels/custom-label/custom-label.states';
import { olderPrinterChooserStates } from './components/production-labels/older-printer-chooser/older-printer-chooser.states';
import { productionPlanStates } from './components/production-labels/plans/production-plans.states';
import { productLabelStates } from './components/production-labels/product-labels/product-labels.states';
import { diaryStates } from './components/operations/diary/diary.states';
import { incidentStates } from './components/operations/incidents/incident.states';
import { trackerStates } from './components/operations/tracker/tracker.states';
import { commissaryManagementStates } from './components/purchasing/commissary-management/commissary-management.states';
import { orderDispatchStates } from './components/purchasing/commissary-management/dispatch/order-dispatch.states';
import { ordersEditStates } from './components/purchasing/orders/editor/orders-edit.states';
import { orderListStates } from './components/purchasing/orders/list/order-list.states';
import { supplierDashboardStates } from './components/purchasing/supplier-management/dashboard/supplier-dashboard.states';
import { supplierMgmtEditStates } from './components/purchasing/supplier-management/editor/supplier-mgmt-edit.states';
import { documentListStates } from './components/purchasing/supplier-management/lists/document-list.states';
import { changePasswordStates } from './components/settings/change-password/change-password.states';
import { deviceLabStates } from './components/settings/device-lab/device-lab.states';
import { logStates } from './components/settings/logs/logs.states';
import { setupHomeStates } from './components/settings/setup/home/setup-home.states';
import { settingsMenuStates } from './components/settings/menu/menu.states';
import { roleAdministrationStates } from './components/settings/permission-management/roles.states';
import { outletAdministrationStates } from './components/settings/permission-management/outlets.states';
import { notificationStates } from './components/settings/notifications/notifications.states';
import { labelPrinterStates } from './components/settings/setup/label-printers/label-printers.states';
import { locationSetupStates } from './components/settings/setup/locations/location-setup.states';
import { probeSetupStates } from './components/settings/setup/probes/probes.states';
import { productSetupStates } from './components/settings/setup/products/product-setup.states';
import { supplierSetupStates } from './components/settings/setup/suppliers/supplier-setup.states';
import { testPageStates } from './components/settings/test-page/test-page.states';
import { wellnessStates } from './components/wellness/wellness.states';
import type { ScreenState } from './core/navigation/screen-state';

/** Every screen of the app. Addresses match in this order, the features before the root table. */
export const screens: ScreenState[] = [
  ...authorizationStates,
  ...clockingStates,
  ...mainStates,
  ...deviceLabStates,
  ...settingsMenuStates,
  ...testPageStates,
  ...changePasswordStates,
  ...logStates,
  ...setupHomeStates,
  ...probeSetupStates,
  ...notificationStates,
  ...labelPrinterStates,
  ...locationSetupStates,
  ...productSetupStates,
  ...supplierSetupStates,
  ...roleAdministrationStates,
  ...outletAdministrationStates,
  ...labelCategoryStates,
  ...productLabelStates,
  ...customLabelStates,
  ...olderPrinterChooserStates,
  ...checklistStates,
  ...haccpHomeStates,
  ...bodyCheckStates,
  ...equipmentCheckStates,
  ...foodCheckStates,
  ...haccpTaskStates,
  ...managerSignOffStates,
  ...financialHomeStates,
  ...odsStates,
  ...cashManagementStates,
  ...cashierSessionStates,
  ...checkoutStates,
  ...safeStates,
  ...cashUpStates,
  ...liveSalesStates,
  ...dayPartStates,
  ...outletOverviewStates,
  ...hrmDashboardStates,
  ...rosterStates,
  ...endOfNightStates,
  ...shiftRequestStates,
  ...ownScheduleStates,
  ...absenceRequestStates,
  ...staffStates,
  ...inventoryHomeStates,
  ...countListStates,
  ...wasteCountStates,
  // The addresses of the counts would match theirs.
  ...wasteAdjustmentStates,
  ...inventoryCountEditStates,
  ...inventoryLiveStates,
  ...inventoryReportStates,
  ...inventoryOutletStates,
  ...recipeStates,
  ...productMarginAnalysisStates,
  ...orderListStates,
  ...commissaryManagementStates,
  ...orderDispatchStates,
  ...ordersEditStates,
  ...supplierDashboardStates,
  ...documentListStates,
  ...supplierMgmtEditStates,
  ...productionPlanStates,
  ...diaryStates,
  ...incidentStates,
  ...trackerStates,
  ...wellnessStates,
  ...rootStates,
];
