/*
 * Offers the roles that a person can still be given and adds the chosen one. The load gathers all
 * roles, the roles of both people and one permission, and offeredRoles narrows them down. Choosing
 * stores only an id, and the role is looked up in the loaded list, so Save opens only when that
 * lookup finds one. After a successful change the screen goes back.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import {
  PermissionService,
  type RoleRecord,
} from '../../../../../common/permissions/permission.service';
import { LoadedList } from '../../../../core/async/loaded-list';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import { NavigationHistory } from '../../../../core/navigation/navigation-history';
import { UserPermission } from '../../../../core/server/user-permission.service';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { StaffForm } from '../lists-and-forms/staff-form';
import { WhoseRecord } from '../person-record/whose-record';
import { PersonRoles } from './person-roles';
import { offeredRoles } from './role-rules';

/** Gives somebody one more role. */
@Component({
  selector: 'add-user-role',
  imports: [ChoiceField, NotLoaded, StaffForm, WhoseRecord],
  providers: [PersonRoles, ScreenWork],
  template: `
    <staff-form name="Adds user role" [canSave]="!!selectedRole()" (save)="addEmployeeRole()">
      <whose-record [personId]="roles.personId" />
      @if (offered.failed()) {
        <not-loaded what="The roles" (again)="load()" />
      }
      <choice-field
        label="Role:"
        placeholder="Choose role"
        text="description"
        [options]="offered.entries()"
        [value]="roleId()"
        (chosen)="roleId.set($event)"
      />
      @if (offered.entries()?.length === 0) {
        <p class="empty-note">There is no other role that you can give.</p>
      }
    </staff-form>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddUserRoleCtrl {
  private readonly client = inject(PermissionService);
  private readonly rights = inject(UserPermission);
  protected readonly roles = inject(PersonRoles);
  private readonly work = inject(ScreenWork);
  private readonly history = inject(NavigationHistory);

  protected readonly offered = new LoadedList<RoleRecord>();
  protected readonly roleId = signal<string | null>(null);
  /**
   * Undefined while the list is not loaded, while nothing is chosen, and when a new list no longer
   * holds the chosen id. In each case Save is closed.
   */
  protected readonly selectedRole = computed(() =>
    this.offered.entries()?.find(({ id }) => id === this.roleId()),
  );

  constructor() {
    askAboutChanges(() => ({ role: this.roleId() }));
    void this.load();
  }

  protected async load(): Promise<void> {
    await this.offered.load(this.roles.personId, async () => {
      // The three requests run side by side. If one fails, the whole load fails, so no list is
      // made from only part of the facts.
      const [all, { held, own }, isManager] = await Promise.all([
        this.client.getAllRolesV1(),
        this.roles.read(),
        this.rights.mayByMessage('CAN_USE_SECURITY_MANAGER'),
      ]);
      // Null lifts the limit to one's own roles. Say there are roles 1, 2 and 3, the person holds
      // 3 and one holds 2 oneself: with the permission 1 and 2 are offered, without it only 2.
      return offeredRoles(all, held, isManager ? null : own);
    });
  }

  protected async addEmployeeRole(): Promise<void> {
    const role = this.selectedRole();
    // Save is already closed without a role. The check also lets the compiler know that add gets a
    // real one.
    if (!role) return;
    await this.work.change(
      () => this.roles.add(role),
      NOT_ADDED,
      () => this.history.goBack(),
    );
  }
}

/**
 * Declared after the class, which works because it is read only when a role is added, long after
 * the module has been evaluated.
 */
const NOT_ADDED = errorPopup('The role could not be added. Please try again.');
