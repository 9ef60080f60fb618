/*
 * Lists the views that a role has, offers those of its corporate, and grants or withdraws single
 * ones. Unlike a permission on an interface object, an assigned view comes without a permission
 * record of its own. Its id therefore serves to show it, to remove it and to recognise it after a
 * lost answer.
 */
import { inject, Injectable } from '@angular/core';
import { SecurityManagerService } from '../../../../../../common/permissions/security-manager.service';
import { onlyFields } from '../../../../../../common/record-json';
import {
  type AssignedPermission,
  type Candidate,
  EditedRole,
  type PermissionKind,
} from './permission-kind';

/** Screens of the service that the role may open. */
@Injectable()
export class ViewPermissions implements PermissionKind {
  readonly id = '1';
  readonly name = 'Views';
  readonly chooser = 'list';
  readonly canDeny = false;

  private readonly client = inject(SecurityManagerService);
  private readonly role = inject(EditedRole);
  private readonly resource = this.client.getCorporateRoleViewsResource(
    this.role.corporateId,
    this.role.roleId,
  );

  async assigned(): Promise<readonly AssignedPermission[]> {
    const views = await this.resource.query();
    // Only the id goes into `asSent`, though the body that was posted has more fields.
    return views.map(({ id, loader }) => ({
      id,
      title: loader ?? '',
      removalId: id,
      asSent: { id },
    }));
  }

  async offer(): Promise<readonly Candidate[]> {
    const views = await this.client.getCorporateViews(this.role.corporateId);
    return views.map((view) => ({
      id: view.id,
      title: view.loader ?? '',
      // The body is built from the view's own record. The choice between allowed and denied is not
      // looked at, in keeping with `canDeny` being false.
      bodyFor: () =>
        onlyFields(view, ['createTime', 'description', 'id', 'loadOrder', 'loader', 'packageName']),
    }));
  }

  save(body: object): Promise<unknown> {
    return this.resource.save(body);
  }

  remove(viewId: string): Promise<void> {
    return this.resource.delete({ viewId });
  }
}
