/*
 * Reads and writes photos of transactions as records that carry the picture as a data URL. They
 * lie in world.documents among documents of other types, so reading, changing and deleting pick
 * them by typeId. On the way in the picture is decoded into a Blob, and attachment encodes it
 * again for each answer.
 */
import dayjs from 'dayjs';
import type { StoredDocument } from '../sample/documents';
import { Refusal, type Call, type Service } from '../service';
import { storedTransaction } from './purchasing/transactions';

const OF_TRANSACTIONS = '2';

/** The photos of transactions once more, as earlier screens read and write them: with the picture in the record. */
export function attachmentRoutes(service: Service): void {
  service.get('RestWebServiceManager/object/attachments/:type/:id', (call) => {
    if (call.param('type') !== 'TRANSACTION') throw new Refusal(400, 'There is no such type.');
    const { id } = storedTransaction(call, call.param('id')).transactionHeader;
    const photos = call.world.documents.filter(
      ({ typeId, objectId }) => typeId === OF_TRANSACTIONS && objectId === id,
    );
    // Reading a Blob is asynchronous. Promise.all waits for all of them and keeps their order.
    return Promise.all(photos.map(attachment));
  });

  // One that comes twice is kept twice.
  service.post('RestWebServiceManager/object/attachments', (call) => {
    if (call.id('objectTypeId') !== OF_TRANSACTIONS) {
      throw new Refusal(400, 'There is no such type.');
    }
    // The outlet comes from the transaction and not from the body. It is stored as companyId,
    // which known later hands to call.outlet.
    const { id, outletId } = storedTransaction(call, call.id('objectId')).transactionHeader;
    // Splits 'data:image/png;base64,AAAA' into the type 'image/png' and the picture 'AAAA'.
    // Without a match the list is empty, so picture is undefined and the next line refuses.
    const [, type, picture] =
      /^data:(image\/\w+);base64,(.+)$/.exec(call.text('base64Thumbnail')) ?? [];
    if (!picture) throw new Refusal(400, 'There is no picture.');
    const now = dayjs();
    const document: StoredDocument = {
      id: call.world.newId(),
      ...namesIn(call),
      uploadDate: now.format('YYYY-MM-DD'),
      uploadTime: now.valueOf(),
      companyId: outletId,
      typeId: OF_TRANSACTIONS,
      objectId: id,
      subtype: null,
      content: new Blob([Buffer.from(picture, 'base64')], { type }),
    };
    call.world.documents.push(document);
    return attachment(document);
  });
  service.post('RestWebServiceManager/object/attachments/:id', (call) =>
    attachment(Object.assign(known(call), namesIn(call))),
  );

  service.delete('RestWebServiceManager/object/attachments/:id', (call) => {
    const { documents } = call.world;
    // known runs before splice and can refuse. What it returns is from this same array, so indexOf
    // finds it.
    documents.splice(documents.indexOf(known(call)), 1);
  });
}

/**
 * fileSize counts the decoded bytes, not the longer text: 3 bytes are 4 characters in base64.
 */
async function attachment(document: StoredDocument) {
  const { content, objectId, typeId, documentName, description, ...times } = document;
  const picture = Buffer.from(await content.arrayBuffer()).toString('base64');
  return {
    id: times.id,
    objectId,
    objectTypeId: typeId,
    name: documentName,
    description: description ?? '',
    base64Thumbnail: `data:${content.type};base64,${picture}`,
    fileSize: content.size,
    uploadTime: times.uploadTime,
    uploadDate: times.uploadDate,
  };
}

/**
 * Both texts are replaced together, so changing a photo without sending its description empties
 * that.
 */
function namesIn({ body }: Call): Pick<StoredDocument, 'documentName' | 'description'> {
  return { documentName: body['name'] ?? '', description: body['description'] ?? '' };
}

/**
 * A document of another type is not found, even if its id is right.
 */
function known(call: Call): StoredDocument {
  const document = call.world.documents.find(
    ({ id, typeId }) => id === call.param('id') && typeId === OF_TRANSACTIONS,
  );
  if (!document) throw new Refusal(404, 'There is no such photo.');
  // Called for its check of the outlet alone; the result is not used.
  call.outlet(document.companyId);
  return document;
}
