import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { MomentFormatPipe } from '../../../core/format/display.pipes';
import { ActionsButton } from '../../../core/widgets/row-actions/actions-button';

/** The day, the times and the place of a shift, in a row that slides aside; its marks stand between the tags. */
@Component({
  selector: 'shift-row',
  imports: [ActionsButton, IonItem, IonLabel, MomentFormatPipe],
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
        <actions-button />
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
}
