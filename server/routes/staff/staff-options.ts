/*
 * Serves fixed lists of choices just as the sample data holds them. Nothing is stored or changed
 * here.
 */
import {
  breakRules,
  countries,
  eligibilityProofs,
  staffOptions,
  visaTypes,
} from '../../sample/staff/options';
import type { Service } from '../../service';
import { readableOutlet } from '../administration/administered';

/** The lists from which is chosen what is entered about somebody. */
export function staffOptionRoutes(service: Service): void {
  // Each key of staffOptions ends a path of its own, so a list added there gets its route without
  // a change here.
  for (const [name, options] of Object.entries(staffOptions)) {
    service.get(`hrm/employees/options/${name}`, () => options);
  }
  service.get('hrm/employees/:outletId/rosterBreakRules', (call) => {
    // The outlet found is not used further: the same rules go to every outlet.
    readableOutlet(call, call.param('outletId'));
    return breakRules;
  });
  service.get('hrm/visas/types', () => visaTypes);
  service.get('hrm/visas/eligibilityProofs', () => eligibilityProofs);
  service.get('utility/countries', () => countries);
}
