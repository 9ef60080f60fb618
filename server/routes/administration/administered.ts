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

/** The same for what people of the outlet may read too. */
export function readableOutlet(call: Call, id: string): OutletRecord {
  const corporateId = call.world.outlet(id)?.corporateId ?? '';
  const isMine = call.person.administers?.includes(corporateId);
  return isMine ? administeredOutlet(call, id) : call.outlet(id);
}

export function readableCorporate(call: Call, id: string): Corporate {
  const isMine = call.person.administers?.includes(id);
  return isMine ? administeredCorporate(call, id) : call.corporate(id);
}
