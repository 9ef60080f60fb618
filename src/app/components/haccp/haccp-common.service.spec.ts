import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../common/api.service';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, later, settled, status } from '../../../testing/fake-server';
import { memoryDatabase } from '../../../testing/memory-database';
import { TestDialogs } from '../../../testing/test-dialogs';
import { timeUntilEnd } from '../../../testing/time-limits';
import { Dialogs } from '../../core/dialogs/dialogs';
import { EventBus } from '../../core/event-bus';
import { HACCPService } from '../../domain/haccp/haccp.service';
import { HaccpCommonService } from './haccp-common.service';

const QUAY = '1';
const MILL = '2';

describe('what the checks of an outlet need on the device', () => {
  let server: FakeServer;
  let dialogs: TestDialogs;
  let store: HACCPService;
  let common: HaccpCommonService;
  let stored: string[];

  beforeEach(async () => {
    server = new FakeServer()
      .on('GET server/ping', {})
      .on('GET haccp/v1/food/processes', [{ id: 12000001, name: 'Cooking' }])
      .on('GET haccp/v2/limits', [{ id: 7, lowLimit: null, highLimit: 0, complianceAction: 5 }])
      .on('GET haccp/v1/food/1', [{ id: 21, companyId: 10, name: 'Soup', cookingLimit: 7 }])
      .on('GET haccp/v1/actions', [{ id: 5, description: 'None' }])
      .on('GET haccp/v1/area/1', [
        { id: 31, companyId: 10, name: 'Kitchen' },
        { id: 32, companyId: 10, name: 'Bar' },
      ])
      .on('GET haccp/v1/equipment/1/31', [
        { id: 41, companyId: 10, haccpAreaId: 31, name: 'New fridge', temperatureLimitId: 7 },
      ])
      .on('GET haccp/v1/equipment/1/32', [
        { id: 42, companyId: 1, haccpAreaId: 32, name: 'Bottle fridge' },
      ]);
    TestBed.configureTestingModule({
      providers: [
        server.provider,
        memoryDatabase(),
        fakePlatform({ settings: { currentCompanyId: QUAY } }),
        { provide: Dialogs, useClass: TestDialogs },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    dialogs = TestBed.inject(Dialogs) as TestDialogs;
    store = TestBed.inject(HACCPService);
    common = TestBed.inject(HaccpCommonService);
    stored = [];
    TestBed.inject(EventBus).on('haccpDataStored', (outletId) => stored.push(outletId));

    await store.createEquipmentsTable();
    await store.createTempLimitsTable();
    await store.addTempLimit({ id: 6, name: 'Old' });
    for (const [id, companyId, haccpAreaId, name] of [
      ['40', QUAY, '31', 'Old fridge'],
      ['42', QUAY, '32', 'Bottle fridge, as it was'],
      ['43', QUAY, '39', 'Fridge of an area that is gone'],
      ['42', MILL, '32', 'Cold room'],
    ]) {
      await store.addEquipment({ id, companyId, haccpAreaId, name });
    }
  });

  const equipment = async (outletId: string) =>
    (await store.getAllEquipments(outletId)).map(({ name }) => name);
  const messages = () => dialogs.shown.slice(1).map(({ title, text }) => `${title}: ${text}`);

  async function synchronise(): Promise<void> {
    dialogs.answers['Sync Data'] = ['Continue'];
    await common.syncDataWarning();
  }

  /** Without the seconds between two tries. */
  async function synchroniseOverWeakNetwork(): Promise<void> {
    vi.useFakeTimers();
    try {
      const over = synchronise();
      await timeUntilEnd(over);
      await over;
    } finally {
      vi.useRealTimers();
    }
  }

  it('is offered while something is missing, and downloaded for the outlet asked about', async () => {
    dialogs.answers['Sync Data'] = ['Continue'];
    const areas = later<unknown>();
    server.on('GET haccp/v1/food/1', () => areas.promise);
    await common.prepSync();
    await vi.waitFor(() => expect(server.calls).toContain('GET haccp/v1/food/1'));
    TestBed.inject(LocalStorageService).set('currentCompanyId', MILL);
    areas.resolve([{ id: 21, companyId: 10, name: 'Soup' }]);
    await vi.waitFor(() => expect(dialogs.loading()).toBe(false));

    expect(await equipment(QUAY)).toEqual(['New fridge', 'Bottle fridge']);
    expect(await equipment(MILL)).toEqual(['Cold room']);
    expect(stored).toEqual([QUAY]);
    expect(await store.getTempLimit('7')).toMatchObject([{ high_limit: 0, low_limit: null }]);

    TestBed.inject(LocalStorageService).set('currentCompanyId', QUAY);
    await common.prepSync();
    expect(dialogs.shown.map(({ title }) => title)).toEqual(['Sync Data']);
    await store.dropTable('areas');
    await common.prepSync();
    expect(dialogs.shown).toHaveLength(2);
  });

  it('is not offered again while it still arrives for somebody who has left the screen', async () => {
    const foods = later<unknown>();
    server.on('GET haccp/v1/food/1', foods.promise);
    const download = synchronise();
    await vi.waitFor(() => expect(server.calls).toContain('GET haccp/v1/food/1'));
    dialogs.screenLeft();
    await common.offerMissingData(QUAY);
    expect([dialogs.loading(), dialogs.shown.length]).toEqual([false, 1]);
    foods.resolve([]);
    await download;
    dialogs.answers['Sync Data'] = ['Cancel'];
    await common.offerMissingData(QUAY);
    expect(dialogs.shown).toHaveLength(2);
  });

  it('says what failed to nobody who has come since', async () => {
    server.on('GET haccp/v1/food/1', () => {
      dialogs.personLeft();
      return status(500);
    });
    await synchronise();
    expect([messages(), stored]).toEqual([[], [QUAY]]);
  });

  it('keeps the fridges of an area that could not be loaded', async () => {
    server.on('GET haccp/v1/equipment/1/32', () => status(500));
    await synchronise();
    expect(await equipment(QUAY)).toEqual(['Bottle fridge, as it was', 'New fridge']);
    expect(messages()).toEqual(['Error: Error downloading data. Please try again later.']);
    expect(stored).toEqual([QUAY]);

    server.on('GET haccp/v1/equipment/1/32', null);
    await synchronise();
    expect(await equipment(QUAY)).toEqual(['Bottle fridge, as it was', 'New fridge']);
    expect(dialogs.shown).toHaveLength(3);
  });

  it.each([
    ['an empty list empties', [], [], 'GET haccp/v1/equipment/1/32', []],
    ['no list keeps', () => new Response(''), ['Old'], 'GET haccp/v1/equipment/1/32', []],
    [
      'a failure keeps, and ends the download with',
      () => status(500),
      ['Old'],
      'GET haccp/v2/limits',
      ['Error: Error downloading temperature limits. Please try again later.'],
    ],
  ])('%s the limits', async (_, answer, limits, last, said) => {
    server.on('GET haccp/v2/limits', answer);
    await synchronise();
    expect((await store.getAllTempLimits()).map(({ name }) => name)).toEqual(limits);
    expect(server.calls.at(-1)).toBe(last);
    expect(messages()).toEqual(said);
  });

  it('forgets the rules of a corporate when another one uses the device', async () => {
    const storage = TestBed.inject(LocalStorageService);
    storage.set('currentCorporateId', 'first');
    await synchronise();
    await common.createTables();
    expect(await store.getAllTempLimits()).toHaveLength(1);
    expect([common.checkSync(), common.checkSync()]).toEqual([false, true]);

    storage.set('currentCorporateId', 'second');
    await common.createTables();
    expect(await store.getAllTempLimits()).toEqual([]);
    expect(await store.getAllComplianceActions()).toEqual([]);

    // Back again, the outlet lacks what it had.
    storage.set('currentCorporateId', 'first');
    expect(common.checkSync()).toBe(false);
    await common.prepSync();
    await vi.waitFor(() => expect(dialogs.shown).toHaveLength(2));
  });

  it('arrives over a network that loses two answers in three, but not over a worse one', async () => {
    const losing = (call: string, lost: number, answer: unknown) =>
      server.on(call, () => (lost-- > 0 ? Promise.reject(new Error('Lost')) : answer));
    losing('GET server/ping', 2, {});
    losing('GET haccp/v1/food/processes', 2, [{ id: 12000001, name: 'Cooking' }]);
    losing('GET haccp/v1/equipment/1/32', 2, [{ id: 42, haccpAreaId: 32, name: 'Wine fridge' }]);
    await synchroniseOverWeakNetwork();
    expect([messages(), await equipment(QUAY)]).toEqual([[], ['New fridge', 'Wine fridge']]);

    losing('GET haccp/v1/food/processes', 3, []);
    await synchroniseOverWeakNetwork();
    expect(server.calls.slice(-3)).toEqual(Array(3).fill('GET haccp/v1/food/processes'));
    expect(dialogs.shown.at(-1)!.text).toContain('Error downloading food processes.');
  });

  it('stays as it is without a connection, or when the offer is refused', async () => {
    server.on('GET server/ping', () => status(503));
    await synchroniseOverWeakNetwork();
    expect(messages()).toEqual([
      'Poor Connection: Please move to an area with better internet connection and try syncing again.',
    ]);
    dialogs.answers['Sync Data'] = ['Cancel'];
    await common.syncDataWarning();
    expect(new Set(server.calls)).toEqual(new Set(['GET server/ping']));
    expect(await equipment(QUAY)).toHaveLength(3);
  });

  it('is looked at once a run in each outlet, and not offered for an outlet left behind', async () => {
    expect([common.checkSync(), common.checkSync()]).toEqual([false, true]);
    TestBed.inject(LocalStorageService).set('currentCompanyId', MILL);
    expect(common.checkSync()).toBe(false);
    TestBed.inject(EventBus).emit('deviceCleared');
    expect(common.checkSync()).toBe(false);

    await Promise.all([common.offerMissingData(QUAY), common.offerMissingData(MILL)]);
    await settled();
    expect(dialogs.shown).toHaveLength(1);
  });
});
