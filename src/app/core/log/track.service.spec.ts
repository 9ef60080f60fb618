/*
 * Runs the logging facade, the local log and the secret guard behind it on an in-memory database
 * and a fake server, so rows and requests can be compared with what was logged. A test first calls
 * setUp, which builds the server, the providers and a clock that reads the shared `now`; then
 * `init` chooses the sink, and the entries follow. Reading goes through rows or getLogs, requests
 * through the fake server. The time zone is switched before a test and put back after it, because
 * days are counted in local time.
 */
import { TestBed } from '@angular/core/testing';
import { fakePlatform, testDeployment } from '../../../testing/fake-platform';
import { FakeServer, settled } from '../../../testing/fake-server';
import { memoryDatabase } from '../../../testing/memory-database';
import { Clock } from '../clock';
import { SqliteService } from '../database/sqlite.service';
import { createStatement } from '../database/tables';
import { type DeploymentSettings, DEPLOYMENT } from '../server/deployment-settings';
import { LocalLogService } from './local-log.service';
import { TrackService } from './track.service';

const REMOTE = { remoteLogAddress: 'http://server.test/rest/remote-log' };
const TRACKER = { errorTrackerAddress: 'http://server.test/rest/tracker' };

describe('the log', () => {
  // Read while the tests are being declared, before beforeEach overwrites the variable.
  const zoneBefore = process.env['TZ'];
  let server: FakeServer;
  let now: number;

  // The given settings lie over corporate 9 and company 31, and `more` lies over the test
  // deployment. The secret accessToken is the value that the guard blanks wherever it turns up in
  // a text.
  function setUp(settings: Record<string, string> = {}, more: Partial<DeploymentSettings> = {}) {
    server = new FakeServer().on('POST remote-log', null).on('POST tracker', null);
    TestBed.configureTestingModule({
      providers: [
        server.provider,
        memoryDatabase(),
        ...fakePlatform({
          settings: { currentCorporateId: '9', currentCompanyId: '31', ...settings },
          secrets: { accessToken: 'kitchen-4711' },
        }),
        { provide: DEPLOYMENT, useValue: { ...testDeployment, ...more } },
      ],
    });
    // The mock reads `now` at the time of the call, so a test moves the clock by assigning the
    // variable.
    vi.spyOn(TestBed.inject(Clock), 'now').mockImplementation(() => now);
    return TestBed.inject(TrackService);
  }
  // The log can make this table itself, but rows() would fail on a missing one wherever a test
  // expects that nothing was written.
  const createTable = () => TestBed.inject(SqliteService).executeSql(createStatement('logs'));
  const rows = () => TestBed.inject(SqliteService).getItems('SELECT * FROM logs ORDER BY id');

  beforeEach(() => {
    // Thirteen hours ahead: the local day is one further than in UTC until one in the afternoon.
    process.env['TZ'] = 'Pacific/Auckland';
    now = new Date(2019, 2, 10, 9, 4, 5, 78).getTime();
    // Four past nine here is 20:04 on 9 March in UTC. Had the zone not taken effect, the dates
    // expected below could not tell a local day from a UTC one, so the premise is checked first.
    expect(new Date(now).getUTCDate()).toBe(9);
    vi.spyOn(console, 'debug').mockReturnValue();
  });
  afterEach(() => {
    vi.restoreAllMocks();
    // Values in process.env are strings: assigning undefined would leave the text "undefined" as
    // the zone.
    if (zoneBefore === undefined) delete process.env['TZ'];
    else process.env['TZ'] = zoneBefore;
  });

  it('keeps entries by local time, from the choice of the sink on', async () => {
    const track = setUp();
    await createTable();
    // Before init both sinks are null, so this entry is lost for good and not kept for later.
    track.error('Login', 'too early');
    track.init();
    track.warning('Login', 'before the device is known');
    track.configure({ userId: '5', version: '3.9.0', deviceId: 'tablet' });
    track.info('Orders', 'sent', '{}', 12);
    // A lone argument becomes the page, the description stays empty, and the level is 4, the same
    // as for error.
    track.log('alone');
    const common = { day: '2019-03-10', corporateId: '9', companyId: '31', personId: null };
    // The arrays must have the same length, so three rows also prove that the early entry was
    // dropped.
    expect(await rows()).toMatchObject([
      { levelId: 3, content: '', lineNumber: '0', deviceId: null, appVersion: null },
      {
        ...common,
        levelId: 1,
        page: 'Orders',
        description: 'sent',
        content: '{}',
        lineNumber: '12',
        insertDate: '2019-03-10 09:04:05 078',
        deviceId: 'tablet',
        appVersion: '3.9.0',
      },
      { levelId: 4, page: 'alone', description: '' },
    ]);
    expect(server.calls).toEqual([]);
  });

  // A copy goes out for levels above the whole number that the setting begins with: "3.9" counts
  // as 3 and lets 4 and 5 through. Text without a number, zero and negative numbers switch copying
  // off, and 5 leaves no level above it.
  it.each([
    [null, []],
    ['often', []],
    ['0', []],
    ['-2', []],
    ['1', [2, 3, 4, 5]],
    [' +2 levels', [3, 4, 5]],
    ['3.9', [4, 5]],
    ['4', [5]],
    ['5', []],
  ])('copies for the setting %j the levels %j', async (wanted, copied) => {
    const track = setUp(wanted === null ? {} : { aws_logger_level: wanted }, REMOTE);
    track.init();
    // Copies go out although no row can be written.
    const full = new Error('database or disk is full');
    // From here on each write fails, yet the logging calls below must neither throw nor hold back
    // the copies.
    vi.spyOn(TestBed.inject(SqliteService), 'executeSql').mockRejectedValue(full);
    const warned = vi.spyOn(console, 'warn').mockReturnValue();
    track.info('P', 'd');
    track.debug('P', 'd');
    track.warning('P', 'd');
    track.error('P', 'd');
    track.critical('P', 'd');
    await settled();
    // The remote record counts levels from 0, the facade from 1: critical is 5 here and 4 there.
    expect(server.requests.map(({ body }) => body.payload.Item.levelId + 1)).toEqual(copied);
    // One warning for each of the five entries, whether it was copied or not.
    expect(warned).toHaveBeenCalledTimes(5);
  });

  it('makes its table where there is none, also after the local data were cleared', async () => {
    setUp();
    const logs = TestBed.inject(LocalLogService);
    // Two entries meet the missing table at the same moment; neither may be lost while it is being
    // made, and their order stays.
    await Promise.all([logs.log('Login', 1), logs.log('Login', 4)]);
    expect(await rows()).toMatchObject([{ levelId: 1 }, { levelId: 4 }]);
    // The service has already made the table once, so it must not rely on remembering that.
    await TestBed.inject(SqliteService).executeSql('DROP TABLE logs');
    await logs.log('Settings', 5);
    expect(await rows()).toMatchObject([{ levelId: 5 }]);
  });

  it('hands the remote log the record that it expects, and no header of the server', async () => {
    const track = setUp({ aws_logger_level: '4' }, REMOTE);
    await createTable();
    track.init();
    track.critical('Upload', 'done', 'all');
    expect(await rows()).toHaveLength(1);
    expect(server.requests).toMatchObject([{ headers: {} }]);
    // Comparing the text also pins the order of the fields, and that an unknown device or version
    // is sent as null: an undefined field would vanish from the JSON.
    expect(JSON.stringify(server.requests[0].body)).toBe(
      JSON.stringify({
        operation: 'create',
        tableName: 'ui-remote-logs',
        payload: {
          Item: {
            hash: String(now),
            levelId: 4,
            level: 'error',
            corporateId: '9',
            companyId: '31',
            personId: null,
            insertDate: '2019-03-10',
            insertDateTime: '2019-03-10 09:04:05 078',
            text: 'Upload -> done',
            content: 'all',
            deviceId: null,
            appVersion: null,
            client: 'ravoz',
          },
        },
      }),
    );
  });

  it('gives an error tracker, where there is one, the events and nothing else', async () => {
    // The remote address and level 1 would copy nearly everything, but with a tracker present init
    // never asks for the local log, which does the copying.
    const track = setUp({ aws_logger_level: '1' }, { ...REMOTE, ...TRACKER });
    await createTable();
    track.init();
    track.configure({ userId: '5', version: '3.9.0', deviceId: 'tablet' });
    track.setCorporate('Harbour');
    // Only the local log takes levels, so with a tracker this entry goes nowhere.
    track.critical('Upload', 'dropped');
    track.log('opened by a link');
    track.track('arrived at #/sso?token=abc&state=tab.home');
    await settled();
    // Log lines and metadata cause no request of their own; they travel with the next event.
    expect(server.calls).toEqual(['POST tracker']);
    expect(server.requests[0].body).toEqual({
      event: 'arrived at #/sso?token=***&state=tab.home',
      userId: '5',
      version: '3.9.0',
      deviceId: 'tablet',
      metadata: { corporate: 'Harbour' },
      console: ['opened by a link'],
    });
    expect(await rows()).toEqual([]);
  });

  // A named value is blanked up to its closing quote, which must carry as many backslashes as the
  // opening one, so escaped quotes and JSON within JSON hold together. Unquoted values end at a
  // separator such as "&" or a comma. "Shipping" stays because "pin" has to start a word, and "PIN
  // is" because no colon or equals sign follows.
  it.each([
    ['GET server/ping?token=abc-1&x=2', 'GET server/ping?token=***&x=2'],
    ['header kitchen-4711 refused', 'header *** refused'],
    ['{"accessToken":"a\\"b","id":7}', '{"accessToken":"***","id":7}'],
    [
      '{"body":"{\\"password\\":\\"my cat\\",\\"n\\":1}"}',
      '{"body":"{\\"password\\":\\"***\\",\\"n\\":1}"}',
    ],
    ['{"userPIN":1234,"oldPin":5,"pin":"0042"}', '{"userPIN":***,"oldPin":***,"pin":"***"}'],
    ['Shipping: 12, your PIN is wrong', 'Shipping: 12, your PIN is wrong'],
  ])('writes %s as %s', async (content, written) => {
    const track = setUp();
    await createTable();
    track.init();
    track.error('P', 'd', content);
    expect((await rows())[0]['content']).toBe(written);
  });

  it('is read by day, outlet and level, and forgets what is older than yesterday', async () => {
    const track = setUp();
    const logs = TestBed.inject(LocalLogService);
    const storage = TestBed.inject(SqliteService);
    await createTable();
    track.init();
    // The hours lie around both changes of date: 0:00 on the 10th is 11:00 UTC on the 9th, and
    // 13:00 is midnight UTC. Both must count as the 10th.
    for (const [day, hour] of [
      [8, 23],
      [9, 0],
      [10, 0],
      [10, 13],
      [10, 23],
    ]) {
      now = new Date(2019, 2, day, hour).getTime();
      track.info('P', `${day} at ${hour}`);
    }
    // The clock still stands at 23:00, so this entry ties with "10 at 23"; being listed first
    // shows that the later entry wins a tie.
    track.error('P', 'late');
    // An old row of another corporate, which must outlive all the deleting done for corporate 9.
    await storage.executeSql("INSERT INTO logs (day, corporateId) VALUES ('2019-03-01', '8')");

    const texts = async (...filter: Parameters<LocalLogService['getLogs']>) =>
      (await logs.getLogs(...filter)).map(({ description }) => description);
    expect(await texts('9', '2019-03-10')).toEqual(['late', '10 at 23', '10 at 13', '10 at 0']);
    // The outlet may be given as a number although it is stored as text.
    expect(await texts('9', '2019-03-10', 31, 4)).toEqual(['late']);
    expect(await texts('9', '2019-03-10', '32', null)).toEqual([]);

    // Without a corporate or a day nothing may be deleted; the full list of days below confirms it
    // for these three calls.
    await logs.deleteAllOldLogs(null);
    expect(logs.deleteDayLogs('9', '')).toBeNull();
    expect(logs.deleteAllLogs(null)).toBeNull();
    const days = async (corporateId: string) =>
      (await logs.getLogDays(corporateId)).map(({ day }) => day);
    expect(await days('9')).toEqual(['2019-03-10', '2019-03-09', '2019-03-08']);
    // Today is the 10th, so the 9th is yesterday and stays, while the 8th goes.
    await logs.deleteAllOldLogs('9');
    expect(await days('9')).toEqual(['2019-03-10', '2019-03-09']);
    await logs.deleteDayLogs('9', '2019-03-09');
    expect(await days('9')).toEqual(['2019-03-10']);
    expect(await days('8')).toEqual(['2019-03-01']);
  });
});
