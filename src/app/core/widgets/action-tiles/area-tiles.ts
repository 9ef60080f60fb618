/*
 * Shows the tiles of one area and, when there are none, a note that names the area. The rows come
 * from the parent; the navigation service is asked only whether a menu is there at all.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { informationCircleOutline } from 'ionicons/icons';
import { type ActionRows, NavigationService } from '../../menu/navigation.service';
import { ActionTiles } from './action-tiles';

// The template names the icon as text, so it must be registered before it can be drawn.
addIcons({ informationCircleOutline });

/** What the start screen of an area shows: the person's actions there, or that there are none. */
@Component({
  selector: 'area-tiles',
  imports: [ActionTiles, IonIcon],
  template: `
    <div class="column">
      @if (isEmpty()) {
        <p class="empty-note">
          <ion-icon name="information-circle-outline" aria-hidden="true" />
          There are no {{ area() }} screens in your menu
        </p>
      }
      <action-tiles [rows]="rows()" />
    </div>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AreaTiles {
  private readonly navigation = inject(NavigationService);
  /** Such as "stock". */
  readonly area = input.required<string>();
  readonly rows = input.required<ActionRows>();

  /**
   * While the navigation is null the note stays away, even without rows. Gaps do not count as
   * actions: a single row of three nulls is empty.
   */
  protected readonly isEmpty = computed(
    () =>
      this.navigation.navigation() !== null &&
      !this.rows()
        .flat()
        .some((action) => action),
  );
}
