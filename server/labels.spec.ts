/*
 * Exercises the search for label products and the keeping of printed labels, with a manager's and
 * an outlet's account. It checks both what is found or stored and what an outlet is refused. Ids
 * come from `server.world`, where the kept labels are also looked up.
 */
import { expect, it } from 'vitest';
import { HARBOUR } from './sample/corporates';
import { ask, server, signIn } from './test-server';

const { quayside, lighthouse } = HARBOUR;

it('searches the tree of an outlet or everything, and finds what is retired', async () => {
  const { token } = await signIn('manager@harbour.test');
  const { treeId } = server.world.labels.categories.find((one) => one.companyId === quayside)!;
  const names = async (query: string) => {
    const { body } = await ask(`GET inventory/labels/search/${treeId}?${query}`, { token });
    return body.products.map(({ description }: { description: string }) => description);
  };
  expect(await names('searchTerm=rose')).toEqual(['Marie Rose sauce']);
  expect(await names('searchTerm=sauce&everywhere=true')).toHaveLength(5);

  const outlet = await signIn('outlet@harbour.test');
  // The outlet's account belongs elsewhere, so this tree is answered as if it did not exist.
  const { status } = await ask(`GET inventory/labels/search/${treeId}`, { token: outlet.token });
  expect(status).toBe(404);
});

it('keeps printed labels, but none of a foreign outlet or without a day', async () => {
  const { token, userId } = await signIn('outlet@harbour.test');
  const label = {
    userID: userId,
    productID: server.world.labels.products[0].id,
    companyID: lighthouse,
    printed: '2027-05-03',
    expired: '2027-05-04',
    labelNr: 0,
    batchNr: 0,
  };
  // `more` replaces single fields of a valid label, so a refusal is due to that field.
  const send = async (more = {}) => {
    return (await ask('POST printing/printedLabels', { token, body: { ...label, ...more } }))
      .status;
  };
  expect(await send()).toBe(200);
  expect([await send({ companyID: quayside }), await send({ expired: 'soon' })]).toEqual([
    403, 400,
  ]);
  // Compares the whole list: only the first label was kept, neither of the two refused.
  expect(server.world.labels.printed).toMatchObject([label]);

  const product = `DELETE inventory/labels/products/${label.productID}`;
  // An outlet may print this product but not delete it.
  expect((await ask(product, { token })).status).toBe(403);
});
