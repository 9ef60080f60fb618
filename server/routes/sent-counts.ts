/*
 * Takes in stock counts that devices send, as new ones or in place of stored ones. Both routes
 * look for the count to replace, build the whole record anew with `sentCount`, which does the
 * checking, and store it with `save`. The first route also recognises a count sent twice and turns
 * down a second count for the same time.
 */
import dayjs from 'dayjs';
import type { CountHeader, CountLine } from '../../src/common/inventory/count-records';
import { countStatus, type CountRecord } from '../sample/counts';
import { Refusal, type Call, type Service } from '../service';
import { countType, storedCount } from './counts';

export function sentCountRoutes(service: Service): void {
  service.post('InventoryWebService/v2/inventory/count', (call) => {
    // An id in the body comes first; only without one is the count sought by the name the device
    // gave it.
    const before = replacedCount(call) ?? sentBefore(call);
    const count = sentCount(call, before);
    const covers = (other: CountRecord) => coversSameTime(other.header, count.header);
    // A count that replaces one of the same time needs no search, as it would only meet itself.
    // Once its time has changed, it must not meet another.
    if (!(before && covers(before)) && call.world.counts.some(covers)) {
      const message = 'You already have a stock take that was saved for this time period.';
      // A clash is sent as an ordinary answer with "FAIL", not as a `Refusal`.
      return { result: 'FAIL', message };
    }
    return save(call, { ...count, localId: before ? before.localId : localId(call) }, before);
  });

  // Made of submitted counts, which stay: it may cover the same time as they do.
  service.post('InventoryWebService/inventory/count', (call) => {
    const before = replacedCount(call);
    return save(call, sentCount(call, before), before);
  });
}

function replacedCount(call: Call): CountRecord | undefined {
  return call.body['id'] ? storedCount(call, call.id('id')) : undefined;
}

/** A device that missed the answer sends its count once more. */
function sentBefore(call: Call): CountRecord | undefined {
  const id = localId(call);
  return id ? call.world.counts.find((count) => count.localId === id) : undefined;
}

/** What the device calls its count; none when it is the name that such counts share. */
function localId({ body }: Call): string | undefined {
  // The shared name is outlet and type run together, such as "123" for outlet 12 and type 3. It
  // would match unrelated counts, so it does not serve to find a repeat.
  const id = body['countLines']?.[0]?.stockTakeId;
  return id && id !== `${body['companyId']}${body['typeId']}` ? String(id) : undefined;
}

function sentCount(call: Call, before: CountRecord | undefined): CountRecord {
  const { body, world } = call;
  const outlet = call.outlet(call.id('companyId'));
  if (before && before.header.companyId !== outlet.id) {
    throw new Refusal(403, 'This count belongs to another outlet.');
  }
  if (before?.header.status === 2) throw new Refusal(409, 'This count is locked.');
  const type = countType(call, call.id('typeId'), outlet.id);
  const day = dayjs(call.text('countDate'));
  // A day that does not exist rolls over when parsed, 2024-02-30 to the 1st of March, and then no
  // longer matches the text sent.
  if (day.format('YYYY-MM-DD') !== body['countDate']) {
    throw new Refusal(400, '"countDate" is no date.');
  }
  const counter = body['userId'] ? call.colleague(call.id('userId')) : call.person;
  // A replacement keeps the id of the count before it, so references to it still hold.
  const id = before?.header.id ?? world.newId();
  // `month()` counts from 0, hence the 1 added: the 5th of March 2024 is [2024, 3, 5].
  // `beforeTrading` may come as a boolean or as text.
  return {
    header: {
      id,
      corporateId: outlet.corporateId,
      companyId: outlet.id,
      typeId: type.countTypeId,
      countDate: [day.year(), day.month() + 1, day.date()],
      description: body['description'] || type.description,
      status: countStatus(day, dayjs()),
      beforeTrading: String(body['beforeTrading']) === 'true',
      countedDateTime: body['countedDateTime'] || null,
      countedDateTimeString: body['countedDateTimeString'] || null,
      counterName: counter.employee.displayName,
      forceFullCount: type.forceFullCount,
      wasteEntry: type.waste,
    },
    userId: counter.id,
    note: body['note'] ?? '',
    lines: sentLines(call, id, before),
  };
}

function sentLines(call: Call, countId: string, before: CountRecord | undefined): CountLine[] {
  const lines: CountLine[] = call.body['countLines'];
  if (!Array.isArray(lines) || !lines.length) throw new Refusal(400, '"countLines" is missing.');
  if (lines.some((line) => !line?.productId || !line.locationId)) {
    throw new Refusal(400, 'A count line names no product or no location.');
  }
  // Devices number their lines each for itself.
  const known = new Set(before?.lines.map(({ id }) => id));
  // Only ids that the earlier count already had are kept; other lines get new ones. For a first
  // count `known` is empty, so all its lines do.
  return lines.map((line) => ({
    ...line,
    id: known.has(line.id) ? line.id : call.world.newId(),
    stockTakeId: countId,
    newProduct: false,
  }));
}

function coversSameTime(a: CountHeader, b: CountHeader): boolean {
  // Takes the "08:30" out of "2024-03-05T08:30:00"; without a time, being before trading or not
  // decides.
  const period = (count: CountHeader) =>
    count.countedDateTimeString?.slice(11, 16) ?? count.beforeTrading;
  const time = (count: CountHeader) => [
    count.companyId,
    count.typeId,
    count.countDate,
    period(count),
  ];
  // `String` flattens the nested lists, so they are compared by content and not as objects. A
  // waste count as `a` covers nothing and so blocks no other.
  return !a.wasteEntry && String(time(a)) === String(time(b));
}

function save(call: Call, count: CountRecord, before: CountRecord | undefined) {
  const { counts } = call.world;
  // `before` must be the object held in `counts`, since `indexOf` looks for that very one. The new
  // count takes its place in the order.
  if (before) counts[counts.indexOf(before)] = count;
  else counts.push(count);
  return { result: 'SUCCESS', id: count.header.id };
}
