/*
 * Checks the rules for tasks and sub-tasks as plain functions on small made-up records: which rows
 * a person sees, when a tap may tick, what a status is called, and where quick mode goes next. The
 * helpers at the top fill in what a case does not care about, so that a case names little more
 * than the fields that decide it.
 */
import type { SubTaskRecord, TaskRecord } from '../../../../common/checklists/checklist-records';
import { canTick, nextToMeasure, shownSubTasks, statusOf, taskRows } from './task-rules';

/**
 * Null means known to have no wizard. Undefined means not known, which `canTick` refuses.
 */
const none = { wizard: null, wizardArguments: null };
const wizard = { wizard: { id: '3' }, wizardArguments: { tempType: 'EQUIP' } };
/**
 * The rank follows from the id, and `more` comes last so that a case can override the other
 * fields.
 */
const subTask = (id: string, more: Partial<SubTaskRecord> = {}): SubTaskRecord => ({
  id,
  name: id,
  rank: Number(id),
  show: true,
  ...none,
  ...more,
});
const open = (task: Partial<TaskRecord>) => ({
  companyId: '7',
  personId: '31',
  date: '2027-03-05',
  task: { id: '1', name: 'Any', show: true, ...task },
});

it('lists the tasks of the person by rank, and counts what is shown in them', () => {
  const completed = { result: { completed: true } };
  const tasks = [
    open({ name: 'begun', rank: 3, subTasks: [subTask('1', completed), subTask('2')] }),
    open({ name: 'not mine', rank: 0, show: false, subTasks: [subTask('1')] }),
    open({ name: 'empty', rank: 4, subTasks: [] }),
    open({ name: 'without', rank: 5, subTasks: null }),
    open({
      name: 'done',
      rank: 1,
      subTasks: [subTask('1', { result: { na: true } }), subTask('2', { show: false })],
    }),
  ];
  const rows = (showAll: boolean) =>
    taskRows(tasks, showAll).map(({ open: { task }, done, all }) => `${task.name} ${done}/${all}`);
  // "done" has 1/1 because its hidden sub-task is not counted and `na` counts as done. With
  // `showAll` at false it goes, as do the tasks with 0/0 and 0/null.
  expect(rows(true)).toEqual(['done 1/1', 'begun 1/2', 'empty 0/0', 'without 0/null']);
  expect(rows(false)).toEqual(['begun 1/2']);
  expect(shownSubTasks(tasks[0], false).map(({ id }) => id)).toEqual(['2']);
});

it.each<[string, Partial<SubTaskRecord>, boolean]>([
  ['without a wizard', none, true],
  ['with a wizard', wizard, false],
  ['with arguments alone', { wizard: null, wizardArguments: {} }, false],
  ['of which nobody knows', { wizard: undefined, wizardArguments: undefined }, false],
  ['that is signed off', { result: { approvalRecordId: '5' } }, false],
])('a tap on the mark of a sub-task %s: %j ticks %s', (_, fields, expected) => {
  expect(canTick(subTask('1', fields))).toBe(expected);
});

it.each<[SubTaskRecord['result'], string]>([
  [null, 'Not done'],
  [{ completed: false, note: 'Later' }, 'Not done'],
  [{ completed: true }, 'Done'],
  [{ completed: true, approvalRecordId: '5' }, 'Done and signed off'],
  [{ completed: false, approvalRecordId: '5' }, 'Signed off, not done'],
])('a sub-task with the result %j is "%s"', (result, label) => {
  expect(statusOf(subTask('1', { result })).label).toBe(label);
});

describe('quick mode', () => {
  it.each<[string, Partial<SubTaskRecord>[], string | undefined]>([
    ['passes over what is not measured', [none, wizard], '3'],
    [
      'passes over what is signed off',
      [{ ...wizard, result: { approvalRecordId: '5' } }, wizard],
      '3',
    ],
    ['measures again what is done', [{ ...wizard, result: { completed: true } }], '2'],
    ['measures what is hidden', [{ ...wizard, show: false }], '2'],
    ['ends at one that does not apply', [{ ...wizard, result: { na: true } }, wizard], undefined],
    ['ends with the list', [none], undefined],
  ])('%s', (_, following, expected) => {
    // The sub-task just measured has id and rank 1, and those that follow it count from 2.
    const subTasks = [subTask('1', wizard), ...following.map((it, i) => subTask(`${i + 2}`, it))];
    // The list is handed over backwards, so "2" is found after "1" only because `nextToMeasure`
    // sorts by rank itself.
    expect(nextToMeasure(subTasks.toReversed(), '1')?.id).toBe(expected);
  });
});
