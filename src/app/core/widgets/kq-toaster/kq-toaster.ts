import { ChangeDetectionStrategy, Component, inject, model } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import {
  alertCircleOutline,
  closeOutline,
  informationCircleOutline,
  megaphoneOutline,
} from 'ionicons/icons';
import type { NotificationBanner } from '../../../../common/notifications/notification-banner.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { OutsideMarkup } from '../../outside-markup';
import { personWithPin } from '../../session/stored-session';

addIcons({
  alertCircleOutline,
  closeOutline,
  informationCircleOutline,
  megaphoneOutline,
});

/**
 * Holds the value true for each banner that was closed, under its id. What somebody closes who came with a PIN is closed
 * for them alone: there the person's id stands in front.
 */
const CLOSED_NOTIFICATIONS = 'closedNotifications';

/** Tells which banners whoever works with the device now has closed. */
export function closedBanners(storage: LocalStorageService): (bannerId: string) => boolean {
  const closed = storage.getObject<Record<string, true> | null>(CLOSED_NOTIFICATIONS) ?? {};
  return (bannerId) => Object.hasOwn(closed, markOf(storage, bannerId));
}

function markOf(storage: LocalStorageService, bannerId: string): string {
  const personId = personWithPin(storage);
  return personId ? `${personId} ${bannerId}` : bannerId;
}

export interface Banner extends NotificationBanner {
  /** "info-banner", "warning-banner" or "important-banner". */
  colorClass: string;
  icon?: string;
  /** Shows the first line of the message only. */
  collapsed: boolean;
}

/** Notification banners that expand at a tap and can be dismissed for good. */
@Component({
  selector: 'kq-toaster',
  imports: [IonIcon, OutsideMarkup],
  templateUrl: './kq-toaster.view.html',
  styleUrl: './kq-toaster.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class KqToaster {
  private readonly storage = inject(LocalStorageService);

  readonly options = model.required<readonly Banner[]>();

  protected toggle(banner: Banner): void {
    this.options.update((banners) =>
      banners.map((other) =>
        other === banner ? { ...banner, collapsed: !banner.collapsed } : other,
      ),
    );
  }

  protected dismiss(banner: Banner): void {
    if (!banner.id) return;
    const closed = this.storage.getObject<Record<string, true> | null>(CLOSED_NOTIFICATIONS);
    this.storage.set(CLOSED_NOTIFICATIONS, {
      ...closed,
      [markOf(this.storage, banner.id)]: true,
    });
    this.options.update((banners) => banners.filter((other) => other !== banner));
  }
}
