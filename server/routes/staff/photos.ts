import type { Employee } from '../../sample/people';
import type { StoredDocument } from '../../sample/documents';
import { Refusal, type Call, type Service } from '../../service';
import { ownStaff } from '../staff-access';

/** How the document store files the photo of somebody. */
const EMPLOYEE = '100';
const PHOTO = '10001';

export function photoRoutes(service: Service): void {
  // Pictures are asked for without a login token.
  service.open('get', 'hrm/employees/avatar/:personId', (call) => {
    const person = call.world.person(call.param('personId'));
    if (!person) throw new Refusal(404, 'There is no such person.');
    const photo = call.world.documents.findLast(
      (document) => isPhoto(document) && document.objectId === person.id,
    );
    return photo?.content ?? portrait(person.employee);
  });
}

/** An uploaded photo of somebody is the one that everybody sees from then on. */
export function usePhoto(call: Call, document: StoredDocument): void {
  if (!isPhoto(document)) return;
  if (!document.content.type.startsWith('image/')) throw new Refusal(400, 'This is no photo.');
  const { id, employee } = ownStaff(call, document.objectId);
  employee.avatarURL = call.address(`hrm/employees/avatar/${id}?v=${document.id}`);
}

function isPhoto({ typeId, subtype }: StoredDocument): boolean {
  return typeId === EMPLOYEE && subtype?.id === PHOTO;
}

/** The initials, on a colour of the person's own. */
function portrait({ id, firstName, lastName }: Employee): Blob {
  const hue = (Number(id) * 47) % 360;
  const initials = (firstName[0] + lastName[0]).replace(/[<&]/g, '?');
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100">
    <rect width="100" height="100" fill="hsl(${hue} 45% 40%)"/>
    <text x="50" y="64" font-family="sans-serif" font-size="40" fill="#fff" text-anchor="middle">${initials}</text>
  </svg>`;
  return new Blob([svg], { type: 'image/svg+xml' });
}
