import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  inject,
  input,
  output,
} from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonLabel } from '@ionic/angular/ion-label';
import { addIcons } from 'ionicons';
import {
  alertOutline,
  personAddOutline,
  personRemoveOutline,
  warningOutline,
} from 'ionicons/icons';
import type { OpenShift, Shift, ShiftWarning } from '../../../../../common/hrm/roster-records';
import { shownTimes } from '../../../../core/format/shift-text';
import { LongList } from '../../../../core/widgets/long-list';
import { ActionsButton } from '../../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../../core/widgets/row-actions/row-action';
import { RosterWeek } from '../../roster-week';
import type { ShiftGroup, ShiftRow } from './day-view';

addIcons({
  alertOutline,
  personAddOutline,
  personRemoveOutline,
  warningOutline,
});

/** The shifts of one section or job. */
@Component({
  selector: 'day-shifts',
  imports: [
    ActionsButton,
    IonIcon,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonLabel,
    LongList,
    RowAction,
  ],
  templateUrl: './day-shifts.view.html',
  styleUrl: './day-shifts.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DayShifts {
  protected readonly week = inject(RosterWeek);
  protected readonly shownTimes = shownTimes;

  readonly group = input.required<ShiftGroup>();
  readonly byJob = input(false, { transform: booleanAttribute });
  readonly locked = input.required<boolean>();

  readonly edited = output<ShiftRow>();
  readonly converted = output<Shift>();
  readonly deleted = output<Shift>();
  readonly assigned = output<OpenShift>();
  readonly openShiftDeleted = output<OpenShift>();

  /** Among the people of a section, overlaps alone stand out. */
  protected warnings({ warnings }: Shift): ShiftWarning[] {
    return (warnings ?? []).filter(({ category }) => this.byJob() || category === 'SHIFT_OVERLAP');
  }
}
