import type { ScreenState } from '../../../core/navigation/screen-state';
import { onlyWith, onlyWithPerson, withPersonsOutlet } from './person-record/person-hand-over';

/** In the order in which addresses match: "new-employee" is nobody's id. */
export const staffStates: ScreenState[] = [
  {
    name: 'tab.staffList',
    url: '/staffList/:id',
    root: true,
    keep: false,
    screen: () => import('./staff-list/staff-list.ctrl').then((m) => m.StaffListCtrl),
  },
  {
    name: 'tab.newEmployee',
    url: '/staff/new-employee',
    keep: false,
    screen: () =>
      import('./new-employee/new-employee.ctrl').then((m) => m.StaffAddEditEmployeeCtrl),
  },
  {
    name: 'tab.staffDetail',
    url: '/staff/:id',
    keep: false,
    params: { employeeDetails: '' },
    screen: () => import('./staff-detail/staff-detail.ctrl').then((m) => m.StaffDetailCtrl),
  },
  {
    name: 'tab.staffTraining',
    url: '/staff/training/:id',
    keep: false,
    screen: () => import('./training/staff-training.ctrl').then((m) => m.StaffTrainingCtrl),
  },
  {
    name: 'tab.addTraining',
    url: '/staff/training/add/:id',
    keep: false,
    screen: () => import('./training/add-training.ctrl').then((m) => m.AddTrainingCtrl),
  },
  {
    name: 'tab.staffRequests',
    url: '/staff/requests/:id',
    keep: false,
    screen: () => import('./requests/staff-requests.ctrl').then((m) => m.StaffRequestsCtrl),
  },
  {
    name: 'tab.addRequests',
    url: '/staff/requests/add/:personId',
    keep: false,
    screen: () => import('./requests/add-requests.ctrl').then((m) => m.AddRequestsCtrl),
  },
  {
    name: 'tab.staffDisciplinary',
    url: '/staff/disciplinary/:id',
    keep: false,
    screen: () =>
      import('./disciplinary/staff-disciplinary.ctrl').then((m) => m.StaffDisciplinaryCtrl),
  },
  {
    name: 'tab.staffDisciplinaryDetails',
    url: '/staff/disciplinary/details/:id',
    keep: false,
    params: { personId: '' },
    redirectTo: onlyWith('id', 'personId'),
    screen: () =>
      import('./disciplinary/staff-disciplinary-detail.ctrl').then(
        (m) => m.StaffDisciplinaryDetailCtrl,
      ),
  },
  {
    name: 'tab.staffPersonal',
    url: '/staff/detail/personal',
    keep: false,
    redirectTo: onlyWithPerson,
    screen: () => import('./personal-data/staff-personal.ctrl').then((m) => m.StaffPersonalCtrl),
  },
  {
    name: 'tab.staffSecurity',
    url: '/staff/detail/security/:personId',
    keep: false,
    params: { personId: null },
    redirectTo: onlyWithPerson,
    screen: () => import('./security/staff-security.ctrl').then((m) => m.StaffSecurityCtrl),
  },
  {
    name: 'tab.addUserRole',
    url: '/staff/detail/security/add/:personId',
    keep: false,
    params: { personId: null },
    redirectTo: onlyWithPerson,
    screen: () => import('./security/add-user-role.ctrl').then((m) => m.AddUserRoleCtrl),
  },
  {
    name: 'tab.staffAppraisal',
    url: '/staff/detail/appraisal/:personId',
    keep: false,
    params: { personId: null, companyId: null },
    redirectTo: withPersonsOutlet,
    screen: () =>
      import('./appraisals/appraisal-settings.ctrl').then((m) => m.AppraisalSettingsCtrl),
  },
  {
    name: 'tab.staffAddAppraisal',
    url: '/staff/detail/appraisal/add/:personId',
    keep: false,
    params: { personId: null, companyId: null, appraisalId: null },
    redirectTo: onlyWith('companyId'),
    screen: () =>
      import('./appraisals/staff-add-edit-appraisal.ctrl').then((m) => m.StaffAddEditAppraisalCtrl),
  },
  {
    name: 'tab.staffBanking',
    url: '/staff/detail/banking',
    keep: false,
    redirectTo: onlyWithPerson,
    screen: () => import('./personal-data/staff-banking.ctrl').then((m) => m.StaffBankingCtrl),
  },
  {
    name: 'tab.staffPayroll',
    url: '/staff/detail/payroll',
    keep: false,
    redirectTo: onlyWithPerson,
    screen: () => import('./payroll/staff-payroll.ctrl').then((m) => m.StaffPayrollCtrl),
  },
  // Shares the address of the payroll, which always opens that: reached by its name alone.
  {
    name: 'tab.addPayRate',
    url: '/staff/detail/payroll',
    keep: false,
    redirectTo: onlyWithPerson,
    screen: () => import('./payroll/add-pay-rate.ctrl').then((m) => m.AddPayRateCtrl),
  },
  {
    name: 'tab.staffEmergency',
    url: '/staff/detail/emergency',
    keep: false,
    redirectTo: onlyWithPerson,
    screen: () => import('./personal-data/staff-emergency.ctrl').then((m) => m.StaffEmergencyCtrl),
  },
  {
    name: 'tab.staffTerminate',
    url: '/staff/detail/terminate',
    keep: false,
    redirectTo: onlyWithPerson,
    screen: () => import('./termination/staff-terminate.ctrl').then((m) => m.StaffTerminateCtrl),
  },
  {
    name: 'tab.staff-outlets',
    url: '/staff-outlets',
    keep: false,
    screen: () => import('./staff-list/staff-outlets.ctrl').then((m) => m.StaffOutletsCtrl),
  },
];
