/*
 * Shows one absence request with its type, state and dates, and a button for the notes when a
 * reason was given. The row changes nothing itself: it emits what the person wants and leaves the
 * work to its parent. Sliding it open and the button for its actions depend on the same pending
 * state, so an answered request cannot be cancelled here. A state other than the three in the
 * switch gets no mark.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonLabel } from '@ionic/angular/ion-label';
import { addIcons } from 'ionicons';
import { trashOutline } from 'ionicons/icons';
import type { AbsenceRequest } from '../../../../../common/hrm/absence-records';
import { ConvertLocalDateToUserLocalePipe } from '../../../../core/format/display.pipes';
import { ActionsButton } from '../../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../../core/widgets/row-actions/row-action';
import { StatusMark } from '../status-mark';

// Registered at import, before a row is drawn; the template refers to it as trash-outline.
addIcons({ trashOutline });

/** An absence that the person has asked for. */
@Component({
  selector: 'absence-row',
  imports: [
    ActionsButton,
    ConvertLocalDateToUserLocalePipe,
    IonButton,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonLabel,
    RowAction,
    StatusMark,
  ],
  template: `
    @let its = request();
    <ion-item-sliding [disabled]="its.status !== 'PENDING'">
      <ion-item>
        <ion-label class="ion-text-wrap">
          <h3>{{ typeName() }}</h3>
          <p>
            @switch (its.status) {
              @case ('APPROVED') {
                <status-mark kind="good">Approved</status-mark>
              }
              @case ('PENDING') {
                <status-mark kind="waiting">Pending</status-mark>
              }
              @case ('REJECTED') {
                <status-mark kind="refused">Declined</status-mark>
              }
            }
          </p>
          <p>
            {{ its.startDate | convertLocalDateToUserLocale }} to
            {{ its.endDate | convertLocalDateToUserLocale }}
          </p>
          @if (its.reason) {
            <ion-button fill="clear" (click)="notesWanted.emit()">view notes</ion-button>
          }
        </ion-label>
        @if (its.status === 'PENDING') {
          <actions-button />
        }
      </ion-item>
      <ion-item-options side="end">
        <row-action
          label="Cancel request"
          icon="trash-outline"
          color="danger"
          (chosen)="cancelled.emit()"
        />
      </ion-item-options>
    </ion-item-sliding>
  `,
  styles: `
    h3 {
      font-size: var(--text);
      font-weight: 600;
    }
    p {
      font-size: 1rem;
    }
    ion-label ion-button {
      --padding-start: 0;
      margin: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AbsenceRow {
  /**
   * The template reads this at its first drawing, so the parent has to bind it from the start.
   */
  readonly request = input.required<AbsenceRequest>();
  /**
   * The request carries only the id of its type, so the parent supplies the name.
   */
  readonly typeName = input.required<string>();
  /**
   * Carries no value, since the parent knows which request it bound to this row. The row stays as
   * it is until the parent changes or removes it.
   */
  readonly cancelled = output();
  /**
   * Can only fire for a request with a reason, as the button is absent otherwise.
   */
  readonly notesWanted = output();
}
