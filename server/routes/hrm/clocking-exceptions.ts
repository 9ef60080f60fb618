/*
 * Reports for one outlet and day who failed to clock in or out. Shifts come from labourOf,
 * proposalFor compares them with the clock data, and its status is turned into a message for the
 * reader. Future days are refused.
 */
import type { ClockingException } from '../../../src/common/hrm/roster-reporting.service';
import { Refusal, type Call, type Service } from '../../service';
import { labourOf } from '../sales/labour';
import { firstOf, queriedDay } from '../sales/sent-report';
import { proposalFor } from './worked-times';

/** Who did not clock as they should. */
export function clockingExceptionRoutes(service: Service): void {
  service.get('hrm/roster/reporting/clockingExceptionsForDate', (call): ClockingException[] => {
    const { outlet, date } = queriedDay(call);
    if (date > call.world.sales.today) throw new Refusal(400, 'The day has not begun.');
    return firstOf(call, clockingExceptions(call, outlet.id, date));
  });
}

function clockingExceptions({ world }: Call, outletId: string, date: string): ClockingException[] {
  // A status without a message, be it OK or one not named here, yields no exception. Salaried
  // people and cancelled shifts are passed over below as well.
  const problems = { OK: null, INCOMPLETE: 'Did not clock out', MISSING: 'Did not clock in' };
  return labourOf(world, outletId, date).flatMap(({ shift, isSalaried }) => {
    const error = problems[proposalFor(world, shift).clockDataStatus as keyof typeof problems];
    const name = world.person(shift.personId)!.employee.displayName;
    return error && !isSalaried && !shift.wasCancelled ? [{ name, error }] : [];
  });
}
