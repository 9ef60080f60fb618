/*
 * Takes one photo through its life over HTTP: posted with an empty id, listed, changed under the
 * id found in the list, and deleted. The steps build on each other, so their order matters.
 */
import { expect, it } from 'vitest';
import { ask, server, signIn } from './test-server';

it('keeps the photos of an order with their names, once each as often as they are sent', async () => {
  const { token } = await signIn('manager@harbour.test');
  const path = 'RestWebServiceManager/object/attachments';
  const { id: objectId } = server.world.transactions[0].transactionHeader;
  const list = async () => (await ask(`GET ${path}/TRANSACTION/${objectId}`, { token })).body;
  const photo = {
    id: '',
    objectId,
    objectTypeId: 2,
    name: 'Box',
    description: '',
    base64Thumbnail: `data:image/jpeg;base64,${btoa('photo')}`,
  };
  await ask(`POST ${path}`, { token, body: photo });
  const [stored] = await list();
  // The size is that of the decoded picture: "photo" has 5 bytes, however long its data URL is.
  expect(stored).toMatchObject({
    name: 'Box',
    base64Thumbnail: photo.base64Thumbnail,
    fileSize: 5,
  });

  const body = { ...stored, description: 'Torn' };
  await ask(`POST ${path}/${stored.id}`, { token, body });
  // A post to the photo's own address replaces it, so the list still has one entry.
  expect(await list()).toEqual([body]);
  await ask(`DELETE ${path}/${stored.id}`, { token });
  expect(await list()).toEqual([]);
  expect((await ask(`DELETE ${path}/${stored.id}`, { token })).status).toBe(404);
});
