/*
 * Describes the food safety set-up of each outlet in one table and flattens it into areas,
 * equipment and foods. Records are numbered by their position, so the order of the table sets
 * their ids. Equipment is made from the finished areas, since it needs their ids and goes back to
 * the table by outlet and area name. Limits are looked up by outlet, which gives each one the unit
 * in use there.
 */
import type {
  FoodProcess,
  FoodType,
  HaccpArea,
  HaccpEquipment,
} from '../../src/common/haccp/haccp-records';
import { HARBOUR, PRAIRIE } from './corporates';
import { type LimitName, limitOf } from './haccp-limits';

/** Without a limit, an appliance has no temperature to control, or nobody has set its limit yet. */
type EquipmentSample = [name: string, limit: LimitName | 'uncontrolled' | 'unset'];
/**
 * Each is also a `LimitName`, so a process can be handed straight to `limitOf`.
 */
type ProcessLimit = 'cooking' | 'cooling' | 'reheating' | 'hotServe' | 'coldServe';

interface Site {
  /**
   * By name, which must be unique within the outlet. An empty list, like that of the terrace,
   * still makes an area, only without equipment.
   */
  areas: Record<string, EquipmentSample[]>;
  /** With the processes that they go through. */
  foods: Record<string, ProcessLimit[]>;
}

/** Outlets that are not named here have no food safety set up. */
const sites: Record<string, Site> = {
  [HARBOUR.quayside]: {
    areas: {
      'Main Kitchen': [
        ['Fish fridge', 'fridge'],
        ['Meat fridge', 'fridge'],
        ['Line fridge 1', 'fridge'],
        ['Line fridge 2', 'fridge'],
        ['Hot cupboard', 'hotHolding'],
        ['Blast chiller', 'unset'],
        ['Meat slicer', 'uncontrolled'],
      ],
      Stores: [
        ['Walk-in fridge', 'fridge'],
        ['Upright freezer', 'freezer'],
        ['Ice cream freezer', 'freezer'],
      ],
      'Pastry Section': [
        ['Dessert display', 'display'],
        ['Pastry fridge', 'fridge'],
      ],
      Bar: [
        ['Bottle fridge', 'fridge'],
        ['Glass washer', 'uncontrolled'],
      ],
      Terrace: [],
    },
    foods: {
      'Fish soup': ['cooking', 'cooling', 'reheating', 'hotServe'],
      'Fish pie': ['cooking', 'cooling', 'reheating'],
      'Roast chicken': ['cooking', 'hotServe'],
      'Beef burger': ['cooking'],
      'Steamed mussels': ['cooking', 'hotServe'],
      'Vegetable curry': ['cooking', 'cooling', 'reheating', 'hotServe'],
      'Dressed crab': ['coldServe'],
      'Smoked salmon': ['coldServe'],
      'Chocolate mousse': ['cooling', 'coldServe'],
    },
  },
  [HARBOUR.lighthouse]: {
    areas: {
      Counter: [
        ['Cake display', 'fridge'],
        ['Milk fridge', 'fridge'],
      ],
      Kitchen: [
        ['Under-counter fridge', 'fridge'],
        ['Chest freezer', 'freezer'],
      ],
    },
    foods: {
      'Soup of the day': ['reheating', 'hotServe'],
      Sandwiches: ['coldServe'],
      'Bacon roll': ['cooking'],
    },
  },
  [HARBOUR.bakery]: {
    areas: {
      'Cold Rooms': [
        ['Cold room 1', 'fridge'],
        ['Cold room 2', 'fridge'],
        ['Freezer room', 'freezer'],
      ],
      Dispatch: [
        ['Delivery van 1', 'fridge'],
        ['Delivery van 2', 'fridge'],
      ],
    },
    foods: {
      'Tomato soup': ['cooking', 'cooling'],
      'Mushroom gratin': ['cooking', 'cooling'],
      'Custard tart': ['cooking', 'cooling', 'coldServe'],
    },
  },
  [HARBOUR.warehouse]: {
    areas: {
      'Cold Store': [
        ['Chill room', 'fridge'],
        ['Freezer room', 'freezer'],
      ],
    },
    foods: { 'Packed lunches': ['coldServe'] },
  },
  [PRAIRIE.downtown]: {
    areas: {
      Kitchen: [
        ['Walk-in cooler', 'fridge'],
        ['Reach-in cooler', 'fridge'],
        ['Chest freezer', 'freezer'],
        ['Steam table', 'hotHolding'],
      ],
      Bar: [['Beer cooler', 'fridge']],
    },
    foods: {
      Chili: ['cooking', 'cooling', 'reheating', 'hotServe'],
      'Fried chicken': ['cooking', 'hotServe'],
      Coleslaw: ['coldServe'],
    },
  },
};

/** With the field of a food type that holds its limit. */
export const foodProcesses: (FoodProcess & { limit: keyof FoodType })[] = [
  { id: '12000001', name: 'Cooking', limit: 'cookingLimit' },
  { id: '12000002', name: 'Cooling', limit: 'coolingLimit' },
  { id: '12000003', name: 'Reheating', limit: 'reheatingLimit' },
  { id: '12000004', name: 'Hot Serve', limit: 'hotServeLimit' },
  { id: '12000005', name: 'Cold Serve', limit: 'coldServeLimit' },
];

/**
 * Local time, with months from 0. Areas and foods share it.
 */
const created = new Date(2023, 8, 4, 10).getTime();

/**
 * Numbers run on across outlets: the five areas of the quayside are 33001 to 33005, and the
 * lighthouse begins at 33006.
 */
export function sampleAreas(): HaccpArea[] {
  return Object.entries(sites)
    .flatMap(([companyId, { areas }]) => Object.keys(areas).map((name) => ({ companyId, name })))
    .map((area, index) => ({
      id: String(33001 + index),
      ...area,
      description: '',
      disabled: false,
      createdDate: created,
      updatedDate: created,
    }));
}

/**
 * Takes the areas as `sampleAreas` made them. One with an outlet or a name that the table lacks
 * would throw. The quayside has 14 appliances, 34001 to 34014, so the first of the lighthouse is
 * 34015.
 */
export function sampleEquipment(areas: HaccpArea[]): HaccpEquipment[] {
  // Both special words give a null limit, but only "uncontrolled" clears `temperatureControlled`.
  // The blast chiller therefore counts as controlled and still waits for a limit, while the meat
  // slicer needs none. Neither gets sample checks.
  return areas
    .flatMap(({ id, companyId, name }) =>
      sites[companyId].areas[name].map((sample) => ({ haccpAreaId: id, companyId, sample })),
    )
    .map(({ haccpAreaId, companyId, sample: [name, limit] }, index) => ({
      id: String(34001 + index),
      companyId,
      haccpAreaId,
      name,
      description: '',
      temperatureControlled: limit !== 'uncontrolled',
      temperatureLimitId:
        limit === 'uncontrolled' || limit === 'unset' ? null : limitOf(companyId, limit).id,
      disabled: false,
      used: true,
    }));
}

/**
 * A food's limits are also the record of its processes: `sampleFoodChecks` reads a null as a
 * process that the food does not go through. The order in which the table lists the processes has
 * no effect.
 */
export function sampleFoods(): FoodType[] {
  return Object.entries(sites)
    .flatMap(([companyId, { foods }]) =>
      Object.entries(foods).map(([name, processes]) => ({ companyId, name, processes })),
    )
    .map(({ companyId, name, processes }, index) => {
      // The same process gives different ids by outlet: cooking is 32005 for the beef burger at
      // the quayside and 32105 for the tomato soup of the bakery, which measures in °F.
      const limit = (process: ProcessLimit) =>
        processes.includes(process) ? limitOf(companyId, process).id : null;
      // The delivery limit is that of chilled goods for every food, whatever its processes, and
      // defrosting has none.
      return {
        id: String(35001 + index),
        companyId,
        name,
        cookingLimit: limit('cooking'),
        coolingLimit: limit('cooling'),
        reheatingLimit: limit('reheating'),
        hotServeLimit: limit('hotServe'),
        coldServeLimit: limit('coldServe'),
        defrostingLimit: null,
        deliveryLimit: limitOf(companyId, 'chilledDelivery').id,
        disabled: false,
        used: true,
        createdDate: created,
        updatedDate: created,
      };
    });
}
