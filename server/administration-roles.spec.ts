/*
 * Tests the roles of a corporate and the rights that go with them. A group administrator makes the
 * changes, and people of two corporates ask what they may do. They sign in before the changes, so
 * a changed right has to reach tokens already in use.
 */
import { expect, it } from 'vitest';
import { HARBOUR, PRAIRIE } from './sample/corporates';
import { ask, signIn } from './test-server';

const harbour = `permission/corporates/${HARBOUR.headOffice}`;
const prairie = `permission/corporates/${PRAIRIE.headOffice}`;
const GENERAL_MANAGER = '1';

/**
 * Action names contain spaces, so they are encoded: "Location Management" is sent as
 * Location%20Management.
 */
async function isAllowed(token: string, action: string): Promise<boolean> {
  const path = `GET security/isAllowed?action=${encodeURIComponent(action)}`;
  return (await ask(path, { token })).body.success;
}

it('shows a changed right to those who have the role, in its corporate alone', async () => {
  const { token } = await signIn('group@harbour.test');
  const [{ token: manager }, { token: american }] = [
    await signIn('manager@harbour.test'),
    await signIn('downtown@harbour.test'),
  ];
  const [location] = (await ask(`GET ${harbour}/actions`, { token })).body;
  expect(location.name).toBe('Location Management');
  // about says what the right is for, either one action by actionId or a whole group by
  // actionGroupId.
  const set = (about: object, allowed: boolean) =>
    ask(`POST ${harbour}/roles/${GENERAL_MANAGER}/actions`, {
      token,
      body: { ...about, allowed, roleId: GENERAL_MANAGER, readonly: false },
    });

  expect((await set({ actionId: location.id }, false)).status).toBe(200);
  expect(await isAllowed(manager, 'Location Management')).toBe(false);
  expect(await isAllowed(manager, 'Product Management')).toBe(true);
  expect(await isAllowed(american, 'Location Management')).toBe(true);

  // Removing a permission needs its own id, not the action's, so it is read from the role's list
  // first. Once it is gone, the action is allowed again as before.
  const [{ permission }] = (await ask(`GET ${harbour}/roles/${GENERAL_MANAGER}/actions`, { token }))
    .body;
  await ask(`DELETE ${harbour}/roles/${GENERAL_MANAGER}/actions/${permission.id}`, { token });
  expect(await isAllowed(manager, 'Location Management')).toBe(true);

  // The refused group takes Product Management away, while Location Management stays allowed
  // through its own permission.
  await set({ actionGroupId: '81' }, false);
  await set({ actionId: location.id }, true);
  expect(await isAllowed(manager, 'Location Management')).toBe(true);
  expect(await isAllowed(manager, 'Product Management')).toBe(false);
});

it('lets nobody else change a corporate, and keeps a role that somebody has', async () => {
  const { token } = await signIn('group@harbour.test', 'harbour', 1);
  const { token: manager } = await signIn('manager@harbour.test');
  const [{ id }] = (await ask(`GET ${prairie}/roles`, { token })).body;
  expect(id).toBe(1);
  expect((await ask(`GET ${prairie}/roles`, { token: manager })).status).toBe(403);
  expect((await ask('GET permission/corporates', { token: manager })).body).toEqual([]);
  // Somebody has this role, hence the conflict; the new Buyer role below, given to nobody, can be
  // deleted.
  expect((await ask(`DELETE ${prairie}/roles/${id}`, { token })).status).toBe(409);

  const body = { corporateId: PRAIRIE.headOffice, description: 'Buyer' };
  const { body: role } = await ask(`POST ${prairie}/roles`, { token, body });
  const { token: staffManager } = await signIn('downtown@harbour.test');
  const given = (await ask('GET permission/roles', { token: staffManager })).body;
  // The new role comes last in the list that a manager in the other corporate gets.
  expect(given.at(-1)).toMatchObject({ id: role.id, description: 'Buyer' });
  expect((await ask(`DELETE ${prairie}/roles/${role.id}`, { token })).status).toBe(200);
});
