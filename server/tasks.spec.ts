import dayjs from 'dayjs';
import { beforeEach, expect, it } from 'vitest';
import { HARBOUR } from './sample/corporates';
import { ask, server, signIn } from './test-server';

const { quayside } = HARBOUR;
const today = dayjs().format('YYYY-MM-DD');

let token: string;
let userId: string;
beforeEach(async () => {
  ({ token, userId } = await signIn('manager@harbour.test'));
  server.world.settings[quayside]['DAY_CUT_OFF_TIME'] = '00:00';
});

interface SubTask {
  id: string;
  name: string;
  show: boolean;
  result: { id: string; [field: string]: unknown } | null;
}
async function subTasks(type: string): Promise<SubTask[]> {
  const query = new URLSearchParams({
    companyId: quayside,
    corporateId: HARBOUR.headOffice,
    personId: userId,
    type,
    date: today,
  });
  const { body } = await ask(`GET checklists/tasks?${query}`, { token });
  return body.flatMap((task: { subTasks: SubTask[] }) => task.subTasks);
}
const named = async (name: string) =>
  (await subTasks('CHECK_LIST')).find((subTask) => subTask.name === name)!;

it('keeps a result that comes twice, and lists the newer one', async () => {
  const name = 'Take the bins out';
  const result = {
    subTaskId: (await named(name)).id,
    companyId: quayside,
    person: { id: userId },
    taskDate: today,
    completedTime: `09:00 ${dayjs().format('DD/MM/YYYY')}`,
    completedDateTime: `${today}T09:00:00.000+0000`,
    completed: true,
  };
  for (let i = 0; i < 2; i++) await ask('POST checklists/results', { token, body: result });
  const { results } = server.world.tasks;
  expect(results.filter(({ subTaskId }) => subTaskId === result.subTaskId)).toHaveLength(2);
  const stored = (await named(name)).result!;
  expect(stored).toMatchObject({ id: results.at(-1)!.id, person: { firstName: 'Nora' } });

  const dateless = { ...stored, completed: false, taskDate: undefined };
  const change = (body: object) => ask(`PUT checklists/results/${stored.id}`, { token, body });
  expect((await change(dateless)).status).toBe(400);
  expect((await change({ ...stored, completed: false })).body).toMatchObject({ completed: false });
});

it('completes a sub-task for another screen, but none that a manager has signed off', async () => {
  const complete = async (id: string) => {
    const body = { personId: userId, companyId: quayside, date: dayjs().format('DD/MM/YYYY') };
    return ask(`POST workflow/subtasks/${id}/complete`, { token, body });
  };
  const [fish] = await subTasks('HACCP_TASKS');
  expect((await complete(fish.id)).body).toMatchObject({ completePerson: 'Nora Keane' });
  expect((await subTasks('HACCP_TASKS'))[0].result).toMatchObject({ completed: true });
  server.world.tasks.results.at(-1)!.approvalRecordId = '1';
  expect((await complete(fish.id)).status).toBe(409);
});

it('tells the business date as plain text', async () => {
  const date = async () =>
    (await ask(`GET companyDates/currentBusinessDate/${quayside}`, { token })).text;
  expect(await date()).toBe(today);
  server.world.settings[quayside]['DAY_CUT_OFF_TIME'] = '24:00';
  expect(await date()).toBe(dayjs().subtract(1, 'day').format('YYYY-MM-DD'));
});

it('shows a sub-task to those for whom a filter is meant', async () => {
  const { id, show } = await named('Test the card terminals');
  expect(show).toBe(true);
  const { body: jobs } = await ask(`GET hrm/jobs/${HARBOUR.headOffice}`, { token });
  const filter = (description: string) => ({
    filterTaskType: 'WORKFLOW_SUBTASK',
    filterTaskId: id,
    filterType: 'JOB',
    filterValue: jobs.find((job: { description: string }) => job.description === description).id,
  });
  const add = (body: object) => ask('POST checklists/filters', { token, body });
  const { body: added } = await add(filter('Baker'));
  expect((await named('Test the card terminals')).show).toBe(false);
  await add(filter('General Manager'));
  expect((await named('Test the card terminals')).show).toBe(true);
  const remove = async () => (await ask(`DELETE checklists/filters/${added.id}`, { token })).text;
  expect([!!(await remove()), !!(await remove())]).toEqual([true, false]);
});

it('tells earlier lists how far the tasks of a day have come', async () => {
  const [day, other] = [dayjs(), dayjs().add(1, 'day')].map((date) => date.format('DD/MM/YYYY'));
  const [first] = await subTasks('HACCP_TASKS');
  const path = `workflow/subtasks/${first.id}/complete`;
  const body = { companyId: quayside, personId: userId, date: day };
  const { body: done } = await ask(`POST ${path}`, { token, body });
  const subtask = async (date: string) => {
    const query = new URLSearchParams({ companyId: quayside, type: 'WORKFLOW', date });
    const { body: tasks } = await ask(`GET workflow/getWorkflow?${query}`, { token });
    return tasks
      .flatMap(({ subtasks }: { subtasks: { id: string }[] }) => subtasks)
      .find(({ id }: { id: string }) => id === first.id);
  };
  expect(await subtask(day)).toEqual({ id: first.id, name: first.name, ...done });
  expect(await subtask(other)).toEqual({ id: first.id, name: first.name, complete: false });
});
