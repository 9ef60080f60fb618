/*
 * Shows a checkbox for each deposit and keeps the ids of the ticked ones in a two-way model. The
 * parent owns that list: a tick sets a new one, which goes back to the parent and decides which
 * boxes are checked.
 */
import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import type { SafeLodgement } from '../../../../common/cash/safe-records';
import { lodgementDetails, lodgementName } from './texts';

/** Prepared deposits that can be ticked. */
@Component({
  selector: 'lodgement-checks',
  imports: [IonCheckbox],
  template: `
    <ul class="checks">
      @for (lodgement of lodgements(); track lodgement.id) {
        <li>
          <ion-checkbox
            labelPlacement="end"
            justify="start"
            [checked]="checked().includes(lodgement.id)"
            (ionChange)="check(lodgement.id, $event.detail.checked)"
          >
            {{ lodgementName(word(), lodgement) }}
            <p>{{ lodgementDetails(symbol(), lodgement) }}</p>
          </ion-checkbox>
        </li>
      }
    </ul>
  `,
  styleUrl: './checks.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LodgementChecks {
  readonly lodgements = input.required<readonly SafeLodgement[]>();
  /** What to call one. */
  readonly word = input.required<string>();
  readonly symbol = input.required<string>();
  /** Their ids. */
  readonly checked = model.required<readonly string[]>();

  /**
   * A template reaches only members of its class, so the imported functions are held as fields.
   */
  protected readonly lodgementName = lodgementName;
  protected readonly lodgementDetails = lodgementDetails;

  /**
   * Taking the id out first keeps it from being listed twice: ticking '30' in ['30', '31'] gives
   * ['31', '30'].
   */
  protected check(id: string, isChecked: boolean): void {
    const others = this.checked().filter((other) => other !== id);
    this.checked.set(isChecked ? [...others, id] : others);
  }
}
