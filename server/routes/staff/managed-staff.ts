import type { Person } from '../../sample/people';
import { Refusal, type Call } from '../../service';
import { manages, ownStaff } from '../hrm/roster-changes';

/** Somebody who works in an outlet that the signed-in person manages, who may be this person. */
export function managedStaff(call: Call, id: string): Person {
  if (call.world.person(id)?.gone) throw new Refusal(404, 'This person has left.');
  const person = ownStaff(call, id);
  if (!manages(call.person)) throw new Refusal(403, 'Only managers may do this.');
  return person;
}
