/*
 * Drives `TemperatureWizard` against a fake server, an in-memory database and scripted dialogs,
 * and checks what reaches the service, the device and the open task. `beforeEach` stores limits,
 * appliances and foods; `measure` then opens a task, scripts the popups, feeds a reading and
 * launches the wizard. The scenarios change the answers of the server or the dialogs, then look at
 * the requests, the results in `openTask` and the messages. The clock stands still unless a test
 * moves it, since local ids and the choice of a food record depend on it.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../../common/api.service';
import { fakePlatform } from '../../../../testing/fake-platform';
import { FakeServer, status } from '../../../../testing/fake-server';
import { memoryDatabase } from '../../../../testing/memory-database';
import { TestDialogs } from '../../../../testing/test-dialogs';
import { Clock } from '../../../core/clock';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import type { OpenTask } from '../../../domain/checklists/open-task';
import { HACCPService } from '../../../domain/haccp/haccp.service';
import { ProbeService } from '../../../domain/probes/probe.service';
import { HaccpCommonService } from '../haccp-common.service';
import { TemperatureWizard } from './temperature-wizard';
import { UnsavedReadings } from './unsaved-readings';

/**
 * The tasks belong to `QUAY`, while the settings name `MILL` as the current outlet, so a lookup by
 * the wrong one shows.
 */
const [QUAY, MILL] = ['7', '8'];
const EQUIPMENT = 'POST haccp/v1/check/equipment';
const RECORD = `POST haccp/v1/record/food/${QUAY}`;
const FOOD = 'POST haccp/v1/check/food';
const complete = (id: string) => `POST workflow/subtasks/${id}/complete`;

describe('the temperature that a sub-task asks for', () => {
  const openTask = signal<OpenTask | null>(null);
  const quickMode = signal(false);
  const probe = signal<object | null>({});
  const shown = signal(true);
  let server: FakeServer;
  let dialogs: TestDialogs;
  let store: HACCPService;
  let wizard: TemperatureWizard;
  // How many completions still fail, counted over all the sub-tasks of a test and not for each.
  let lostCompletions: number;

  const measured = (id: string, wizardArguments: object) => ({
    id,
    name: `Item ${id}`,
    rank: Number(id),
    wizard: { id: '3' },
    wizardArguments: wizardArguments as Record<string, unknown>,
    result: null,
  });
  const fridge = (id: string, more = {}) =>
    measured(id, { tempType: 'EQUIP', itemId: '41', ...more });
  const soup = (id: string, processId = '12000003') =>
    measured(id, { tempType: 'FOOD', itemId: '1230045', processId });

  beforeEach(async () => {
    quickMode.set(false);
    probe.set({});
    lostCompletions = 0;
    server = new FakeServer()
      .on(EQUIPMENT, { recordId: 900 })
      .on(RECORD, { id: 800 })
      .on(FOOD, { id: 801 });
    TestBed.configureTestingModule({
      providers: [
        server.provider,
        memoryDatabase(),
        ScreenWork,
        // The outlet that is current meanwhile has nothing to do with the task.
        fakePlatform({ settings: { currentCompanyId: MILL } }),
        { provide: Dialogs, useClass: TestDialogs },
        { provide: ProbeService, useValue: { getSelectedDevice: probe } },
        { provide: CURRENT_SCREEN, useValue: { shown } },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    // Falls on the day after the business day of the tasks, so the two cannot be mixed up
    // unnoticed. The last digits, 123, come back in the local ids below.
    vi.spyOn(TestBed.inject(Clock), 'now').mockReturnValue(1_528_362_000_123);
    dialogs = TestBed.inject(Dialogs) as TestDialogs;
    store = TestBed.inject(HACCPService);
    await TestBed.inject(HaccpCommonService).createTables();
    const bands = { lowLimit: 0, lowCorrectiveAction: 1, highLimit: 5, highCorrectiveAction: 2 };
    // With these bands 0.5° and 3° lie inside, 0° already calls for action 1, and 6° for action 2.
    await store.addTempLimit({ id: 'fridge', ...bands, complianceAction: 3 });
    // No action 99 is stored, so a reading above 5° cannot be judged with this limit.
    await store.addTempLimit({ id: 'display', highLimit: 5, highCorrectiveAction: 99 });
    await store.addComplianceAction({ id: 2, description: 'Turn it down' });
    await store.addComplianceAction({ id: 3, description: 'None' });
    // Id 41 exists in both outlets with different limits. Taken from `MILL`, 6° would end at the
    // undefined action instead of asking for an OK.
    await store.addEquipment({ id: '41', companyId: MILL, temperatureLimitId: 'display' });
    const name = 'Fish fridge';
    await store.addEquipment({ id: '41', companyId: QUAY, name, temperatureLimitId: 'fridge' });
    await store.addEquipment({ id: '42', companyId: QUAY, temperatureLimitId: 'display' });
    const limits = { reheatingLimit: 'fridge', coldServeLimit: null };
    await store.addFoodType({ id: '1230045', companyId: QUAY, name: 'Soup', ...limits });
    await store.addFoodProcess({ id: '12000003', name: 'Reheating' });
    wizard = TestBed.runInInjectionContext(() => new TemperatureWizard(openTask, quickMode));
  });

  // Runs one launch, from the first sub-task until it or quick mode ends. "Save" is scripted for
  // each sub-task under its name, which is the title of its popup.
  async function measure(temperature: number | null, ...subTasks: ReturnType<typeof measured>[]) {
    const task = { id: '1', name: 'Fridges', subTasks };
    openTask.set({ companyId: QUAY, personId: '31', date: '2018-06-06', task });
    for (const { id, name } of subTasks) {
      dialogs.answers[name] = ['Save'];
      const resultId = 500 + Number(id);
      const done = { complete: true, resultId, completePerson: 'Ines Duarte' };
      server.on(complete(id), () => (lostCompletions-- > 0 ? status(500) : done));
    }
    // Fed before the launch, since a popup opens with the latest reading. Quick mode then uses the
    // same temperature for each sub-task.
    wizard.measured(temperature);
    await wizard.launch(subTasks[0]);
  }
  const bodies = (call: string) =>
    server.requests.filter((r) => `${r.method} ${r.path}` === call).map((r) => r.body as unknown);
  const results = () => openTask()!.task.subTasks!.map(({ result }) => result?.id ?? null);
  const messages = () =>
    dialogs.shown.flatMap(({ title, text }) => (text ? `${title}: ${text}` : []));

  it('of an appliance goes to the service, to the device and into the business day', async () => {
    await measure(0.5, fridge('1'));
    expect(bodies(EQUIPMENT)).toMatchObject([{ companyId: QUAY, temperature: 0.5 }]);
    // Person, outlet and date are those of the task; the clock is already a day further.
    expect(bodies(complete('1'))).toEqual([
      { personId: '31', companyId: QUAY, date: '06/06/2018' },
    ]);
    expect(await store.getAllEquipChecks(QUAY)).toMatchObject([
      { id: '41123', record_id: '900', equipment_item_name: 'Fish fridge', is_uploaded: 'true' },
    ]);
    expect(results()).toEqual(['501']);
  });

  it('counts at 0°, and not while the thermometer has none or is gone', async () => {
    dialogs.answers['Action Required'] = ['OK'];
    await store.addComplianceAction({ id: 1, description: 'Turn it up' });
    // 0 equals the low limit, which already counts as outside, hence the action. Taken for a
    // missing value, it would not be sent at all.
    await measure(0, fridge('1'));
    expect(bodies(EQUIPMENT)).toMatchObject([{ temperature: 0, correctiveActionId: '1' }]);
    await measure(null, fridge('1'));
    // The reading of 3° belongs to the connected thermometer: when that is gone, `latest` falls
    // back to null and "Save" has nothing to store.
    wizard.measured(3);
    probe.set(null);
    dialogs.answers['Item 1'] = ['Save'];
    await wizard.launch(fridge('1'));
    expect(bodies(EQUIPMENT)).toHaveLength(1);
  });

  it('outside the limit is stored after a word about it, or not at all where it must comply', async () => {
    await measure(6, fridge('1'));
    expect(bodies(EQUIPMENT)).toEqual([]);
    dialogs.answers['Action Required'] = ['OK', 'OK'];
    quickMode.set(true);
    // The first must comply: after the OK it is left open without a request, and quick mode still
    // goes on to the second, which is stored.
    await measure(6, fridge('1', { complianceRequired: true }), fridge('2'));
    expect(bodies(EQUIPMENT)).toHaveLength(1);
    expect(results()).toEqual([null, '502']);
  });

  it('ends quick mode where the service does not take it, but not where only the tick fails', async () => {
    quickMode.set(true);
    const [first, second, third] = [fridge('1'), fridge('2'), fridge('3')];
    let sent = 0;
    // The third answer has no `recordId`, which counts as not uploaded. Quick mode stops there,
    // and the fourth sub-task is not measured.
    server.on(EQUIPMENT, () => (++sent === 3 ? {} : { recordId: sent }));
    // The first tick fails after its upload, so the service has the check and quick mode goes on.
    lostCompletions = 1;
    dialogs.answers['Error'] = ['OK'];
    await measure(3, first, second, third, fridge('4'));
    expect(results()).toEqual([null, '502', null, null]);
    expect(messages()).toEqual([
      'Error: The check is saved, but "Item 1" could not be completed.',
      expect.stringContaining('3° for "Item 3" could not be uploaded.'),
    ]);
  });

  it('waits on the device when it could not be uploaded, and reaches the service once', async () => {
    const measuredAt = TestBed.inject(Clock).now();
    server.on(EQUIPMENT, () => {
      shown.set(false);
      return Promise.reject(new Error('The network is gone'));
    });
    await measure(3, fridge('1'));
    expect(results()).toEqual([null]);
    // Nobody tries again from another screen.
    expect(dialogs.shown.at(-1)).toMatchObject({ title: 'Error', buttons: undefined });
    shown.set(true);

    // The next day, after a restart, with another thermometer reading and another task open.
    vi.mocked(TestBed.inject(Clock).now).mockReturnValue(measuredAt + 86_400_000);
    // A second instance stands for the restart: it can know the reading only from what was kept
    // outside the first.
    const afterRestart = TestBed.runInInjectionContext(() => new UnsavedReadings());
    const [reading] = afterRestart.of(QUAY, '1');
    const other = { id: '2', name: 'Hygiene', subTasks: [{ ...fridge('1'), id: '9' }] };
    // Another task, person and day are open now, and the thermometer will say 9°. None of it may
    // get into the old reading or its completion.
    openTask.set({ companyId: QUAY, personId: '32', date: '2018-06-07', task: other });
    wizard.measured(9);
    // The service has had it all the time.
    const checks = [measuredAt - 5000, measuredAt - 123].map((checkDateTime, index) => ({
      checkId: 910 + index,
      recordId: 920 + index,
      checkDateTime,
    }));
    const pagingInfo = { currentPage: 1, maxResultsPerPage: 100, totalItems: 2 };
    // The check at `measuredAt - 123` is the same moment cut to the whole second and has record
    // 921. The one from five seconds earlier, record 920, must not be taken for it.
    server.on(`GET haccp/v1/check/equipment/${QUAY}/41`, { results: checks, pagingInfo });
    // The second try comes while the first is at work and returns at once.
    await Promise.all([wizard.tryAgain(reading), wizard.tryAgain(reading)]);

    // The one request is the first, whose answer was lost. The check found in the list takes the
    // place of another upload.
    expect(bodies(EQUIPMENT)).toHaveLength(1);
    expect(bodies(complete('1'))).toEqual([
      { personId: '31', companyId: QUAY, date: '06/06/2018' },
    ]);
    expect(await store.getAllEquipChecks(QUAY)).toMatchObject([
      { record_id: '921', temperature: 3, start_time: measuredAt },
    ]);
    expect([results(), TestBed.inject(UnsavedReadings).of(QUAY, '1')]).toEqual([[null], []]);
  });

  it('is never deleted before the service has it, unless that refuses it and somebody agrees', async () => {
    const clock = vi.mocked(TestBed.inject(Clock).now);
    const today = clock();
    const unsaved = TestBed.inject(UnsavedReadings);
    server.on(EQUIPMENT, () => status(503));
    // The first one is measured with a clock that is a month behind.
    clock.mockReturnValue(today - 30 * 86_400_000);
    await measure(3, fridge('1'));
    clock.mockReturnValue(today);
    await measure(4, fridge('2'));
    // Neither an age of 30 days nor a second failed reading pushes the first one out.
    expect([unsaved.of(QUAY, '1').length, unsaved.of(QUAY, '2').length]).toEqual([1, 1]);

    // Somebody else may send it, or the same person later.
    for (const code of [401, 403, 429]) {
      server.on(EQUIPMENT, () => status(code));
      await wizard.tryAgain(unsaved.of(QUAY, '1')[0]);
    }
    expect(dialogs.shown.map(({ title }) => title)).not.toContain('Not Accepted');
    server.on(EQUIPMENT, () => status(404));
    dialogs.answers['Not Accepted'] = ['Keep', 'Remove'];
    for (const left of [1, 0]) {
      await wizard.tryAgain(unsaved.of(QUAY, '1')[0]);
      expect(unsaved.of(QUAY, '1')).toHaveLength(left);
    }
    expect(unsaved.of(QUAY, '2')).toHaveLength(1);
    expect(messages().at(-1)).toContain('The server refuses 3° for "Item 1"');
  });

  it('completes its sub-task at the second try, without being uploaded again', async () => {
    let uploads = 0;
    // The first upload fails, the second passes but its tick fails, and the third round repeats
    // the tick alone: two uploads in three rounds.
    server.on(EQUIPMENT, () => (++uploads === 1 ? status(503) : { recordId: 900 }));
    lostCompletions = 1;
    dialogs.answers['Error'] = ['Try Again', 'Try Again'];
    await measure(3, fridge('1'));
    expect(results()).toEqual(['501']);
    expect(bodies(EQUIPMENT)).toHaveLength(2);
  });

  it('is not asked for again once its sub-task has been signed off, though the service has the check', async () => {
    dialogs.answers['Error'] = ['Try Again', 'OK'];
    lostCompletions = 1;
    // `measure` sets its own answer for the completion before the launch, so the one with 409 has
    // to replace it from within the upload.
    server.on(EQUIPMENT, () => {
      // A manager is quicker than the second try.
      server.on(complete('1'), () => status(lostCompletions-- > 0 ? 500 : 409));
      return { recordId: 900 };
    });
    await measure(3, fridge('1'));
    expect([bodies(EQUIPMENT).length, bodies(complete('1')).length]).toEqual([1, 2]);
    expect(messages().at(-1)).toContain('"Item 1" can no longer be completed');
    expect(TestBed.inject(UnsavedReadings).of(QUAY, '1')).toEqual([]);
  });

  it('of a new day never completes a task of the day before', async () => {
    const close = vi.fn();
    for (const popups of [1, 2]) {
      // The popup with the temperature, or the one with what to do, stays open overnight.
      let opened = 0;
      const open = vi.spyOn(dialogs, 'open').mockImplementation((options) => {
        // Popups before the last one are answered with their last button, "Save", and close at
        // once. The last one closes only through `close`.
        if (++opened < popups) options.buttons!.at(-1)!.tapped!();
        const closed = new Promise<void>((gone) => {
          if (opened < popups) return gone();
          close.mockImplementationOnce(gone);
        });
        return { options, closed, close };
      });
      const measuring = measure(6, fridge('1'));
      await vi.waitFor(() => expect(open).toHaveBeenCalledTimes(popups));
      openTask.update((it) => ({ ...it!, date: '2018-06-07' }));
      await measuring;
      // `close` counts over both rounds, once in each: the popup that was answered in the second
      // round is not closed again.
      expect(close).toHaveBeenCalledTimes(popups);
      open.mockRestore();
    }
    expect(server.requests).toEqual([]);
  });

  it('of a food joins the record that was begun the same day', async () => {
    await measure(3, soup('1'));
    await measure(4, soup('2'));
    expect(bodies(RECORD)).toHaveLength(1);
    expect(bodies(FOOD)).toMatchObject([{ foodRecordID: '800' }, { foodRecordID: '800' }]);
    const [record] = await store.getAllFoodRecords(QUAY);
    expect(record).toMatchObject({ local_food_record_id: '004503123', food_type_name: 'Soup' });
    const checks = await store.getAllFoodChecksByFoodRecord(QUAY, '004503123');
    // The clock has not moved between the two checks, so the id of the second is left open.
    expect(checks.map(({ id, temperature }) => [id, temperature])).toEqual([
      ['0045123003', 3],
      [expect.any(String), 4],
    ]);
    vi.mocked(TestBed.inject(Clock).now).mockReturnValue(1_528_362_000_123 + 86_400_000);
    await measure(3, soup('3'));
    expect(bodies(RECORD)).toHaveLength(2);
  });

  it('names its record also where another one has taken the id, and completes without the device', async () => {
    // The id that the soup would get is already used in the other outlet, so the test looks up
    // which id the record of `QUAY` really has.
    await store.addFoodRecord({ localFoodRecordId: '004503123', companyId: MILL });
    await measure(3, soup('1'));
    const [{ local_food_record_id: localId }] = await store.getAllFoodRecords(QUAY);
    expect(await store.getAllFoodChecksByFoodRecord(QUAY, localId)).toHaveLength(1);

    // Once the service has the check, a failure to store it on the device neither stops the
    // completion nor opens a message.
    vi.spyOn(store, 'addFoodCheck').mockRejectedValue(new Error('disk full'));
    await measure(3, soup('2'));
    expect([results(), messages()]).toEqual([['502'], []]);
  });

  // Known reasons are shown in their own words, while the unknown process ends in the general text
  // for unexpected errors.
  it.each([
    [
      'an appliance of another outlet',
      fridge('1', { itemId: '43' }),
      "Can't find temperature limits",
    ],
    ['a food without this limit', soup('1', '12000005'), "Can't find temperature limits"],
    ['an unknown process', soup('1', '12000009'), 'Error validating temperature.'],
    ['an unknown action', fridge('1', { itemId: '42' }), 'Corrective action is not defined'],
  ])('is not stored for %s', async (_, subTask, message) => {
    await measure(9, subTask);
    expect(messages()).toEqual([expect.stringContaining(message)]);
    expect(server.requests).toEqual([]);
  });
});
