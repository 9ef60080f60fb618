import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular';
import { DeviceFiles } from '../../../platform/ports';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, status } from '../../../testing/fake-server';
import { ServerService } from '../server/server.service';
import { StoredPhotos } from './stored-photos';
import { ZunDownloadService } from './zun-download.service';
import { type UploadParameters, ZunUploadService } from './zun-upload.service';

describe('the document store', () => {
  const photo = { id: 12, documentName: 'delivery.jpg' };
  let server: FakeServer;
  let files: Map<string, Blob>;

  beforeEach(() => {
    server = new FakeServer();
    files = new Map([['camera/one.jpg', new Blob(['photo'])]]);
    TestBed.configureTestingModule({
      providers: [
        server.provider,
        provideIonicAngular(),
        ...fakePlatform({ secrets: { accessToken: 'token' }, facts: { hasDevice: true } }),
        { provide: ServerService, useValue: { getServerURL: () => FakeServer.baseUrl } },
        {
          provide: DeviceFiles,
          useValue: {
            read: async (name: string) => files.get(name)!,
            write: async (name: string, content: Blob) => void files.set(name, content),
            viewAddress: async (name: string) => `file:${name}`,
          } satisfies Partial<DeviceFiles>,
        },
      ],
    });
  });

  it.each([
    [{ subTypeId: 202 }, 'documents/upload/7/2/0/202'],
    [{ subTypeId: null }, 'documents/upload/7/2/0'],
  ])('uploads a photo %j to %s', async (more, path) => {
    server.on(`POST ${path}`, null);
    const parameters = { file: 'camera/one.jpg', companyId: 7, typeId: 2, objectId: 0, ...more };
    await TestBed.inject(ZunUploadService).uploadImage(parameters);
    const [{ headers, body }] = server.requests;
    expect(headers).toEqual({ 'velmic-login-token': 'token' });
    const file = (body as FormData).get('file') as File;
    expect([file.name, file.type, await file.text()]).toEqual(['one.jpg', 'image/jpeg', 'photo']);
  });

  it.each([
    [{ file: '' }, 'Not all parameters are defined!'],
    [{ companyId: null, typeId: null }, 'CompanyId is not defined!'],
    [{ typeId: undefined, objectId: null }, 'TypeId is not defined!'],
    [{ objectId: null }, 'ObjectId is not defined!'],
  ])('sends nothing for %j', async (wrong, message) => {
    const right = { file: 'camera/one.jpg', companyId: 7, typeId: 2, objectId: 0 };
    const upload = TestBed.inject(ZunUploadService).uploadImage({
      ...right,
      ...wrong,
    } as UploadParameters);
    await expect(upload).rejects.toBe(message);
    expect(server.requests).toEqual([]);
  });

  it('fetches a photo for the photo view, once more after an unfollowed redirect', async () => {
    let tries = 0;
    server.on('GET documents/id/12/download', () =>
      ++tries === 1 ? status(307) : new Response('photo'),
    );
    const opened = await TestBed.inject(StoredPhotos).open(photo);
    expect(opened).toEqual({ ...photo, imgUrl: 'file:downloads/delivery.jpg' });
    expect(await files.get('downloads/delivery.jpg')!.text()).toBe('photo');
  });

  it('gives up after a second redirect', async () => {
    server.on('GET documents/id/12/download', () => status(307));
    expect(await TestBed.inject(StoredPhotos).open(photo)).toBeNull();
    expect(server.requests).toHaveLength(2);
  });

  it('keeps a name from the service away from the app’s own files', async () => {
    server.on('GET documents/id/12/download', () => new Response('photo'));
    const file = await TestBed.inject(ZunDownloadService).getDocument(12, '../logs/log.txt');
    expect(file).toBe('downloads/__logs_log.txt');
  });

  it('shows the token to its own server alone', async () => {
    const downloads = TestBed.inject(ZunDownloadService);
    server.on('GET /wall.png', () => new Response('wall'));
    server.on('GET pictures/wall.png', () => new Response('wall'));
    await downloads.downloadImage('tmp-bg-image', 'https://pictures.test/wall.png');
    await downloads.downloadImage('tmp-bg-image', `${FakeServer.baseUrl}pictures/wall.png`);
    expect(server.requests.map(({ headers }) => headers)).toEqual([
      {},
      { 'velmic-login-token': 'token' },
    ]);
  });
});
