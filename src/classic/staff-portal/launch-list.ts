import type { LocalStorageService } from '../../common/storage/local-storage.service';

export interface LaunchTile {
  name: string;
  image: string;
  /** Within the staff portal. */
  url: string;
}

/** The tiles of the earlier launch pad, for whoever holds the device at this moment. No screen shows them. */
export function launchList(storage: LocalStorageService): LaunchTile[] {
  const tile = (name: string, icon: string, url: string) => ({
    name,
    image: `images/icons/icon-${icon}.png`,
    url,
  });
  return [
    tile('Dashboard', 'easel', 'dashboard'),
    tile('My Profile', 'user', 'profile'),
    tile('Schedule', 'calendar', 'schedule'),
    tile('Training', 'check', 'training'),
    tile('Payroll', 'culture', 'payroll'),
    tile('Requests', 'mail', `requests/${storage.get('currentPersonId') ?? ''}`),
  ];
}
