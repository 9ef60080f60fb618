/*
 * Hands out the world's banners for one application key and an empty list otherwise.
 */
import type { Service } from '../service';

export function bannerRoutes(service: Service): void {
  service.get('notifications/banners', (call) => {
    call.staff(call.query('personId'));
    return call.query('applicationKey') === 'QUORVANE_APP' ? call.world.banners : [];
  });
}
