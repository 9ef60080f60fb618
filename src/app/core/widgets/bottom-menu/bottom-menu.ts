import { ChangeDetectionStrategy, Component, inject, model, output } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemDivider } from '@ionic/angular/ion-item-divider';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonModal } from '@ionic/angular/ion-modal';
import { EventBus } from '../../event-bus';

export interface BottomMenuOptions<Photo extends { title: string } = { title: string }> {
  /** The sheet is open; it closes itself. */
  show: boolean;
  showExistingItems?: boolean;
  existingItems?: readonly Photo[];
  /** Hides "Upload New". */
  disableAddNew?: boolean;
  items: readonly { title: string; action: (tap: Event) => void }[];
}

/**
 * A sheet of photos: those already stored, and the ways to add one. Any tap closes it: the entry's
 * own operation runs first, then the app hears `bottom-modal-closed`.
 */
@Component({
  selector: 'bottom-menu',
  imports: [IonItem, IonItemDivider, IonLabel, IonList, IonModal],
  templateUrl: './bottom-menu.view.html',
  styleUrl: './bottom-menu.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BottomMenu<Photo extends { title: string }> {
  readonly options = model.required<BottomMenuOptions<Photo>>();
  /** A stored photo was tapped. */
  readonly openPhotoModal = output<Photo>();

  private readonly events = inject(EventBus);

  protected close(): void {
    if (!this.options().show) return;
    this.events.emit('bottom-modal-closed', true);
    this.options.update((options) => ({ ...options, show: false }));
  }
}
