import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../common/api.service';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, type SentRequest, status } from '../../../testing/fake-server';
import { memoryDatabase } from '../../../testing/memory-database';
import { TestDialogs } from '../../../testing/test-dialogs';
import { SqliteService } from '../../core/database/sqlite.service';
import { Dialogs } from '../../core/dialogs/dialogs';
import { HACCPService } from '../../domain/haccp/haccp.service';
import { HaccpCommonService } from './haccp-common.service';
import { WaitingChecks } from './waiting-checks';

const QUAY = '1';
const MILL = '2';

describe('the upload of checks', () => {
  let server: FakeServer;
  let dialogs: TestDialogs;
  let store: HACCPService;
  let waiting: WaitingChecks;

  beforeEach(async () => {
    let lastId = 500;
    server = new FakeServer()
      .on('GET server/ping', {})
      .on('POST haccp/v1/record/food/1', () => ({ id: ++lastId }))
      .on('POST haccp/v1/record/food/2', () => ({ id: ++lastId }))
      .on('POST haccp/v1/check/food', () => new Response(''))
      .on('POST haccp/v1/check/equipment', () => ({ recordId: ++lastId }));
    TestBed.configureTestingModule({
      providers: [
        server.provider,
        memoryDatabase(),
        fakePlatform(),
        { provide: Dialogs, useClass: TestDialogs },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    dialogs = TestBed.inject(Dialogs) as TestDialogs;
    store = TestBed.inject(HACCPService);
    waiting = TestBed.inject(WaitingChecks);
    await TestBed.inject(HaccpCommonService).createTables();
  });

  const addRecord = (localFoodRecordId: string, companyId: string) =>
    store.addFoodRecord({
      localFoodRecordId,
      companyId,
      batchNo: 'A1',
      foodTypeID: '21',
      foodOperationID: '12000001',
      startTime: 1000,
    });
  const check = (id: string, companyId: string, temperature: number) => ({
    id,
    companyId,
    temperature,
    startTime: 2000,
    isUploaded: false,
    correctiveActionId: '5',
    tempLimitId: '7',
  });
  const addFoodCheck = (
    id: string,
    localFoodRecordId: string,
    companyId: string,
    temperature: number,
  ) => store.addFoodCheck({ ...check(id, companyId, temperature), localFoodRecordId });
  const addEquipCheck = (id: string, companyId: string, temperature: number) =>
    store.addEquipCheck({ ...check(id, companyId, temperature), equipmentItemID: '41' });

  /** What the server got, checks by their temperatures. */
  const sent = () =>
    server.requests
      .filter(({ method }) => method === 'POST')
      .map(({ path, body }) => `${path.split('/').slice(2).join(' ')} ${body.temperature ?? ''}`);
  const messages = () => dialogs.shown.map(({ title, text }) => `${title}: ${text}`);
  const failed = 'Error: Error uploading local checks. Please try again later.';

  it('goes on where it was broken off, and sends none a second time', async () => {
    await addRecord('soup', QUAY);
    for (const [index, id] of ['a', 'b', 'c'].entries()) {
      await addFoodCheck(id, 'soup', QUAY, 70 + index);
    }
    await addEquipCheck('e', QUAY, -0.5);
    await waiting.refresh();
    expect(waiting.any()).toBe(true);

    server.on('POST haccp/v1/check/food', ({ body }: SentRequest) =>
      status(body.temperature === 71 ? 401 : 200),
    );
    await waiting.uploadAllChecks(QUAY);
    expect(sent()).toEqual(['record food 1 ', 'check food 70', 'check food 71']);
    expect([waiting.any(), dialogs.loading()]).toEqual([true, false]);
    expect(messages()).toEqual([failed]);

    server.requests.length = 0;
    server.on('POST haccp/v1/check/food', () => status(200));
    await Promise.all([waiting.uploadAllChecks(QUAY), waiting.uploadAllChecks(QUAY)]);
    expect(sent()).toEqual(['check food 71', 'check food 72', 'check equipment -0.5']);
    expect(waiting.any()).toBe(false);
    expect(messages()).toEqual([failed]);
    expect(server.requests.at(-1)!.body).toEqual({
      temperature: -0.5,
      temperatureLimitId: '7',
      startTime: 2000,
      equipmentItemID: '41',
      correctiveActionId: '5',
      companyId: QUAY,
    });
    expect(await store.getAllEquipChecks(QUAY)).toMatchObject([{ record_id: '502' }]);
  });

  it('sends none again that the service has, though its answer was lost', async () => {
    await addRecord('soup', QUAY);
    await addFoodCheck('a', 'soup', QUAY, 70);
    await addEquipCheck('e', QUAY, 3);
    const lost = () => Promise.reject(new Error('The network is gone'));
    const page = (recordId: number, number: number) => ({
      // Another food's check of the same moment stands on the first page.
      results: [{ checkId: 600, recordId: number === 1 ? 7 : recordId, checkDateTime: 2000 }],
      pagingInfo: { currentPage: number, maxResultsPerPage: 1, totalItems: 2 },
    });
    server
      .on('POST haccp/v1/check/food', lost)
      .on('GET haccp/v1/check/food/1', ({ query }: SentRequest) =>
        page(501, Number(query['page'])),
      );
    await waiting.uploadAllChecks(QUAY);
    server
      .on('POST haccp/v1/check/equipment', lost)
      .on('GET haccp/v1/check/equipment/1/41', page(502, 2));
    await waiting.uploadAllChecks(QUAY);
    await waiting.uploadAllChecks(QUAY);
    expect(sent()).toEqual(['record food 1 ', 'check food 70', 'check equipment 3']);
    expect(waiting.any()).toBe(false);
    expect(await store.getAllEquipChecks(QUAY)).toMatchObject([{ record_id: '502' }]);
  });

  it('sends none again that a full device could not note as sent, and says what to do', async () => {
    await addRecord('soup', QUAY);
    await addFoodCheck('a', 'soup', QUAY, 70);
    await addEquipCheck('e', QUAY, 3);
    const database = TestBed.inject(SqliteService);
    const thenFull = (answer: unknown) => async () => {
      await database.executeSql('PRAGMA query_only = ON');
      return answer;
    };
    server
      .on('POST haccp/v1/record/food/1', thenFull({ id: 501 }))
      .on('POST haccp/v1/check/food', thenFull(null))
      .on('POST haccp/v1/check/equipment', thenFull({ recordId: 502 }));
    // The device is full again after each request.
    for (let upload = 1; upload <= 4; upload++) {
      await waiting.uploadAllChecks(QUAY);
      await waiting.uploadAllChecks(QUAY);
      await database.executeSql('PRAGMA query_only = OFF');
    }
    expect(sent()).toEqual(['record food 1 ', 'check food 70', 'check equipment 3']);
    expect(server.requests.find(({ body }) => body?.temperature === 70)?.body.foodRecordID).toBe(
      501,
    );
    expect(await store.getAllEquipChecks(QUAY)).toMatchObject([{ record_id: '502' }]);
    expect(new Set(messages()).size).toBe(1);
    expect(messages()[0]).toContain('free some storage');
    expect(waiting.any()).toBe(false);
  });

  it('does not take a new food record for one that had its id before the device was cleared', async () => {
    const database = TestBed.inject(SqliteService);
    await addRecord('soup', QUAY);
    await database.executeSql('PRAGMA query_only = ON');
    await waiting.uploadAllChecks(QUAY);
    await database.executeSql('PRAGMA query_only = OFF');
    await store.deleteFoodRecord('soup');
    await store.addFoodRecord({ localFoodRecordId: 'soup', companyId: QUAY, startTime: 9000 });
    await waiting.uploadAllChecks(QUAY);
    expect(await store.getServerIdByLocalRecordId(QUAY, 'soup')).toEqual([
      { server_food_record_id: '502' },
    ]);
  });

  it('sends the food of other outlets last, under their own names, and tells of lost records', async () => {
    await addRecord('pie', MILL);
    await addFoodCheck('a', 'pie', MILL, 80);
    await addFoodCheck('b', 'gone', QUAY, 81);
    await addRecord('soup', QUAY);
    await addFoodCheck('c', 'soup', QUAY, 82);
    await addEquipCheck('e', MILL, 3);

    await waiting.uploadAllChecks(Number(QUAY));
    expect(sent()).toEqual([
      'record food 1 ',
      'check food 82',
      'check equipment 3',
      'record food 2 ',
      'check food 80',
    ]);
    const bodies = server.requests.slice(1).map(({ body }) => body);
    expect(bodies[0]).toEqual({
      companyId: 1,
      batch_No: 'A1',
      foodTypeId: '21',
      foodOperation: '12000001',
      startTime: 1000,
    });
    expect(bodies[1]).toEqual({
      foodRecordID: 501,
      checkTime: 2000,
      temperature: 82,
      temperatureLimitId: '7',
      correctiveActionId: '5',
    });
    expect([bodies[2].companyId, bodies[3].companyId]).toEqual([MILL, MILL]);
    expect(dialogs.shown.map(({ title }) => title)).toEqual(['Not Accepted']);
    expect(await store.getNonUploadedFoodChecks()).toMatchObject([{ id: 'b' }]);
  });

  it('sends the others though the service refuses some for good, each of these once', async () => {
    for (const [id, companyId] of Object.entries({ stew: QUAY, soup: QUAY, pie: MILL })) {
      await addRecord(id, companyId);
    }
    await addFoodCheck('a', 'stew', QUAY, 70);
    await addFoodCheck('b', 'soup', QUAY, 71);
    await addFoodCheck('c', 'soup', QUAY, 72);
    await addFoodCheck('d', 'pie', MILL, 73);
    await addEquipCheck('e', MILL, 3);
    await addEquipCheck('f', QUAY, 4);
    let records = 0;
    server
      .on('POST haccp/v1/record/food/1', () => (++records === 1 ? status(404) : { id: 600 }))
      .on('POST haccp/v1/check/food', ({ body }: SentRequest) =>
        status(body.temperature === 71 ? 400 : 200),
      )
      .on('POST haccp/v1/check/equipment', ({ body }: SentRequest) =>
        body.companyId === MILL ? status(403) : { recordId: 601 },
      );
    await waiting.uploadAllChecks(QUAY);
    expect(sent()).toEqual([
      'record food 1 ',
      'record food 1 ',
      'check food 71',
      'check food 72',
      'check equipment 3',
      'check equipment 4',
      'record food 2 ',
      'check food 73',
    ]);
    const left = [await store.getNonUploadedFoodChecks(), await store.getNonUploadedEquipChecks()];
    expect(left.flat().map(({ id }) => id)).toEqual(['a', 'b', 'e']);
    expect(messages()[0]).toBe(failed);
    expect(waiting.any()).toBe(true);
  });

  it('names what the service never takes, and sends it no more once people agree', async () => {
    await addRecord('stew', QUAY);
    await addFoodCheck('a', 'stew', QUAY, 70);
    await addEquipCheck('e', QUAY, 3);
    server
      .on('POST haccp/v1/record/food/1', status(404))
      .on('POST haccp/v1/check/equipment', status(409));
    dialogs.answers['Not Accepted'] = ['Keep Trying', 'Stop'];
    await waiting.uploadAllChecks(QUAY);
    expect(waiting.any()).toBe(true);
    await waiting.uploadAllChecks(QUAY);
    expect([sent().length, waiting.any()]).toEqual([4, false]);
    expect(dialogs.shown).toHaveLength(2);
    expect(dialogs.shown[1].text).toMatch(/Food: 70°, .+\nEquipment: 3°, /);
    expect(await store.getAllEquipChecks(QUAY)).toMatchObject([{ id: 'e', temperature: 3 }]);

    // Measured again, the stew is tried again.
    await addFoodCheck('b', 'stew', QUAY, 75);
    server.on('POST haccp/v1/record/food/1', { id: 600 });
    await waiting.uploadAllChecks(QUAY);
    expect(sent().slice(4)).toEqual(['record food 1 ', 'check food 75']);
    expect([waiting.any(), dialogs.shown.length]).toEqual([false, 2]);
  });

  it('asks nobody else what becomes of refused checks', async () => {
    await addEquipCheck('e', QUAY, 3);
    server.on('POST haccp/v1/check/equipment', () => {
      dialogs.personLeft();
      return status(409);
    });
    dialogs.answers['Not Accepted'] = ['Stop'];
    await waiting.uploadAllChecks(QUAY);
    expect([dialogs.shown, waiting.any()]).toEqual([[], true]);
  });

  it('sends nothing without a connection', async () => {
    await addEquipCheck('e', QUAY, 3);
    server.on('GET server/ping', () => status(503));
    await waiting.uploadAllChecks(QUAY);
    expect(sent()).toEqual([]);
    expect(messages()).toEqual([
      'Poor Connection: Please move to an area with better internet connection and try uploading again.',
    ]);
  });
});
