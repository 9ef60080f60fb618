/*
 * Lists the tills of an outlet and the customers it owns, both picked from world.cash by the
 * outlet's id.
 */
import { Refusal, type Service } from '../../service';

/** What cash-ups name: the tills of an outlet, and who buys from it on account. */
export function tillRoutes(service: Service): void {
  service.get('OSDCashManager/posSiteItems/:outletId', (call) => {
    const outlet = call.outlet(call.param('outletId'));
    return call.world.cash.tills.filter(({ companyId }) => companyId === outlet.id);
  });

  service.get('companies', (call) => {
    // Customers are the one kind of company served here; other types are refused.
    if (call.query('companyType') !== 'CUSTOMER') throw new Refusal(400, 'Which companies?');
    const outlet = call.outlet(call.query('ownerCompanyId'));
    const customers = call.world.cash.customers.filter(
      ({ ownerCompanyId }) => ownerCompanyId === outlet.id,
    );
    if (call.query('view') !== 'BASIC') return customers;
    // The basic view keeps the mark disontinued, so such customers are listed and can be told
    // apart.
    return customers.map(({ id, name, disontinued }) => ({ id, name, disontinued }));
  });
}
