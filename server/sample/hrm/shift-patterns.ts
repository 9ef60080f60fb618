/*
 * Holds the fixed data from which the sample shifts are laid out: places, weekly patterns and
 * shifts that begin close to the current time. Nothing here has a date: days off are counted from
 * today and starting minutes from now, and the roster code turns them into dated shifts.
 */
import { HARBOUR, PRAIRIE } from '../corporates';

/** Where a shift is worked, and as what: without a job it is the person's own. */
export interface Place {
  outletId: string;
  /**
   * Must equal the description of one of the outlet's roster sections, by which its id is looked
   * up.
   */
  section: string;
  /**
   * Looked up in the same way, but among the jobs of the outlet's corporate.
   */
  job?: string;
}

export interface ShiftPattern {
  personId: string;
  place: Place;
  /**
   * "18:00-1:00" ends on the next day, as its end lies before its start.
   */
  shiftText: string;
  /** Days from today, the same in every week. */
  daysOff: readonly number[];
}

const { quayside, lighthouse, bakery } = HARBOUR;
const { downtown, lakeview } = PRAIRIE;

export const hotLine = { outletId: quayside, section: 'Hot Line' };
export const diningRoom = { outletId: quayside, section: 'Dining Room' };
export const bar = { outletId: quayside, section: 'Bar' };
const waiter = { ...diningRoom, job: 'Waiter' };
const counter = { outletId: lighthouse, section: 'Counter' };
const ovens = { outletId: bakery, section: 'Ovens' };
const pastry = { outletId: bakery, section: 'Pastry' };
export const shop = { outletId: bakery, section: 'Shop' };
export const downtownHotLine = { outletId: downtown, section: 'Hot Line' };
const downtownDiningRoom = { outletId: downtown, section: 'Dining Room' };

const works = (
  personId: string,
  place: Place,
  shiftText: string,
  daysOff: readonly number[],
): ShiftPattern => ({ personId, place, shiftText, daysOff });

/**
 * No row lists 0, so everybody here has a shift today, which the sample changes and requests look
 * up for several of them. A 6 also stands for yesterday, so it must not be given to 3105 or to
 * those with clock times, such as 3102.
 */
export const patterns: readonly ShiftPattern[] = [
  works('3101', diningRoom, '9:00-17:30', [2, 3]),
  works('3102', waiter, '11:00-19:00', [3, 4]),
  works('3104', { ...hotLine, job: 'Head Chef' }, '10:00-18:30', [1, 2]),
  works('3105', { ...hotLine, job: 'Sous Chef' }, '14:00-CL', [4, 5]),
  works('3106', hotLine, '8:30-16:30', [4, 5]),
  works('3107', waiter, '17:00-CL', [2, 5]),
  works('3108', bar, '18:00-1:00', [1, 3]),
  works('3205', waiter, '12:00-20:00', [1, 2, 4]),

  works('3201', { ...counter, job: 'Barista' }, '7:00-15:00', [5, 6]),
  works('3202', counter, '7:00-13:00', [2, 3]),
  works('3203', counter, '12:00-18:00', [1, 4]),
  works('3204', { outletId: lighthouse, section: 'Kitchen' }, '8:00-14:00', [3, 5]),

  works('3303', pastry, '5:00-13:00', [3, 4]),
  works('3304', { outletId: bakery, section: 'Deliveries' }, '6:00-12:00', [1, 2]),
  works('3307', shop, '7:30-15:30', [4, 5]),
  works('3308', ovens, '4:00-12:00', [2, 6]),
  works('3310', ovens, '4:00-12:00', [3, 5]),

  works('4102', downtownDiningRoom, '8:00-16:00', [1, 2]),
  works('4103', downtownHotLine, '10:00-18:00', [3, 4]),
  works('4202', downtownDiningRoom, '11:00-19:30', [2, 5]),
  works('4201', { outletId: lakeview, section: 'Dining Room' }, '9:00-17:00', [5, 6]),
];

/** Who has yet to clock in at the bakery today, with the minutes until their shift begins. */
export const beginningSoon: readonly [personId: string, place: Place, minutes: number][] = [
  ['3302', ovens, 5],
  ['3305', ovens, 180],
  ['3306', ovens, -120],
  ['3311', pastry, 240],
];
