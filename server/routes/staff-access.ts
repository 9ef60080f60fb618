import type { OutletRecord } from '../sample/corporates';
import type { Person } from '../sample/people';
import { Refusal, type Call } from '../service';

// Who may see and change whom.

/** Also for those whom another outlet has lent. */
export function worksIn({ outletIds, lentTo, gone }: Person, outletId: string): boolean {
  return !gone && (outletIds.includes(outletId) || lentTo === outletId);
}

export function manages(person: Person): boolean {
  return person.roles.some((role) => role.manages);
}

/** An outlet whose staff the signed-in person manages. */
export function managedOutlet(call: Call, id: string): OutletRecord {
  const outlet = call.outlet(id);
  if (!manages(call.person)) throw new Refusal(403, 'Only managers may do this.');
  return outlet;
}

/** The signed-in person, or somebody who works in an outlet that they manage. */
export function ownStaff(call: Call, id: string): Person {
  const person = call.world.person(id);
  if (!person) throw new Refusal(404, 'There is no such person.');
  const me = call.person;
  const isMine = manages(me) && me.outletIds.some((outletId) => worksIn(person, outletId));
  if (person !== me && !isMine) throw new Refusal(403, 'You may not act for this person.');
  return person;
}

/** Somebody who works in an outlet that the signed-in person manages, who may be this person. */
export function managedStaff(call: Call, id: string): Person {
  if (call.world.person(id)?.gone) throw new Refusal(404, 'This person has left.');
  const person = ownStaff(call, id);
  if (!manages(call.person)) throw new Refusal(403, 'Only managers may do this.');
  return person;
}
