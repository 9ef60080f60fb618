/*
 * Follows purchase orders through the service's HTTP calls: offered lines, saving, receiving in
 * parts, sending, and dispatch by the central kitchen. Each test begins with a manager's fresh
 * token, which the helpers use unless told otherwise. An order starts as the template that
 * "order/new" gives for a supplier, is cut down to the wanted lines and saved; the answer's
 * payload is then the id for reading, sending or receiving it. The tests mostly read the stored
 * order back, as the answer alone doesn't show what was kept.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import type { Transaction, TransactionLine } from '../src/common/transactions/transaction-records';
import { HARBOUR } from './sample/corporates';
import { ask, signIn } from './test-server';

const ORDERS = 'TransactionServiceManager/transactions/orders';
const ORDER = 'TransactionServiceManager/transaction';
const { quayside, lighthouse, bakery } = HARBOUR;

let token: string;
beforeEach(async () => {
  // The parentheses are needed: a statement that begins with a brace would be read as a block, not
  // as an assignment to the outer variable.
  ({ token } = await signIn('manager@harbour.test'));
});
const get = async (path: string) => (await ask(`GET ${path}`, { token })).body;
const read = (id: string): Promise<Transaction> => get(`${ORDER}/detail?transactionId=${id}`);
/**
 * The default is evaluated at each call, so it is the token of the running test; pass another to
 * send as somebody else.
 */
const send = async (id: string, by = token) =>
  (await ask(`PUT ${ORDER}/send/${id}`, { token: by })).body;
/**
 * Gives the whole answer and not just its body, because refusals are told apart by status.
 */
const save = (body: object, query = '') => ask(`POST transaction/accept${query}`, { token, body });

/**
 * Ids are looked up for one outlet: a supplier of the same name has another id elsewhere, which
 * the test of refusals relies on. An unknown name throws here.
 */
const supplierId = async (name: string, outletId = quayside): Promise<string> => {
  const suppliers = await get(`InventoryWebService/partners/suppliers?ownerCompanyId=${outletId}`);
  return suppliers.find((supplier: { name: string }) => supplier.name === name).id;
};
/** Five of the supplier's first product. */
async function newOrder(name: string, outletId = quayside): Promise<Transaction> {
  const id = await supplierId(name, outletId);
  const order: Transaction = await get(`${ORDER}/order/new?partnerCompanyId=${id}`);
  const [first, ...others] = order.transactionLines;
  // At least three products must be on offer, so that an order with one line is really a selection
  // from them.
  expect(others.length).toBeGreaterThan(1);
  return { ...order, transactionLines: [{ ...first, quantityOrdered: 5 }] };
}

describe('a purchase order', () => {
  it('offers what the supplier has since begun to sell, at the price agreed', async () => {
    const id = await supplierId('Mill Lane Dairy');
    const offered = async (): Promise<TransactionLine[]> =>
      (await get(`${ORDER}/order/new?partnerCompanyId=${id}`)).transactionLines;
    const before = (await offered()).map(({ productId }) => productId);
    const { transactionLines: others } = await newOrder('Northgate Fish Market');
    const [{ productId, transactionUnitId: unitId }] = others;
    // Makes sure that the fish market's product is new to the dairy; otherwise the count of one
    // more line below would prove nothing.
    expect(before).not.toContain(productId);

    // The numbers go as strings. A case of 6 at 1.5 each gives the 6 stock units and the unit
    // price of 9 expected below; the pack size enters neither figure.
    const terms = { unitId, caseSize: '6', packSize: '2', cost: '1.5' };
    const body = { productId, companyId: id, ...terms };
    await ask(`POST companies/supplier/${quayside}/${id}/products`, { token, body });
    const lines = await offered();
    expect(lines).toHaveLength(before.length + 1);
    expect(lines.find((line) => line.productId === productId)).toMatchObject({
      stockUnitsPerTransactionUnit: 6,
      unitCostPrice: 9,
    });
    const order = await get(`${ORDER}/order/new?partnerCompanyId=${id}`);
    // Relies on the added product being the last line of the offer.
    const ordered = lines.slice(-1).map((line) => ({ ...line, quantityOrdered: 2 }));
    const answer = await save({ ...order, transactionLines: ordered });
    expect(answer.body.result).toBe('SUCCESS');
  });

  it('is received in parts, and a change of its lines keeps what came before', async () => {
    const order = await newOrder('Northgate Fish Market');
    const { payload: id } = (await save(order)).body;
    // A new order is expected at the end of the list, unsent, with a net total of five times the
    // unit price.
    expect((await get(`${ORDERS}?companyId=${quayside}`)).at(-1)).toMatchObject({
      id,
      sent: false,
      netTotal: 5 * order.transactionLines[0].unitCostPrice,
    });

    // Each delivery starts from the order as stored, since saving an older copy would send
    // outdated delivered quantities. What arrives now goes into `quantityReceived`; the line is
    // read back to see the sum.
    const receive = async (quantity: number | string): Promise<TransactionLine> => {
      const stored = await read(id);
      const [line] = stored.transactionLines;
      const transactionLines = [{ ...line, quantityReceived: quantity as number }];
      await save({ ...stored, transactionLines });
      return (await read(id)).transactionLines[0];
    };
    // The received quantity moves into the delivered one and is emptied, so the next save can't
    // count it twice.
    expect(await receive(0.1)).toMatchObject({ quantityDelivered: 0.1, quantityReceived: null });
    // Sent as text, it must still be added as a number: joined as strings it would be wrong, and
    // plain floating point gives 0.30000000000000004, which doesn't match 0.3.
    expect(await receive('0.2')).toMatchObject({ quantityDelivered: 0.3, delivered: false });
    // 0.3 + 4.7 reaches the 5 ordered, and only then is the line delivered.
    expect(await receive(4.7)).toMatchObject({ quantityDelivered: 5, delivered: true });
  });

  it('is refused with the wrong supplier, product, quantity or day, and without a wanted reference', async () => {
    const order = await newOrder('Mill Lane Dairy');
    const { transactionHeader: header, transactionLines } = order;
    const [line] = transactionLines;
    const elsewhere = await supplierId('Mill Lane Dairy', lighthouse);
    const stored = () => get(`${ORDERS}?companyId=${quayside}`);
    const before = await stored();
    // Each entry spoils one thing in an otherwise valid order: a supplier of another outlet, a day
    // that February doesn't have, no lines, a product that isn't offered, a negative quantity.
    for (const wrong of [
      { ...order, transactionHeader: { ...header, partnerCompanyId: elsewhere } },
      { ...order, transactionHeader: { ...header, dueDate: '2024-02-31' } },
      { ...order, transactionLines: [] },
      { ...order, transactionLines: [{ ...line, productId: '1' }] },
      { ...order, transactionLines: [{ ...line, quantityOrdered: -1 }] },
    ]) {
      // The second argument names the failing order in the report, as all share this line.
      expect((await save(wrong)).status, JSON.stringify(wrong)).toBe(400);
    }
    // A missing reference is no 400: the answer's body says FAIL, and only when the query asks for
    // the check.
    expect((await save(order, '?typeIdForChecking=15')).body.result).toBe('FAIL');
    // Compares the entire list, so a refused order that was stored anyway would show.
    expect(await stored()).toEqual(before);
  });

  it('is sent once, by somebody who may, to a supplier who can be reached', async () => {
    // Takes the first order of that supplier still unsent, so it needs one in the sample data and
    // throws if there is none.
    const unsent = async (name: string) =>
      (await get(`${ORDERS}?companyId=${quayside}`)).find(
        (order: { partnerName: string; sent: boolean }) =>
          order.partnerName === name && !order.sent,
      ).id;
    const greengrocer = await unsent('Orchard Road Greengrocers');
    expect((await send(greengrocer)).result).toBe('SUCCESS');
    expect((await send(greengrocer)).result).toBe('FAILED');
    // Once sent, an order can't be deleted either.
    expect((await ask(`DELETE ${ORDER}/${greengrocer}`, { token })).body.result).toBe('FAILED');
    expect((await send(await unsent('Brightwater Supplies'))).payload).toContain('telephone');

    const order = await newOrder('Lantern Street Roasters', lighthouse);
    // With 500 instead of 5, the supervisor's sending leaves status 2 and can't be repeated; the
    // manager's sending then brings it to status 1.
    order.transactionLines[0].quantityOrdered = 500;
    const { payload: id } = (await save(order)).body;
    const supervisor = (await signIn('outlet@harbour.test')).token;
    await send(id, supervisor);
    expect((await read(id)).transactionHeader).toMatchObject({ sent: true, status: 2 });
    expect((await send(id, supervisor)).result).toBe('FAILED');
    await send(id);
    expect((await read(id)).transactionHeader.status).toBe(1);
  });

  it('from the central kitchen is that outlet’s to dispatch, once', async () => {
    const { payload } = (await save(await newOrder('Central Kitchen'))).body;
    const pending = () => get(`${ORDERS}/sales?companyId=${bakery}`);
    // Counted after saving but before sending, because it is sending that puts the order on the
    // bakery's list.
    const before = (await pending()).length;
    await send(payload);
    const salesOrder = await read((await pending()).at(-1).id);
    // The sales order is seen from the other side: the buyer is now the partner, and the bakery
    // the outlet.
    expect(salesOrder.transactionHeader).toMatchObject({
      partnerName: 'Quayside Restaurant',
      outletId: bakery,
    });

    const [line] = salesOrder.transactionLines;
    const body = { ...salesOrder, transactionLines: [{ ...line, quantityOut: 4 }] };
    const dispatch = async () => (await ask(`POST ${ORDER}`, { token, body })).body.result;
    // The elements are awaited one after the other, so the second dispatch meets an order already
    // dispatched.
    expect([await dispatch(), await dispatch()]).toEqual(['SUCCESS', 'FAILED']);
    expect(await pending()).toHaveLength(before);
    const { id } = salesOrder.transactionHeader;
    expect((await read(id!)).transactionLines[0]).toMatchObject({
      quantityOut: 4,
      delivered: true,
    });
  });
});
