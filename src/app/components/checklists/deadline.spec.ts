/*
 * Pins the deadline rules with tables: how a written time becomes minutes, on which calendar day
 * it falls, and how its mark then looks.
 */
import { deadlineLook, deadlineOf, minutesOfDay } from './deadline';

it.each([
  ['18:30', 18 * 60 + 30],
  ['18:30:59', 18 * 60 + 30],
  ['9', 9 * 60],
  ['6:30 pm', 18 * 60 + 30],
  ['12:30 PM', 12 * 60 + 30],
  ['12:15 am', 15],
  ['7 a.m.', 7 * 60],
  ['00:00', 0],
  ['noon', null],
  ['', null],
  [null, null],
])('reads %j as minute %j of the day', (text, minutes) => {
  // For "6:30 pm", 6 % 12 + 12 gives 18 hours, so minute 1110.
  expect(minutesOfDay(text)).toBe(minutes);
});

it.each([
  ['02:00', '04:00', 6, 2],
  ['23:00', '04:00', 5, 23],
  ['04:00', '04:00', 5, 4],
  ['02:00', null, 5, 2],
  ['02:00', '4', 6, 2],
])('due at %s with the cut-off %s: March %i at %i', (time, cutOff, day, hour) => {
  // Months count from 0, so 2 is March. A cut-off equal to the time does not move it to the next
  // morning.
  const deadline = deadlineOf(minutesOfDay(time)!, '2027-03-05', cutOff);
  expect(deadline).toEqual(new Date(2027, 2, day, hour));
});

it.each([
  ['02:00', {}, 'ahead'],
  ['23:00', {}, 'missed'],
  ['1 am', {}, 'missed'], // at this very moment
  ['23:00', { na: true }, 'missed'],
  ['23:00', { completed: true }, 'done'],
  ['soon', {}, 'done'],
])('at one in the morning, %s and %j look %s', (completeByTime, result, look) => {
  // One o'clock on March 6 still belongs to business day March 5, whose cut-off is at 04:00.
  const now = new Date(2027, 2, 6, 1).getTime();
  const day = { businessDate: '2027-03-05', cutOff: '04:00', now };
  expect(deadlineLook({ completeByTime, result }, day)).toBe(look);
});
