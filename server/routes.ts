import { administeredCorporateRoutes } from './routes/administration/corporates';
import { rolePermissionRoutes } from './routes/administration/role-permissions';
import { administeredRoleRoutes } from './routes/administration/roles';
import { outletAdministrationRoutes } from './routes/administration/outlets';
import { settingAdministrationRoutes } from './routes/administration/settings';
import { userAdministrationRoutes } from './routes/administration/users';
import { attachmentRoutes } from './routes/attachments';
import { bannerRoutes } from './routes/banners';
import { cashSheetRoutes } from './routes/cash/cash-sheets';
import { checkoutRoutes } from './routes/cash/checkout';
import { drawerRoutes } from './routes/cash/drawers';
import { pollRoutes } from './routes/cash/polls';
import { safeRoutes } from './routes/cash/safes';
import { tillRoutes } from './routes/cash/tills';
import { clockingRoutes } from './routes/clocking';
import { countRoutes } from './routes/counts';
import { deviceRoutes } from './routes/devices';
import { documentRoutes } from './routes/documents';
import { employeeRoutes } from './routes/employees';
import { haccpCheckRoutes } from './routes/haccp-checks';
import { haccpListRoutes } from './routes/haccp-lists';
import { haccpSignOffRoutes } from './routes/haccp-sign-off';
import { labelRoutes } from './routes/labels';
import { absenceRoutes } from './routes/hrm/absences';
import { endOfNightRoutes } from './routes/hrm/end-of-night';
import { rosterRoutes } from './routes/hrm/rosters';
import { shiftRequestRoutes } from './routes/hrm/shift-requests';
import { shiftRoutes } from './routes/hrm/shifts';
import { logbookRoutes } from './routes/operations/logbooks';
import { marginRoutes } from './routes/margins';
import { messageRoutes } from './routes/messages';
import { outletRoutes } from './routes/outlets';
import { permissionRoutes } from './routes/permissions';
import { pinRoutes } from './routes/pins';
import { printerRoutes } from './routes/printers';
import { productionPlanRoutes } from './routes/production-plans';
import { recipeRoutes } from './routes/recipes';
import { sampleItemRoutes } from './routes/sample-items';
import { sentCountRoutes } from './routes/sent-counts';
import { sentTransactionRoutes } from './routes/purchasing/sent-transactions';
import { clockingExceptionRoutes } from './routes/hrm/clocking-exceptions';
import { bankingRoutes } from './routes/finance/banking';
import { invoiceRoutes } from './routes/finance/invoices';
import { rosterSectionRoutes } from './routes/hrm/sections';
import { checkRoutes } from './routes/sales/checks';
import { dailySummaryRoutes } from './routes/sales/daily-summary';
import { liveSalesRoutes } from './routes/sales/live-sales';
import { paymentRoutes } from './routes/sales/payments';
import { salesAndWagesRoutes } from './routes/sales/sales-and-wages';
import { salesReportRoutes } from './routes/sales/sales-reports';
import { stockLossRoutes } from './routes/sales/stock-losses';
import { serverRoutes } from './routes/server';
import { settingRoutes } from './routes/settings';
import { categorySetupRoutes } from './routes/setup/categories';
import { locationSetupRoutes } from './routes/setup/locations';
import { productSetupRoutes } from './routes/setup/products';
import { supplierSetupRoutes } from './routes/setup/suppliers';
import { signInRoutes } from './routes/sign-in';
import { signUpRoutes } from './routes/sign-up';
import { appraisalRoutes } from './routes/staff/appraisals';
import { disciplinaryRoutes } from './routes/staff/disciplinary';
import { payRateRoutes } from './routes/staff/pay-rates';
import { personRecordRoutes } from './routes/staff/person-records';
import { photoRoutes } from './routes/staff/photos';
import { staffOptionRoutes } from './routes/staff/staff-options';
import { staffRoleRoutes } from './routes/staff/staff-roles';
import { trainingRoutes } from './routes/staff/training';
import { stockFigureRoutes } from './routes/stock-figures';
import { stockProductRoutes } from './routes/stock-products';
import { supplierDocumentRoutes } from './routes/purchasing/supplier-documents';
import { supplierRoutes } from './routes/purchasing/suppliers';
import { taskFilterRoutes } from './routes/task-filters';
import { taskRoutes } from './routes/tasks';
import { tipRoutes } from './routes/tips';
import { transactionRoutes } from './routes/purchasing/transactions';
import { vocabularyRoutes } from './routes/vocabulary';
import { wasteAdjustmentRoutes } from './routes/purchasing/waste-adjustments';
import { wellnessRoutes } from './routes/wellness';
import type { Service } from './service';

/**
 * Every domain of the service, one file each. Its data is a field of `World`, its routes look like
 *
 *     export function recipeRoutes(service: Service): void {
 *       service.get('recipes/:outletId', (call) => {
 *         const outlet = call.outlet(call.param('outletId')); // refuses outlets of others
 *         return call.world.recipes.filter((recipe) => recipe.companyId === outlet.id);
 *       });
 *     }
 *
 * A route answers what its function gives, or the status and message of a `Refusal` that it throws.
 */
export const domains: ((service: Service) => void)[] = [
  absenceRoutes,
  administeredCorporateRoutes,
  administeredRoleRoutes,
  appraisalRoutes,
  attachmentRoutes,
  bankingRoutes,
  bannerRoutes,
  cashSheetRoutes,
  categorySetupRoutes,
  checkoutRoutes,
  checkRoutes,
  clockingExceptionRoutes,
  clockingRoutes,
  countRoutes,
  dailySummaryRoutes,
  deviceRoutes,
  disciplinaryRoutes,
  documentRoutes,
  drawerRoutes,
  employeeRoutes,
  endOfNightRoutes,
  haccpCheckRoutes,
  haccpListRoutes,
  haccpSignOffRoutes,
  invoiceRoutes,
  labelRoutes,
  liveSalesRoutes,
  locationSetupRoutes,
  logbookRoutes,
  marginRoutes,
  messageRoutes,
  outletAdministrationRoutes,
  outletRoutes,
  payRateRoutes,
  paymentRoutes,
  permissionRoutes,
  personRecordRoutes,
  photoRoutes,
  pinRoutes,
  pollRoutes,
  printerRoutes,
  productionPlanRoutes,
  productSetupRoutes,
  recipeRoutes,
  rolePermissionRoutes,
  rosterRoutes,
  rosterSectionRoutes,
  safeRoutes,
  salesAndWagesRoutes,
  salesReportRoutes,
  sampleItemRoutes,
  sentCountRoutes,
  sentTransactionRoutes,
  serverRoutes,
  settingAdministrationRoutes,
  settingRoutes,
  shiftRequestRoutes,
  shiftRoutes,
  signInRoutes,
  signUpRoutes,
  staffOptionRoutes,
  staffRoleRoutes,
  stockFigureRoutes,
  stockLossRoutes,
  stockProductRoutes,
  supplierDocumentRoutes,
  supplierRoutes,
  supplierSetupRoutes,
  taskFilterRoutes,
  taskRoutes,
  tillRoutes,
  tipRoutes,
  trainingRoutes,
  transactionRoutes,
  userAdministrationRoutes,
  vocabularyRoutes,
  wasteAdjustmentRoutes,
  wellnessRoutes,
];
