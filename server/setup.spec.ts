/*
 * Tests how managers set up an outlet's stock: locations, the order of products on a shelf, and
 * category trees. Requests go through the test server, while `server.world` gives direct access to
 * the data behind it, to find ids, to prepare a case and to check what a call left behind.
 */
import { beforeEach, expect, it } from 'vitest';
import { HARBOUR } from './sample/corporates';
import { ask, server, signIn } from './test-server';

const { quayside, lighthouse, warehouse } = HARBOUR;
const LOCATIONS = 'inventory/productLocations';

let token: string;
beforeEach(async () => {
  ({ token } = await signIn('manager@harbour.test'));
});
/**
 * The default for `by` is evaluated at each call, so it takes the token that `beforeEach` has just
 * fetched.
 */
const send = (call: string, body?: unknown, by = token) => ask(call, { token: by, body });
const get = async (path: string) => (await send(`GET ${path}`)).body;

it('keeps a location that holds products from those who may not delete it', async () => {
  const { locations, placements } = server.world.stock;
  const [bar] = locations.filter(({ companyId }) => companyId === lighthouse);
  const person = server.world.people.find(
    ({ account }) => account?.email === 'outlet@harbour.test',
  )!;
  // Without roles the person can still sign in, but has lost the right to delete.
  person.roles = [];
  const { token: limited } = await signIn('outlet@harbour.test');
  const remove = (by: string) =>
    send(`DELETE ${LOCATIONS}/locations/${lighthouse}/${bar.id}`, undefined, by);
  // The outcome is told in the body's `result`, not by the status. The limited person has to try
  // first, since the manager's call removes the location, along with the placements in it.
  expect((await remove(limited)).body.result).toBe('FAIL');
  expect((await remove(token)).body.result).toBe('SUCCESS');
  expect(placements.some(({ locationId }) => locationId === bar.id)).toBe(false);
});

it('moves a product on its shelf, and refuses a place beyond it', async () => {
  const { id } = server.world.stock.locations.find(({ companyId }) => companyId === quayside)!;
  const shelf = await get(`${LOCATIONS}/v2/${id}/products`);
  const move = (newPosition: number) =>
    send(`PUT ${LOCATIONS}/${id}/products/reorder`, {
      productLocationId: shelf[2].id,
      newPosition,
    });
  const ids = (list: { id: string }[]) => list.map((placed) => placed.id);
  const [first, second, third, ...others] = ids(shelf);
  // Positions count from zero: moving the third product to 0 pushes the first two back by one and
  // leaves the others alone.
  expect(ids((await move(0)).body)).toEqual([third, first, second, ...others]);
  // The last valid place is `shelf.length - 1`, so this is the first one beyond the shelf.
  expect((await move(shelf.length)).status).toBe(400);
});

it('files products in the trees of their outlets', async () => {
  const treeOf = async (id: string) => (await get(`${LOCATIONS}/config/${id}`)).categoryTreeId;
  expect(await treeOf(warehouse)).toBeNull();
  const treeId = await treeOf(lighthouse);
  expect(treeId).not.toBe(await treeOf(quayside));
  const [counter] = await get(`inventory/categories/tree/${treeId}`);
  const category = { treeId, description: 'Cakes', code: 'C', parentCategoryId: counter.id };
  const { body } = await send('POST inventory/categories/create', {
    ...category,
    companyId: lighthouse,
  });
  await send(`POST inventory/products/${body.id}/create`, {
    stockCode: '1',
    description: 'Carrot cake',
    companyId: lighthouse,
    unitId: 'EACH',
    inventoryUnitPackSize: 1,
  });
  const filed = await get(
    `inventory/products/company/${lighthouse}?stockItem=true&category=${body.id}`,
  );
  expect(filed).toMatchObject([{ description: 'Carrot cake', discontinued: false }]);
  // A category that still holds a product answers 409; once the product is deleted, the same call
  // succeeds.
  expect((await send(`DELETE inventory/categories/${body.id}`)).status).toBe(409);
  await send(`DELETE inventory/products/${filed[0].id}`);
  expect((await send(`DELETE inventory/categories/${body.id}`)).status).toBe(200);
});
