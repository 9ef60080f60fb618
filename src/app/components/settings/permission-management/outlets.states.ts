import type { ScreenState } from '../../../core/navigation/screen-state';

/** The corporates that somebody administers, and their outlets. */
export const outletAdministrationStates: ScreenState[] = [
  {
    name: 'tab.permission_management',
    url: '/permission-management',
    root: true,
    keep: false,
    screen: () => import('./corporates/corporates.ctrl').then((m) => m.CorporatesController),
  },
  {
    name: 'tab.corporate_view',
    url: '/corporate/:id',
    keep: false,
    screen: () =>
      import('./corporate-view/corporate-view.ctrl').then((m) => m.CorporateViewController),
  },
  {
    name: 'tab.company_edit',
    url: '/corporate/:corporateId/company/:companyId',
    keep: false,
    screen: () => import('./outlet-editor/company-edit.ctrl').then((m) => m.CompanyEditController),
  },
  {
    name: 'tab.company_new',
    url: '/corporate/:corporateId/new-company',
    keep: false,
    screen: () => import('./new-outlet/company-new.ctrl').then((m) => m.CompanyNewController),
  },
];
