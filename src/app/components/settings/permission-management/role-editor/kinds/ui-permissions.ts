/*
 * Turns the stored permissions of a role on interface objects into titled entries, and saves or
 * deletes single ones. All requests go through one resource that is bound to the corporate and the
 * role when the class is created. A record is matched against a table of fields to learn what type
 * of object it is about. Candidates take another way: the shared steps lead to them, and this
 * class only has their types loaded.
 */
import { inject, Injectable } from '@angular/core';
import type {
  RoleUiPermission,
  UiObject,
} from '../../../../../../common/permissions/corporate-records';
import { SecurityManagerService } from '../../../../../../common/permissions/security-manager.service';
import {
  type AssignedPermission,
  type Candidate,
  EditedRole,
  type PermissionKind,
} from './permission-kind';
import { UiObjectSteps } from './ui-object-steps';

/** In which field a permission names its object, and what that is. The first one that is set counts. */
const OBJECTS: readonly {
  field: Exclude<keyof RoleUiPermission, 'permissionBean'>;
  type: string;
  code: number;
  text: keyof UiObject;
}[] = [
  { field: 'listPageBean', type: 'List Page', code: 4, text: 'title' },
  { field: 'listViewBean', type: 'List Viewer', code: 2, text: 'title' },
  { field: 'displayElementBean', type: 'Display Element', code: 5, text: 'fieldName' },
  { field: 'viewPageBean', type: 'View Page', code: 3, text: 'name' },
  { field: 'objectView', type: 'Object View', code: 1, text: 'description' },
];

/** Parts of the service's user interface that the role sees, or does not. */
@Injectable()
export class UiPermissions implements PermissionKind {
  readonly id = '4';
  readonly name = 'UI Permissions';
  readonly chooser = 'ui objects';
  readonly canDeny = true;

  private readonly role = inject(EditedRole);
  private readonly steps = inject(UiObjectSteps);
  private readonly resource = inject(SecurityManagerService).getCorporateRoleUiPermissionsResource(
    this.role.corporateId,
    this.role.roleId,
  );

  async assigned(): Promise<readonly AssignedPermission[]> {
    // A record in which no field of the table is set gives null here, which becomes an empty array
    // and so leaves no entry.
    return (await this.resource.query()).flatMap((entry) => assignedFrom(entry) ?? []);
  }

  /**
   * Resolves to an empty list even when there are objects to choose: they appear in
   * `steps.candidates()` once a type and all before the last step are chosen. A second call reads
   * the types again but leaves those choices alone.
   */
  async offer(): Promise<readonly Candidate[]> {
    await this.steps.loadTypes();
    return [];
  }

  save(body: object): Promise<unknown> {
    return this.resource.save(body);
  }

  remove(uiPermissionId: string): Promise<void> {
    return this.resource.delete({ uiPermissionId });
  }
}

function assignedFrom(entry: RoleUiPermission): AssignedPermission | null {
  // The order of the table decides. With both `listPageBean` and `objectView` set, the entry is a
  // List Page with code 4.
  const about = OBJECTS.find(({ field }) => entry[field]);
  if (!about) return null;
  const { id, [about.text]: name } = entry[about.field]!;
  // Two ids that must not be mixed up: with `listPageBean.id` 2 and `permissionBean.id` 60, the
  // entry is about object 2 and is removed by 60.
  const { id: removalId, isAllowed } = entry.permissionBean;
  return {
    id,
    title: `${about.type} - ${name ?? ''} - ${isAllowed ? 'Allowed' : 'Not Allowed'}`,
    removalId,
    asSent: { uiObjectTypeID: about.code, objectId: id, isAllowed },
  };
}
