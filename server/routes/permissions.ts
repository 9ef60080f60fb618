/*
 * Tells clients what a person may open and do, and gives other routes the same answer through
 * mayDo. Each of the person's roles is asked on its own, and one that allows the action is enough,
 * so a refusal in one role does not cancel what another grants.
 */
import { navigationOf } from '../sample/navigation';
import type { Person } from '../sample/people';
import { actions } from '../sample/permission-objects';
import { Refusal, type Service } from '../service';

export function permissionRoutes(service: Service): void {
  service.get('permission/personNavigation', (call) => navigationOf(call.person));

  service.get('security/isAllowed', (call) => {
    const action = call.query('action');
    if (!action) throw new Refusal(400, '"action" is missing.');
    const success = mayDo(call.person, action);
    return { success, message: success ? 'Allowed' : 'Not allowed' };
  });

  service.get('security/permission', (call) => {
    const person = call.staff(call.query('personId'));
    return { userId: person.id, permission: permissionOf(person) };
  });

  service.get('security/my-corporates', (call) => {
    const { id, code, name } = call.world.corporateOf(call.world.homeOf(call.person));
    return [{ corporate: { id, code, name } }];
  });
}

/** What a role says of the action itself counts before what it says of the action's group. */
export function mayDo(person: Person, name: string): boolean {
  const action = actions.find((known) => known.name === name);
  return person.roles.some((role) => {
    // The last matching entry counts. The test for an actionId is needed because an unknown name
    // leaves action undefined, and an entry without an actionId would then match it.
    const ofAction = role.actions.findLast(({ actionId }) => actionId && actionId === action?.id);
    const ofGroup = role.actions.findLast(
      ({ actionGroupId }) => actionGroupId && actionGroupId === action?.groupId,
    );
    // The operator ?? passes on only what is missing, so an action set to false stays refused
    // although its group is allowed. mayDoAll decides when neither is mentioned.
    return (ofAction ?? ofGroup)?.allowed ?? role.mayDoAll;
  });
}

/** The older form of the home tiles, with the person's roles. */
export function permissionOf(person: Person) {
  return {
    roles: person.roles.map((role) => role.name),
    quickLinkActions: navigationOf(person).quickLinks.map(({ id, name, appLink, appIcon }) => ({
      id,
      name,
      appCommand: appLink,
      icon: appIcon,
      clientIcon: null,
    })),
  };
}
