/*
 * Pins the badge around a fixed day: a time of day makes no difference, a missing due date counts
 * as today, null or an unreadable one gives no badge, and whatever is not explicitly undelivered
 * is completed.
 */
import { productionState } from './production-state';

it.each<[object, string]>([
  [{ delivered: false, dueDate: '2024-03-04' }, 'NOT COMPLETE'],
  [{ delivered: false, dueDate: '2024-03-05' }, 'ACTIVE'],
  [{ delivered: false, dueDate: '2024-03-05T23:59:00' }, 'ACTIVE'],
  [{ delivered: false, dueDate: '2024-03-06' }, 'PLANNING'],
  [{ delivered: false }, 'ACTIVE'],
  [{ delivered: false, dueDate: null }, ''],
  [{ delivered: false, dueDate: 'soon' }, ''],
  [{ delivered: true, dueDate: '2024-03-06' }, 'COMPLETED'],
  [{ delivered: null, dueDate: '2024-03-04' }, 'COMPLETED'],
  [{ dueDate: '2024-03-04' }, 'COMPLETED'],
])('the badge of %j on 5 March is "%s"', (plan, expected) => {
  expect(productionState(plan, '2024-03-05').productionState).toBe(expected);
});
