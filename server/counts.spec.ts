/*
 * Checks how stock counts are stored, listed, refused and merged, as a manager of one outlet sees
 * them. `sent` builds a count in the form a device uses, `send` posts it, and `listed` and `read`
 * fetch the results. All counts here share one outlet and one type, so they meet each other in the
 * same list.
 */
import dayjs from 'dayjs';
import { beforeEach, describe, expect, it } from 'vitest';
import { HARBOUR } from './sample/corporates';
import { ask, signIn } from './test-server';

const COUNT = 'InventoryWebService/v2/inventory/count';
const companyId = HARBOUR.quayside;
const typeId = '2101';
const today = dayjs();

let token: string;
beforeEach(async () => {
  ({ token } = await signIn('manager@harbour.test'));
});

const listed = async () => {
  const list = `GET InventoryWebService/inventory/count/list`;
  return (await ask(`${list}?companyId=${companyId}&countTypeId=${typeId}`, { token })).body;
};
const read = async (id: string) => (await ask(`GET ${COUNT}?countId=${id}`, { token })).body;

/** A count as a device sends it. */
function sent(more: Record<string, unknown> = {}, quantity = 4.5) {
  const stockTakeId = '1767225600000';
  const line = { id: '17', stockTakeId, productId: '500001', productCode: '00001' };
  // Flags travel as text, and `more` comes last so that a test can replace any field.
  return {
    companyId,
    typeId,
    countDate: today.format('YYYY-MM-DD'),
    beforeTrading: 'false',
    countLines: [{ ...line, locationId: '41001', unitCountQuantity: quantity }],
    ...more,
  };
}
/**
 * The default for `by` is worked out at each call, so it is the token of the current test.
 */
const send = async (body: unknown, by = token) => ask(`POST ${COUNT}`, { token: by, body });

describe('a sent stock count', () => {
  it('is listed first and once, as it was sent last', async () => {
    const before = (await listed()).length;
    expect((await send(sent())).body.result).toBe('SUCCESS');
    // A second count for the same day replaces the first, though neither had an id: the list grows
    // by one and shows the later quantity.
    const { id } = (await send(sent({ beforeTrading: 'true' }, 5))).body;

    const counts = await listed();
    expect(counts).toHaveLength(before + 1);
    expect(counts[0]).toMatchObject({ id, beforeTrading: true, countedDateTimeString: null });
    // The date comes back as year, month and day, with months from 1, whereas dayjs counts them
    // from 0.
    expect(counts[0].countDate).toEqual([today.year(), today.month() + 1, today.date()]);
    expect((await read(id)).countLines).toMatchObject([
      { productCode: '00001', unitCountQuantity: 5 },
    ]);
  });

  it('is refused when it is locked, of another outlet, incomplete or one too many', async () => {
    const locked = (await listed()).find(({ status }: { status: number }) => status === 2);
    const stranger = (await signIn('outlet@harbour.test')).token;
    expect((await send(sent({ id: locked.id }))).body).toEqual({
      message: 'This count is locked.',
    });
    expect((await send(sent(), stranger)).status).toBe(403);
    expect((await send(sent({ countLines: [] }))).status).toBe(400);

    const yesterday = today.subtract(1, 'day').format('YYYY-MM-DD');
    const rival = await send(sent({ countDate: yesterday, beforeTrading: 'true' }));
    // This refusal comes with status 200, so a caller must look at `result` to notice it.
    expect(rival).toMatchObject({ status: 200, body: { result: 'FAIL' } });
  });

  it('stays when it is merged with another', async () => {
    const [first, second] = await listed();
    const lines = [...(await read(first.id)).countLines, ...(await read(second.id)).countLines];
    await send(sent({ id: first.id, countLines: (await read(first.id)).countLines }));
    // The merged count has an empty id and the lines of both others, which must remain in the list
    // beside it.
    const merged = { ...sent(), id: '', countLines: lines };
    await ask('POST InventoryWebService/inventory/count', { token, body: merged });

    const counts: { id: string }[] = await listed();
    expect(counts.map(({ id }) => id)).toEqual(expect.arrayContaining([first.id, second.id]));
    expect(counts).toHaveLength(5);
  });
});
