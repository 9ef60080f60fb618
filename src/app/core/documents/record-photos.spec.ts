/*
 * Runs `RecordPhotos` with its real list, upload and unsent-photo code against a fake server and
 * an in-memory device. A test sets the server's answers, where a later answer for a route takes
 * the place of an earlier one, then calls `start` and works through `load`, `upload` or a tapped
 * menu entry. The settings and files live outside the injector, so a second `start` in one test
 * acts as a restart of the app.
 */
import { TestBed } from '@angular/core/testing';
import { DeviceFiles, SettingsStore } from '../../../platform/ports';
import { fakePlatform, type MemoryFiles, type MemoryStore } from '../../../testing/fake-platform';
import { FakeServer, later, status } from '../../../testing/fake-server';
import { TestDialogs } from '../../../testing/test-dialogs';
import { StatusBarUtility } from '../device/status-bar-utility';
import { Dialogs } from '../dialogs/dialogs';
import { ServerService } from '../server/server.service';
import { ResumePolicy } from '../session/resume-policy';
import { type PhotoUse, RecordPhotos } from './record-photos';

describe("a record's photos", () => {
  const picture = { quality: 85, width: 1920, height: 1080 };
  // Together with type 2 from `start`, these ids make up the upload route
  // `documents/upload/7/2/77/202`.
  const place = { companyId: '7', objectId: '77', subtype: 202 };
  const orderPhoto = {
    id: 1,
    documentName: 'a.jpg',
    uploadDate: '2026-12-19',
    uploadTime: 10,
    subtype: { id: 202, name: 'Order photo' },
  };
  let server: FakeServer;
  let settings: Record<string, string>;
  let files: Map<string, Blob>;
  let dialogs: TestDialogs;

  /** A run of the app; what the run before left on the device is still there. */
  function start(use: Partial<PhotoUse> = {}): RecordPhotos {
    // Discards the services of an earlier run, so that `UnsentPhotos` is built anew and reads its
    // list from the settings again.
    TestBed.resetTestingModule();
    TestBed.configureTestingModule({
      providers: [
        server.provider,
        ...fakePlatform({ settings, facts: { hasDevice: true, localeName: 'en-GB' } }),
        { provide: ServerService, useValue: { getServerURL: () => FakeServer.baseUrl } },
        { provide: ResumePolicy, useValue: { suspended: false } },
        { provide: StatusBarUtility, useValue: { resetStatusBar: () => undefined } },
        { provide: Dialogs, useClass: TestDialogs },
      ],
    });
    dialogs = TestBed.inject(Dialogs) as TestDialogs;
    const device = TestBed.inject(DeviceFiles) as MemoryFiles;
    // Files set before the start are copied in; afterwards `files` is the device's own map, so a
    // test can still add to it and the next run inherits it.
    for (const [name, content] of files) device.files.set(name, content);
    files = device.files;
    // `RecordPhotos` calls `inject` in its field initialisers and can only be built inside an
    // injection context.
    return TestBed.runInInjectionContext(
      () => new RecordPhotos({ type: 2, subtypes: [202], picture, ...use }),
    );
  }

  // The menu's lines from top to bottom; the entries for adding are still in `items` when they are
  // disabled, so they are left out here.
  const titles = (photos: RecordPhotos) => {
    const { existingItems = [], items, disableAddNew } = photos.menu();
    return [...existingItems, ...(disableAddNew ? [] : items)].map(({ title }) => title);
  };
  // The action only starts its work and returns nothing to await, so tests wait for the dialog
  // that ends it.
  const tap = (photos: RecordPhotos, title: string) =>
    photos
      .menu()
      .items.find((item) => item.title === title)!
      .action(new Event('click'));
  const uploads = () => server.calls.filter((call) => call.startsWith('POST'));

  beforeEach(() => {
    server = new FakeServer().on('GET documents/list/2/77', []);
    settings = {};
    files = new Map();
  });

  it('lists several kinds together, the newest first', async () => {
    const delivery = { ...orderPhoto, id: 2, uploadDate: '2027-01-04', uploadTime: 20 };
    // Both kinds are read from the same path and differ only in the query. The later `uploadTime`,
    // 20 against 10, puts the second one first.
    server.on('GET documents/list/2/77', ({ query }: { query: Record<string, string> }) =>
      query['subTypeId'] === '202' ? [orderPhoto] : [delivery],
    );
    const photos = start({ subtypes: [202, 203], title: 'Transaction' });
    await photos.load('77');
    expect(photos.photos()).toEqual([
      { id: '2', documentName: 'a.jpg', title: 'Transaction - 04/01/2027' },
      { id: '1', documentName: 'a.jpg', title: 'Transaction - 19/12/2026' },
    ]);
  });

  it('shows nothing of the record before', async () => {
    const late = later<unknown>();
    server.on('GET documents/list/2/77', [orderPhoto]).on('GET documents/list/2/78', late.promise);
    const photos = start();
    await photos.load('77');
    expect(titles(photos)[0]).toBe('Order photo - 19/12/2026');
    // Not awaited, as its answer is held back until record 0 has been loaded. That load makes this
    // one outdated, so its photo must be dropped.
    const overtaken = photos.load('78');
    expect(photos.photos()).toEqual([]);
    await photos.load('0');
    late.resolve([orderPhoto]);
    await overtaken;
    expect(photos.photos()).toEqual([]);
    // One request each for 77 and 78; the id 0 counts as no record and asks nothing.
    expect(server.requests).toHaveLength(2);
  });

  it.each<[string, unknown, Partial<PhotoUse>, boolean, string[]]>([
    ['none', [], {}, true, ['Take photo', 'Select photo']],
    ['none, which is said', [], { saysNone: true }, false, ['No existing items available.']],
    ['those of a failed list', status(500), {}, false, ['The photos could not be loaded.']],
    ['one, to look at', [orderPhoto], {}, false, ['Order photo - 19/12/2026']],
  ])('offers in the menu: %s', async (_, answer, use, canAdd, expected) => {
    server.on('GET documents/list/2/77', answer);
    const photos = start(use);
    photos.canAdd.set(canAdd);
    await photos.load('77');
    expect(titles(photos)).toEqual(expected);
  });

  it('takes a photo into the store and lists it', async () => {
    const uploaded = vi.fn();
    const photos = start({ uploaded });
    await photos.load('77');
    server.on('POST documents/upload/7/2/77/202', { success: true });
    // Set after the first load, so the listed photo can only come from the reload that follows the
    // upload.
    server.on('GET documents/list/2/77', [orderPhoto]);
    photos.showMenu((file) => photos.upload(file, place));
    tap(photos, 'Take photo');
    // The success dialog comes last, after the reload and the `uploaded` callback, so everything
    // below has settled by then.
    await vi.waitFor(() => expect(dialogs.shown).toMatchObject([{ title: 'Success' }]));
    expect(photos.photos()).toHaveLength(1);
    expect(titles(photos)).not.toContain('Send unsent photo');
    expect(uploaded).toHaveBeenCalledOnce();
  });

  it('keeps a photo over a restart until the store has it, and sends it once', async () => {
    let photos = start();
    const file = `photos/1.jpg`;
    files.set(file, new Blob(['photo']));
    // A rejected request stands for an upload without an answer: the store may or may not have the
    // photo.
    server.on('POST documents/upload/7/2/77/202', () => Promise.reject(new TypeError()));
    expect(await photos.upload(file, place)).toBe(false);
    expect(dialogs.shown).toMatchObject([{ title: 'Error', text: 'Error while uploading photo!' }]);

    // Must be read before the next `start`, which resets the injector that holds this store.
    const store = TestBed.inject(SettingsStore) as unknown as MemoryStore;
    settings = Object.fromEntries(store.values);
    photos = start();
    // An unsent photo is offered only in the menu of its own record.
    await photos.load('78');
    expect(titles(photos)).not.toContain('Send unsent photo');
    await photos.load('77');
    // The next try gets no answer either, but the one after it finds the photo in the store.
    server.on('GET documents/list/2/77', () =>
      uploads().length < 2 ? [] : [{ ...orderPhoto, documentName: '1.jpg' }],
    );
    dialogs.answers['Error'] = ['Try Again'];
    tap(photos, 'Send unsent photo');
    await vi.waitFor(() => expect(dialogs.shown.at(-1)?.title).toBe('Success'));
    // The first upload and the one after the tap both fail. "Try Again" then finds `1.jpg` in the
    // list and skips a third upload, which would store the photo twice.
    expect(uploads()).toHaveLength(2);
    expect(await files.get(file)!.text()).toBe('photo');
    expect(titles(photos)).toEqual(['Order photo - 19/12/2026', 'Take photo', 'Select photo']);
  });

  it('refuses a photo for a record that the store does not know yet', async () => {
    const photos = start();
    expect(await photos.upload('photos/1.jpg', { ...place, objectId: null })).toBe(false);
    // One error dialog and no request: the missing id is noticed before the photo is kept as
    // unsent or sent.
    expect([dialogs.shown.length, server.requests]).toEqual([1, []]);
  });
});
