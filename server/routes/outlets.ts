/*
 * Tells which outlets a person may use, all or by type, and in which currency an outlet reckons.
 */
import type { Service } from '../service';

export function outletRoutes(service: Service): void {
  service.get('permission/allowedCompanies/:personId', (call) =>
    call.staff(call.param('personId')).outletIds.map((id) => call.world.outlet(id)),
  );

  service.get('permission/allowedCompaniesOfType', (call) => {
    const outlets = call.staff(call.query('userId')).outletIds.map((id) => call.world.outlet(id)!);
    // The query gives text, so the type is turned into text before the strict comparison.
    return outlets.filter((outlet) => String(outlet.typeId) === call.query('typeId'));
  });

  service.get('permission/allowedCompaniesOfType/:outletId', (call) =>
    call.outlet(call.param('outletId')),
  );

  service.get('cash/companyCurrency/:outletId', (call) =>
    call.world.currencyOf(call.outlet(call.param('outletId'))),
  );
}
