import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { addIcons } from 'ionicons';
import { addOutline } from 'ionicons/icons';
import { SecurityManagerService } from '../../../../../common/permissions/security-manager.service';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { LoadState } from '../../../../core/widgets/loading/load-state';
import { LongList } from '../../../../core/widgets/long-list';
import { RecordName } from '../../../../core/widgets/record-name';
import { ActionsButton } from '../../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../../core/widgets/row-actions/row-action';
import { DoneButton } from '../../done-button';
import { AddPermission } from './adding/add-permission';
import { EditedRole } from './kinds/permission-kind';
import { rolePermissionProviders, RolePermissions } from './role-permissions';

addIcons({ addOutline });

/** What a role may do, one kind of permission at a time. */
@Component({
  selector: 'corporate-role-edit',
  imports: [
    ActionsButton,
    AddPermission,
    ChoiceField,
    DoneButton,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonLabel,
    IonList,
    LoadState,
    LongList,
    RecordName,
    RowAction,
  ],
  providers: [ScreenWork, rolePermissionProviders],
  templateUrl: './corporate-role-edit.view.html',
  styleUrls: ['../forms.css', '../rows.css', './corporate-role-edit.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CorporateRoleEditController {
  protected readonly permissions = inject(RolePermissions);
  /** The code of the corporate. */
  protected readonly title = signal('');
  protected readonly name = signal('');

  constructor() {
    const client = inject(SecurityManagerService);
    const { corporateId, roleId } = inject(EditedRole);
    // Without them the screen does its work all the same.
    client
      .getCorporate(corporateId)
      .then((record) => this.title.set(record?.code ?? ''))
      .catch(() => undefined);
    client
      .getCorporateRolesResource(corporateId)
      .query()
      .then((roles) => this.name.set(roles.find(({ id }) => id === roleId)?.description ?? ''))
      .catch(() => undefined);
    void this.permissions.load();
  }
}
