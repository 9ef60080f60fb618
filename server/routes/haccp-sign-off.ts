/*
 * Records a manager's approval of food checks, equipment checks and checklist tasks, and lists the
 * tasks that still wait for one. Food and equipment checks carry a plain flag, which approve sets.
 * Tasks keep their approval on a result for one subtask, outlet and day, so the sign-off finds
 * that result or creates it first.
 */
import type { CheckRecord } from '../sample/haccp';
import type { Tasks } from '../sample/tasks';
import { Refusal, type Call, type Service } from '../service';
import { resultOf, tasksOf } from './tasks';

/** What waits for a manager, and the sign-off itself. Signing off again what is signed off does no harm. */
export function haccpSignOffRoutes(service: Service): void {
  service.post('haccp/v1/signoff/food/:outletId', (call) =>
    approve(call, call.world.haccp.foodChecks),
  );
  service.post('haccp/v1/signoff/equipment/:outletId', (call) =>
    approve(call, call.world.haccp.equipmentChecks),
  );

  // One unsigned subtask keeps its task here: with two of three approved, the task is still
  // listed. A subtask without a result counts as unsigned.
  service.get('checklists/tasks/approved/false', (call) =>
    tasksOf(call)
      .filter(({ show }) => show)
      .filter(({ subTasks }) => subTasks.some(({ result }) => !result?.approvalRecordId)),
  );

  service.post('checklists/sign-off', (call) => {
    const { subTasks, results } = call.world.tasks;
    const { id: companyId } = call.outlet(call.id('companyId'));
    const taskDate = call.text('date');
    const person = call.staff(call.query('personId'));
    const ids: string[] = call.body['subTaskIds'] ?? [];
    // The ids are checked before the first write, so one unknown id leaves the others unsigned.
    if (ids.some((id) => !subTasks.some((subTask) => subTask.id === id))) {
      throw new Refusal(404, 'There is no such task.');
    }
    // Subtasks signed in one request share this id.
    const approvalRecordId = call.world.newId();
    for (const subTaskId of ids) {
      let result = resultOf(results, subTaskId, companyId, taskDate);
      if (!result) results.push((result = notDone(call, { subTaskId, companyId, taskDate })));
      // A person or approval already on the result stays.
      result.person ??= { id: person.id };
      result.approvalRecordId ??= approvalRecordId;
    }
  });
}

/** Marks the checks whose ids are sent, all of them or none. */
function approve(call: Call, checks: CheckRecord[]): void {
  const outlet = call.outlet(call.param('outletId'));
  // The keys of the body are ignored. Ids are compared as text, so a number matches too.
  const sent = Object.values<unknown>(call.body).map((id) =>
    checks.find((check) => check.id === String(id) && check.companyId === outlet.id),
  );
  if (sent.includes(undefined)) throw new Refusal(404, 'There is no such check in this outlet.');
  for (const check of sent) check!.approved = true;
}

/** What a manager signs off although nobody has done it. */
function notDone(call: Call, of: object): Tasks['results'][number] {
  return { id: call.world.newId(), completed: false, na: false, note: null, ...of };
}
