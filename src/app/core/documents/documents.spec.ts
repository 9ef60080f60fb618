/*
 * Covers the way of a file in both directions: uploads with their path, token, checks and time
 * limits, then downloads with their retry, clean-up and file names. `FakeServer` records the
 * requests and `MemoryFiles` holds the files, so most tests compare what was asked with what is on
 * the device afterwards. The download service clears old files when it is created, which makes it
 * matter whether a test adds a file before or after injecting it.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { DeviceFiles } from '../../../platform/ports';
import { fakePlatform, type MemoryFiles } from '../../../testing/fake-platform';
import { FakeServer, later, settled, status } from '../../../testing/fake-server';
import { fakeTimeLimits, timeUntilEnd } from '../../../testing/time-limits';
import { DocumentTransfer } from '../server/document-transfer';
import { ServerService } from '../server/server.service';
import { StoredPhotos } from './stored-photos';
import { fileNameOf, ZunDownloadService } from './zun-download.service';
import { type UploadParameters, ZunUploadService } from './zun-upload.service';

describe('the document store', () => {
  const photo = { id: '12', documentName: 'delivery.JPG' };
  let server: FakeServer;
  let device: MemoryFiles;

  beforeEach(() => {
    server = new FakeServer();
    TestBed.configureTestingModule({
      providers: [
        server.provider,
        provideIonicAngular(),
        ...fakePlatform({ secrets: { accessToken: 'token' }, facts: { hasDevice: true } }),
        { provide: ServerService, useValue: { getServerURL: () => FakeServer.baseUrl } },
      ],
    });
    device = TestBed.inject(DeviceFiles) as MemoryFiles;
    device.files.set('photos/one.jpg', new Blob(['photo']));
  });

  // Without a subtype the path ends at the object. The object '0' is a value like others and stays
  // in the path.
  it.each([
    [{ subTypeId: 202 }, 'documents/upload/7/2/0/202'],
    [{ subTypeId: null }, 'documents/upload/7/2/0'],
  ])('uploads a photo %j to %s', async (more, path) => {
    server.on(`POST ${path}`, null);
    const parameters = {
      file: 'photos/one.jpg',
      companyId: '7',
      typeId: 2,
      objectId: '0',
      ...more,
    };
    await TestBed.inject(ZunUploadService).uploadImage(parameters);
    const [{ headers, body }] = server.requests;
    expect(headers).toEqual({ 'velmic-login-token': 'token' });
    const file = (body as FormData).get('file') as File;
    expect([file.name, file.type, await file.text()]).toEqual(['one.jpg', 'image/jpeg', 'photo']);
  });

  // The second and third rows lack two values each and show the order of the checks: company
  // before type, type before object.
  it.each([
    [{ file: '' }, 'Not all parameters are defined!'],
    [{ companyId: null, typeId: null }, 'CompanyId is not defined!'],
    [{ typeId: undefined, objectId: null }, 'TypeId is not defined!'],
    [{ objectId: null }, 'ObjectId is not defined!'],
  ])('sends nothing for %j', async (wrong, message) => {
    const right = { file: 'photos/one.jpg', companyId: '7', typeId: 2, objectId: '0' };
    const upload = TestBed.inject(ZunUploadService).uploadImage({
      ...right,
      ...wrong,
    } as UploadParameters);
    // The rejection is a plain string and not an `Error`, hence `toBe`.
    await expect(upload).rejects.toBe(message);
    expect(server.requests).toEqual([]);
  });

  // Both rows fit 16 bytes per millisecond with at least a minute: 500,000 / 16 = 31,250 ms is
  // raised to 60,000, while 16,000,000 / 16 gives 1,000,000.
  it.each([
    ['a photo', 500_000, 60_000],
    ['a large file', 16_000_000, 1_000_000],
  ])('gives up %s of %i bytes without an answer after %i ms', async (_, size, limit) => {
    fakeTimeLimits();
    try {
      // This answer never comes, so nothing but the time limit can end the upload.
      server.on('POST documents/upload/7/2', later().promise);
      const file = new File([new Uint8Array(size)], 'file');
      const upload = TestBed.inject(DocumentTransfer).upload([7, 2], file);
      expect(await timeUntilEnd(upload)).toBe(limit);
    } finally {
      // In `finally`, because a failed expectation would otherwise leave the fake clock to the
      // tests that follow.
      vi.useRealTimers();
      vi.restoreAllMocks();
    }
  });

  it('fetches a photo for the photo view, once more after a redirect that leads nowhere', async () => {
    let tries = 0;
    server.on('GET documents/id/12/download', () =>
      ++tries === 1 ? status(307) : new Response('photo'),
    );
    const opened = await TestBed.inject(StoredPhotos).open(photo);
    // The file is named after the id, with the ending of the document's name in lower case:
    // "delivery.JPG" becomes 12.jpg.
    expect(opened).toEqual({ ...photo, imgUrl: 'blob:downloads/12.jpg' });
    expect(await device.readText('downloads/12.jpg')).toBe('photo');
  });

  it.each([
    [307, 2],
    [404, 1],
  ])('gives up at status %i after %i tries', async (code, tries) => {
    server.on('GET documents/id/12/download', () => status(code));
    expect(await TestBed.inject(StoredPhotos).open(photo)).toBeNull();
    await expect(TestBed.inject(ZunDownloadService).getDocument('12', '')).rejects.toMatchObject({
      status: code,
    });
    // The document is asked for twice above, by `open` and by `getDocument`, and each makes its
    // own tries: four requests for 307, two for 404.
    expect(server.requests).toHaveLength(2 * tries);
  });

  it('keeps no document of an earlier run', async () => {
    // Placed before the service exists, so it counts as left over from an earlier run.
    device.files.set('downloads/11.jpg', new Blob(['of somebody else']));
    server.on('GET documents/id/12/download', () => new Response('photo'));
    await TestBed.inject(ZunDownloadService).getDocument('12', 'a.jpg');
    expect([...device.files.keys()]).toEqual(['photos/one.jpg', 'downloads/12.jpg']);
  });

  it('leaves the former file alone when the device is full', async () => {
    const downloads = TestBed.inject(ZunDownloadService);
    // Lets the clean-up at creation finish; it would otherwise take the file that is put there
    // below.
    await settled();
    server.on('GET documents/id/12/download', () => new Response('new'));
    device.files.set('downloads/12.jpg', new Blob(['former']));
    // Leaves one character of the new content behind and then fails, so an unfinished file would
    // show up among the keys or in place of the former text.
    device.write = async (name, content) => {
      device.files.set(name, content.slice(0, 1));
      throw new Error('No space left on device');
    };
    const download = downloads.getDocument('12', 'a.jpg');
    await expect(download).rejects.toThrow('No space left');
    expect([...device.files.keys()]).toEqual(['photos/one.jpg', 'downloads/12.jpg']);
    expect(await device.readText('downloads/12.jpg')).toBe('former');
  });

  // Characters that could lead to another folder become their code between underscores: "." is 46,
  // "/" is 47. The underscore is replaced as well (95), or the ids "a/b" and "a_47_b" would share
  // a file. Endings such as .html and .txt are dropped, and a missing name gives none.
  it.each([
    ['12', 'Delivery note.JPEG', '12.jpeg'],
    ['a-7', 'page.html', 'a-7'],
    ['../logs/log', '../../log.txt', '_46__46__47_logs_47_log'],
    ['a/b', null as never, 'a_47_b'],
    ['a_47_b', '.png', 'a_95_47_95_b.png'],
  ])('names the file of document %j, "%s", %s', (id, documentName, file) => {
    expect(fileNameOf(id, documentName)).toBe(file);
  });
});
