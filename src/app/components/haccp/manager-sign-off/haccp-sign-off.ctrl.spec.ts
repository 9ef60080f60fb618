import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { ApiService } from '../../../../common/api.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { fakePlatform } from '../../../../testing/fake-platform';
import { FakeServer, later, type SentRequest, status } from '../../../../testing/fake-server';
import { memoryDatabase } from '../../../../testing/memory-database';
import { screenReady } from '../../../../testing/screen-ready';
import { TestDialogs } from '../../../../testing/test-dialogs';
import { fakeTimeLimits, timeUntilEnd } from '../../../../testing/time-limits';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { EventBus } from '../../../core/event-bus';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { HACCPService } from '../../../domain/haccp/haccp.service';
import { SignoffService } from '../../../domain/sign-off/signoff.service';
import { HaccpCommonService } from '../haccp-common.service';
import { HACCPMngerSignOffCtrl } from './haccp-sign-off.ctrl';
import { UnsignedChecks } from './unsigned-checks';

const [QUAY, MILL] = ['1', '2'];
const NONE = 'No corrective action required';

describe('the sign-off by a manager', () => {
  let server: FakeServer;
  let dialogs: TestDialogs;
  let page: HTMLElement;
  let ready: () => Promise<void>;
  const params: Record<string, unknown> = {};
  const sign = vi.fn();

  const check = (checkId: number, more: object = {}) => ({
    checkId,
    recordId: 1,
    approved: false,
    checkDateTime: checkId,
    itemName: 'Soup',
    description: NONE,
    status: NONE,
    compliant: true,
    ...more,
  });
  /** As the service cuts a list: `totalItems` need not be those of this page. */
  const pageOf = (results: object[], currentPage = 1, totalItems = results.length) => ({
    results,
    pagingInfo: { currentPage, maxResultsPerPage: 300, totalItems },
  });
  const bodies = (call: string) =>
    server.requests.filter((r) => `${r.method} ${r.path}` === call).map((r) => r.body as unknown);

  beforeEach(() => {
    params['tab'] = 1;
    sign.mockReset().mockResolvedValue({ id: '31' });
    server = new FakeServer()
      .on('GET server/ping', {})
      .on(`GET hrm/employees/${QUAY}/managementUsers`, [{ id: 30 }, { id: 31 }])
      .on(`GET companyDates/currentBusinessDate/${QUAY}`, '2027-03-05')
      .on(`GET haccp/v1/check/food/${QUAY}`, pageOf([]))
      .on(`GET haccp/v1/check/food/${MILL}`, pageOf([]))
      .on(`GET haccp/v1/area/${QUAY}/withEquipment`, [])
      .on(`GET haccp/v1/area/${MILL}/withEquipment`, [])
      .on('GET checklists/tasks/approved/false', []);
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular({ animated: false }),
        server.provider,
        memoryDatabase(),
        fakePlatform({ settings: { currentCompanyId: QUAY, currentPersonId: '31' } }),
        { provide: Dialogs, useClass: TestDialogs },
        { provide: StateService, useValue: {} },
        { provide: SignoffService, useValue: { sign } },
        { provide: HaccpCommonService, useValue: { checkSync: () => true } },
        { provide: CURRENT_SCREEN, useValue: { params, shown: signal(true) } },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    dialogs = TestBed.inject(Dialogs) as TestDialogs;
  });

  async function open() {
    const fixture = TestBed.createComponent(HACCPMngerSignOffCtrl);
    page = fixture.nativeElement as HTMLElement;
    ready = async () => {
      await screenReady(fixture);
    };
    await ready();
  }
  const texts = (selector: string) =>
    [...page.querySelectorAll(selector)].map((it) => it.textContent.replace(/\s+/g, ' ').trim());
  const tap = async (text: string) => {
    const buttons = [...page.querySelectorAll<HTMLElement>('.column ion-button')];
    buttons.find((button) => button.textContent.includes(text))!.click();
    await ready();
  };
  const popups = () => dialogs.shown.map(({ title, text }) => `${title}: ${text}`);

  it('covers every food check once, also after a first attempt that failed', async () => {
    const soup = Array.from({ length: 300 }, (_, i) => check(i + 1));
    const crab = check(301, { recordId: 2, itemName: 'Crab', description: 'Bin it' });
    // A check has come in between: the second page begins with the end of the first.
    server.on(`GET haccp/v1/check/food/${QUAY}`, ({ query }: SentRequest) =>
      query['page'] === '1' ? pageOf(soup, 1, 301) : pageOf([soup[299], crab], 2, 301),
    );
    await open();
    expect(texts('ion-segment-button')).toEqual(['Food (2)', 'Equipment', 'Tasks']);
    expect(texts('check-row h2')).toEqual(['Crab', 'Soup']);

    const SIGN = `POST haccp/v1/signoff/food/${QUAY}`;
    server.on(SIGN, () => status(503));
    await tap('Sign Off Food Checks');
    expect(popups()).toEqual(['Error: Error signing off food checks. Please try again later.']);
    expect(texts('check-row')).toHaveLength(2);
    server.on(SIGN, null);
    await tap('Sign Off Food Checks');
    expect(sign.mock.calls[0][0]).toMatchObject({ employees: [{ id: '31' }], singleSignoff: true });
    const ids = Array.from({ length: 301 }, (_, i) => String(i + 1));
    expect(bodies(SIGN)).toEqual([ids, ids]);
    expect(texts('.empty-note')).toEqual(['Currently no food checks to sign off']);
  });

  it.each([
    ['neither size nor total', null],
    ['no total', { currentPage: null, maxResultsPerPage: 300, totalItems: null }],
    ['no size', { currentPage: null, maxResultsPerPage: null, totalItems: 301 }],
  ])('covers what follows a full page that tells %s', async (_, pagingInfo) => {
    const soup = Array.from({ length: 300 }, (__, i) => check(i + 1));
    const pages = [soup, [check(301, { recordId: 2, itemName: 'Crab' })]];
    server.on(`GET haccp/v1/check/food/${QUAY}`, ({ query }: SentRequest) => ({
      results: pages[Number(query['page']) - 1],
      pagingInfo,
    }));
    await open();
    expect(texts('check-row h2')).toEqual(['Crab', 'Soup']);
    expect(server.calls.filter((call) => call.includes('check/food'))).toHaveLength(2);
  });

  it('does not mix in what still arrives for the former outlet', async () => {
    const slow = later<unknown>();
    server.on(`GET haccp/v1/check/food/${QUAY}`, slow.promise);
    server.on(`GET haccp/v1/check/food/${MILL}`, pageOf([check(7, { itemName: 'Tart' })]));
    await open();
    TestBed.inject(LocalStorageService).set('currentCompanyId', MILL);
    TestBed.inject(EventBus).emit('companyChanged', MILL);
    await ready();
    slow.resolve(pageOf([check(1)]));
    await ready();
    expect(texts('check-row h2')).toEqual(['Tart']);
    const store = TestBed.inject(HACCPService);
    expect(await store.getAllNonApprovedFoodSignoffCheckIds()).toEqual([{ id: '7' }]);
    expect(dialogs.loading()).toBe(false);
  });

  it('does not call a list empty that could not be loaded', async () => {
    server.on(`GET haccp/v1/check/food/${QUAY}`, () => status(500));
    params['tab'] = '2';
    await open();
    expect(popups()).toEqual(['Error: Error retrieving checks. Please try again later.']);
    expect(texts('.empty-note')).toEqual([]);
    expect(texts('not-loaded')[0]).toContain('The equipment checks could not be loaded');
    server.on(`GET haccp/v1/check/food/${QUAY}`, pageOf([]));
    await tap('Try Again');
    expect(texts('.empty-note')).toEqual(['Currently no equipment checks to sign off']);
  });

  it('has the checks over a network that loses one answer in two', async () => {
    const answers = {
      [`check/food/${QUAY}`]: pageOf([check(1)]),
      [`area/${QUAY}/withEquipment`]: [{ id: 5 }],
      [`equipment/${QUAY}/5`]: [{ id: 42, name: 'Fridge', used: true }],
      [`check/equipment/${QUAY}/42`]: pageOf([check(2)]),
    };
    let requests = 0;
    for (const [path, answer] of Object.entries(answers)) {
      server.on(`GET haccp/v1/${path}`, () =>
        requests++ % 2 ? answer : Promise.reject(new Error()),
      );
    }
    vi.useFakeTimers();
    const { equipment } = TestBed.inject(UnsignedChecks).download(QUAY);
    await timeUntilEnd(equipment).finally(() => vi.useRealTimers());
    expect(await equipment).toMatchObject([{ equip: { name: 'Fridge' }, checks: [{ id: '2' }] }]);
  });

  it('waits no longer for a service that hangs than for one request', async () => {
    server.on(`GET haccp/v1/check/food/${QUAY}`, later<unknown>().promise);
    fakeTimeLimits();
    const { equipment } = TestBed.inject(UnsignedChecks).download(QUAY);
    const seconds = timeUntilEnd(equipment).finally(() => vi.useRealTimers().restoreAllMocks());
    expect(await seconds).toBeLessThanOrEqual(30_100);
  });

  it('covers equipment that is no longer used, though it is not listed', async () => {
    const equipment = [
      { id: 41, name: 'Old fridge', used: false },
      { id: 42, name: 'Fridge', used: true },
      { id: 43, name: 'Freezer', used: true },
    ];
    server
      .on(`GET haccp/v1/area/${QUAY}/withEquipment`, [{ id: 5 }])
      .on(`GET haccp/v1/equipment/${QUAY}/5`, equipment)
      .on(`GET haccp/v1/check/equipment/${QUAY}/41`, pageOf([check(1)]))
      // Without saying how many there are.
      .on(`GET haccp/v1/check/equipment/${QUAY}/42`, { results: [check(2), check(3)] })
      .on(`GET haccp/v1/check/equipment/${QUAY}/43`, { results: null, pagingInfo: null })
      .on(`POST haccp/v1/signoff/equipment/${QUAY}`, null);
    params['tab'] = 2;
    await open();
    expect(texts('check-row h2')).toEqual(['Fridge']);
    await tap('Sign Off Equipment Checks');
    expect(bodies(`POST haccp/v1/signoff/equipment/${QUAY}`)).toEqual([['1', '2', '3']]);
  });

  it('of tasks asks about those that are not done, and belongs to the business date', async () => {
    const subTask = (id: number, result: object | null) => ({ id, name: 'Wipe', result });
    server
      .on('GET checklists/tasks/approved/false', [
        { id: 1, name: 'Hygiene', subTasks: [subTask(11, { na: true }), subTask(12, null)] },
        { id: 2, name: 'Fridges', subTasks: [subTask(21, { completed: true })] },
      ])
      .on('POST checklists/sign-off', null);
    params['tab'] = 3;
    await open();
    expect(texts('check-row p')).toEqual([
      'Total Tasks: 2 | Total Completed: 1',
      'Total Tasks: 1 | Total Completed: 1',
    ]);
    await tap('Sign Off HACCP Tasks');
    expect(bodies('POST checklists/sign-off')).toEqual([]);
    dialogs.answers['Confirm Uncompleted Tasks'] = ['Confirm'];
    await tap('Sign Off HACCP Tasks');
    expect(bodies('POST checklists/sign-off')).toEqual([
      { date: '2027-03-05', companyId: QUAY, subTaskIds: [11, 12, 21], taskIds: [] },
    ]);
  });
});
