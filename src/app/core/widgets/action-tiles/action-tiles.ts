import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import type { ActionRows, NavigationAction } from '../../menu/navigation.service';
import { AppLinks } from '../../navigation/app-link';

/**
 * A person's actions as tiles, three to a row; a tap opens the screen that the service names. Where there is much room,
 * two rows stand side by side.
 */
@Component({
  selector: 'action-tiles',
  imports: [IonIcon],
  template: `
    <div>
      @for (row of rows(); track $index; let isSecond = $odd) {
        @for (action of row; track $index) {
          @if (action) {
            <button
              type="button"
              [style.--of-three]="$index + 1"
              [style.--of-six]="isSecond ? $index + 4 : $index + 1"
              (click)="open()(action)"
            >
              @if (action.appIcon) {
                <ion-icon [src]="'images/KQIcons/' + action.appIcon" aria-hidden="true" />
              }
              <span>{{ action.name }}</span>
            </button>
          }
        }
      }
    </div>
  `,
  styleUrl: './action-tiles.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ActionTiles {
  readonly rows = input.required<ActionRows>();
  /** What a tap does where that is more than to open the screen. */
  readonly open = input((action: NavigationAction): unknown => this.links.open(action.appLink));
  private readonly links = inject(AppLinks);
}
