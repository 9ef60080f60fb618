import { inject, Injectable } from '@angular/core';
import { CURRENT_SCREEN } from '../../../../../core/navigation/current-screen';

/** The role whose permissions the screen shows. */
@Injectable()
export class EditedRole {
  private readonly params = inject(CURRENT_SCREEN).params as Readonly<Record<string, string>>;
  readonly corporateId = this.params['corporateId'];
  readonly roleId = this.params['roleId'];
}

/** One kind of permission: what the role has of it, what can be added, and how the service is told. */
export interface PermissionKind {
  readonly id: string;
  readonly name: string;
  /** How something to add is chosen: from one list, or in a way of the kind's own. */
  readonly chooser: 'list' | 'ui objects' | 'alerts';
  /** To have it can also mean that it is denied. */
  readonly canDeny: boolean;
  assigned(): Promise<readonly AssignedPermission[]>;
  /** Reads what there is to choose from; only a kind with one list has candidates. */
  offer(): Promise<readonly Candidate[]>;
  save(body: object): Promise<unknown>;
  remove(removalId: string): Promise<void>;
}

/** What a role has. */
export interface AssignedPermission {
  /** Of what it concerns. */
  id: string;
  title: string;
  /** Takes it away; for most kinds not the `id`. */
  removalId: string;
  /** What the service tells of the body that was once sent for it, under the names of that body. */
  asSent: object;
}

/** What a role can be given. */
export interface Candidate {
  id: string;
  title: string;
  bodyFor(allowed: boolean): object;
}

/** Chosen, but not sent. */
export interface StagedPermission {
  title: string;
  body: object;
  /** What the role had, as removal ids, when this was sent and no answer came. */
  before?: readonly string[];
}

/** Without a choice where the kind knows none. */
export function stagedFrom({ title, bodyFor }: Candidate, allowed?: boolean): StagedPermission {
  const choice = allowed === undefined ? '' : allowed ? ' - Allowed' : ' - Not allowed';
  return { title: title + choice, body: bodyFor(allowed ?? true) };
}
