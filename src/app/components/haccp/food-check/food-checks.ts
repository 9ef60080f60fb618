import { inject, Injectable } from '@angular/core';
import dayjs from 'dayjs/esm';
import { Clock } from '../../../core/clock';
import { inOrderOf } from '../../../core/format/in-order-of';
import {
  type FoodCheck,
  type FoodProcess,
  type FoodRecord,
  type FoodType,
  limitColumns,
} from '../../../domain/haccp/haccp-tables';
import { HACCPService } from '../../../domain/haccp/haccp.service';
import { HaccpCommonService } from '../haccp-common.service';
import type { JudgedCheck } from '../limit-check';

type LatestCheck = Pick<
  FoodCheck,
  'corrective_action' | 'start_time' | 'temperature' | 'compliant'
>;

/** A record with its latest check, which also gives it its time. */
export type CheckedFood = FoodRecord & Partial<LatestCheck>;

export interface MeasuredFood {
  /** Null for a food that was not followed before. */
  record: FoodRecord | null;
  food: { id: string; name: string | null };
  process: FoodProcess;
  batchNo: string;
}

/** How parameters and stored batch numbers say that there is none. */
export const NONE = 'undefined';

/** The foods that an outlet follows, and their temperatures, as this device knows them. */
@Injectable({ providedIn: 'root' })
export class FoodChecks {
  private readonly store = inject(HACCPService);
  private readonly common = inject(HaccpCommonService);
  private readonly clock = inject(Clock);

  /** Newest first. */
  async getRecords(outletId: string): Promise<CheckedFood[]> {
    const records = await this.store.getAllFoodRecords(outletId);
    const checked = records.map(async (record) => {
      const localId = record.local_food_record_id;
      const [check] = await this.store.getLatestFoodChecksByFoodRecord(outletId, localId);
      return check ? withCheck(record, check) : record;
    });
    return (await Promise.all(checked)).sort(byTime);
  }

  /** Newest first. */
  async getHistory(outletId: string, localRecordId: string): Promise<FoodCheck[]> {
    const checks = await this.store.getAllFoodChecksByFoodRecord(outletId, localRecordId);
    return checks.sort(byTime);
  }

  /** The limit that the outlet has set for a food in a process. Rejects when the outlet has no such food. */
  async getLimitId(
    outletId: string,
    { food: { id }, process }: Pick<MeasuredFood, 'food' | 'process'>,
  ): Promise<string | null> {
    const column = limitColumns[process.id as keyof typeof limitColumns];
    const [food] = await this.store.getFoodLimitType(id, outletId, column);
    if (!food) throw new Error('The outlet does not have this food');
    return food[column];
  }

  /** Joins the check to its record, or begins a new one with it. */
  async add(check: JudgedCheck, { record, food, process, batchNo }: MeasuredFood): Promise<void> {
    const { companyId, startTime, startTimeLocale } = check;
    const id = food.id.slice(-4) + process.id.slice(-2) + (startTime % 1_000_000);
    if (record) {
      const localFoodRecordId = record.local_food_record_id;
      await this.store.addFoodCheck({ ...check, id, localFoodRecordId });
      return;
    }
    const newRecord = {
      localFoodRecordId: food.id.slice(-4) + (startTime % 100_000) + process.id.slice(-3),
      companyId,
      batchNo: batchNo.trim() || null,
      foodTypeID: food.id,
      foodTypeName: food.name,
      foodOperationID: process.id,
      foodOperationName: process.name,
      startTime,
      startTimeLocale,
    };
    await this.store.addCheckedFoodRecord(newRecord, { ...check, id });
  }

  /** Removes checks that the service has and that are more than seven days old, then records left without any. */
  async removeOldChecks(outletId: string): Promise<void> {
    await this.common.createTables();
    const weekAgo = dayjs(this.clock.now()).subtract(7, 'day').valueOf();
    for (const { id } of await this.store.getFoodChecksBeforeDate(outletId, weekAgo, true)) {
      await this.store.deleteFoodCheck(id);
    }
    const records = await this.store.getAllFoodRecordsBeforeDate(outletId, weekAgo);
    for (const { local_food_record_id: localId } of records) {
      const checks = await this.store.getAllFoodChecksByFoodRecord(outletId, localId);
      if (!checks.length) await this.store.deleteFoodRecord(localId);
    }
  }
}

/** Those that the food has a limit for, or all while it is not known. */
export function processesOf(
  food: FoodType | undefined,
  processes: readonly FoodProcess[],
): FoodProcess[] {
  return processes
    .filter(({ id }) => !food || food[limitColumns[id as keyof typeof limitColumns]])
    .sort(inOrderOf(({ name }) => name));
}

/** Empty when there is none. */
export function batchIn(batchNo: string | null): string {
  return batchNo && batchNo !== NONE ? batchNo : '';
}

function byTime(a: Pick<FoodCheck, 'start_time'>, b: Pick<FoodCheck, 'start_time'>): number {
  return Number(b.start_time) - Number(a.start_time);
}

function withCheck(record: FoodRecord, check: FoodCheck): CheckedFood {
  const { corrective_action, start_time, temperature, compliant } = check;
  return { ...record, corrective_action, start_time, temperature, compliant };
}
