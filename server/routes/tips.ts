/*
 * Takes staff's tip declarations and sets them against the tips that card payments show. The
 * check, the poll and the declaration share the clocking data of the call's world: the poll
 * rewrites the charged amounts that the check compares with, while a declaration is stored without
 * being compared.
 */
import { Refusal, type Call, type Service } from '../service';

/** What staff say they received in tips, beside what the payments show. */
export function tipRoutes(service: Service): void {
  service.post('tips/declare/check', (call) => {
    const person = call.staff(call.id('employeeId'));
    // Nobody without charged tips can underdeclare, as they count as 0, and so does a missing
    // amount. With 12 charged, 11.99 is under and 12 is not.
    const charged = call.world.clocking.chargedTips.find(({ personId }) => personId === person.id);
    return { underdeclared: Number(call.body['amount'] ?? 0) < (charged?.amount ?? 0) };
  });

  // The tills are asked once more, and say what has been corrected since.
  service.get('payments/poll/:outletId/synchronous', (call) => {
    const outlet = call.outlet(call.param('outletId'));
    for (const charged of call.world.clocking.chargedTips) {
      const isHere = call.world.person(charged.personId)?.employee.companyId === outlet.id;
      // A correction of 0 counts too, since only null or undefined keeps the old amount. Polling
      // again changes nothing further.
      if (isHere) charged.amount = charged.corrected ?? charged.amount;
    }
    return { success: true };
  });

  service.post('tips/declare', (call) => {
    const person = call.staff(call.id('employeeId'));
    const { amount, previousAttempts } = call.body;
    if (typeof amount !== 'number' || amount < 0) throw new Refusal(400, '"amount" is no sum.');
    if (!Array.isArray(previousAttempts)) throw new Refusal(400, '"previousAttempts" is no list.');
    // The manager is looked up while this object is built, so a refused sign-off leaves nothing
    // stored.
    const declaration = {
      id: call.world.newId(),
      personId: person.id,
      amount,
      authorisedBy: authorisedBy(call),
      previousAttempts,
      time: Date.now(),
    };
    call.world.clocking.tipDeclarations.push(declaration);
    return { id: declaration.id };
  });
}

function authorisedBy(call: Call): string | null {
  // Without a name the declaration stands unsigned, as null.
  const id: unknown = call.body['authorisedBy'] ?? null;
  if (id === null) return null;
  const manager = call.colleague(String(id));
  if (!manager.roles.some(({ manages }) => manages)) {
    throw new Refusal(403, 'Only managers sign off on tips.');
  }
  return manager.id;
}
