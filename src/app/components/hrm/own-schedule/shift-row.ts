import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { addIcons } from 'ionicons';
import { ellipsisVerticalOutline } from 'ionicons/icons';
import { MomentFormatPipe } from '../../../core/format/display.pipes';

addIcons({ ellipsisVerticalOutline });

/** The day, the times and the place of a shift; its marks stand between the tags. */
@Component({
  selector: 'shift-row',
  imports: [IonButton, IonIcon, IonItem, IonLabel, MomentFormatPipe],
  template: `
    <ion-item>
      <div slot="start" class="day">
        <span>{{ date() | momentFormat: 'MMM' }}</span>
        <strong>{{ date() | momentFormat: 'DD' }}</strong>
        <span>{{ date() | momentFormat: 'dddd' }}</span>
      </div>
      <ion-label class="ion-text-wrap">
        <h3>{{ time() }}</h3>
        <p class="marks"><ng-content /></p>
        <p>{{ place() }}</p>
      </ion-label>
      @if (hasActions()) {
        <ion-button slot="end" fill="clear" aria-label="Actions" (click)="actionsWanted.emit()">
          <ion-icon slot="icon-only" name="ellipsis-vertical-outline" aria-hidden="true" />
        </ion-button>
      }
    </ion-item>
  `,
  styleUrl: './shift-row.css',
  host: { '[class.available]': 'available()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShiftRow {
  readonly date = input.required<string>();
  readonly time = input.required<string>();
  readonly place = input.required<string>();
  /** It is none of the person's own shifts. */
  readonly available = input(false, { transform: booleanAttribute });
  readonly hasActions = input(false, { transform: booleanAttribute });
  readonly actionsWanted = output();
}
