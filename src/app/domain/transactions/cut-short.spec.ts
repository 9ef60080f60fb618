/*
 * Ends a simulated app after every possible number of database calls and checks what the next
 * start finds in the file. Each round prepares one count, sets how many calls may still succeed,
 * and issues two line updates with a copy between them. A second start on the same file must then
 * show exactly the changes whose promises were fulfilled.
 */
import { TestBed } from '@angular/core/testing';
import { type OpenedDatabase, SqliteDevice } from '../../../platform/ports';
import { loadSqlite } from '../../../platform/sqlite/load-sqlite';
import { runForEach, runStatement } from '../../../platform/sqlite/wasm-statements';
import { Clock } from '../../core/clock';
import { StockTakes } from '../inventory/stock-takes.service';

const sqlite = loadSqlite();

/** A database file that outlives the app, which ends in the middle of the call after the last one left. */
class FileDatabase implements SqliteDevice {
  /**
   * Infinity stays Infinity when counted down, so nothing fails until a test sets a number.
   */
  callsLeft = Infinity;

  constructor(private readonly name: string) {}

  async open(): Promise<OpenedDatabase> {
    const { oo1 } = await sqlite;
    const db = new oo1.DB(this.name, 'c');
    db.exec('PRAGMA cache_size = 1'); // so that changes reach the file before they are committed
    const ended = () => Promise.reject(new Error('The app has ended'));
    return {
      connection: {
        run: async (sql, values) =>
          this.callsLeft-- > 0 ? runStatement(db, sql, values) : ended(),
        runMany: async (sql, rows) => {
          const all = this.callsLeft-- > 0;
          // -1 marks the first call past the limit. It still writes half its rows, 20 of 40, as if
          // cut off midway; later calls write nothing.
          if (all || this.callsLeft === -1) {
            runForEach(db, sql, all ? rows : rows.slice(0, rows.length / 2));
          }
          return all ? undefined : ended();
        },
        close: async () => db.close(),
      },
    };
  }

  async export(): Promise<Uint8Array> {
    throw new Error('Nobody asks for it');
  }
}

/**
 * Resetting the test bed builds the services anew, so nothing held in memory survives from the
 * start before.
 */
function startApp(device: SqliteDevice): StockTakes {
  TestBed.resetTestingModule();
  TestBed.configureTestingModule({
    providers: [
      { provide: SqliteDevice, useValue: device },
      { provide: Clock, useValue: { now: () => 1_700_000_000_000 } },
    ],
  });
  return TestBed.inject(StockTakes);
}

const header = { corporateId: '1', companyId: '2', typeId: '5', countDate: '03/25/2024' };
const locations = [{ id: 'bar', companyId: '2', code: 'B', name: 'Bar' }];
/**
 * Each description has 2,400 characters, far more in all than the one-page cache holds.
 */
const lines = Array.from({ length: 40 }, (_, i) => ({
  id: `l${i}`,
  productId: `p${i}`,
  locationId: 'bar',
  productDescription: 'A long name '.repeat(200),
}));

it('keeps all that was confirmed and nothing half done, wherever the app ends', async () => {
  let ended = true;
  // Goes on until all three changes succeed, so the number of calls they need is not written down
  // anywhere.
  for (let calls = 0; ended; calls++) {
    const device = new FileDatabase(`/ends-after-${calls}.db`);
    const before = startApp(device);
    void before.createStockTakeTable();
    void before.createStockTakeLineTable();
    void before.createLocationTable();
    await before.copyCount({
      header: { ...header, id: '900', isNewCount: false },
      locations,
      lines,
    });

    // Set only now, so that the preparation above is not counted.
    device.callsLeft = calls;
    const outcomes = await Promise.allSettled([
      before.updateCountLine(1, null, null, 'l1'),
      before.copyCount({ header: { ...header, isNewCount: true }, locations: [], lines }),
      before.updateCountLine(2, null, null, 'l2'),
    ]);
    const [first, copied, second] = outcomes.map(({ status }) => status === 'fulfilled');
    ended = !(first && copied && second);
    device.callsLeft = Infinity;

    const after = startApp(device);
    const counted = await after.getCountedWasteCountLines('900');
    // A line may show as counted only if its update was confirmed, and must show if it was.
    expect(counted.map(({ id }) => id)).toEqual([first && 'l1', second && 'l2'].filter(Boolean));
    const counts = copied ? 2 : 1;
    expect(await after.getInProgressCounts()).toHaveLength(counts);
    // 80 lines with the copy, 40 without; a half-written copy would give 60.
    expect(await after.getTotalProductsFromDB()).toEqual([{ totalProducts: 40 * counts }]);
    // The copy brings an empty list of locations, so one fewer is left once it succeeded.
    expect(await after.getLocations('2')).toHaveLength(copied ? 1 : 2);
  }
});
