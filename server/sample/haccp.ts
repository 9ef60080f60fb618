/*
 * Puts the food safety data of both corporates together in one object. The steps depend on each
 * other: equipment needs the areas, and the checks need the equipment, the foods and the limits of
 * all corporates. Records refer to one another by id only, so a change to an id has to be made on
 * both sides.
 */
import type { Dayjs } from 'dayjs';
import type {
  ComplianceAction,
  FoodType,
  HaccpArea,
  HaccpEquipment,
  TemperatureLimit,
} from '../../src/common/haccp/haccp-records';
import { HARBOUR, PRAIRIE } from './corporates';
import { sampleEquipmentChecks, sampleFoodChecks } from './haccp-checks';
import {
  harbourLimits,
  type LimitName,
  prairieLimits,
  sampleActions,
  harbourFahrenheitLimits,
} from './haccp-limits';
import { sampleAreas, sampleEquipment, sampleFoods } from './haccp-sites';

/** One reading, with what was done about it. */
export interface CheckRecord {
  id: string;
  companyId: string;
  /** Of food, the food record; of equipment, the check's own. */
  recordId: string;
  /** The food type or the equipment. */
  itemId: string;
  /** Epoch milliseconds. */
  time: number;
  /**
   * In the unit of the limit that `limitId` names; the record itself does not say which.
   */
  temperature: number;
  limitId: string;
  actionId: string;
  /** A manager has signed it off. */
  approved: boolean;
}

/**
 * One batch of a food going through one process. Its checks point to it with their `recordId`.
 */
export interface FoodRecord {
  id: string;
  companyId: string;
  foodTypeId: string;
  processId: string;
  batchNo: string;
  /**
   * Epoch milliseconds. The sample checks of the batch are timed from here.
   */
  startTime: number;
}

export interface BodyCheckRecord {
  id: string;
  companyId: string;
  /** None for a customer. */
  employeeId: string | null;
  temperature: number;
  limitId: string;
  actionId: string | null;
  note: string;
  time: number;
}

/** The lists that a corporate's outlets share. */
export interface HaccpRules {
  actions: ComplianceAction[];
  /** For equipment, food and deliveries. */
  limits: TemperatureLimit[];
  /**
   * Kept apart from `limits`, so a search there does not find them.
   */
  bodyLimits: { staff?: TemperatureLimit; customer?: TemperatureLimit };
}

export interface Haccp {
  /** By corporate. */
  rules: Record<string, HaccpRules>;
  areas: HaccpArea[];
  equipment: HaccpEquipment[];
  foods: FoodType[];
  foodRecords: FoodRecord[];
  foodChecks: CheckRecord[];
  equipmentChecks: CheckRecord[];
  bodyChecks: BodyCheckRecord[];
}

export function sampleHaccp(now: Dayjs): Haccp {
  const areas = sampleAreas();
  const equipment = sampleEquipment(areas);
  const foods = sampleFoods();
  // The first action ids must be those that the limits were made with, 31001 and 51001, or the
  // limits would point to actions that do not exist.
  const rules = {
    [HARBOUR.headOffice]: rulesOf(sampleActions(31001), harbourLimits, harbourFahrenheitLimits),
    [PRAIRIE.headOffice]: rulesOf(sampleActions(51001), prairieLimits),
  };
  // One list serves both corporates because no two limits share an id: the sets start at 32001,
  // 32101 and 52001.
  const limits = Object.values(rules).flatMap((its) => its.limits);
  const { foodRecords, foodChecks } = sampleFoodChecks(foods, limits, now);
  return {
    rules,
    areas,
    equipment,
    foods,
    foodRecords,
    foodChecks,
    equipmentChecks: sampleEquipmentChecks(equipment, limits, now),
    bodyChecks: [],
  };
}

/**
 * Takes one set of limits for each unit in use. Limits for people come from the first set alone,
 * so Harbour has them in °C. The clones let callers change the rules without touching the module's
 * own limits, which `limitOf` keeps handing out.
 */
function rulesOf(
  actions: ComplianceAction[],
  ...units: Record<LimitName, TemperatureLimit>[]
): HaccpRules {
  return {
    actions,
    limits: units.flatMap(({ staff: _staff, customer: _customer, ...limits }) =>
      structuredClone(Object.values(limits)),
    ),
    bodyLimits: structuredClone({ staff: units[0].staff, customer: units[0].customer }),
  };
}
