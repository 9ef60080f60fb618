/*
 * Runs a table of forms through one test: leaving a form asks first only while a field differs
 * from what it held on opening. Each row opens its form with PARAMS as the screen's parameters and
 * RECORD both as the data handed over and as the fake server's answer for a single object, so the
 * ids in the two constants have to agree. The test then asks three times: untouched, after typing,
 * and after typing the opening value back. A further form joins by adding a row.
 */
import type { Type } from '@angular/core';
import { CreateExpenseController } from '../classic/finance/banking/create-expense.ctrl';
import { StaffScreen } from '../testing/staff-screen';
import { ItemEditCtrl } from './components/checklists/set-up/item-edit.ctrl';
import { CashierSessionStartCtrl } from './components/financial/cashier-sessions/cashier-session-start.ctrl';
import { OutletCashupCtrl } from './components/financial/cash-up/one-form/outlet-cashup.ctrl';
import { EmployeeAbsenceCtrl } from './components/hrm/own-schedule/absence-form/employee-absence.ctrl';
import { AddShiftCtrl } from './components/hrm/roster/shifts/add-shift.ctrl';
import { StaffAddEditAppraisalCtrl } from './components/hrm/staff/appraisals/staff-add-edit-appraisal.ctrl';
import { StaffDisciplinaryDetailCtrl } from './components/hrm/staff/disciplinary/staff-disciplinary-detail.ctrl';
import { StaffAddEditEmployeeCtrl } from './components/hrm/staff/new-employee/new-employee.ctrl';
import { AddPayRateCtrl } from './components/hrm/staff/payroll/add-pay-rate.ctrl';
import { StaffPayrollCtrl } from './components/hrm/staff/payroll/staff-payroll.ctrl';
import { StaffBankingCtrl } from './components/hrm/staff/personal-data/staff-banking.ctrl';
import { StaffPersonalCtrl } from './components/hrm/staff/personal-data/staff-personal.ctrl';
import { AddRequestsCtrl } from './components/hrm/staff/requests/add-requests.ctrl';
import { StaffSecurityCtrl } from './components/hrm/staff/security/staff-security.ctrl';
import { StaffTerminateCtrl } from './components/hrm/staff/termination/staff-terminate.ctrl';
import { AddTrainingCtrl } from './components/hrm/staff/training/add-training.ctrl';
import { IncidentLogEntryCtrl } from './components/operations/incidents/incident-log-entry.ctrl';
import { RequestTrackerEntryController } from './components/operations/tracker/request-tracker-entry.ctrl';
import { ChangePasswordCtrl } from './components/settings/change-password/change-password.ctrl';
import { CorporateEditController } from './components/settings/permission-management/corporate-editor/corporate-edit.ctrl';
import { CompanyNewController } from './components/settings/permission-management/new-outlet/company-new.ctrl';
import { EditPrinterController } from './components/settings/setup/label-printers/edit-printer.ctrl';
import { NewCategorySetupCtrl } from './components/settings/setup/products/add-category-setup.ctrl';
import { CategoryDetailSetupCtrl } from './components/settings/setup/products/edit-category-setup.ctrl';
import { ProductDetailSetupCtrl } from './components/settings/setup/products/edit-product-setup.ctrl';
import { NewSupplierSetupCtrl } from './components/settings/setup/suppliers/add-supplier-setup.ctrl';
import { SupplierProductDetailSetupCtrl } from './components/settings/setup/suppliers/edit-supplier-product.ctrl';
import { SupplierDetailSetupCtrl } from './components/settings/setup/suppliers/supplier-detail-setup.ctrl';

/** A record that holds something in every field that the forms below show. */
const RECORD = {
  ...{ id: 5, firstName: 'Ines', lastName: 'Duarte', companyId: 7, personId: 5, staffNumber: '12' },
  ...{ email: 'ines@quay.test', securityLevelId: 3, bankName: 'Harbour Bank', unitId: 1 },
  ...{ name: 'Bar', code: 'B', description: 'Spirits', notes: 'Late', issueDate: '2024-03-06' },
  ...{ caseSize: 6, packSize: 1, cost: 4.5, stockCode: 'S1', inventoryUnitPackSize: 70 },
  appraisal: { id: 5, personId: 5, companyId: 7, appraisalDate: '2024-03-06T00:00:00Z' },
  appraisalAssessmentsExtended: [{ appraisalItemId: 2, appraisalLevel: 3, note: 'Good' }],
};
/**
 * These ids fit both RECORD and the fake server. A path that ends in /5 is answered with RECORD,
 * whose own id and personId are 5, and corporateId 1 fits the corporates/1 path. A number changed
 * here alone can leave a form with null where it expects its record.
 */
const PARAMS = {
  ...{ id: 5, personId: 5, appraisalId: 5, companyId: 7, corporateId: 1, categoryId: 5 },
  ...{ productId: 5, supplierId: 5, printerId: 5, itemId: 5, taskId: 5, appliesTo: '' },
};

// A row holds the name for the test title, the form, the label of the field to type in and the
// text which that field shows on opening; without the fourth the field opens empty. The text can
// come from another field than the label suggests: Unit Pack Size expects 70, which is
// inventoryUnitPackSize and not the packSize of 1, and the corporate Name expects the description,
// Spirits. The 09:00 of the new shift is not in RECORD at all.
it.each<[string, Type<unknown>, string, string?]>([
  ['personal data', StaffPersonalCtrl, 'Middle Initial'],
  ['bank details', StaffBankingCtrl, 'Bank Name', 'Harbour Bank'],
  ['staff number', StaffPayrollCtrl, 'Staff Number', '12'],
  ['pay rate', AddPayRateCtrl, 'Pay Rate* :'],
  ['security level', StaffSecurityCtrl, 'Security Level:', '3'],
  ['course', AddTrainingCtrl, 'Trainer'],
  ['disciplinary record', StaffDisciplinaryDetailCtrl, 'Notes', 'Late'],
  ['appraisal', StaffAddEditAppraisalCtrl, 'Details', 'Good'],
  ['termination', StaffTerminateCtrl, "Manager's Comments"],
  ["absence of one's staff", AddRequestsCtrl, 'Message'],
  ['new employee', StaffAddEditEmployeeCtrl, 'First Name'],
  ['own absence', EmployeeAbsenceCtrl, 'Message'],
  ['new shift', AddShiftCtrl, 'Start Time *', '09:00'],
  ['incident', IncidentLogEntryCtrl, 'Incident Description'],
  ['case', RequestTrackerEntryController, 'Subject of Issue *'],
  ['checklist', ItemEditCtrl, 'Description', 'Spirits'],
  ['cashier session', CashierSessionStartCtrl, 'Drawer Starting Balance:'],
  ['cash close', OutletCashupCtrl, 'Lodgement Bag #'],
  ['expense', CreateExpenseController, 'Details'],
  ['password', ChangePasswordCtrl, 'New Password *'],
  ['corporate', CorporateEditController, 'Name', 'Spirits'],
  ['new outlet', CompanyNewController, 'Email'],
  ['printer', EditPrinterController, 'Name*', 'Bar'],
  ['new category', NewCategorySetupCtrl, 'Category Name (required)'],
  ['category', CategoryDetailSetupCtrl, 'Category Name (required)', 'Spirits'],
  ['product', ProductDetailSetupCtrl, 'Unit Pack Size (required)', '70'],
  ['new supplier', NewSupplierSetupCtrl, 'Phone'],
  ['supplier', SupplierDetailSetupCtrl, 'Supplier Name (required)', 'Bar'],
  ['product of a supplier', SupplierProductDetailSetupCtrl, 'Cost (required)', '4.5'],
])('whoever leaves a changed %s is asked, and nobody else', async (_, form, field, opened = '') => {
  const screen = new StaffScreen(PARAMS, 'tab.editSupplierSetup');
  // The first pattern that matches wins, so lists must be tested before single records: a path
  // like /items/5 also ends in /5 and would otherwise get RECORD where a list is due.
  screen.server.otherwise(({ path }) => {
    // The id 2 is the appraisalItemId in RECORD, which ties the note "Good" to this item for the
    // appraisal row.
    if (/\/(items|levels)/.test(path)) return [{ id: 2, title: 'Care' }];
    if (/payRate|types/.test(path)) return [];
    // A path that none of the patterns know gets null, so a form that needs a record from a new
    // address needs its ending added here.
    return /\/5$|event$|person$|31$|corporates\/1$/.test(path) ? RECORD : null;
  });
  // The ids are handed over as text, while the server's answer keeps them as numbers.
  await screen.open(form, { ...RECORD, id: '5', companyId: '7' } as never);
  // Not each form has this hook, hence the optional call. It runs before the wait, so that work it
  // starts can settle before the first question.
  screen.moments.beforeEnter?.();
  await screen.ready();
  // Filling the fields from the loaded record must not count as a change.
  expect(await screen.asksBeforeLeaving()).toBe(false);
  // 1234 differs from the opening text of each row, so this is a real change everywhere in the
  // table.
  await screen.type(field, '1234');
  expect(await screen.asksBeforeLeaving()).toBe(true);
  // Typing the old text back must end the question, so a form has to compare values; a mark set at
  // the first key would fail here. The supplier's product has a cost of 4.5 as a number and gets
  // "4.5" typed, which must count as equal.
  await screen.type(field, opened);
  expect(await screen.asksBeforeLeaving()).toBe(false);
});
