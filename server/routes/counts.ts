/*
 * Serves stock counts and waste entries, which lie in one list and are told apart by `wasteEntry`
 * on a header and `waste` on a type. The routes first resolve the outlet or corporate through
 * `call`, then pick records with `countsOf` or `storedCount` and shape them for the answer. A new
 * count is only a draft made from its type and the stock: it has an empty id and is not added to
 * the list. Stored counts and drafts both pass through `withLocations`, so a client gets the same
 * shape for either.
 */
import dayjs, { type Dayjs } from 'dayjs';
import type { CountDocument, CountHeader } from '../../src/common/inventory/count-records';
import { countedValue, linesToCount } from '../count-lines';
import type { CountRecord, CountTypeRecord } from '../sample/counts';
import type { World } from '../sample/world';
import { Refusal, type Call, type Service } from '../service';

export function countRoutes(service: Service): void {
  service.get('InventoryWebService/inventory/count/types', (call) => types(call, false));
  service.get('InventoryWebService/inventory/waste/types', (call) => types(call, true));

  service.get('InventoryWebService/inventory/count/list', (call) =>
    submitted(call, false).map(({ header }) => header),
  );
  // Waste goes out in the shape of a transaction, with a value in place of the lines. `toFixed`
  // rounds to two decimals but gives text, so `Number` turns it back: "12.50" becomes 12.5.
  service.get('InventoryWebService/inventory/waste/list', (call) =>
    submitted(call, true).map(({ header, lines }) => ({
      id: header.id,
      altRef: header.description,
      ourRef: `W${header.id}`,
      transactionDate: dayOf(header).format('YYYY-MM-DD'),
      netTotal: Number(countedValue(lines).toFixed(2)),
      userFirstName: header.counterName?.split(' ')[0],
    })),
  );

  for (const path of [
    'InventoryWebService/inventory/count',
    'InventoryWebService/v2/inventory/count',
  ]) {
    service.get(path, (call) => {
      // The store keeps `userId` and `note` beside the header; the answer has them on one level
      // with its fields.
      const { header, lines, userId, note } = storedCount(call, call.query('countId'));
      return withLocations(call, { ...header, userId, note, countLines: lines });
    });
    service.get(`${path}/new`, newCount);
  }
}

/** A submitted count of an outlet that the signed-in person may use. */
export function storedCount(call: Call, id: string): CountRecord {
  const count = call.world.counts.find(({ header }) => header.id === id);
  if (!count) throw new Refusal(404, 'There is no such count.');
  // The count itself tells its outlet, so this check can only follow the search. Its result is not
  // needed.
  call.outlet(count.header.companyId);
  return count;
}

/** A count type of the outlet's corporate. */
export function countType(call: Call, id: string, outletId: string): CountTypeRecord {
  // Types belong to a corporate, not to an outlet. One of another corporate gets the same 404 as
  // an unknown id.
  const { corporateId } = call.outlet(outletId);
  const type = call.world.countTypes.find(
    (entry) => entry.countTypeId === id && entry.corporateId === corporateId,
  );
  if (!type) throw new Refusal(404, 'There is no such count type.');
  return type;
}

function types(call: Call, waste: boolean) {
  const corporate = call.corporate(call.query('corporateId'));
  return call.world.countTypes
    .filter((type) => type.corporateId === corporate.id && type.waste === waste)
    .map(({ countTypeId, description, lineCheck }) => ({ countTypeId, description, lineCheck }));
}

/** Of the outlet that the request names, and of one type when it names one. */
function submitted(call: Call, waste: boolean): CountRecord[] {
  const outlet = call.outlet(call.query('companyId'));
  const typeId = call.query('countTypeId');
  const counts = countsOf(call.world, outlet.id, waste);
  return typeId ? counts.filter(({ header }) => header.typeId === typeId) : counts;
}

/** Latest first. */
export function countsOf({ counts }: World, outletId: string, waste = false): CountRecord[] {
  // A key that sorts as text in the order of time, since all its parts have a fixed width.
  // "2024-03-05T18:30" gives "2024-03-05 18:30". Without a time, a count before trading gets 00:00
  // and any other 24:00, which puts it after every timed count of that day.
  const moment = (header: CountHeader) => {
    const time = header.countedDateTimeString?.slice(11, 16);
    return `${dayOf(header).format('YYYY-MM-DD')} ${time ?? (header.beforeTrading ? '00:00' : '24:00')}`;
  };
  return counts
    .filter(({ header }) => header.companyId === outletId && header.wasteEntry === waste)
    .sort((a, b) => moment(b.header).localeCompare(moment(a.header)));
}

export function dayOf({ countDate }: CountHeader): Dayjs {
  // The record counts months from 1 and `Date` from 0: [2024, 3, 5] becomes 5 March 2024, local
  // time.
  const [year, month, date] = countDate!; // every count here has one
  return dayjs(new Date(year, month - 1, date));
}

function newCount(call: Call) {
  const outlet = call.outlet(call.query('companyId'));
  // The outlet must be known first, because the type is looked for in its corporate.
  const type = countType(call, call.query('countTypeId'), outlet.id);
  const counter = call.myself(call.query('userId') || call.person.id);
  const today = dayjs();
  const time = call.query('countedDateTime');
  // No time at all is allowed and leaves both time fields null; only a text that cannot be read is
  // refused.
  if (time && !dayjs(time).isValid()) throw new Refusal(400, '"countedDateTime" is no time.');
  return withLocations(call, {
    id: '',
    corporateId: outlet.corporateId,
    companyId: outlet.id,
    typeId: type.countTypeId,
    countDate: [today.year(), today.month() + 1, today.date()],
    description: type.description,
    status: 1,
    beforeTrading: false,
    countedDateTime: time ? dayjs(time).valueOf() : null,
    countedDateTimeString: time || null,
    userId: counter.id,
    counterName: counter.employee.displayName,
    forceFullCount: type.forceFullCount,
    wasteEntry: type.waste,
    note: '',
    countLines: linesToCount(call.world.stock, type, outlet.id),
  });
}

function withLocations(
  { world }: Call,
  count: Omit<CountDocument, 'locations'> & { companyId: string },
) {
  const { locations } = world.stock;
  return { ...count, locations: locations.filter((its) => its.companyId === count.companyId) };
}
