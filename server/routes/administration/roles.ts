/*
 * Lists, adds and deletes the roles of a corporate. administeredRole finds a role among those of
 * the path's corporate, so a role of another one is not found; the permission routes rely on it
 * too.
 */
import { makeRole, type Role } from '../../sample/roles';
import { Refusal, type Call, type Service } from '../../service';
import { administeredCorporate } from './administered';

const ROLES = 'permission/corporates/:corporateId/roles';

/** The roles of a corporate that somebody looks after. */
export function administeredRoleRoutes(service: Service): void {
  service.get(ROLES, (call) => administeredCorporate(call).roles.map(roleAnswer));

  service.post(ROLES, (call) => {
    const { id, roles } = administeredCorporate(call);
    if (call.id('corporateId') !== id) throw new Refusal(400, 'This is another corporate.');
    // A new role ranks one above the highest: ranks 1 and 4 give 5. The 0 is for a corporate
    // without roles, where Math.max would otherwise give -Infinity; the first role gets 1.
    const rank = Math.max(0, ...roles.map((role) => role.rank)) + 1;
    const role = makeRole({ id: call.world.newId(), name: call.text('description'), rank });
    roles.push(role);
    return roleAnswer(role);
  });

  service.delete(`${ROLES}/:roleId`, (call) => {
    const role = administeredRole(call);
    // The staff hold the same role objects as the corporate, and includes compares by identity. A
    // copied role would not be found here.
    if (call.world.staff.some(({ roles }) => roles.includes(role))) {
      throw new Refusal(409, `Some of the staff have the role "${role.name}".`);
    }
    const { roles } = administeredCorporate(call);
    roles.splice(roles.indexOf(role), 1);
  });
}

/** The role that the path names, for who looks after its corporate. */
export function administeredRole(call: Call): Role {
  const { roles } = administeredCorporate(call);
  const role = roles.find(({ id }) => id === call.param('roleId'));
  if (!role) throw new Refusal(404, 'There is no such role.');
  return role;
}

function roleAnswer({ id, name }: Role) {
  return { id, description: name };
}
