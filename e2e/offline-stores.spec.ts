import type { Page } from '@playwright/test';
import { largeCount } from '../bench/support/large-count';
import { openStores } from '../bench/support/open-stores';
import type { ReceivedCount } from '../src/app/domain/inventory/copy-count';
import { expect, test } from './support/test';

declare global {
  function confirmed(work: Work, stored: string | number): void;
}
type Work = 'imports' | 'edits';

const LINES = 1000;

test('a killed page leaves all that was confirmed, and nothing half done', async ({ context }) => {
  const received = largeCount(LINES);
  let page = await openStores(context);
  const edited = await page.evaluate(async (count) => {
    const { stockTakes, tables } = stores;
    await tables.createTablesVersionTable();
    await tables.updateTables();
    const id = await stockTakes.copyCount(count);
    const [line] = await stockTakes.getAllCountLines(id);
    return { countId: id, lineId: line.id };
  }, received);

  const imports = [edited.countId];
  const edits = [0];
  await context.exposeFunction('confirmed', (work: Work, stored: never) =>
    (work === 'imports' ? imports : edits).push(stored),
  );
  for (const work of ['imports', 'edits', 'imports', 'edits'] as const) {
    const before = imports.length + edits.length;
    await page.evaluate(workOn, { work, received, lineId: edited.lineId, figure: edits.at(-1)! });
    await expect.poll(() => imports.length + edits.length).toBeGreaterThan(before);
    await kill(page);

    page = await openStores(context);
    const found = await page.evaluate(look, edited);
    expect(found.counts).toEqual(expect.arrayContaining(imports));
    expect(found.linesOfEach).toEqual(found.counts.map(() => LINES));
    expect(found.lines).toBe(found.counts.length * LINES);
    const [cases, units, packs] = found.quantities.map(Number);
    expect(cases).toBeGreaterThanOrEqual(edits.at(-1)!);
    expect([units, packs]).toEqual([cases, cases]);
  }
});

/** In the page: imports count after count, or writes figure after figure, until it is killed. */
function workOn(job: { work: Work; received: ReceivedCount; lineId: string; figure: number }) {
  const { stockTakes } = stores;
  const doOne = {
    imports: () => stockTakes.copyCount(job.received),
    edits: async () => {
      const figure = ++job.figure;
      await stockTakes.updateCountLine(figure, figure, figure, job.lineId);
      return figure;
    },
  }[job.work];
  void (async () => {
    for (;;) confirmed(job.work, await doOne());
  })();
}

/** In the page: what the database holds. */
async function look({ countId, lineId }: { countId: string; lineId: string }) {
  const { stockTakes } = stores;
  const counts = (await stockTakes.getInProgressCounts()).map(({ id }) => id);
  const lines = await Promise.all(counts.map((id) => stockTakes.getAllCountLines(id)));
  const [{ totalProducts }] = await stockTakes.getTotalProductsFromDB();
  const line = lines[counts.indexOf(countId)].find(({ id }) => id === lineId)!;
  return {
    counts,
    linesOfEach: lines.map(({ length }) => length),
    lines: totalProducts,
    quantities: [line.caseCountQuantity, line.unitCountQuantity, line.packCountQuantity],
  };
}

/** Ends the page's process, as a phone does that needs the memory. */
async function kill(page: Page): Promise<void> {
  const crashed = page.waitForEvent('crash');
  const browser = await page.context().newCDPSession(page);
  browser.send('Page.crash').catch(() => undefined);
  await crashed;
  await page.close();
}
