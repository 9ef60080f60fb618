import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../../common/api.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { NetworkState } from '../../../../platform/ports';
import type { SimulatedNetwork } from '../../../../platform/simulated/simulated-network';
import { fakePlatform } from '../../../../testing/fake-platform';
import {
  FakeServer,
  later,
  type SentRequest,
  settled,
  status,
} from '../../../../testing/fake-server';
import { memoryDatabase } from '../../../../testing/memory-database';
import { fakeTimeLimits, timeUntilEnd } from '../../../../testing/time-limits';
import { Clock } from '../../../core/clock';
import { BodyCheckPosts } from '../../../domain/haccp/body-check-posts';
import { BodyCheckSQLService } from '../../../domain/haccp/body-check-sql.service';
import type { TakenCheck } from './body-check-rules';
import { HaccpBodyCheckService } from './haccp-body-check.service';

const NOW = new Date(2024, 2, 5, 9, 30).getTime();
const DAY = 24 * 3_600_000;
const SEND = 'POST haccp/v2/check/body';
const STAFF = 'GET hrm/employees/7/currentStaff';
const LENT = 'GET hrm/employees/7/loanedInStaff';
const ACTIONS = 'GET haccp/v1/actions';
const [STAFF_LIMIT, CUSTOMER_LIMIT] = ['staff', 'customer'].map(
  (person) => `GET haccp/v2/limits/body/${person}`,
);

const check = (more: Partial<TakenCheck> = {}): TakenCheck => ({
  employeeId: '31',
  employeeName: 'Ann Lee',
  limitId: '5',
  companyId: '7',
  actionId: '9',
  actionDescription: 'Fine',
  temperature: 36.5,
  note: '',
  created: NOW,
  compliant: true,
  ...more,
});
const customer = (more: Partial<TakenCheck> = {}) =>
  check({ employeeId: '-1', employeeName: 'Customer', ...more });

describe('body temperature checks', () => {
  let server: FakeServer;
  let service: HaccpBodyCheckService;
  const sent = () => server.requests.filter(({ method }) => method === 'POST');
  const stored = () => TestBed.inject(BodyCheckSQLService).getAllBodyChecks('7');

  /** The tables are missing, as after "Clear Local Data". */
  beforeEach(() => {
    server = new FakeServer().on('GET server/ping', {});
    TestBed.configureTestingModule({
      providers: [server.provider, memoryDatabase(), ...fakePlatform()],
    });
    vi.spyOn(TestBed.inject(Clock), 'now').mockReturnValue(NOW);
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    service = TestBed.inject(HaccpBodyCheckService);
  });

  it('knows staff and lent staff without a network once they have been loaded, until it is asked to reload', async () => {
    await expect(service.getEmployees('7')).rejects.toThrow();
    server.on(STAFF, [{ id: 31, companyId: 7 }]).on(LENT, [{ id: 42, companyId: 8 }]);
    const ids = async (reload?: boolean) =>
      (await service.getEmployees('7', reload)).map(({ id }) => id);
    expect(await ids()).toEqual(['31', '42']);

    server.on(STAFF, []).on(LENT, () => status(500));
    expect(await ids()).toEqual(['31', '42']);
    await expect(ids(true)).rejects.toThrow();
    server.on(LENT, [{ id: 43, companyId: 8 }]);
    expect(await ids(true)).toEqual(['43']);
    expect(await ids()).toEqual(['43']);
  });

  it('loads the actions anew before a fever would pass for want of them', async () => {
    const limit = {
      id: '5',
      lowLimit: null,
      midLimit: 37.5,
      highLimit: 38,
      lowCorrectiveAction: null,
      midCorrectiveAction: '2',
      highCorrectiveAction: '3',
      complianceAction: '4',
    };
    expect(await service.judge(36.5, limit)).toMatchObject({ band: null, actionId: '4' });
    expect(await service.judge(40, limit)).toBeNull();

    server.on(ACTIONS, [{ id: 2, description: 'Measure again' }]);
    expect(await service.judge(40, limit)).toMatchObject({ band: 'mid' });
    server.on(ACTIONS, [{ id: 3, description: 'Send home' }]);
    expect(await service.judge(40, limit)).toMatchObject({ band: 'mid' });
    expect(await service.judge(37.6, { ...limit, midCorrectiveAction: '3' })).toMatchObject({
      band: 'mid',
      actionDescription: 'Send home',
    });
  });

  it('takes the two limits only together', async () => {
    server.on(STAFF_LIMIT, { id: 5, highLimit: 38 }).on(CUSTOMER_LIMIT, null);
    expect(await service.getBodyLimitSettings()).toBeNull();
    server.on(CUSTOMER_LIMIT, { id: 6 });
    await service.getBodyLimitSettings();
    server.on(STAFF_LIMIT, { id: 5, highLimit: 39 }).on(CUSTOMER_LIMIT, () => status(500));
    expect(await service.getBodyLimitSettings()).toMatchObject({
      employee: { id: '5', highLimit: 38 },
      customer: { id: '6' },
    });
  });

  it('judges nobody by the limits and actions of another corporate', async () => {
    const storage = TestBed.inject(LocalStorageService);
    server.on(STAFF_LIMIT, { id: 5, highLimit: 38 }).on(CUSTOMER_LIMIT, { id: 6 });
    server.on(ACTIONS, [{ id: 3, description: 'Send home' }]);
    storage.set('currentCorporateId', 'first');
    await service.getBodyLimitSettings();
    expect(await service.getCorrectiveActions()).toHaveLength(1);

    storage.set('currentCorporateId', 'second');
    for (const call of [STAFF_LIMIT, ACTIONS]) server.on(call, () => status(500));
    expect(await service.getBodyLimitSettings()).toBeNull();
    await expect(service.getCorrectiveActions()).rejects.toThrow();
  });

  it('has a check on the device before the service answers, and sends it once', async () => {
    const answer = later();
    server.on(SEND, answer.promise);
    const saving = service.saveBodyRecord(customer({ temperature: 38.2, compliant: false }));
    await vi.waitFor(() => expect(sent()).toHaveLength(1));
    expect(await stored()).toMatchObject([{ serverId: '', temperature: 38.2, compliant: 'false' }]);
    const upload = service.uploadAllLocalChecks('7');
    await settled();
    answer.resolve({ recordId: 501 });
    expect([await saving, await upload]).toEqual([true, true]);
    expect(await stored()).toMatchObject([{ serverId: '501' }]);
    expect(sent().map(({ body }) => body)).toEqual([
      {
        employeeId: null,
        companyId: '7',
        temperature: 38.2,
        tempLimitId: '5',
        correctiveActionId: '9',
        note: '',
      },
    ]);
  });

  it('offers what the service refused again, and never what it took', async () => {
    let refused = ['31', null, '33'];
    server.on(SEND, ({ body }: SentRequest) =>
      refused.includes(body.employeeId) ? status(500) : { recordId: `of ${body.employeeId}` },
    );
    await service.saveBodyRecord(check());
    await service.saveBodyRecord(customer());
    await service.saveBodyRecord(check({ employeeId: '33' }));
    refused = [null];
    expect(await service.uploadAllLocalChecks('7')).toBe(true);
    await service.getAllBodyRecords('7');
    expect(service.hasLocalDataNotSynced()).toBe(true);
    refused = [];
    await service.uploadAllLocalChecks('7');
    await service.getAllBodyRecords('7');
    expect(service.hasLocalDataNotSynced()).toBe(false);
    expect(sent()).toHaveLength(3 + 3 + 1);
    expect(await service.uploadAllLocalChecks('8')).toBe(false);
  });

  it.each<[string, unknown, number]>([
    ['until the service is well again', () => status(503), 5],
    ['once more when the answer is lost', () => Promise.reject(new Error('Lost')), 2],
    ['once more when the service fails on the way', () => status(500), 2],
    ['once more when the answer takes too long', () => later().promise, 2],
    ['not again when it is refused', () => status(400), 1],
  ])('goes out by itself %s, then when it is asked for', async (_, answer, times) => {
    fakeTimeLimits();
    try {
      server.on(SEND, answer);
      await timeUntilEnd(service.saveBodyRecord(check()));
      await vi.advanceTimersByTimeAsync(270_000);
      expect(sent()).toHaveLength(times);
      server.on(SEND, { recordId: 501 });
      await service.uploadAllLocalChecks('7');
      expect(await stored()).toMatchObject([{ serverId: '501' }]);
    } finally {
      vi.useRealTimers();
      vi.restoreAllMocks();
    }
  });

  it('is sent by nobody else unasked, but after a restart too, however long nothing gets through', async () => {
    const storage = TestBed.inject(LocalStorageService);
    const network = TestBed.inject(NetworkState) as SimulatedNetwork;
    const posts = TestBed.inject(BodyCheckPosts);
    const lost = () => Promise.reject(new Error('No way to the service'));
    server.on('GET server/ping', lost).on(SEND, lost);
    network.goOffline();
    storage.set('currentPersonId', '31');
    await service.saveBodyRecord(check());
    // There is a network again, which leads nowhere at first.
    network.goOnline();
    for (let visit = 0; visit < 3; visit++) await posts.sendOwn();
    server.on('GET server/ping', {});
    await posts.sendOwn();
    server.on(SEND, { recordId: 501 });
    storage.set('currentPersonId', '32');
    await posts.sendOwn();
    expect(await stored()).toMatchObject([{ serverId: '' }]);
    storage.set('currentPersonId', '31');
    await TestBed.runInInjectionContext(() => new BodyCheckPosts()).sendOwn();
    expect(await stored()).toMatchObject([{ serverId: '501' }]);
  });

  it('says when a check is neither on the device nor at the service', async () => {
    vi.spyOn(TestBed.inject(BodyCheckSQLService), 'addBodyCheck').mockRejectedValue('full');
    expect(await service.saveBodyRecord(check())).toBe(false);
    server.on(SEND, { recordId: null });
    expect(await service.saveBodyRecord(check())).toBe(false);
    server.on(SEND, { recordId: 1 });
    expect(await service.saveBodyRecord(check())).toBe(true);
  });

  it('lists the newest check of each person and keeps a week of them', async () => {
    server.on(SEND, { recordId: 1 });
    await service.saveBodyRecord(check({ created: NOW - 7 * DAY - 60_000 }));
    await service.saveBodyRecord(check({ created: NOW - 7 * DAY + 3_600_000 }));
    for (const [hour, temperature] of [36, 37, 38].entries()) {
      await service.saveBodyRecord(customer({ created: NOW + hour, temperature }));
    }
    expect(await service.removeOldBodyChecks('7')).toBe(true);
    expect(await service.getEmployeeBodyChecks('31')).toHaveLength(1);
    expect(await service.getAllBodyRecords('7')).toMatchObject([
      { employeeId: '-1', temperature: 38 },
      { employeeId: '31' },
    ]);
  });
});
