/*
 * Declares the screens for creating a corporate, editing one and editing a role. Each is imported
 * only when its `screen` function is called, so its code is not loaded with this table. The edit
 * addresses carry the ids.
 */
import type { ScreenState } from '../../../core/navigation/screen-state';

/** Corporates themselves, their roles, and what those may do. */
export const roleAdministrationStates: ScreenState[] = [
  {
    name: 'tab.corporate_new',
    url: '/corporate',
    root: true,
    keep: false,
    screen: () =>
      import('./new-corporate/corporate-new.ctrl').then((m) => m.CorporateNewController),
  },
  {
    name: 'tab.corporate_edit',
    url: '/corporate/edit/:id',
    keep: false,
    screen: () =>
      import('./corporate-editor/corporate-edit.ctrl').then((m) => m.CorporateEditController),
  },
  {
    name: 'tab.corporate_role_edit',
    url: '/corporate/:corporateId/role/edit/:roleId',
    keep: false,
    screen: () =>
      import('./role-editor/corporate-role-edit.ctrl').then((m) => m.CorporateRoleEditController),
  },
];
