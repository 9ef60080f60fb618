/*
 * Exercises the food safety calls of the test server: checks of equipment, food and people are
 * sent, read back as waiting for approval, and signed off. Requests go through `get`, which gives
 * only the body, or `post`, which gives the whole answer so that a test can look at its status.
 * Both read the shared `token`, which is renewed before each test. Some expectations look into
 * `server.world`, the data behind the answers, to find ids or to see what was kept.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { HARBOUR, PRAIRIE } from './sample/corporates';
import { ask, server, signIn } from './test-server';

const outletId = HARBOUR.quayside;

let token: string;
beforeEach(async () => {
  // Without the parentheses the brace would open a block, and nothing would be assigned to the
  // outer `token`.
  ({ token } = await signIn('manager@harbour.test'));
});
const get = async (path: string) => (await ask(`GET ${path}`, { token })).body;
const post = (path: string, body: object) => ask(`POST ${path}`, { token, body });

interface Named {
  id: string;
  name: string;
  [field: string]: unknown;
}
/**
 * Takes the first match. The `!` only quiets the compiler: a name that is absent gives undefined,
 * and the test fails where the record is used.
 */
const named = (records: Named[], name: string) => records.find((record) => record.name === name)!;

describe('the reference data of food safety', () => {
  it('belongs together, but for the action that was deleted', async () => {
    const { rules, equipment, foods } = server.world.haccp;
    // Gives a limit's name once for each of its actions that its own rule lacks, so "Display (°F)"
    // stands twice below for two such actions. Empty ids are passed over.
    const missing = Object.values(rules).flatMap(({ actions, limits }) =>
      limits.flatMap((limit) =>
        [limit.lowCorrectiveAction, limit.midCorrectiveAction, limit.highCorrectiveAction]
          .filter((id) => id && !actions.some((action) => action.id === id))
          .map(() => limit.name),
      ),
    );
    expect(missing).toEqual(['Display (°C)', 'Display (°F)', 'Display (°F)']);

    const limitIds = Object.values(rules).flatMap(({ limits }) => limits.map(({ id }) => id));
    // A set drops duplicates, so equal sizes show that the ids are unique across all rules and not
    // just within one.
    expect(new Set(limitIds).size).toBe(limitIds.length);
    const used = [
      ...equipment.map((item) => item.temperatureLimitId),
      ...foods.map((food) => food.deliveryLimit),
    ];
    // Passes as long as each used id is among the limits; limits that nothing uses are fine. Items
    // without a limit are filtered out first.
    expect(limitIds).toEqual(expect.arrayContaining(used.filter(Boolean)));
  });
});

describe('a temperature check', () => {
  it('of equipment waits for a manager, newest first, under the outlet that sent it', async () => {
    const area = named(await get(`haccp/v1/area/${outletId}`), 'Stores');
    const item = named(await get(`haccp/v1/equipment/${outletId}/${area.id}`), 'Upright freezer');
    const limit = named(await get('haccp/v2/limits'), 'Freezer (°C)');
    // Zero is too warm for this freezer, hence the action for high readings. As zero is falsy, it
    // also shows that such a reading is not taken for a missing one.
    const check = {
      companyId: outletId,
      equipmentItemID: item.id,
      startTime: Date.now(),
      temperature: 0,
      temperatureLimitId: limit.id,
      correctiveActionId: limit['highCorrectiveAction'],
    };
    const { recordId } = (await post('haccp/v1/check/equipment', check)).body;
    const history = await get(`haccp/v1/check/equipment/${outletId}/${item.id}?approved=false`);
    // The first result is the new check only because the list is sorted newest first.
    expect(history.results[0]).toMatchObject({ recordId, temperature: 0, compliant: false });

    // Each entry replaces one field of a check that was accepted before, so a refusal can only
    // come from that field.
    for (const wrong of [
      { temperature: '0' },
      { temperatureLimitId: '1' },
      { correctiveActionId: '1' },
      { equipmentItemID: '1' },
      { companyId: HARBOUR.lighthouse },
      { companyId: PRAIRIE.downtown },
      { startTime: 'soon' },
    ]) {
      const { status } = await post('haccp/v1/check/equipment', { ...check, ...wrong });
      expect(status, JSON.stringify(wrong)).toBeGreaterThanOrEqual(400);
    }
    // The total must equal the one from before the loop: a refused check may not be stored.
    const { pagingInfo } = await get(
      `haccp/v1/check/equipment/${outletId}/${item.id}?approved=false`,
    );
    expect(pagingInfo.totalItems).toBe(history.pagingInfo.totalItems);
  });

  it('of food belongs to a record, made only for a process that the food goes through', async () => {
    const crab = named(await get(`haccp/v1/food/${outletId}`), 'Dressed crab');
    // Sends the outlet as a number in the body but as text in the path; the call has to take both.
    const record = (foodOperation: string) =>
      post(`haccp/v1/record/food/${outletId}`, {
        companyId: Number(outletId),
        batch_No: 'A1',
        foodTypeId: crab.id,
        foodOperation,
        startTime: Date.now(),
      });
    // The two calls differ only in the process, so the refusal is due to that alone.
    expect((await record('12000001')).status).toBe(400);
    const { id } = (await record('12000005')).body;

    // The limit is reached through the id that the food itself names, not through its own name.
    const limit = (await get('haccp/v2/limits')).find(
      (entry: Named) => entry.id === crab['coldServeLimit'],
    );
    const check = {
      foodRecordID: id,
      checkTime: Date.now(),
      temperature: 3.5,
      temperatureLimitId: limit.id,
      correctiveActionId: limit.complianceAction,
    };
    // The unknown record comes first, so that the newest check listed below can only be the valid
    // one.
    expect((await post('haccp/v1/check/food', { ...check, foodRecordID: '1' })).status).toBe(404);
    await post('haccp/v1/check/food', check);
    const { results } = await get(`haccp/v1/check/food/${outletId}?approved=false&pageSize=1`);
    expect(results).toMatchObject([{ recordId: id, itemName: 'Dressed crab', compliant: true }]);
  });

  it('of a person is taken of staff, of people lent to the outlet and of customers', async () => {
    const lent = await get(`hrm/employees/${outletId}/loanedInStaff`);
    const staffLimit = await get('haccp/v2/limits/body/staff');
    // A null `employeeId` means a customer, who has no record among the people.
    const check = (employeeId: string | null, tempLimitId: string) =>
      post('haccp/v2/check/body', {
        employeeId,
        companyId: outletId,
        temperature: 38.2,
        tempLimitId,
        correctiveActionId: staffLimit.highCorrectiveAction,
        note: '',
      });
    const customerLimit = await get('haccp/v2/limits/body/customer');
    expect((await check(lent[0].id, staffLimit.id)).body.recordId).toBeTruthy();
    expect((await check(null, customerLimit.id)).body.recordId).toBeTruthy();
    expect((await check('3204', staffLimit.id)).status).toBe(404);
    // Compares the whole list in order, so it also shows that the check refused with 404 left
    // nothing behind.
    expect(server.world.haccp.bodyChecks.map(({ employeeId }) => employeeId)).toEqual([
      lent[0].id,
      null,
    ]);
  });
});

describe('the sign-off', () => {
  const waiting = async (outlet: string) =>
    get(`haccp/v1/check/food/${outlet}?approved=false&pageSize=300`);

  it('covers all checks that are named, or none', async () => {
    expect((await waiting(HARBOUR.lighthouse)).pagingInfo.totalItems).toBe(0);
    const { results, pagingInfo } = await waiting(outletId);
    // The page holds 300 of 301 checks, so exactly one stays unsigned when all ids of the page are
    // signed.
    expect([results.length, pagingInfo.totalItems]).toEqual([300, 301]);
    const ids = results.map(({ checkId }: { checkId: string }) => checkId);
    const sign = (checkIds: string[]) => post(`haccp/v1/signoff/food/${outletId}`, checkIds);
    // One unknown id among 301 refuses the whole call; the total must stay at 301 afterwards, not
    // fall to 1.
    expect((await sign([...ids, '1'])).status).toBe(404);
    expect((await waiting(outletId)).pagingInfo.totalItems).toBe(301);
    // Signing the same ids twice must change nothing more: 301 less 300 leaves 1 after either
    // call.
    await sign(ids);
    await sign(ids); // the answer was lost
    expect((await waiting(outletId)).pagingInfo.totalItems).toBe(1);
  });

  it('closes the tasks of the day, also those that nobody did', async () => {
    const me = server.world.people.find(
      ({ account }) => account?.email === 'manager@harbour.test',
    )!;
    const date = '2027-03-05';
    const query = `companyId=${outletId}&corporateId=${HARBOUR.headOffice}&personId=${me.id}&type=HACCP_TASKS&date=${date}`;
    const tasks = await get(`checklists/tasks/approved/false?${query}`);
    expect(tasks).toHaveLength(3);
    const subTasks = tasks[0].subTasks as Named[];
    // Only the subtasks of the first task are named and no task itself, yet that task has to leave
    // the list: three become two.
    await post(`checklists/sign-off?personId=${me.id}`, {
      date,
      companyId: outletId,
      subTaskIds: subTasks.map(({ id }) => id),
      taskIds: [],
    });
    expect(await get(`checklists/tasks/approved/false?${query}`)).toHaveLength(2);
    // A subtask that is signed off can no longer be completed. This call takes the same day as
    // above, but written with the day first.
    expect(
      (
        await post(`workflow/subtasks/${subTasks[0].id}/complete`, {
          personId: me.id,
          companyId: outletId,
          date: '05/03/2027',
        })
      ).status,
    ).toBe(409);
  });
});
