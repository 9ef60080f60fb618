/*
 * Shows and changes the settings of an outlet, group by group. The groups say which keys there are
 * and describe them, while the values lie in world.settings under the id of the outlet.
 */
import { administeredGroups, type AdministeredGroup } from '../../sample/setting-groups';
import { Refusal, type Call, type Service } from '../../service';
import { administeredOutlet } from './administered';

/** The settings that the app reads, for who may change them. */
export function settingAdministrationRoutes(service: Service): void {
  const groups = 'permission/companies/:companyId/settingGroups';

  service.get(groups, (call) => {
    administeredOutlet(call);
    return administeredGroups.map(({ id, description }) => ({ id, description }));
  });

  service.get(`${groups}/:groupId`, (call) => {
    const values = call.world.settings[administeredOutlet(call).id];
    // Goes by the keys of the group and not by the stored values, so a setting without a value is
    // listed with null.
    return Object.entries(knownGroup(call).settings).map(([key, description]) => ({
      key,
      description,
      value: values[key] ?? null,
    }));
  });

  service.put(`${groups}/:groupId`, (call) => {
    const values = call.world.settings[administeredOutlet(call).id];
    const { settings } = knownGroup(call);
    // All that is sent is checked before the first value is written, so one wrong key refuses the
    // whole request.
    const sent = Object.values(call.body).map(({ key, value }) => {
      const isText = value === null || typeof value === 'string';
      if (!(key in settings) || !isText) throw new Refusal(400, 'This is no such setting.');
      return [key, value] as const;
    });
    // A null, as the group shows it for a missing value, can come back and changes nothing.
    for (const [key, value] of sent) if (value !== null) values[key] = value;
  });

  // Outside a group there are none.
  service.put(groups, (call) => {
    // An empty body passes and changes nothing, once the outlet is checked.
    administeredOutlet(call);
    if (Object.keys(call.body).length) throw new Refusal(400, 'Which group is this?');
  });
}

function knownGroup(call: Call): AdministeredGroup {
  const group = administeredGroups.find(({ id }) => id === call.param('groupId'));
  if (!group) throw new Refusal(404, 'There is no such group.');
  return group;
}
