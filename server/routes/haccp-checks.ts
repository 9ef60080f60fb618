/*
 * Takes in temperature checks of food, equipment and people, and pages through the earlier ones of
 * food and equipment. A food check belongs to a food record that must be started first, while an
 * equipment or body check stands alone. The posts validate the sent values against `rulesOf` and
 * the outlet, then append to the lists in `world.haccp`. `history` reads two of those lists back
 * and resolves the stored ids to names and descriptions.
 */
import dayjs from 'dayjs';
import type { ComplianceAction, TemperatureLimit } from '../../src/common/haccp/haccp-records';
import type { CheckRecord } from '../sample/haccp';
import { foodProcesses } from '../sample/haccp-sites';
import { Refusal, type Call, type Service } from '../service';
import { rulesOf } from './haccp-lists';
import { worksIn } from './staff-access';

/** The checks that devices send, and those that wait for a manager. */
export function haccpCheckRoutes(service: Service): void {
  service.post('haccp/v1/record/food/:outletId', (call) => {
    const outlet = call.outlet(call.param('outletId'));
    // The outlet comes in the path and again in the body, and both must agree.
    if (call.id('companyId') !== outlet.id) throw new Refusal(400, 'The outlets differ.');
    const food = call.world.haccp.foods.find(({ id }) => id === call.id('foodTypeId'));
    if (food?.companyId !== outlet.id) throw new Refusal(404, 'There is no such food here.');
    const process = foodProcesses.find(({ id }) => id === String(call.body['foodOperation']));
    // `process.limit` is the name of the field on a food that holds its limit for this process; an
    // empty field means that the food does not go through it.
    if (!process || !food[process.limit]) {
      throw new Refusal(400, `${food.name} does not go through this process.`);
    }
    // Opens the record whose id later food checks send as `foodRecordID`. A bad start time throws
    // while the object is built, so nothing is stored.
    const record = {
      id: call.world.newId(),
      companyId: outlet.id,
      foodTypeId: food.id,
      processId: process.id,
      batchNo: call.body['batch_No'] ?? '',
      startTime: sentTime(call, 'startTime'),
    };
    call.world.haccp.foodRecords.push(record);
    return { id: record.id };
  });

  service.post('haccp/v1/check/food', (call) => {
    const { foodRecords, foodChecks } = call.world.haccp;
    const record = foodRecords.find(({ id }) => id === call.id('foodRecordID'));
    if (!record) throw new Refusal(404, 'There is no such food record.');
    // The outlet and the food are taken from the record and not from the request, and
    // `call.outlet` checks access on the way. The fields after the spread complete the reading.
    const check: CheckRecord = {
      ...sentReading(call),
      id: call.world.newId(),
      companyId: call.outlet(record.companyId).id,
      recordId: record.id,
      itemId: record.foodTypeId,
      time: sentTime(call, 'checkTime'),
    };
    foodChecks.push(check);
    return { id: check.id, recordId: check.recordId };
  });

  service.post('haccp/v1/check/equipment', (call) => {
    const { equipment, equipmentChecks } = call.world.haccp;
    const outlet = call.outlet(call.id('companyId'));
    const item = equipment.find(({ id }) => id === call.id('equipmentItemID'));
    if (item?.companyId !== outlet.id) throw new Refusal(404, 'There is no such equipment here.');
    // Equipment has no separate record, so the check's own id also serves as its `recordId`.
    const id = call.world.newId();
    equipmentChecks.push({
      ...sentReading(call),
      id,
      companyId: outlet.id,
      recordId: id,
      itemId: item.id,
      time: sentTime(call, 'startTime'),
    });
    return { recordId: id };
  });

  service.post('haccp/v2/check/body', (call) => {
    const { body, world } = call;
    const outlet = call.outlet(call.id('companyId'));
    // Null means that no employee was sent, and the check is then one of a customer. Undefined is
    // kept apart from that and refused as an unknown person.
    const employee = body['employeeId'] ? world.person(call.id('employeeId')) : null;
    if (employee === undefined || (employee && !worksIn(employee, outlet.id))) {
      throw new Refusal(404, 'There is no such person in this outlet.');
    }
    const { actions, bodyLimits } = rulesOf(call);
    const limit = employee ? bodyLimits.staff : bodyLimits.customer;
    // The limit follows from whether staff or a customer was measured; the device must name that
    // same one. If there is no such limit, the check is refused too.
    if (limit?.id !== call.id('tempLimitId')) throw new Refusal(400, 'This limit does not apply.');
    const id = world.newId();
    // Unlike the other checks, this one takes the server's time, and a corrective action may be
    // left out.
    world.haccp.bodyChecks.push({
      id,
      companyId: outlet.id,
      employeeId: employee?.id ?? null,
      temperature: sentTemperature(call),
      limitId: limit.id,
      actionId: body['correctiveActionId'] ? known(call, 'correctiveActionId', actions).id : null,
      note: body['note'] ?? '',
      time: Date.now(),
    });
    return { recordId: id };
  });

  service.get('haccp/v1/check/food/:outletId', (call) => {
    const { foodChecks, foods } = call.world.haccp;
    return history(call, foodChecks, foods);
  });
  service.get('haccp/v1/check/equipment/:outletId/:equipmentId', (call) => {
    const { equipment, equipmentChecks } = call.world.haccp;
    // Narrowed to one item here; `history` still filters by outlet, so equipment of another outlet
    // brings an empty page.
    const ofItem = equipmentChecks.filter(({ itemId }) => itemId === call.param('equipmentId'));
    return history(call, ofItem, equipment);
  });
}

/** What every check says besides its time. */
function sentReading(call: Call) {
  // Limit and action must both be known to the rules, and every reading starts out as not
  // approved.
  const { actions, limits } = rulesOf(call);
  return {
    temperature: sentTemperature(call),
    limitId: known(call, 'temperatureLimitId', limits).id,
    actionId: known(call, 'correctiveActionId', actions).id,
    approved: false,
  };
}

function sentTemperature({ body }: Call): number {
  const temperature: unknown = body['temperature'];
  // Text is not converted, so "4.5" is refused. Zero and negative numbers are valid readings.
  if (typeof temperature !== 'number') throw new Refusal(400, '"temperature" is no number.');
  return temperature;
}

/** Milliseconds, or a date and time as JSON holds it. */
function sentTime({ body }: Call, name: string): number {
  // `dayjs(undefined)` means now, so a missing time would pass unnoticed; the empty text makes it
  // invalid instead.
  const time = dayjs(body[name] ?? '');
  if (!time.isValid()) throw new Refusal(400, `"${name}" is no time.`);
  return time.valueOf();
}

function known<T extends TemperatureLimit | ComplianceAction>(
  call: Call,
  name: string,
  records: T[],
): T {
  const record = records.find(({ id }) => id === call.id(name));
  if (!record) throw new Refusal(400, `"${name}" names nothing that is known.`);
  return record;
}

/** A page of the outlet's checks, newest first. */
function history(call: Call, checks: CheckRecord[], items: { id: string; name: string }[]) {
  const outlet = call.outlet(call.param('outletId'));
  const approved = call.query('approved');
  const found = checks
    .filter(({ companyId }) => companyId === outlet.id)
    .filter((check) => !approved || String(check.approved) === approved)
    .sort((a, b) => b.time - a.time);
  // Pages count from 1. A missing, unreadable or negative page becomes 1, and a missing or zero
  // size becomes 100.
  const page = Math.max(1, Number(call.query('page')) || 1);
  const size = Number(call.query('pageSize')) || 100;
  const { actions, limits } = rulesOf(call);
  // Page 2 with size 25 takes the entries 25 to 49, and a page past the end is empty. `totalItems`
  // counts what was found before paging. A check is compliant when its action is the one that its
  // limit names; if the limit is no longer among the rules, it is not.
  return {
    results: found.slice((page - 1) * size, page * size).map((check) => {
      const action = actions.find(({ id }) => id === check.actionId);
      const limit = limits.find(({ id }) => id === check.limitId);
      return {
        checkId: check.id,
        recordId: check.recordId,
        itemName: items.find(({ id }) => id === check.itemId)?.name,
        checkDateTime: check.time,
        temperature: check.temperature,
        approved: check.approved,
        compliant: limit?.complianceAction === check.actionId,
        description: action?.description,
        status: action?.description,
      };
    }),
    pagingInfo: { currentPage: page, maxResultsPerPage: size, totalItems: found.length },
  };
}
