/*
 * Holds the corrective actions and temperature limits, written once in °C under short names, and
 * turns them into records for each corporate and unit. Limits point to actions by id, and both
 * sides work the id out with `actionId`, so a corporate's actions and limits must be given the
 * same first action id. The limit records are made once, when the module loads, and `limitOf`
 * hands out those shared objects.
 */
import type { ComplianceAction, TemperatureLimit } from '../../src/common/haccp/haccp-records';
import { HARBOUR, PRAIRIE } from './corporates';

/**
 * The position of an action gives its id: with 31001 as the first, `none` is 31001 and `turnUp`
 * 31002. Add new ones at the end, or the ids after them shift.
 */
const actions = {
  none: ['Within limits', 'No corrective action required'],
  turnUp: ['Too cold', 'Turn the thermostat up and look for frost on the food.'],
  turnDown: ['Too warm', 'Turn the thermostat down and check again in 30 minutes.'],
  moveFood: ['Out of order', 'Move the food to another appliance and call the engineer.'],
  cookOn: ['Not cooked', 'Cook on, then check the core again.'],
  reheat: ['Not hot enough', 'Reheat at once until the core is steaming hot.'],
  chill: ['Chill', 'Move the food to the blast chiller and check again in 30 minutes.'],
  discard: ['Discard', 'Throw the food away and record it as waste.'],
  putAway: ['Put away first', 'Accept the goods and put them away before anything else.'],
  refuse: ['Refuse delivery', 'Refuse the goods and tell the supplier.'],
  measureAgain: ['Measure again', 'Let the person rest for ten minutes, then measure again.'],
  sendHome: ['Fever', 'The person has a fever and must not stay. Tell the manager.'],
} satisfies Record<string, [name: string, description: string]>;

/** No longer among the actions, though a limit still names it. */
const DELETED_ACTION = 'deleted';
/**
 * Lets a limit name the deleted action, while a misspelt name still fails to compile.
 */
type Action = keyof typeof actions | typeof DELETED_ACTION;

interface LimitSample {
  name: string;
  /** In °C, each with what to do there. */
  low?: [number, Action];
  /**
   * The first of two upper bounds. A fridge above 5 is turned down, and above 8 its food is moved.
   */
  mid?: [number, Action];
  high?: [number, Action];
}

/**
 * The keys become `LimitName`, and their order gives the ids: `fridge` is the first of its set,
 * `freezer` the second.
 */
const limits = {
  fridge: { name: 'Fridge', low: [-1, 'turnUp'], mid: [5, 'turnDown'], high: [8, 'moveFood'] },
  freezer: { name: 'Freezer', low: [-30, 'turnUp'], mid: [-15, 'turnDown'], high: [0, 'discard'] },
  display: { name: 'Display', mid: [5, 'turnDown'], high: [8, DELETED_ACTION] },
  hotHolding: { name: 'Hot holding', low: [62, 'reheat'] },
  cooking: { name: 'Cooking', low: [74, 'cookOn'] },
  cooling: { name: 'Cooling', mid: [8, 'chill'], high: [21, 'discard'] },
  reheating: { name: 'Reheating', low: [74, 'reheat'] },
  hotServe: { name: 'Hot serve', low: [62, 'reheat'] },
  coldServe: { name: 'Cold serve', mid: [5, 'chill'], high: [8, 'discard'] },
  chilledDelivery: {
    name: 'Chilled delivery',
    low: [0, 'refuse'],
    mid: [5, 'putAway'],
    high: [8, 'refuse'],
  },
  frozenDelivery: { name: 'Frozen delivery', mid: [-15, 'putAway'], high: [-12, 'refuse'] },
  staff: {
    name: 'Staff',
    low: [35, 'measureAgain'],
    mid: [37.5, 'measureAgain'],
    high: [38, 'sendHome'],
  },
  customer: { name: 'Customers', mid: [37.5, 'measureAgain'], high: [38, 'sendHome'] },
} satisfies Record<string, LimitSample>;
export type LimitName = keyof typeof limits;

/**
 * Local time; months count from 0.
 */
const changed = new Date(2024, 0, 15, 9).getTime();

/** `firstId` tells one corporate's records from another's. */
export function sampleActions(firstId: number): ComplianceAction[] {
  return Object.entries(actions).map(([key, [name, description]]) => ({
    id: actionId(firstId, key as Action),
    name,
    description,
    disabled: false,
    updatedDate: changed,
  }));
}

/** `actionsFrom` is the first id of the corporate's actions. */
function sampleLimits(
  firstId: number,
  actionsFrom: number,
  unit: 'CELSIUS' | 'FAHRENHEIT',
): Record<LimitName, TemperatureLimit> {
  // Rounded to one decimal so that the sum leaves no stray digits: 5 becomes 41, -1 becomes 30.2
  // and 37.5 becomes 99.5.
  const degrees = (celsius: number) =>
    unit === 'CELSIUS' ? celsius : Number((celsius * 1.8 + 32).toFixed(1));
  const made = Object.entries(limits).map(([key, sample]: [string, LimitSample], index) => {
    // A bound that the sample leaves out gives null for both its temperature and its action.
    const band = (its?: [number, Action]) => ({
      limit: its ? degrees(its[0]) : null,
      action: its ? actionId(actionsFrom, its[1]) : null,
    });
    const [low, mid, high] = [band(sample.low), band(sample.mid), band(sample.high)];
    const limit: TemperatureLimit = {
      id: String(firstId + index),
      name: sample.name + (unit === 'CELSIUS' ? ' (°C)' : ' (°F)'),
      description: '',
      disabled: false,
      lowLimit: low.limit,
      midLimit: mid.limit,
      highLimit: high.limit,
      lowCorrectiveAction: low.action,
      midCorrectiveAction: mid.action,
      highCorrectiveAction: high.action,
      complianceAction: actionId(actionsFrom, 'none'),
      updatedDate: changed,
    };
    return [key, limit];
  });
  // `fromEntries` forgets which keys it was given. The cast holds because every key of `limits`
  // was mapped.
  return Object.fromEntries(made) as Record<LimitName, TemperatureLimit>;
}

function actionId(firstId: number, action: Action): string {
  // The deleted action is not in the list, so it gets the first id plus 99, such as 31100.
  // `sampleActions` makes 31001 to 31012 there, so a search by that id finds nothing. The list
  // must stay below 100 actions to keep it so.
  const place = Object.keys(actions).indexOf(action);
  return String(place < 0 ? firstId + 99 : firstId + place);
}

/**
 * Both Harbour sets name the same actions, from 31001. Their own ids start 100 apart, so a limit's
 * id also tells its unit: the fridge is 32001 in °C and 32101 in °F.
 */
export const harbourLimits = sampleLimits(32001, 31001, 'CELSIUS');
/** The thermometers of the bakery and of the warehouse measure in °F. */
export const harbourFahrenheitLimits = sampleLimits(32101, 31001, 'FAHRENHEIT');
export const prairieLimits = sampleLimits(52001, 51001, 'FAHRENHEIT');

/** The limit of this name in the outlet's unit. */
export function limitOf(outletId: string, name: LimitName): TemperatureLimit {
  // These two are Harbour outlets as well, so they have to be picked out before the choice by
  // corporate. An id that belongs to neither group gets the Harbour limits in °C.
  if (outletId === HARBOUR.bakery || outletId === HARBOUR.warehouse) {
    return harbourFahrenheitLimits[name];
  }
  return (Object.values(PRAIRIE).includes(outletId) ? prairieLimits : harbourLimits)[name];
}
