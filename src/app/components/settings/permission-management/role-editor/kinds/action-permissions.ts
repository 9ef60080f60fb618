import { inject, Injectable } from '@angular/core';
import type { DescribedRecord } from '../../../../../../common/described-record';
import type { RoleActionPermission } from '../../../../../../common/permissions/corporate-records';
import { SecurityManagerService } from '../../../../../../common/permissions/security-manager.service';
import { idAsReceived } from '../../../../../../common/record-json';
import {
  type AssignedPermission,
  type Candidate,
  EditedRole,
  type PermissionKind,
} from './permission-kind';

/** What the role may do. The service keeps groups and single actions in one list. */
@Injectable()
abstract class AnyActionPermissions implements PermissionKind {
  abstract readonly id: string;
  abstract readonly name: string;
  readonly chooser = 'list';
  readonly canDeny = true;

  protected readonly client = inject(SecurityManagerService);
  protected readonly role = inject(EditedRole);
  private readonly resource = this.client.getCorporateRoleActionsResource(
    this.role.corporateId,
    this.role.roleId,
  );

  /** The field of a body that names what it is about. */
  protected abstract readonly field: 'actionGroupId' | 'actionId';
  protected abstract concerned(
    permission: RoleActionPermission,
  ): DescribedRecord | null | undefined;
  abstract offer(): Promise<readonly Candidate[]>;

  async assigned(): Promise<readonly AssignedPermission[]> {
    return (await this.resource.query()).flatMap((entry) => {
      const concerned = this.concerned(entry);
      if (!concerned) return [];
      const { id, allowed } = entry.permission;
      return {
        id: concerned.id,
        title: `${allowed ? 'Allowed' : 'Not Allowed'} - ${concerned.description ?? ''}`,
        removalId: id,
        asSent: { [this.field]: concerned.id, allowed },
      };
    });
  }

  save(body: object): Promise<unknown> {
    return this.resource.save(body);
  }

  remove(permissionId: string): Promise<void> {
    return this.resource.delete({ permissionId });
  }

  protected candidate(record: { id: string }, title: string): Candidate {
    return {
      id: record.id,
      title,
      bodyFor: (allowed) => ({
        [this.field]: idAsReceived(record, 'id'),
        allowed,
        roleId: this.role.roleId,
        readonly: false,
      }),
    };
  }
}

@Injectable()
export class ActionGroupPermissions extends AnyActionPermissions {
  readonly id = '2';
  readonly name = 'Action groups';
  protected readonly field = 'actionGroupId';

  async offer(): Promise<readonly Candidate[]> {
    const groups = await this.client.getCorporateActionGroups(this.role.corporateId);
    return groups.map((group) => this.candidate(group, group.description ?? ''));
  }

  protected concerned({ group }: RoleActionPermission): DescribedRecord | null | undefined {
    return group;
  }
}

@Injectable()
export class ActionPermissions extends AnyActionPermissions {
  readonly id = '3';
  readonly name = 'Actions';
  protected readonly field = 'actionId';

  async offer(): Promise<readonly Candidate[]> {
    const actions = await this.client.getCorporateActions(this.role.corporateId);
    return actions.map((action) => this.candidate(action, action.name ?? ''));
  }

  protected concerned({ action }: RoleActionPermission): DescribedRecord | null | undefined {
    return action;
  }
}
