import { ChangeDetectionStrategy, Component, ElementRef, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { ellipsisVerticalOutline } from 'ionicons/icons';

addIcons({ ellipsisVerticalOutline });

/** Stands at the end of an `<ion-item>`, and slides its row aside: the actions lie under it. */
@Component({
  selector: 'actions-button',
  imports: [IonButton, IonIcon],
  template: `
    <ion-button fill="clear" aria-label="Actions" (click)="openRow($event)">
      <ion-icon slot="icon-only" name="ellipsis-vertical-outline" aria-hidden="true" />
    </ion-button>
  `,
  styles: `
    :host,
    ion-button {
      width: 48px;
      margin: 0;
    }
  `,
  host: { slot: 'end' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ActionsButton {
  private readonly button = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected openRow(tap: Event): void {
    // The row may do something else when it is tapped.
    tap.stopPropagation();
    const row = this.button.closest('ion-item-sliding')!;
    const actions = row.querySelector('ion-item-options')!;
    // A tap beside the actions closes the row again.
    actions.onclick = ({ target }) => {
      if (target === actions) void row.close();
    };
    // The last action slides under the finger: the second tap of a double one was not meant for it.
    actions.style.pointerEvents = 'none';
    void row.open('end');
    // The row opens with the next frame, which can be late.
    requestAnimationFrame(() => setTimeout(() => (actions.style.pointerEvents = ''), 500));
  }
}
