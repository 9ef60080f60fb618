/*
 * Takes the sample items through their whole life in one test, where each step builds on the one
 * before.
 */
import { expect, it } from 'vitest';
import { ask, signIn } from './test-server';

it('adds, changes and deletes sample items', async () => {
  const { token } = await signIn('staff@harbour.test');
  // The $ stands for the route's common path.
  const send = (call: string, body?: unknown) =>
    ask(call.replace('$', 'RestWebServiceManager/items'), { token, body });
  const items = async () => (await send('GET $ListJSON')).body.items;
  const [{ id }, { id: otherId }] = await items();
  await send('POST $/add', { description: 'Stew', price: '8' });
  await send('PUT $/update', { id, description: 'Broth', price: '' });
  await send(`DELETE $/${otherId}`, { id: otherId });
  // The deleted item is gone, the changed one keeps its place and the new one comes last.
  expect(await items()).toMatchObject([{ id, description: 'Broth' }, { description: 'Stew' }]);
  expect((await send(`DELETE $/${otherId}`, {})).status).toBe(404);
  // An item needs a description.
  expect((await send('POST $/add', { price: '8' })).status).toBe(400);
});
