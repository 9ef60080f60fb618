/*
 * Reads and adds pay rates in the staffRecords of the world. Both routes ask requireRight first
 * and then find the person through managedStaff, so nothing is read or stored before both have
 * passed.
 */
import dayjs from 'dayjs';
import { Refusal, type Call, type Service } from '../../service';
import { mayDo } from '../permissions';
import { knownId, sentRate } from './sent-values';
import { managedOutlet, managedStaff } from '../staff-access';
import { sentDay } from '../sent-day';

export function payRateRoutes(service: Service): void {
  // Rates have no ids.
  service.get('hrm/payRate/person/:personId', (call) => {
    requireRight(call);
    const { id } = managedStaff(call, call.param('personId'));
    return call.world.staffRecords.payRates
      .filter(({ personId }) => personId === id)
      .map(({ rosterSectionId, rate, effectiveDate }) => {
        const day = dayjs(effectiveDate);
        // The day goes out as year, month and day, with 1 added because dayjs counts months from
        // 0: 5 March 2024 becomes [2024, 3, 5].
        return { rosterSectionId, rate, effectiveDate: [day.year(), day.month() + 1, day.date()] };
      });
  });

  // One that comes twice is stored twice.
  service.post('hrm/payRate', (call) => {
    requireRight(call);
    const outlet = managedOutlet(call, call.id('companyId'));
    // Only the sections of the sent outlet are handed to knownId, so a section of another outlet
    // is refused with 400.
    const sections = call.world.rosterSections.filter(({ companyId }) => companyId === outlet.id);
    call.world.staffRecords.payRates.push({
      personId: managedStaff(call, call.id('personId')).id,
      rosterSectionId: knownId(call.id('rosterSectionId'), sections, 'section')!,
      rate: sentRate(call.body['rate']),
      effectiveDate: sentDay(call.body['effectiveDate']),
    });
  });
}

function requireRight({ person }: Call): void {
  if (!mayDo(person, 'VIEW_PAY_RATES')) throw new Refusal(403, 'You may not see pay rates.');
}
