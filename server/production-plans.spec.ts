/*
 * Checks how production plans are saved, completed, cleaned up and proposed, through the service's
 * HTTP calls as a manager. Plans are picked by their place in Quayside's list, read with their
 * ingredients, changed and sent back whole. Reading them again shows what was stored.
 */
import { beforeEach, expect, it } from 'vitest';
import type { PlanLine, ProductionPlan } from '../src/common/transactions/production-plan-records';
import { HARBOUR } from './sample/corporates';
import { ask, signIn } from './test-server';

const TRANSACTION = 'TransactionServiceManager/transaction';
const { quayside, lighthouse } = HARBOUR;

let token: string;
beforeEach(async () => {
  ({ token } = await signIn('manager@harbour.test'));
});
const get = async (path: string) => (await ask(`GET ${path}`, { token })).body;
const read = (id: string): Promise<ProductionPlan> =>
  get(`productionPlanning/plan/${id}?withIngredients=true`);
/**
 * Asks for existing lines to be deleted, so the lines sent replace those stored instead of being
 * added to them.
 */
const save = (body: object) =>
  ask(`POST ${TRANSACTION}?productionPlanning=true&deleteExistingLines=true`, { token, body });
const planIds = async (companyId: string): Promise<string[]> => {
  const query = `companyId=${companyId}&transactionTypeId=34&delivered=any`;
  return (await get(`${TRANSACTION}?${query}`)).map(({ id }: { id: string }) => id);
};

it('keeps the lines of a plan that were sent, and no others', async () => {
  const id = (await planIds(quayside))[2];
  const plan = await read(id);
  const [first, ...others] = plan.transactionLines;
  // One line keeps its id and gets a new quantity; the other is sent without an id, as a new line
  // would be. All the rest are left out and must disappear.
  const transactionLines = [
    { ...first, quantityIn: 9 },
    { ...others[0], id: null },
  ];
  expect((await save({ ...plan, transactionLines })).body).toEqual({
    result: 'SUCCESS',
    payload: id,
  });
  const stored = (await read(id)).transactionLines;
  expect(stored).toMatchObject([
    { id: first.id, quantityIn: 9 },
    { productId: others[0].productId },
  ]);
  // The line that came with a null id has been given one.
  expect(stored[1].id).toBeTruthy();

  const wrong = [{ ...first, quantityIn: 'many' as unknown as number }];
  expect((await save({ ...plan, transactionLines: wrong })).status).toBe(400);
  // The refused save must leave the stored lines as they were, not delete them first.
  expect((await read(id)).transactionLines).toEqual(stored);
});

it('completes a plan for good, and then drops what nobody made', async () => {
  const id = (await planIds(quayside))[2];
  const plan = await read(id);
  const cleanUp = () => ask(`POST productionPlanning/plan/${id}/cleanup`, { token, body: {} });
  // Before completion the cleanup is refused with 409, since lines may still be filled in.
  expect((await cleanUp()).status).toBe(409);
  const { transactionHeader } = plan;
  await save({ ...plan, transactionHeader: { ...transactionHeader, delivered: true } });
  // `plan` is the copy read before completion; saving it would reopen the plan, so it fails.
  expect((await save(plan)).body).toMatchObject({ result: 'FAILED' });
  expect((await cleanUp()).status).toBe(200);
  const isIdle = ({ quantityIn, quantityOut }: PlanLine) => !quantityIn && !quantityOut;
  // The plan had exactly one line with neither quantity, so the empty result below comes from the
  // cleanup.
  expect(plan.transactionLines.filter(isIdle)).toHaveLength(1);
  expect((await read(id)).transactionLines.filter(isIdle)).toEqual([]);
});

it('proposes only what the outlet makes, and shows its plans to nobody from elsewhere', async () => {
  const [id] = await planIds(quayside);
  const [dish] = await get(`inventory/products/company/${quayside}?recipe=true&description=pie`);
  const propose = (companyId: string) => {
    // Even with 0 ordered, the dish must come back as a line, with a `quantityOut` of 0.
    const products = [{ productId: dish.id, quantityOrdered: 0, unitOfMeasureId: dish.unitId }];
    return ask('POST productionPlanning/suggestedLines', { token, body: { companyId, products } });
  };
  expect((await propose(quayside)).body).toMatchObject([{ productId: dish.id, quantityOut: 0 }]);
  // The same product is not found for an outlet that doesn't make it.
  expect((await propose(lighthouse)).status).toBe(404);
  const { token: other } = await signIn('kiosk@harbour.test');
  // The plan exists, but the kiosk's account belongs elsewhere: 403 and not 404.
  expect((await ask(`GET productionPlanning/plan/${id}`, { token: other })).status).toBe(403);
});
