/*
 * Lists the roles of one corporate and lets people add, edit and delete them. Reads and changes
 * run through this component's own `ScreenWork`, and a successful addition loads the list again.
 * Since an answer can get lost, neither change relies on it alone: a deletion can look for the
 * role in the list, and an addition can look for a new role of the same name. The ids in the
 * loaded list are what tells a new role from an old one.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  type OnInit,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { addOutline, personOutline } from 'ionicons/icons';
import type { DescribedRecord } from '../../../../../common/described-record';
import { SecurityManagerService } from '../../../../../common/permissions/security-manager.service';
import { LoadedList } from '../../../../core/async/loaded-list';
import { isDeletionMeant } from '../../../../core/dialogs/deletion-question';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { deleteOrMiss } from '../../../../core/server/change-or-find';
import { refusalText } from '../../../../core/server/refusal';
import { SendOnce } from '../../../../core/server/send-once';
import { LoadState } from '../../../../core/widgets/loading/load-state';
import { LongList } from '../../../../core/widgets/long-list';
import { ActionsButton } from '../../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../../core/widgets/row-actions/row-action';
import { notSaved } from '../not-saved';
import { RoleNamePopup } from './role-name-popup';

// Runs once when the module loads, so that `ion-icon` can find these icons by name.
addIcons({ addOutline, personOutline });

/** The roles of a corporate. */
@Component({
  selector: 'corporate-roles',
  imports: [
    ActionsButton,
    IonButton,
    IonIcon,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonLabel,
    IonList,
    LoadState,
    LongList,
    RowAction,
  ],
  // Its own: the corporate's record may be on its way while a role changes.
  providers: [RoleNamePopup, ScreenWork],
  templateUrl: './corporate-roles.view.html',
  styleUrls: ['../forms.css', '../rows.css', '../within-column.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CorporateRoles implements OnInit {
  readonly corporateId = input.required<string>();

  private readonly client = inject(SecurityManagerService);
  private readonly dialogs = inject(Dialogs);
  private readonly work = inject(ScreenWork);
  private readonly sendOnce = inject(SendOnce);
  private readonly states = inject(StateService);
  private readonly popup = inject(RoleNamePopup);
  /**
   * Computed lazily because a required input cannot be read while the component is constructed.
   */
  private readonly resource = computed(() =>
    this.client.getCorporateRolesResource(this.corporateId()),
  );

  protected readonly roles = new LoadedList<DescribedRecord>();

  /**
   * The first hook in which `corporateId` is set; loading from the constructor would throw.
   */
  ngOnInit(): void {
    void this.load();
  }

  protected async load(): Promise<void> {
    const read = () => this.resource().query();
    await this.work.read(() => this.roles.load(this.corporateId(), read));
  }

  /**
   * The promise of `add` goes back to the popup, which stays open until it settles.
   */
  protected addRole(): void {
    this.popup.open((description) => this.add(description));
  }

  protected edit({ id: roleId }: DescribedRecord): void {
    void this.states.go('tab.corporate_role_edit', { corporateId: this.corporateId(), roleId });
  }

  protected async delete({ id: roleId, description }: DescribedRecord): Promise<void> {
    // Without a confirmation no request is sent.
    if (!(await isDeletionMeant(this.dialogs, 'Role', description))) return;
    await this.work.change(
      () => deleteOrMiss(this.resource().delete({ roleId }), roleId, () => this.resource().query()),
      (failure) => errorPopup(refusalText(failure, 'The role could not be deleted.')),
      () => this.load(),
    );
  }

  /** The answer to an earlier try may have been lost: a role of that name that is new since then is the one. */
  private async add(description: string): Promise<void> {
    // Read once, so the key and the body of the request name the same corporate even if the input
    // changes meanwhile.
    const corporateId = this.corporateId();
    const send = () =>
      this.sendOnce.send(`role ${description} of ${corporateId}`, {
        mark: { known: this.roles.entries()!.map(({ id }) => id) },
        // With roles [5] known and [5, 6] on the server, both called "Waiter", this finds 6. The
        // name alone would find 5 and take an old role for the new one.
        find: async ({ known }) => {
          const roles = await this.resource().query();
          const isNew = (role: DescribedRecord) =>
            role.description === description && !known.includes(role.id);
          return roles.find(isNew) ?? null;
        },
        // A role that was found counts as saved without another POST. The fixed result makes both
        // ways look alike to the caller, whatever the server answers.
        post: async (stored) => {
          if (!stored) await this.resource().save({ corporateId, description });
          return { isSaved: true };
        },
      });
    // The list is loaded again after a success alone; after a failure it keeps the ids known
    // before the try.
    if (await this.work.change(send, notSaved('the role'))) void this.load();
  }
}
