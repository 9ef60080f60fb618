import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../common/api.service';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { DeviceFiles } from '../../../platform/ports';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, later, settled, status } from '../../../testing/fake-server';
import { memoryDatabase } from '../../../testing/memory-database';
import { SqliteService } from '../database/sqlite.service';
import { createStatement } from '../database/tables';
import { makeCheckValue } from '../session/check-value';
import { KioskModeService } from '../session/kiosk-mode.service';
import { RemoteDeviceService } from './remote-device.service';

const LOOK_UP = 'GET mobile-device/uuid/tablet/RAVOZ';
const known = {
  id: 7,
  deviceIdentifier: 'tablet',
  velmicApp: 'RAVOZ',
  companyId: '31',
  corporateId: '9',
  userId: '5',
  velmicAppVersion: '3.9.0',
  deviceToken: 'push',
  snsEndpoint: 'endpoint',
  colour: 'red',
};

describe('the device record', () => {
  let server: FakeServer;
  let device: RemoteDeviceService;
  let storage: LocalStorageService;

  function setUp(settings: Record<string, string> = {}, uuid: string | null = 'tablet') {
    server = new FakeServer();
    TestBed.configureTestingModule({
      providers: [
        server.provider,
        memoryDatabase(),
        ...fakePlatform({
          settings: {
            currentPersonId: '5',
            currentCompanyId: '31',
            currentCorporateId: '9',
            version: '3.9.0',
            ...settings,
          },
          secrets: { accessToken: 'token', userInfo: '{"userId":"5"}' },
          facts: { hasDevice: uuid !== null, uuid, platform: 'android', model: 'Pixel 7a' },
        }),
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    storage = TestBed.inject(LocalStorageService);
    device = TestBed.inject(RemoteDeviceService);
    device.init();
  }

  it('is created once, when the service knows none', async () => {
    setUp();
    server.on(LOOK_UP, {}).on('POST mobile-device', ({ body }: { body: object }) => ({
      ...body,
      id: 7,
    }));
    expect(device.isRegistered()).toBe(false);
    await device.verifyRegisterRemoteDevice();
    const { createTime, lastAccessTime, ...sent } = server.requests[1].body;
    expect(createTime).toBe(lastAccessTime);
    expect(sent).toEqual({
      deviceIdentifier: 'tablet',
      velmicApp: 'RAVOZ',
      userId: '5',
      companyId: '31',
      corporateId: '9',
      velmicAppVersion: '3.9.0',
      devicePlatform: 'android',
      deviceModel: 'Pixel 7a',
      deviceToken: null,
      snsEndpoint: null,
      blacklisted: null,
    });
    expect(device.isRegistered()).toBe(true);
    expect(device.getDeviceObject()).toMatchObject({ id: '7' });
  });

  it.each([
    ['a failed look-up', () => status(500), expect.objectContaining({ status: 500 }), 1],
    ['an empty answer to the creation', null, false, 2],
  ])('is not made up after %s', async (_case, answer, failure, requests) => {
    setUp();
    server.on(LOOK_UP, answer).on('POST mobile-device', null);
    await expect(device.verifyRegisterRemoteDevice()).rejects.toEqual(failure);
    expect(server.requests).toHaveLength(requests);
    expect(device.isRegistered()).toBe(false);
  });

  it('follows the person who entered a PIN, and goes back to the signed-in one', async () => {
    setUp();
    server.on(LOOK_UP, known).on('PUT mobile-device/7', ({ body }: { body: object }) => body);
    device.setPushNotificationToken('push');
    device.setPushNotificationToken('');
    await device.verifyRegisterRemoteDevice();
    device.resetToMainUser();
    await settled();
    expect(server.calls).toEqual([LOOK_UP]);

    storage.set('currentPersonId', '6');
    expect(await device.verifyRegisterRemoteDevice()).toMatchObject({ userId: '6' });
    await settled();
    device.resetToMainUser();
    await settled();
    const updates = server.requests.filter(({ method }) => method === 'PUT');
    expect(updates.map(({ body }) => body.userId)).toEqual(['6', '5']);
    expect(updates[1].body).toMatchObject({ colour: 'red', id: 7 });
    expect(device.getDeviceObject()).toMatchObject({ userId: '5' });
  });

  it.each([
    ['late', (body: object) => body],
    ['that gets lost', () => status(503)],
  ])('ends with the signed-in user over an answer %s to the update before', async (_, answerTo) => {
    setUp();
    const late = later<unknown>();
    const answers = [late.promise];
    server
      .on(LOOK_UP, known)
      .on('PUT mobile-device/7', ({ body }: { body: object }) => answers.shift() ?? body);
    device.setPushNotificationToken('push');
    storage.set('currentPersonId', '6');
    await device.verifyRegisterRemoteDevice();
    storage.set('currentPersonId', '5');
    device.resetToMainUser();
    await vi.waitFor(() => expect(server.requests).toHaveLength(2));
    late.resolve(answerTo(server.requests[1].body));
    const users = () => server.requests.slice(1).map(({ body }) => body.userId);
    await vi.waitFor(() => expect(users()).toEqual(['6', '5']));
    await vi.waitFor(() => expect(device.getDeviceObject()).toMatchObject({ userId: '5' }));
  });

  it('names the outlet as text in the place of a number, and keeps its own id', async () => {
    setUp();
    server
      .on(LOOK_UP, { ...known, companyId: 31 })
      .on('PUT mobile-device/7', ({ body }: { body: object }) => body);
    device.setPushNotificationToken('push');
    await device.verifyRegisterRemoteDevice();
    await settled();
    expect(server.requests[1].body).toMatchObject({ id: 7, companyId: '31' });
  });

  it('does without a device', async () => {
    setUp({ 'mobile-device-obj': JSON.stringify(known) }, null);
    expect([device.getCurrentDeviceUUID(), device.getModel()]).toEqual(['browser', false]);
    await expect(device.verifyRegisterRemoteDevice()).rejects.toBe(false);
    await expect(device.checkLocalDBFile()).rejects.toEqual({ status: false, fileEntry: null });
    await expect(device.uploadLocalLogFile('log.txt')).rejects.toBe(
      'Upload file is not supported!',
    );
    device.resetToMainUser();
    expect(server.calls).toEqual([]);
  });

  it('takes log files, under their own names', async () => {
    setUp({ 'mobile-device-obj': JSON.stringify(known) });
    await TestBed.inject(DeviceFiles).write('temp/temp-1.txt', new Blob(['entries']));
    server.on('POST documents/upload/31/923/7', { success: true });
    expect(await device.uploadLocalLogFile('temp/temp-1.txt')).toMatchObject({ responseCode: 200 });
    const [{ headers, body }] = server.requests;
    const file = (body as FormData).get('file') as File;
    expect(headers).toEqual({ 'velmic-login-token': 'token' });
    expect([file.name, file.type, await file.text()]).toEqual([
      'temp-1.txt',
      'application/octet-stream',
      'entries',
    ]);

    storage.set('mobile-device-obj', { ...known, deviceIdentifier: 'the phone before' });
    await expect(device.uploadLocalLogFile('temp/temp-1.txt')).rejects.toBe(
      'Upload file is not supported!',
    );
  });

  it('takes the database without the kiosk password, which stays on the device', async () => {
    setUp({ 'mobile-device-obj': JSON.stringify(known) });
    const database = TestBed.inject(SqliteService);
    const kiosk = TestBed.inject(KioskModeService);
    server.on('POST documents/upload/31/922/7', { success: true });
    const upload = async () => {
      const { fileEntry } = await device.checkLocalDBFile();
      await device.uploadLocalDBFile(fileEntry);
      const file = (server.requests.at(-1)!.body as FormData).get('file') as File;
      expect(file.name).toBe('db_test.db');
      return new Uint8Array(await file.arrayBuffer());
    };
    expect((await upload()).length).toBeGreaterThan(0);

    await database.executeSql("CREATE TABLE work AS SELECT 'a count in progress' AS what");
    await kiosk.createKisokModeTable();
    await kiosk.addKioskModePassword('harbour');
    await kiosk.addKioskMode({
      kioskMode: true,
      showClockScreen: false,
      kioskModePassword: 'pier',
    });
    const hashes = (await kiosk.getKioskModeSetting()).map((row) => row.kioskModePassword);
    await database.executeSql(createStatement('clock_in_employee'));
    const pin = makeCheckValue('1234');
    await database.executeSql("INSERT INTO clock_in_employee (id, pin) VALUES ('3302', ?)", [pin]);
    await database.executeSql('DELETE FROM kiosk_mode WHERE rowid = 1');
    // The file of a browser or phone is written through a log, and says so.
    const asStored = await database.exportFile();
    asStored.fill(2, 18, 20);
    vi.spyOn(database, 'exportFile').mockResolvedValue(asStored);
    const secrets = [...hashes, pin];
    for (const hash of secrets) expect(latin1(asStored)).toContain(hash.split(':')[2]);

    const copy = await upload();
    for (const hash of secrets) expect(latin1(copy)).not.toContain(hash.split(':')[2]);
    expect(latin1(copy)).toMatch(/^SQLite format 3.*a count in progress/s);
    expect(await kiosk.getKioskModeSetting()).toMatchObject([{ kioskModePassword: hashes[1] }]);
  });
});

function latin1(bytes: Uint8Array): string {
  return new TextDecoder('latin1').decode(bytes);
}
