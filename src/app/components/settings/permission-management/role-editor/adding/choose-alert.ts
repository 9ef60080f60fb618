import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { addIcons } from 'ionicons';
import { addOutline, removeOutline } from 'ionicons/icons';
import type { NamedRecord } from '../../../../../../common/permissions/corporate-records';
import { ChoiceField } from '../../../../../core/widgets/fields/choice-field';
import { LongList } from '../../../../../core/widgets/long-list';
import { ALERT_TYPES, AlertPermissions } from '../kinds/alert-permissions';
import { type AlertRow, alertRows } from '../kinds/alert-tree';
import { RolePermissions } from '../role-permissions';
import { AlertOptionsPopup } from './alert-options';
import { named } from './named';

addIcons({ addOutline, removeOutline });

/** Leads to a category of messages, or to a single type in the tree of categories. It can be chosen again. */
@Component({
  selector: 'choose-alert',
  imports: [ChoiceField, IonIcon, IonItem, IonLabel, IonList, LongList],
  templateUrl: './choose-alert.view.html',
  styleUrls: ['../../rows.css', '../../within-column.css', './choose-alert.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChooseAlert {
  readonly searchText = input.required<string>();
  private readonly permissions = inject(RolePermissions);
  private readonly popup = inject(AlertOptionsPopup);
  protected readonly alerts = inject(AlertPermissions);

  protected readonly types = ALERT_TYPES;
  protected readonly categories = computed(() =>
    named(this.alerts.categories(), this.searchText(), ({ name }) => name),
  );
  protected readonly rows = computed(() => alertRows(this.alerts.tree(), this.alerts.opened()));

  protected tap({ node, isOpen }: AlertRow): void {
    if (!node.isCategory) return void this.choose(node);
    this.alerts.opened.update((opened) => {
      const others = [...opened].filter((other) => other !== node);
      return new Set(isOpen ? others : [...others, node]);
    });
  }

  protected async choose(chosen: NamedRecord): Promise<void> {
    if (!chosen.id) return;
    const options = await this.popup.ask();
    if (options) this.permissions.stage(this.alerts.staged(chosen, options));
  }
}
