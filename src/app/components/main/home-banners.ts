import { Injectable } from '@angular/core';
import type { NotificationBanner } from '../../../common/notifications/notification-banner.service';
import { withPlainLinks } from '../../core/outside-markup';
import type { Banner } from '../../core/widgets/kq-toaster/kq-toaster';

const ICONS: Record<string, string> = {
  info: 'information-circle-outline',
  warning: 'megaphone-outline',
  important: 'alert-circle-outline',
};

/** What the service answered last, for a home that is built anew at every opening. */
@Injectable({ providedIn: 'root' })
export class LastBanners {
  personId = '';
  banners: unknown = null;
}

/** The banners to show: all but those that the person has closed, collapsed, in the colour of their type. */
export function openBanners(banners: unknown, isClosed: (bannerId: string) => boolean): Banner[] {
  if (!Array.isArray(banners)) return [];
  return (banners as NotificationBanner[])
    .filter(({ id }) => !isClosed(id))
    .map((banner) => {
      const type = String(banner.type).toLowerCase();
      return {
        ...banner,
        type,
        body: withPlainLinks(banner.body ?? ''),
        colorClass: `${type}-banner`,
        icon: ICONS[type],
        collapsed: true,
      };
    });
}
