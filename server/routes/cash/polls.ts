/*
 * Has the payments of an outlet's day read, either at once or as a task whose status is asked for
 * later. Both ways call poll on the cash book, where isPolled looks too.
 */
import type { PollTask } from '../../../src/common/cash/payments.service';
import { Refusal, type Call, type Service } from '../../service';
import { managedOutlet } from '../staff-access';
import { sentDay } from '../sent-day';

/** The payments of a day are read from the tills. */
export function pollRoutes(service: Service): void {
  service.get('payments/isPolled/:outletId/:date', (call) => {
    const { outletId, date } = polledDay(call);
    return { success: call.world.cashBook.isPolled(outletId, date) };
  });

  service.get('payments/poll/:outletId/:date/synchronous', (call) => {
    const { outletId, date } = polledDay(call);
    call.world.cashBook.poll(outletId, date);
    return { success: true };
  });

  // The tills have answered by the time somebody asks for the status.
  service.get('payments/poll/:outletId/:date', (call): PollTask => {
    const { outletId, date } = polledDay(call);
    call.world.cashBook.poll(outletId, date);
    const id = call.world.newId();
    // The reading is already done here; the id is kept only so that the status route can recognise
    // the task.
    call.world.cashBook.polls.add(id);
    return { id, processed: false, success: false };
  });
  service.get('payments/poll/status/:id', (call): PollTask => {
    const id = call.param('id');
    // A known id is enough for a finished answer, however often it is asked.
    if (!call.world.cashBook.polls.has(id)) throw new Refusal(404, 'There is no such task.');
    return { id, processed: true, success: true };
  });
}

/**
 * Settles outlet and day together, so no route polls before both are checked.
 */
function polledDay(call: Call): { outletId: string; date: string } {
  const outlet = managedOutlet(call, call.param('outletId'));
  return { outletId: outlet.id, date: sentDay(call.param('date')) };
}
