import type { Corporate, OutletRecord } from '../../sample/corporates';
import { Refusal, type Call } from '../../service';

/** The corporate that the path names, for who looks after it. */
export function administeredCorporate(call: Call, id = call.param('corporateId')): Corporate {
  const corporate = call.world.corporates.find((known) => known.id === id);
  if (!corporate) throw new Refusal(404, 'There is no such corporate.');
  if (!call.person.administers?.includes(id)) {
    throw new Refusal(403, 'You may not administer this corporate.');
  }
  return corporate;
}

/** The outlet that the path names, for who looks after its corporate. */
export function administeredOutlet(call: Call, id = call.param('companyId')): OutletRecord {
  const outlet = call.world.outlets.find((known) => known.id === id);
  if (!outlet) throw new Refusal(404, 'There is no such outlet.');
  administeredCorporate(call, outlet.corporateId);
  return outlet;
}
