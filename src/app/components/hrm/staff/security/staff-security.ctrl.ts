/*
 * Shows the security level of the person handed over and the roles that they hold, and lets both
 * be changed. Two loads start side by side: the roles of both people, and one's own record, which
 * gives one's own level. The level shown, whether it is closed and its fault are all computed from
 * the person, one's own level and the typed text. A saved level replaces the person, and a removed
 * role causes the roles to be read again.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { addOutline } from 'ionicons/icons';
import type { EmployeeRecord } from '../../../../../common/employees/employee-records';
import { EmployeesService } from '../../../../../common/employees/employees.service';
import { LoadedRecord } from '../../../../core/async/loaded-record';
import { isDeletionMeant } from '../../../../core/dialogs/deletion-question';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import { Fault } from '../../../../core/widgets/fields/fault';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { ActionsButton } from '../../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../../core/widgets/row-actions/row-action';
import { ifThere } from '../../../../core/server/stored-record';
import { PersonHandOver } from '../person-record/person-hand-over';
import { PersonSaving } from '../person-record/person-saving';
import { WhoseRecord } from '../person-record/whose-record';
import { PersonRoles } from './person-roles';
import { heldRoles, type PersonRole } from './role-rules';

addIcons({ addOutline });

/** What somebody may do in the service: their level, and the roles that they hold. */
@Component({
  selector: 'staff-security',
  imports: [
    ActionsButton,
    Fault,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonInput,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonLabel,
    IonList,
    NotLoaded,
    RowAction,
    WhoseRecord,
  ],
  providers: [PersonRoles, PersonSaving, ScreenWork],
  templateUrl: './staff-security.view.html',
  styleUrls: ['../../row-list.css', './staff-security.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StaffSecurityCtrl {
  private readonly client = inject(EmployeesService);
  private readonly roles = inject(PersonRoles);
  private readonly saving = inject(PersonSaving);
  private readonly work = inject(ScreenWork);
  private readonly dialogs = inject(Dialogs);
  private readonly states = inject(StateService);

  /**
   * The screen needs a person handed over before it opens. The exclamation mark only satisfies the
   * compiler and checks nothing at run time.
   */
  protected readonly person = signal(inject(PersonHandOver).take()!);
  protected readonly me = new LoadedRecord<Partial<EmployeeRecord>>();
  protected readonly permissions = new LoadedRecord<{ userRoles: PersonRole[] }>();

  /**
   * NaN until one's own record has arrived, and also when that record has no level.
   */
  private readonly ownLevel = computed(() => parseInt(this.me.record()?.securityLevelId ?? '', 10));
  /**
   * Null means that the level can't be judged, because the record lacks the field or one's own
   * level is unknown. A field that is there but null gives 0, since parseInt of '' is NaN and
   * falls through to 0.
   */
  private readonly knownLevel = computed(() => {
    const { securityLevelId } = this.person();
    if (securityLevelId === undefined || isNaN(this.ownLevel())) return null;
    return parseInt(securityLevelId ?? '', 10) || 0;
  });
  /**
   * Null until somebody types, so that the field follows the known level. An emptied field is ''
   * and is kept, because ?? passes over null and undefined only.
   */
  protected readonly typedLevel = signal<string | null>(null);
  protected readonly securityLevelId = computed(
    () => this.typedLevel() ?? String(this.knownLevel() ?? ''),
  );
  /** Nobody changes their own level, nor one above it. */
  protected readonly isDisabledEditSecurityLevel = computed(() => {
    // Compares the stored level, not the typed one, so typing too high a number brings a fault but
    // doesn't lock the field. With an own level of 3, a stored 4 is closed and a stored 2 is open.
    const known = this.knownLevel();
    return this.roles.ownId === this.person().id || known === null || known > this.ownLevel();
  });
  protected readonly levelFault = computed(() => {
    const level = this.securityLevelId();
    if (this.isDisabledEditSecurityLevel() || !level) return null;
    // Digits only, so '-1' and '2.5' stop here and the comparison below gets a whole number.
    if (!/^\d+$/.test(level)) return 'A level is a whole number';
    // Gives false when the level fits. With an own level of 3, '3' passes and '4' gives the
    // message.
    return Number(level) > this.ownLevel() && `Your own level is ${this.ownLevel()}`;
  });

  constructor() {
    // The text goes from '' to, say, '2' when one's own record arrives, without anybody typing.
    // Until the level is known, false is passed in place of the form's state.
    askAboutChanges(() => this.knownLevel() !== null && { level: this.securityLevelId() });
    void this.load();
    void this.loadOwnLevel();
  }

  protected async load(): Promise<void> {
    await this.work.read(() =>
      this.permissions.load(this.person().id, async () => {
        // Both lists come from the same reading, so the locks are worked out anew each time the
        // roles are loaded.
        const { held, own } = await this.roles.read();
        return { userRoles: heldRoles(held, own) };
      }),
    );
  }

  /**
   * Where no record is found, an empty one is kept. One's own level is then NaN, the known level
   * null, and the field stays closed.
   */
  protected async loadOwnLevel(): Promise<void> {
    const { ownId } = this.roles;
    const { companyId } = this.person();
    // Who does not work in the person's outlet has no level there.
    await this.me.load(
      ownId,
      async () => (await ifThere(this.client.getEmployee(companyId, ownId))) ?? {},
    );
  }

  protected async changeSecurityLevel(): Promise<void> {
    // A copy, so the person shown stays as it was when the save fails. The signal is set only
    // after a save that succeeded.
    const person = { ...this.person(), securityLevelId: this.securityLevelId() };
    if (await this.saving.save(person)) this.person.set(person);
  }

  protected addUserRole(): void {
    void this.states.go('tab.addUserRole', { personId: this.person().id });
  }

  protected async removeEmployeeRole(role: PersonRole): Promise<void> {
    if (!(await isDeletionMeant(this.dialogs, 'Role', role.description))) return;
    // The roles are read again only after a removal that succeeded; otherwise the list stays as it
    // is.
    if (await this.work.change(() => this.roles.remove(role), NOT_REMOVED)) await this.load();
  }
}

const NOT_REMOVED = errorPopup(
  'An error happened while trying to delete user role. Please try again later!',
);
