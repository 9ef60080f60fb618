/*
 * Draws a shift together with the state of the request on it, and offers to cancel that request
 * whatever its state. Whether the request is a drop decides the colour, the place shown and
 * whether a first mark tells the kind of shift. The row holds no state of its own and passes the
 * wish to cancel to its parent.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { addIcons } from 'ionicons';
import { closeOutline } from 'ionicons/icons';
import { RowAction } from '../../../../core/widgets/row-actions/row-action';
import { type AskedRow, isDrop } from '../request-matching';
import { placeOf } from '../shift-asking';
import { ShiftRow } from '../shift-row';
import { StatusMark } from '../status-mark';

addIcons({ closeOutline });

/** What the person has asked about a shift, how that stands, and the way to take it back. */
@Component({
  selector: 'asked-shift',
  imports: [IonItemOptions, IonItemSliding, RowAction, ShiftRow, StatusMark],
  template: `
    @let shift = row().shift;
    @let status = row().request.status;
    <ion-item-sliding>
      <shift-row
        hasActions
        [available]="!isDrop()"
        [date]="shift.shiftDate"
        [time]="shift.shiftText.time12Hr"
        [place]="isDrop() ? shift.section.description : placeOf(shift)"
      >
        @if (!isDrop()) {
          <status-mark kind="good">{{
            shift.shiftType === 'SHIFT' ? 'Drop Pending' : 'Open Shift'
          }}</status-mark>
        }
        @if (status === 'PENDING') {
          <status-mark kind="waiting">Pending</status-mark>
        } @else if (status === 'REJECTED') {
          <status-mark kind="refused">Declined</status-mark>
        }
      </shift-row>
      <ion-item-options side="end">
        <row-action
          label="Cancel request"
          icon="close-outline"
          color="danger"
          (chosen)="cancelled.emit()"
        />
      </ion-item-options>
    </ion-item-sliding>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AskedShiftRow {
  /**
   * Shift and request come as one pair, so the marks cannot belong to another shift than the one
   * drawn.
   */
  readonly row = input.required<AskedRow>();
  /**
   * Emitted without a value; the parent has to know the request from the row it bound.
   */
  readonly cancelled = output();

  /**
   * Inside the arrow function the bare name means the imported function, not this field, which
   * would need "this".
   */
  protected readonly isDrop = computed(() => isDrop(this.row().request));
  /**
   * Used for requests that are not drops; a drop shows the description of its section instead.
   */
  protected readonly placeOf = placeOf;
}
