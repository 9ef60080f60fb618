/*
 * Lists, gives and takes away the roles of people. The roles that can be given are those of the
 * corporate to which the asking person's home outlet belongs, while a person's own roles hang on
 * their record. A smaller rank stands for a higher role.
 */
import { defaultRole, type Role } from '../../sample/roles';
import { Refusal, type Call, type Service } from '../../service';
import { mayDo } from '../permissions';
import { managedStaff } from '../staff-access';

export function staffRoleRoutes(service: Service): void {
  service.get('permission/roles', (call) => rolesOf(call).map((role) => roleAnswer(call, role)));

  service.get('permission/roles/person/:personId', (call) => {
    const me = call.person;
    const asked = call.param('personId');
    // One's own roles need no managedStaff, so people can read them without managing anybody.
    const { roles } = asked === me.id ? me : managedStaff(call, asked);
    return roles.map((role) => roleAnswer(call, role));
  });

  service.post('permission/roles/person/:personId', (call) => {
    const person = managedStaff(call, call.param('personId'));
    const role = rolesOf(call).find(({ id }) => id === call.id('id'));
    if (!role) throw new Refusal(400, 'There is no such role.');
    if (person.roles.some(({ id }) => id === role.id)) {
      throw new Refusal(409, 'This person has the role already.');
    }
    // Holding a role is enough to pass it on; any other role needs the right to the security
    // manager.
    const isMine = call.person.roles.some(({ id }) => id === role.id);
    if (!isMine && !mayDo(call.person, 'CAN_USE_SECURITY_MANAGER')) {
      throw new Refusal(403, 'You may only give roles that you have yourself.');
    }
    person.roles.push(role);
  });

  service.delete('permission/roles/person/:personId/:roleId', (call) => {
    const person = managedStaff(call, call.param('personId'));
    const role = person.roles.find(({ id }) => id === call.param('roleId'));
    if (!role) throw new Refusal(404, 'This person has no such role.');
    // With own ranks 3 and 5 this is 3: a role of rank 3 can be taken away, one of rank 2 cannot.
    // Without roles it is Infinity, and each removal is refused.
    const highest = Math.min(...call.person.roles.map(({ rank }) => rank));
    if (role.id === defaultRole.id || role.rank < highest) {
      throw new Refusal(403, 'You may not take this role away.');
    }
    person.roles = person.roles.filter((other) => other !== role);
  });
}

function rolesOf({ world, person }: Call): readonly Role[] {
  return world.corporateOf(world.homeOf(person)).roles;
}

function roleAnswer({ world, person }: Call, { id, name, rank }: Role) {
  // The companyId of the answer is the corporate of whoever asks, not of the person who has the
  // role.
  const { corporateId: companyId } = world.homeOf(person);
  return { id, description: name, companyId, roleRank: rank };
}
