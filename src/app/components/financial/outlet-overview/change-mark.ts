import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { arrowDown, arrowUp } from 'ionicons/icons';

addIcons({ arrowDown, arrowUp });

/** Says which way a figure has gone, in green where that is good: `<change-mark lessIsGood [by]="-3">-3%</change-mark>`. */
@Component({
  selector: 'change-mark',
  imports: [IonIcon],
  template: `
    <ng-content />
    @if (by() !== 0) {
      <ion-icon
        role="img"
        [name]="by() > 0 ? 'arrow-up' : 'arrow-down'"
        [attr.aria-label]="by() > 0 ? 'more' : 'less'"
      />
    }
  `,
  styles: `
    :host {
      white-space: nowrap;
    }
    :host(.good) {
      color: var(--success);
    }
    :host(.bad) {
      color: var(--danger);
    }
    ion-icon {
      vertical-align: -0.1em;
    }
  `,
  host: {
    '[class.good]': 'lessIsGood() ? by() < 0 : by() > 0',
    '[class.bad]': 'lessIsGood() ? by() > 0 : by() < 0',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChangeMark {
  readonly by = input.required<number>();
  readonly lessIsGood = input(false, { transform: booleanAttribute });
}
