/*
 * Reads and changes the roles of the person handed over, next to those of the signed-in user. Both
 * ids are taken once, when the object is built, so the hand-over has to come first. Adding and
 * removing each pass changeOrFind a check that reads the roles anew, by which a change whose
 * answer was lost can be found to have been made.
 */
import { inject, Injectable } from '@angular/core';
import {
  PermissionService,
  type RoleRecord,
} from '../../../../../common/permissions/permission.service';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../../../common/user-info';
import { changeOrFind } from '../../../../core/server/change-or-find';
import { PersonHandOver } from '../person-record/person-hand-over';
import { includesRole } from './role-rules';

/** The roles of the person handed over, beside one's own. */
@Injectable()
export class PersonRoles {
  private readonly client = inject(PermissionService);

  readonly personId = inject(PersonHandOver).take()?.id ?? '';
  readonly ownId: string =
    inject(LocalStorageService).getObject<Partial<UserInfo>>('userInfo').userId ?? '';

  async read(): Promise<{ held: RoleRecord[]; own: RoleRecord[] }> {
    const [held, own] = await Promise.all([
      this.client.getEmployeeRoles(this.personId),
      this.client.getEmployeeRoles(this.ownId),
    ]);
    return { held, own };
  }

  add(role: RoleRecord): Promise<void> {
    const change = this.client.saveEmployeeRole(this.personId, role);
    return changeOrFind(change, () => this.isHeld(role));
  }

  remove(role: RoleRecord): Promise<void> {
    const change = this.client.removeEmployeeRole(this.personId, role.id);
    // The check is turned round here: a removal has succeeded when the role is no longer held.
    return changeOrFind(change, async () => !(await this.isHeld(role)));
  }

  private async isHeld(role: RoleRecord): Promise<boolean> {
    // Asks the server again, because a list read earlier dates from before the change. Roles are
    // compared by id alone.
    return includesRole(await this.client.getEmployeeRoles(this.personId), role);
  }
}
