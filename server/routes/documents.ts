/*
 * Stores uploaded files in memory with their details, lists the details and hands out the
 * contents. An upload is offered to `usePhoto` before it joins `world.documents`, the list that
 * the other routes read. Listing keeps to the outlets of the signed-in person, whereas upload and
 * download check a single outlet through `call.outlet`.
 */
import { randomInt } from 'node:crypto';
import dayjs from 'dayjs';
import { SUBTYPE_NAMES } from '../sample/documents';
import { Refusal, type Call, type Service } from '../service';
import { usePhoto } from './staff/photos';

/** The document store: files by the kind of object that they belong to, the object, and their own kind. */
export function documentRoutes(service: Service): void {
  service.post('documents/upload/:companyId/:typeId/:objectId', upload);
  // Without `subTypeId` in the path, the document is stored with a null subtype.
  service.post('documents/upload/:companyId/:typeId/:objectId/:subTypeId', upload);

  // In the order of the uploads; of every kind unless `subTypeId` names one.
  service.get('documents/list/:typeId/:objectId', (call) => {
    // The path names no outlet, so documents of other outlets are left out silently instead of
    // being refused.
    const mine = call.person.outletIds;
    const kind = call.query('subTypeId');
    return call.world.documents
      .filter(({ companyId }) => mine.includes(companyId))
      .filter(({ typeId }) => typeId === call.param('typeId'))
      .filter(({ objectId }) => objectId === call.param('objectId'))
      .filter(({ subtype }) => !kind || subtype?.id === kind)
      .map(({ content: _, ...document }) => document);
  });

  service.get('documents/id/:id/download', (call) => {
    const document = call.world.documents.find(({ id }) => id === call.param('id'));
    if (!document) throw new Refusal(404, 'There is no such document.');
    call.outlet(document.companyId);
    return document.content;
  });
}

async function upload(call: Call) {
  const outlet = call.outlet(call.param('companyId'));
  const file = (await call.form()).get('file');
  // A missing field is null and a plain text field is a string; both fail this test.
  if (!(file instanceof File)) throw new Refusal(400, '"file" is missing.');
  const subtypeId = call.param('subTypeId');
  const now = dayjs();
  // The upper bound of `randomInt` is exclusive, so ids have exactly ten digits. A subtype without
  // an entry in `SUBTYPE_NAMES` goes by its id as its name.
  const document = {
    id: String(randomInt(1e9, 1e10)),
    documentName: file.name,
    uploadDate: now.format('YYYY-MM-DD'),
    uploadTime: now.valueOf(),
    companyId: outlet.id,
    typeId: call.param('typeId'),
    objectId: call.param('objectId'),
    subtype: subtypeId ? { id: subtypeId, name: SUBTYPE_NAMES[subtypeId] ?? subtypeId } : null,
    content: file,
  };
  // It runs before the push, so if it throws, the document is not stored.
  usePhoto(call, document);
  call.world.documents.push(document);
  return { success: true, id: document.id };
}
