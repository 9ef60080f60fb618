/*
 * Gives administration screens their access to corporates, outlets, settings, roles and
 * permissions, and answers whether an action is allowed. Plain reads and writes go straight to
 * `ServerHttp`, while the methods ending in `Resource` return a `TargetResource` bound to an
 * address, through which the caller then works. Two private builders make the addresses: `url` for
 * what lies under a corporate, `settingsUrl` for the settings of an outlet, which are reached
 * without the corporate's id.
 */
import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import type { DescribedRecord } from '../described-record';
import { type Reply, type RequestOptions, ServerHttp } from '../http/server-http';
import type {
  AlertCategory,
  AlertMessageType,
  CompanyRecord,
  CompanySetting,
  CompanySummary,
  CorporateRecord,
  CorporateSummary,
  CorporateUpdate,
  NamedRecord,
  NewCompany,
  RoleActionPermission,
  RoleAlert,
  RoleUiPermission,
  RoleView,
  UiObject,
  UiObjectType,
} from './corporate-records';
import { TargetResource } from './target-resource';

/** What people may do, and the corporates with their outlets and roles for those who administer them. */
@Injectable({ providedIn: 'root' })
export class SecurityManagerService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** Asks what the account whose login token the request carries may do. */
  isActionAllowed(
    action: string,
    options: RequestOptions = {},
  ): Promise<Reply<{ success?: boolean } | null>> {
    const url = this.api.getUrl('security/isAllowed');
    // `params` comes after the spread, so any `params` in the caller's options are replaced, not
    // merged; the other options pass through.
    return this.http.get(url, { ...options, params: { action } });
  }

  /** Those that the signed-in person may administer. */
  getAllAllowedCorporates(): Promise<CorporateSummary[]> {
    return this.http.getList(this.url());
  }

  async getCorporate(corporateId: string): Promise<CorporateRecord | null> {
    return (await this.http.get<CorporateRecord | null>(this.url(corporateId))).data;
  }

  /**
   * The id serves twice, in the address and in the body, so the corporate that is addressed is the
   * one the body names.
   */
  async updateCorporate(corporate: CorporateUpdate): Promise<void> {
    await this.http.put(this.url(corporate.corporate_id), corporate);
  }

  getAllAllowedCompanies(corporateId: string): Promise<CompanySummary[]> {
    return this.http.getList(this.url(corporateId, 'companies'));
  }

  /** One that is sent twice is made twice. */
  async createCompany(company: NewCompany): Promise<void> {
    await this.http.post(this.url(company.corporateId, 'companies'), company);
  }

  /**
   * Returns the resource itself, not a promise. Its address already ends in the outlet's id,
   * whereas the role resources below are bound to the address of a collection.
   */
  getCompanyResource(corporateId: string, companyId: string): TargetResource<CompanyRecord> {
    return new TargetResource(this.http, this.url(corporateId, 'companies', companyId));
  }

  getCompanySettingGroups(companyId: string): Promise<DescribedRecord[]> {
    return this.http.getList(this.settingsUrl(companyId));
  }

  getCompanySettings(companyId: string, groupId: string): Promise<CompanySetting[]> {
    return this.http.getList(this.settingsUrl(companyId, groupId));
  }

  /** Without a group there are no settings. */
  async saveCompanySettings(
    companyId: string,
    groupId: string | null,
    settings: readonly CompanySetting[],
  ): Promise<void> {
    // A null or empty group adds no segment, so the address ends at "settingGroups"; with group
    // "7" it ends at "settingGroups/7".
    await this.http.put(this.settingsUrl(companyId, ...(groupId ? [groupId] : [])), settings);
    // Reached only when the write has succeeded; a rejected one leaves the cache as it was. The
    // setting reads above ask for no caching, so this matters for answers that other users of
    // `ServerHttp` have cached.
    this.http.forgetCached();
  }

  /**
   * The second type argument, here `'roleId'`, differs for each kind of role resource; keep it in
   * step with the collection in the address.
   */
  getCorporateRolesResource(corporateId: string): TargetResource<DescribedRecord, 'roleId'> {
    return new TargetResource(this.http, this.url(corporateId, 'roles'));
  }

  getCorporateRoleViewsResource(
    corporateId: string,
    roleId: string,
  ): TargetResource<RoleView, 'viewId'> {
    return new TargetResource(this.http, this.url(corporateId, 'roles', roleId, 'views'));
  }

  /** What the role may do, action groups and single actions alike. */
  getCorporateRoleActionsResource(
    corporateId: string,
    roleId: string,
  ): TargetResource<RoleActionPermission, 'permissionId'> {
    return new TargetResource(this.http, this.url(corporateId, 'roles', roleId, 'actions'));
  }

  getCorporateRoleUiPermissionsResource(
    corporateId: string,
    roleId: string,
  ): TargetResource<RoleUiPermission, 'uiPermissionId'> {
    return new TargetResource(this.http, this.url(corporateId, 'roles', roleId, 'uiPermissions'));
  }

  getCorporateRoleAlertsResource(
    corporateId: string,
    roleId: string,
  ): TargetResource<RoleAlert, 'alertId'> {
    return new TargetResource(this.http, this.url(corporateId, 'roles', roleId, 'alerts'));
  }

  getCorporateViews(corporateId: string): Promise<RoleView[]> {
    return this.http.getList(this.url(corporateId, 'views'));
  }

  getCorporateActionGroups(corporateId: string): Promise<DescribedRecord[]> {
    return this.http.getList(this.url(corporateId, 'actionGroups'));
  }

  getCorporateActions(corporateId: string): Promise<NamedRecord[]> {
    return this.http.getList(this.url(corporateId, 'actions'));
  }

  getCorporateUiObjectTypes(corporateId: string): Promise<UiObjectType[]> {
    return this.http.getList(this.url(corporateId, 'uiObjectTypes'));
  }

  getCorporateUiViews(corporateId: string): Promise<UiObject[]> {
    return this.http.getList(this.url(corporateId, 'uiViews'));
  }

  getCorporateListViewers(corporateId: string): Promise<UiObject[]> {
    return this.http.getList(this.url(corporateId, 'listViewers'));
  }

  getCorporateViewPages(corporateId: string, viewId: string): Promise<UiObject[]> {
    return this.http.getList(this.url(corporateId, 'uiViews', viewId, 'pages'));
  }

  getCorporateListPages(corporateId: string, listViewerId: string): Promise<UiObject[]> {
    return this.http.getList(this.url(corporateId, 'listViewers', listViewerId, 'pages'));
  }

  /**
   * Pages hang under a view, so both ids are needed: view "3" and page "8" give
   * "uiViews/3/pages/8/displayElements" below the corporate.
   */
  getCorporateViewPageDisplayElement(
    corporateId: string,
    viewId: string,
    pageId: string,
  ): Promise<UiObject[]> {
    const url = this.url(corporateId, 'uiViews', viewId, 'pages', pageId, 'displayElements');
    return this.http.getList(url);
  }

  getCorporateRoleAlertCategories(corporateId: string, roleId: string): Promise<AlertCategory[]> {
    return this.http.getList(this.url(corporateId, 'roles', roleId, 'alertCategories'));
  }

  getCorporateRoleAlertMessageTypes(
    corporateId: string,
    roleId: string,
  ): Promise<AlertMessageType[]> {
    return this.http.getList(this.url(corporateId, 'roles', roleId, 'alertMessageTypes'));
  }

  /**
   * Each segment is encoded on its own before joining, so a slash within an id cannot split the
   * path. Pass segments separately: "roles/5" as one argument would become "roles%2F5". Without
   * arguments the address is that of all corporates.
   */
  private url(...segments: string[]): string {
    const path = ['permission', 'corporates', ...segments.map(encodeURIComponent)];
    return this.api.getUrl(path.join('/'));
  }

  /**
   * `group` is a rest parameter so that it can be left out: outlet "4" alone gives
   * "permission/companies/4/settingGroups", the list of groups, and with group "7" the settings in
   * it. The fixed word "settingGroups" is encoded too, which leaves plain letters unchanged.
   */
  private settingsUrl(companyId: string, ...group: string[]): string {
    const segments = [companyId, 'settingGroups', ...group].map(encodeURIComponent);
    return this.api.getUrl(['permission', 'companies', ...segments].join('/'));
  }
}
