import { settingGroups } from '../sample/settings';
import type { Call, Service } from '../service';

export function settingRoutes(service: Service): void {
  service.get('settings/:outletId/:key', (call) => setting(call, call.param('key')));

  service.get('settings/group/:outletId/:code', (call) => {
    const keys = settingGroups[call.param('code')] ?? [];
    // A key that the outlet does not set is left out.
    const entries = keys.map((key) => [key, setting(call, key)] as const);
    const set = entries.filter(([, { value }]) => value !== undefined);
    return { settings: Object.fromEntries(set) };
  });

  // Settings are read from memory: there is nothing to drop.
  service.delete('settings/cache/:outletId', (call) => {
    call.outlet(call.param('outletId'));
    return { success: true };
  });
}

/** Without a `value` when the outlet does not set it. */
function setting(call: Call, key: string): Record<string, unknown> {
  const outlet = call.outlet(call.param('outletId'));
  const value = call.world.settings[outlet.id]?.[key];
  if (call.query('view') !== 'DETAILED') return { value };
  return { value, key, companyId: outlet.id, companyName: outlet.name };
}
