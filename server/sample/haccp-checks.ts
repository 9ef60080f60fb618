/*
 * Makes the past temperature readings of the equipment and of the food batches. Both kinds take
 * their times and sign-offs from `rounds`, and their temperature, limit and action from
 * `readingOf`, which works from a running number, so the same `now` gives the same data. An
 * equipment check stands alone, while a food check belongs to a batch record made just before it.
 */
import type { Dayjs } from 'dayjs';
import type {
  FoodType,
  HaccpEquipment,
  TemperatureLimit,
} from '../../src/common/haccp/haccp-records';
import { HARBOUR } from './corporates';
import type { CheckRecord, FoodRecord } from './haccp';
import { foodProcesses } from './haccp-sites';

/** Twice a day since four days ago; managers have signed off the first two days. */
export function sampleEquipmentChecks(
  equipment: HaccpEquipment[],
  limits: TemperatureLimit[],
  now: Dayjs,
): CheckRecord[] {
  // Ids leave 100 places for each round: round 2, place 3 gives 7100204. With more than 100
  // appliances they would overlap.
  return rounds(now, [8, 16]).flatMap(({ time, approved }, round) =>
    equipment.flatMap((item, place) => {
      const limit = limits.find(({ id }) => id === item.temperatureLimitId);
      // Appliances without a limit get no checks. They still use up their place, so the ids have
      // gaps.
      if (!limit) return [];
      const number = round * 100 + place;
      const id = String(7_100_001 + number);
      return {
        ...readingOf(limit, number),
        id,
        companyId: item.companyId,
        recordId: id,
        itemId: item.id,
        time: time.add(place % 20, 'minute').valueOf(),
        approved,
      };
    }),
  );
}

/** More than a page: the restaurant is behind with its sign-offs. */
const UNSIGNED_AT_QUAYSIDE = 301;

/** One batch of each food a day, checked twice, and at the restaurant yesterday all day long. */
export function sampleFoodChecks(
  foods: FoodType[],
  limits: TemperatureLimit[],
  now: Dayjs,
): { foodRecords: FoodRecord[]; foodChecks: CheckRecord[] } {
  const foodRecords: FoodRecord[] = [];
  const foodChecks: CheckRecord[] = [];
  // The number of checks so far sets both the id and the reading, so the order of the calls
  // matters. The food, the process and its limit must all be in the lists, or this throws.
  const check = (record: FoodRecord, minutes: number, approved: boolean) => {
    const food = foods.find(({ id }) => id === record.foodTypeId)!;
    const process = foodProcesses.find(({ id }) => id === record.processId)!;
    const limit = limits.find(({ id }) => id === food[process.limit])!;
    foodChecks.push({
      ...readingOf(limit, foodChecks.length),
      id: String(7_300_001 + foodChecks.length),
      companyId: food.companyId,
      recordId: record.id,
      itemId: food.id,
      time: record.startTime + minutes * 60_000,
      approved,
    });
  };
  for (const { time, approved } of rounds(now, [11])) {
    for (const food of foods) {
      // The process is the first in the order of `foodProcesses` for which the food has a limit: a
      // chocolate mousse, with cooling and cold serve, is recorded as cooling.
      const record: FoodRecord = {
        id: String(7_200_001 + foodRecords.length),
        companyId: food.companyId,
        foodTypeId: food.id,
        processId: foodProcesses.find(({ limit }) => food[limit])!.id,
        batchNo: time.format('DDMM'),
        startTime: time.valueOf(),
      };
      foodRecords.push(record);
      // The café signs off every evening.
      const isSigned = approved || food.companyId === HARBOUR.lighthouse;
      for (const minutes of [0, 30]) check(record, minutes, isSigned);
    }
  }
  // Must be built just as `rounds` builds its times, because the batches are found by an exact
  // match.
  const yesterday = now.startOf('day').subtract(1, 'day').hour(11).valueOf();
  const busy = foodRecords.filter(
    ({ companyId, startTime }) => companyId === HARBOUR.quayside && startTime === yesterday,
  );
  const isUnsigned = (it: CheckRecord) => it.companyId === HARBOUR.quayside && !it.approved;
  // After noon the restaurant's nine foods have 54 unsigned checks from three days, so 247 are
  // added; earlier in the day it is 36 and 265.
  const missing = UNSIGNED_AT_QUAYSIDE - foodChecks.filter(isUnsigned).length;
  for (let i = 0; i < missing; i++) {
    // Goes round yesterday's batches in turn, ten minutes later on each pass: the first nine
    // checks come 40 minutes after the start, the next nine at 50.
    check(busy[i % busy.length], 40 + 10 * Math.floor(i / busy.length), false);
  }
  return { foodRecords, foodChecks };
}

/** The hours of the last days that are over, oldest first. */
function rounds(now: Dayjs, hours: number[]): { time: Dayjs; approved: boolean }[] {
  // An hour counts once a full hour has passed since it: at 14:00, today has its round of 8 but
  // not that of 16. Equipment checks, up to 19 minutes late, therefore never lie in the future.
  return [4, 3, 2, 1, 0].flatMap((daysAgo) =>
    hours
      .map((hour) => now.startOf('day').subtract(daysAgo, 'day').hour(hour))
      .filter((time) => time.add(1, 'hour').isBefore(now))
      .map((time) => ({ time, approved: daysAgo > 2 })),
  );
}

/** Mostly within the limit; one reading in eleven is just outside. */
function readingOf(limit: TemperatureLimit, number: number) {
  const { lowLimit: low, midLimit, highLimit } = limit;
  const top = midLimit ?? highLimit;
  const compliant = number % 11 !== 7;
  // With only a low limit it aims 5 above, with only a top one 2 below, and otherwise at 60% of
  // the way up: a fridge from -1 to 5 gives 2.6. `number % 3` then adds 0, 0.2 or 0.4.
  const usual = top === null ? low! + 5 : low === null ? top - 2 : low + (top - low) * 0.6;
  // Just past the middle limit where there is one, 5.4 for that fridge, so the middle action fits.
  // With a low limit alone it falls 1 below, and the low action applies.
  const outside = top === null ? low! - 1 : top + 0.4;
  const temperature = compliant ? usual + (number % 3) / 5 : outside;
  const action = top === null ? limit.lowCorrectiveAction : limit.midCorrectiveAction;
  return {
    temperature: Number(temperature.toFixed(1)),
    limitId: limit.id,
    actionId: (compliant ? limit.complianceAction : action)!,
  };
}
