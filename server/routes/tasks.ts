/*
 * Keeps checklists in three lists of call.world.tasks: tasks, subtasks that name their task by
 * taskId, and results that tie a subtask, an outlet and a date to a person. Reading joins them:
 * tasksAt picks the tasks of an outlet, and withResults adds the subtasks with their newest
 * results and says what is to be shown. Changes are made in place on the stored arrays and
 * records, after known has refused ids that don't exist. The workflow routes work on the same data
 * but take dates as DD/MM/YYYY.
 */
import dayjs from 'dayjs';
import type { SubTaskRecord, TaskRecord } from '../../src/common/checklists/checklist-records';
import type { OutletRecord } from '../sample/corporates';
import type { Person } from '../sample/people';
import { businessDate, EVERY_DAY, type TaskOfList, type Tasks } from '../sample/tasks';
import { Refusal, type Call, type Service } from '../service';
import { isMeantFor } from './task-filters';

type Result = Tasks['results'][number];

/** Checklists and the tasks of food safety, with what was done about them on each business date. */
export function taskRoutes(service: Service): void {
  // Plain text, unlike the other answers.
  service.get('companyDates/currentBusinessDate/:outletId', (call) => {
    const outlet = call.outlet(call.param('outletId'));
    const date = businessDate(call.world.settings[outlet.id], dayjs());
    return new Blob([date], { type: 'text/plain' });
  });

  service.get('checklists/tasks', tasksOf);
  service.get('checklists/tasks/:id/subtasks', (call) =>
    withResults(call, known(call.world.tasks.tasks, call.param('id'))),
  );

  // Gives the record as stored, without the subtasks, results and show flag that withResults adds.
  service.get('checklists/tasks/:id', (call) => known(call.world.tasks.tasks, call.param('id')));
  service.get('checklists/subtasks/:id', (call) =>
    known(call.world.tasks.subTasks, call.param('id')),
  );

  service.post('checklists/tasks', (call) => {
    const { tasks } = call.world.tasks;
    // Subtasks have a list of their own and are joined on reading, so a copy sent along with the
    // task is not stored in it.
    const { subTasks: _, ...fields } = call.body as TaskRecord;
    return store(call, tasks, fields, {
      type: call.query('workflowType') as TaskOfList['type'],
      corporateId: call.world.homeOf(call.person).corporateId,
      rank: tasks.length,
    });
  });
  service.post('checklists/subtasks', (call) => {
    const { tasks, subTasks } = call.world.tasks;
    const { id: taskId } = known(tasks, call.id('taskId'));
    // Counts only the subtasks of the same task, so ranks start at 0 in each: the third one gets
    // 2.
    const rank = subTasks.filter((other) => other.taskId === taskId).length;
    const none = { wizard: null, wizardArguments: null };
    return store(call, subTasks, call.body as SubTaskRecord, { ...none, taskId, rank });
  });

  service.delete('checklists/tasks/:id', (call) => remove(call.world.tasks.tasks, call));
  service.delete('checklists/subtasks/:id', (call) => remove(call.world.tasks.subTasks, call));

  service.post('checklists/tasks/order', (call) => reorder(call.world.tasks.tasks, call));
  service.post('checklists/subtasks/order', (call) => reorder(call.world.tasks.subTasks, call));

  // One that comes twice is kept twice.
  service.post('checklists/results', (call) => {
    // The new id comes after the spread and so replaces one that was sent.
    const result = { ...sentResult(call), id: call.world.newId() };
    call.world.tasks.results.push(result);
    return withPerson(call, result);
  });
  service.put('checklists/results/:id', (call) => {
    const result = known(call.world.tasks.results, call.param('id'));
    if (result.approvalRecordId) throw new Refusal(409, 'A manager has signed this off.');
    // Fields that were not sent keep their values. The id is set last, as the body is part of
    // sentResult and could bring another.
    Object.assign(result, sentResult(call), { id: result.id });
    return withPerson(call, result);
  });

  // For earlier lists: the items of "WORKFLOW" open on the screen of food safety tasks.
  service.get('workflow/getWorkflow', (call) => {
    const outlet = call.outlet(call.query('companyId'));
    const type = call.query('type') === 'WORKFLOW' ? 'HACCP_TASKS' : call.query('type');
    // Turns 05/03/2024 into 2024-03-05, the form in which taskDate is stored. With 5/3/2024 the
    // result is 2024-3-5, which sentDate refuses.
    const date = sentDate(call.query('date').split('/').reverse().join('-'));
    const { subTasks, results } = call.world.tasks;
    // Neither due days nor filters are asked here, so this lists tasks that withResults would mark
    // as not to be shown.
    return tasksAt(call, outlet, type).map(({ id, name, rank }) => ({
      id,
      name,
      rank,
      subtasks: subTasks
        .filter(({ taskId }) => taskId === id)
        .map((subTask) => {
          const result = resultOf(results, subTask.id, outlet.id, date);
          const done = result && completionOf(call, result);
          // Without a result done is undefined and spreads to nothing, so complete stays false;
          // with one, its own complete takes over.
          return { id: subTask.id, name: subTask.name, complete: false, ...done };
        }),
    }));
  });

  service.post('workflow/subtasks/:id/complete', (call) => {
    const { subTasks, results } = call.world.tasks;
    const [day, month, year] = call.text('date').split('/');
    const now = dayjs();
    // The subtask, outlet and person are looked up while this is built, so an unknown subtask is
    // refused before anything is stored.
    const done = {
      subTaskId: known(subTasks, call.param('id')).id,
      companyId: call.outlet(call.id('companyId')).id,
      person: { id: call.staff(call.id('personId')).id },
      taskDate: `${year}-${month}-${day}`,
      completedTime: now.format('hh:mm DD/MM/YYYY'),
      completedDateTime: now.format('YYYY-MM-DDTHH:mm:ss.SSSZZ'),
      completed: true,
    };
    let result = resultOf(results, done.subTaskId, done.companyId, done.taskDate);
    if (result?.approvalRecordId) throw new Refusal(409, 'A manager has signed this off.');
    // Completing a subtask again on the same date updates its newest result. That keeps its id, na
    // and note, as done has none of them.
    if (result) Object.assign(result, done);
    else results.push((result = { id: call.world.newId(), na: false, note: null, ...done }));
    return completionOf(call, result);
  });
}

/** A result in fewer words than its record has. */
function completionOf(call: Call, result: Result) {
  const { firstName, lastName } = withPerson(call, result).person;
  return {
    complete: !!result.completed,
    resultId: result.id,
    completeTime: result.completedTime,
    completeDateTime: result.completedDateTime,
    completePerson: `${firstName} ${lastName}`,
    note: result.note,
  };
}

/** Those of a list that apply to the asked outlet. */
export function tasksOf(call: Call) {
  const outlet = call.outlet(call.query('companyId'));
  if (call.query('corporateId') !== outlet.corporateId) {
    throw new Refusal(403, 'This is not the corporate of the outlet.');
  }
  // Tasks that are not due or not meant for the person stay in the list, with show set to false.
  return tasksAt(call, outlet, call.query('type')).map((task) => withResults(call, task));
}

function tasksAt({ world }: Call, outlet: OutletRecord, wanted: string): TaskOfList[] {
  return world.tasks.tasks
    .filter(({ type }) => type === wanted)
    .filter(({ corporateId }) => corporateId === outlet.corporateId)
    .filter(({ companyId }) => !companyId || companyId === outlet.id);
}

/** The task as the asking person has it on the asked date. */
function withResults(call: Call, task: TaskOfList) {
  const { world } = call;
  const { id: companyId } = call.outlet(call.query('companyId'));
  const person = call.staff(call.query('personId'));
  const date = sentDate(call.query('date'));
  return {
    ...task,
    show: isDueOn(task, date) && isMeantFor(world, 'WORKFLOW_TASK', task.id, person),
    subTasks: world.tasks.subTasks
      .filter(({ taskId }) => taskId === task.id)
      .map((subTask) => {
        const result = resultOf(world.tasks.results, subTask.id, companyId, date);
        return {
          ...subTask,
          show: isDueOn(subTask, date) && isMeantFor(world, 'WORKFLOW_SUBTASK', subTask.id, person),
          result: result ? withPerson(call, result) : null,
        };
      }),
  };
}

/** The newest, should there be several. */
export function resultOf(results: Result[], subTaskId: string, companyId: string, date: string) {
  return results.findLast(
    (result) =>
      result.subTaskId === subTaskId && result.companyId === companyId && result.taskDate === date,
  );
}

function isDueOn(item: Pick<TaskRecord, 'validDays' | 'lastDayOfMonth'>, date: string): boolean {
  const day = dayjs(date);
  // The day is the last of its month if the next one is a 1st: in 2024, 29 February passes and 28
  // February does not. The weekday must still fit below.
  if (item.lastDayOfMonth && day.add(1, 'day').date() !== 1) return false;
  // dayjs counts Sunday as 0. Wednesday is 3, so (3 + 6) % 7 = 2 and its three letters start at 6;
  // Sunday's start at 18.
  const place = ((day.day() + 6) % 7) * 3; // the week begins on Monday
  // An item without validDays is due on no day, as an empty text includes none of the names.
  return (item.validDays ?? '').includes(EVERY_DAY.slice(place, place + 3));
}

function withPerson({ world }: Call, result: Result) {
  // A stored result has only the person's id, so names are as they are now. letGo marks people as
  // gone without taking them off the list, so the results of those who left still find a name. An
  // id that nobody has would make this line throw.
  const { employee } = world.person(result.person?.id ?? '') as Person;
  const { id, firstName, lastName } = employee;
  return { ...result, person: { id, firstName, lastName } };
}

/** A result with all that one must have. */
function sentResult(call: Call) {
  const { body } = call;
  const person = call.staff(String(body['person']?.id ?? ''));
  call.text('completedTime');
  if (Number.isNaN(Date.parse(call.text('completedDateTime')))) {
    throw new Refusal(400, '"completedDateTime" is no time.');
  }
  // What follows the spread replaces the sent fields with values that were looked up or checked.
  // The others, such as a note, are stored as they came.
  return {
    ...body,
    subTaskId: known(call.world.tasks.subTasks, call.id('subTaskId')).id,
    companyId: call.outlet(call.id('companyId')).id,
    taskDate: sentDate(call.text('taskDate')),
    person: { id: person.id },
  };
}

function sentDate(text: string): string {
  // Dates are compared as text throughout, which works only if they share one form.
  if (!/^\d{4}-\d\d-\d\d$/.test(text)) throw new Refusal(400, 'There is no date.');
  return text;
}

/**
 * Gives the stored record itself, and callers rely on that: what they assign to it is kept without
 * a further step.
 */
function known<T extends { id: string }>(records: T[], id: string): T {
  const record = records.find((other) => other.id === id);
  if (!record) throw new Refusal(404, 'There is no such task.');
  return record;
}

/** A change to a record that is known, or a new one with its first values. */
function store<T extends { id: string }>(
  call: Call,
  records: T[],
  fields: object,
  start: object,
): T {
  call.text('name');
  const { id } = call.body;
  // A change merges the sent fields into the stored record and ignores start, so fields that were
  // not sent keep their values.
  if (id) return Object.assign(known(records, id), fields);
  // Sent fields win over the first values, so a rank in the body replaces the counted one, but the
  // id is always a new one.
  const record = { ...start, ...fields, id: call.world.newId() } as unknown as T;
  records.push(record);
  return record;
}

function remove(records: { id: string }[], call: Call) {
  // Must come before the splice: for an unknown id findIndex would give -1, and splice would then
  // delete the last record.
  const { id } = known(records, call.param('id'));
  records.splice(
    records.findIndex((other) => other.id === id),
    1,
  );
  return { id, deleted: true };
}

function reorder(records: { id: string; rank?: number }[], call: Call): void {
  // Object.values takes a list as well as an object with numbered keys. Only rank changes; the
  // records keep their places in the array, so the answers don't come sorted by it.
  for (const { id, rank } of Object.values(call.body)) known(records, id).rank = rank;
}
