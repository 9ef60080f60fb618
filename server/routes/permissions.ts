import { navigationOf } from '../sample/navigation';
import type { Person } from '../sample/people';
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

export function mayDo(person: Person, action: string): boolean {
  return person.roles.some(({ rights, without }) =>
    rights === 'all' ? !without?.includes(action) : rights.includes(action),
  );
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
