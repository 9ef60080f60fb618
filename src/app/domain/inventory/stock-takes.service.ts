import { inject, Injectable } from '@angular/core';
import type { SqlResult } from '../../../platform/ports';
import { Clock } from '../../core/clock';
import type { Id } from '../../core/database/local-ids';
import type { Flag } from '../../core/database/rows';
import type { SqlRunner } from '../../core/database/sql-runner';
import { copyCount, insertStockTake, type ReceivedCount } from './copy-count';
import { StockTakeLines } from './stock-take-lines';
import {
  type StockTake,
  stockTakeLines,
  type StockTakeRecord,
  stockTakes,
} from './stock-take-tables';

/** The stock and waste counts in progress, with their lines, and the stock locations of the outlets. */
@Injectable({ providedIn: 'root' })
export class StockTakes extends StockTakeLines {
  private readonly clock = inject(Clock);

  createStockTakeTable(): Promise<SqlResult> {
    return stockTakes.create(this.sqlite);
  }

  checkIfStockTakeTableExists(): Promise<{ name: string }[]> {
    return stockTakes.lookUp(this.sqlite);
  }

  // A count with all that belongs to it

  /**
   * Copies a count, whole or not at all, and tells its local id. Its locations replace those of the outlet.
   * A new count and its lines get ids of their own; a submitted one keeps its ids, and is refused while the
   * device holds a copy of it. The copy that it replaces goes in the same step, or stays when it fails.
   */
  copyCount(count: ReceivedCount, replacedId?: Id): Promise<string> {
    return this.sqlite.transaction(async (tx) => {
      if (replacedId) await deleteCount(tx, replacedId);
      return copyCount(tx, count, this.clock.now());
    });
  }

  /** Deletes a count with its lines, both or neither. */
  removeCount(countId: Id): Promise<void> {
    return this.sqlite.transaction((tx) => deleteCount(tx, countId));
  }

  // Counts

  addStockTake(count: StockTakeRecord): Promise<SqlResult> {
    return insertStockTake(this.sqlite, count);
  }

  getStockTake(countId: Id): Promise<StockTake[]> {
    return stockTakes.find(this.sqlite, { id: countId });
  }

  getWasteCount(countId: Id): Promise<StockTake[]> {
    return this.getStockTake(countId);
  }

  getCount(countId: Id): Promise<Pick<StockTake, 'isNewCount'>[]> {
    return this.sqlite.getItems('SELECT isNewCount FROM stock_take WHERE id = ?', [countId]);
  }

  /** Stock and waste counts alike. */
  getLocalCounts(outletId: Id, countTypeId: Id): Promise<StockTake[]> {
    return stockTakes.find(this.sqlite, { companyId: outletId, typeId: countTypeId });
  }

  getLocalWasteCounts(outletId: Id, countTypeId: Id): Promise<StockTake[]> {
    return this.getLocalCounts(outletId, countTypeId);
  }

  getLocalCount(countTypeId: Id, outletId?: Id): Promise<StockTake[]> {
    return stockTakes.find(this.sqlite, { typeId: countTypeId, ...ofOutlet(outletId) });
  }

  checkIfLocalCount(outletId?: Id): Promise<StockTake[]> {
    return stockTakes.find(this.sqlite, { wasteEntry: false, ...ofOutlet(outletId) });
  }

  checkIfLocalWasteCount(outletId?: Id): Promise<StockTake[]> {
    return stockTakes.find(this.sqlite, { wasteEntry: true, ...ofOutlet(outletId) });
  }

  getInProgressCounts(): Promise<StockTake[]> {
    return stockTakes.find(this.sqlite, {});
  }

  updateCountDate(countDate: string, countId: Id): Promise<SqlResult> {
    return stockTakes.update(this.sqlite, { countDate }, { id: countId });
  }

  updateChangedStockTakeCountDate(countDate: string, countId: Id): Promise<SqlResult> {
    return this.updateCountDate(countDate, countId);
  }

  /** Two empty texts take the time away. */
  updateCountTime(
    countedDateTime: string | number,
    countedDateTimeString: string,
    countId: Id,
  ): Promise<SqlResult> {
    const time = { countedDateTime, countedDateTimeString };
    return stockTakes.update(this.sqlite, time, { id: countId });
  }

  updateBeforeTrading(beforeTrading: boolean | Flag | null, countId: Id): Promise<SqlResult> {
    return stockTakes.update(this.sqlite, { beforeTrading }, { id: countId });
  }

  updateStockTakeTotal(locationsComplete: number, countId: Id): Promise<SqlResult> {
    return stockTakes.update(this.sqlite, { locationsComplete }, { id: countId });
  }

  updateStockTakeWasteEntry(countId: Id): Promise<SqlResult> {
    return stockTakes.update(this.sqlite, { wasteEntry: false }, { id: countId });
  }

  deleteLocalCount(countId: Id): Promise<SqlResult> {
    return stockTakes.delete(this.sqlite, { id: countId });
  }

  dropWasteCountStockTakeTable(countId: Id): Promise<SqlResult> {
    return this.deleteLocalCount(countId);
  }

  dropStockTakeTable(): Promise<SqlResult> {
    return stockTakes.drop(this.sqlite);
  }
}

function ofOutlet(outletId: Id): { companyId?: Id } {
  return (outletId ?? '') === '' ? {} : { companyId: outletId };
}

async function deleteCount(tx: SqlRunner, countId: Id): Promise<void> {
  await stockTakes.delete(tx, { id: countId });
  await stockTakeLines.delete(tx, { stockTakeId: countId });
}
