import { beforeEach, describe, expect, it } from 'vitest';
import type {
  Transaction,
  TransactionHeader,
} from '../src/common/transactions/transaction-records';
import { HARBOUR } from './sample/corporates';
import { ask, signIn } from './test-server';

const ONE = 'TransactionServiceManager/transaction';
const { quayside, lighthouse } = HARBOUR;

let token: string;
beforeEach(async () => {
  ({ token } = await signIn('manager@harbour.test'));
});
const get = async (path: string) => (await ask(`GET ${path}`, { token })).body;
const save = async (body: object, query = '') =>
  (await ask(`POST transaction/accept${query}`, { token, body })).body;
const approve = (id: string) => ask(`PUT ${ONE}/approve?transactionId=${id}`, { token });
const read = (id: string): Promise<Transaction> => get(`${ONE}/detail?transactionId=${id}`);
/** Not yet approved. */
const open = (outletId: string, typeId: string): Promise<TransactionHeader[]> =>
  get(`${ONE}?companyId=${outletId}&transactionTypeId=${typeId}&posted=false`);

describe('a supplier document', () => {
  it('is stored with its tax, changed, and approved once', async () => {
    const suppliers = await get(
      `InventoryWebService/partners/suppliers?ownerCompanyId=${quayside}`,
    );
    const partner = `partnerCompanyId=${suppliers[0].id}&companyId=${quayside}`;
    const template: Transaction = await get(`${ONE}/order/new?${partner}&typeId=15`);
    const [product] = template.transactionLines;
    const tax = await get(`${ONE}/taxline/new?${partner}&transactionNetAmount=100`);
    expect(tax).toMatchObject({ transactionLineTypeId: '9', taxAmount: 20 });
    const lines = [{ ...product, quantityIn: 3, unitCostPrice: 1.1 }, tax];
    expect((await save({ ...template, transactionLines: [tax] })).result).toBe('FAIL');

    const { payload: id } = await save({ ...template, transactionLines: lines });
    const stored = await read(id);
    expect(stored.transactionHeader).toMatchObject({ typeId: '15', netTotal: 3.3, taxTotal: 20 });

    const [line, taxLine] = stored.transactionLines;
    const changed = {
      ...stored,
      transactionLines: [{ ...line, quantityIn: 4 }],
      deletedTransactionLines: [taxLine],
    };
    expect((await save(changed)).payload).toBe(id);
    expect((await read(id)).transactionHeader).toMatchObject({ netTotal: 4.4, taxTotal: 0 });

    expect((await approve(id)).body.result).toBe('SUCCESS');
    expect(await approve(id)).toMatchObject({ status: 409, body: { result: 'FAIL' } });
    expect((await save(changed)).result).toBe('FAILED');
    expect((await open(quayside, '15')).map((header) => header.id)).not.toContain(id);
    expect((await read(id)).transactionHeader.delivered).toBe(false); // tells it of transfers alone
  });

  it('is followed by a credit note for a return, and by goods that arrive for a transfer', async () => {
    const [goodsBack] = await open(quayside, '24');
    const [transfer] = await open(quayside, '32');
    const before = [await open(quayside, '18'), await open(lighthouse, '31')];
    await approve(goodsBack.id!);
    await approve(transfer.id!);

    const creditNote = (await open(quayside, '18'))[before[0].length];
    expect(creditNote).toMatchObject({ partnerName: goodsBack.partnerName, sent: false });
    const arriving = (await open(lighthouse, '31'))[before[1].length];
    expect(arriving).toMatchObject({ partnerCompanyId: quayside, netTotal: transfer.netTotal });
    const { transactionHeader, transactionLines } = await read(transfer.id!);
    expect(transactionHeader.delivered).toBe(true);
    const given = transactionLines[0].quantityOut;
    expect((await read(arriving.id!)).transactionLines[0]).toMatchObject({
      quantityIn: given,
      quantityOut: 0,
    });

    expect((await ask(`PUT ${ONE}/send/${creditNote.id}`, { token })).body.result).toBe('SUCCESS');
    expect((await ask(`DELETE ${ONE}/${creditNote.id}`, { token })).body.result).toBe('FAILED');
  });
});
