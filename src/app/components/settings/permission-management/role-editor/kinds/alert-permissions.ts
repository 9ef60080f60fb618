import { inject, Injectable, signal } from '@angular/core';
import type {
  AlertCategory,
  NamedRecord,
  RoleAlert,
} from '../../../../../../common/permissions/corporate-records';
import { SecurityManagerService } from '../../../../../../common/permissions/security-manager.service';
import { idAsReceived } from '../../../../../../common/record-json';
import { type AlertNode, alertTree } from './alert-tree';
import {
  type AssignedPermission,
  type Candidate,
  EditedRole,
  type PermissionKind,
  type StagedPermission,
} from './permission-kind';

/** How the members of a role hear of a message, with the words for it. */
export const ALERT_OPTIONS = {
  sendEmail: 'Send email alert',
  sendSMS: 'Send SMS alert',
  createTask: 'Create task',
  urgent: 'Send urgent',
  important: 'Important',
} as const;

export type AlertOptions = Record<keyof typeof ALERT_OPTIONS, boolean>;

/** What an alert names: a category with all its messages, or one type of message. */
export const ALERT_TYPES = [
  { id: 'category', text: 'Categories' },
  { id: 'message type', text: 'Alerts' },
] as const;

export type AlertType = (typeof ALERT_TYPES)[number]['id'];

/** Milliseconds until the choice of alerts opens. What it offers came with the role's own. */
const PAUSE = 1000;

/** Messages of the service that reach the members of the role. */
@Injectable()
export class AlertPermissions implements PermissionKind {
  readonly id = '5';
  readonly name = 'Alerts';
  readonly chooser = 'alerts';
  readonly canDeny = false;

  private readonly client = inject(SecurityManagerService);
  private readonly role = inject(EditedRole);
  private readonly resource = this.client.getCorporateRoleAlertsResource(
    this.role.corporateId,
    this.role.roleId,
  );

  readonly categories = signal<readonly AlertCategory[]>([]);
  readonly tree = signal<readonly AlertNode[]>([]);
  /** In the tree. */
  readonly opened = signal<ReadonlySet<AlertNode>>(new Set());
  readonly type = signal<AlertType | null>(null);

  async assigned(): Promise<readonly AssignedPermission[]> {
    const { corporateId, roleId } = this.role;
    const [alerts, categories, messageTypes] = await Promise.all([
      this.resource.query(),
      this.client.getCorporateRoleAlertCategories(corporateId, roleId),
      this.client.getCorporateRoleAlertMessageTypes(corporateId, roleId),
    ]);
    this.categories.set(categories);
    this.tree.set(alertTree(categories, messageTypes));
    const nameIn = (records: readonly NamedRecord[], wanted: string) =>
      records.findLast(({ id }) => id === wanted)?.name;
    const titleOf = (alert: RoleAlert) => {
      const { velmicMessageTypeCategoryId: categoryId, velmicMessageTypeId: typeId } = alert;
      if (isSet(categoryId)) return nameIn(categories, categoryId);
      return isSet(typeId) ? nameIn(messageTypes, typeId) : undefined;
    };
    return alerts.map((alert) => ({
      id: alert.id,
      title: titleOf(alert) ?? '',
      removalId: alert.id,
      asSent: alert,
    }));
  }

  async offer(): Promise<readonly Candidate[]> {
    await new Promise((opens) => setTimeout(opens, PAUSE));
    return [];
  }

  /** An alert for what was chosen, of the type that is chosen now. */
  staged(node: NamedRecord, options: AlertOptions): StagedPermission {
    const { corporateId, roleId } = this.role;
    const isCategory = this.type() === 'category';
    const id = idAsReceived(node, 'id');
    const body = {
      corporateId,
      roleId,
      velmicMessageTypeId: isCategory ? null : id,
      velmicMessageTypeCategoryId: isCategory ? id : null,
      ...options,
    };
    return { title: node.name ?? '', body };
  }

  save(body: object): Promise<unknown> {
    return this.resource.save(body);
  }

  remove(alertId: string): Promise<void> {
    return this.resource.delete({ alertId });
  }
}

/** An id that names nothing can also be 0. */
function isSet(id: string | null | undefined): id is string {
  return !!id && id !== '0';
}
