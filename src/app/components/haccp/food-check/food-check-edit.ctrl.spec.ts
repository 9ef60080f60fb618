/*
 * Plays through the food check screen with a fake thermometer, an in-memory database and a fixed
 * clock. The setup stores processes, foods, temperature limits and actions, and then open connects
 * the thermometer, creates the screen and sets a reading. The specs choose food and process,
 * submit with the thermometer's button or the check mark, and compare the dialogs, the navigation
 * and the stored rows. The foods and limits are chosen so that each leads to a different verdict
 * or error.
 */
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { signal } from '@angular/core';
import { By } from '@angular/platform-browser';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { FakeServer, later } from '../../../../testing/fake-server';
import { memoryDatabase } from '../../../../testing/memory-database';
import { onScreen } from '../../../../testing/on-screen';
import { screenReady } from '../../../../testing/screen-ready';
import { TestDialogs } from '../../../../testing/test-dialogs';
import { phoneWithThermometers } from '../../../../testing/thermometers';
import { Clock } from '../../../core/clock';
import { Dialogs, type PopupOptions } from '../../../core/dialogs/dialogs';
import { EventBus } from '../../../core/event-bus';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import type { FoodRecord } from '../../../domain/haccp/haccp-tables';
import { HACCPService } from '../../../domain/haccp/haccp.service';
import { ProbeService } from '../../../domain/probes/probe.service';
import { HaccpCommonService } from '../haccp-common.service';
import { HACCPFoodCheckEditCtrl } from './food-check-edit.ctrl';

const QUAY = '7';
const MILL = '8';
const COOKING = '12000001';
const COOLING = '12000002';
/**
 * Falls in January 2027 in any time zone, as the expected local time requires. The 42 milliseconds
 * show that the stored time is not rounded to seconds.
 */
const NOW = 1_800_000_000_042;

describe('a new food check', () => {
  const go = vi.fn();
  // Both null and the text "undefined" stand for no earlier check. The object is shared, so open
  // sets it anew for every screen.
  const params: { prevCheck: FoodRecord | 'undefined' | null } = { prevCheck: null };
  let phone: ReturnType<typeof phoneWithThermometers>;
  let dialogs: TestDialogs;
  let store: HACCPService;
  let fixture: ComponentFixture<HACCPFoodCheckEditCtrl>;
  let page: HTMLElement;

  beforeEach(async () => {
    go.mockClear();
    phone = phoneWithThermometers({ settings: { currentCompanyId: QUAY } });
    TestBed.configureTestingModule({
      providers: [
        onScreen,
        provideIonicAngular({ animated: false }),
        ...phone.providers,
        new FakeServer().provider,
        memoryDatabase(),
        { provide: Dialogs, useClass: TestDialogs },
        { provide: StateService, useValue: { go } },
        { provide: CURRENT_SCREEN, useValue: { params, shown: signal(true) } },
      ],
    });
    dialogs = TestBed.inject(Dialogs) as TestDialogs;
    store = TestBed.inject(HACCPService);
    vi.spyOn(TestBed.inject(Clock), 'now').mockReturnValue(NOW);
    await TestBed.inject(HaccpCommonService).createTables();
    await store.replaceFoodProcesses([
      { id: COOLING, name: 'cooling' },
      { id: COOKING, name: 'Cooking' },
      { id: '12000004', name: 'Hot Serve' },
    ]);
    // The columns are id, outlet, name, cooking limit and cooling limit. Food 1200441 exists in
    // both outlets under different names and limits, so a lookup by id alone could find the wrong
    // one. The limit "gone" is never stored.
    for (const [id, companyId, name, cookingLimit, coolingLimit] of [
      ['1200441', MILL, 'Soup of the mill', 'cold', null],
      ['1200441', QUAY, 'Soup', 'hot', 'cold'],
      ['55', QUAY, 'Burger', 'hot', null],
      ['56', QUAY, 'Mousse', null, 'gone'],
      ['57', QUAY, 'Pie', 'unknown action', null],
    ]) {
      await store.addFoodType({ id: id!, companyId, name, cookingLimit, coolingLimit });
    }
    // Has a lower bound only: 63.5 and 20 fall short of 74 and call for action 1, while 80
    // complies.
    await store.addTempLimit({
      id: 'hot',
      lowLimit: 74,
      lowCorrectiveAction: 1,
      complianceAction: 3,
    });
    // Has an upper bound only: 9 exceeds 8 and calls for action 2, while 5 complies.
    await store.addTempLimit({
      id: 'cold',
      highLimit: 8,
      highCorrectiveAction: 2,
      complianceAction: 3,
    });
    // Action 99 is not among the actions stored below, so a reading under 74 finds no text for
    // what to do.
    await store.addTempLimit({ id: 'unknown action', lowLimit: 74, lowCorrectiveAction: 99 });
    await store.addComplianceAction({ id: 1, description: 'Cook on' });
    await store.addComplianceAction({ id: 2, description: 'Chill it' });
    await store.addComplianceAction({ id: 3, description: 'None' });
  });

  const ready = async () => {
    await screenReady(fixture);
  };
  /** With the thermometer connected already. */
  async function open(measured: number, prevCheck: typeof params.prevCheck = 'undefined') {
    // Must precede the creation of the component, so that the screen finds its parameters from the
    // start.
    params.prevCheck = prevCheck;
    const { wand } = phone.thermometers;
    await TestBed.inject(ProbeService).connect({ ...wand, title: wand.name, measure_unit: 0 });
    fixture = TestBed.createComponent(HACCPFoodCheckEditCtrl);
    page = fixture.nativeElement as HTMLElement;
    await ready();
    // Comes after the first drawing, so the reading reaches a screen that is already there.
    await measure(measured);
  }
  async function begun(): Promise<FoodRecord> {
    // The batch number is the text "undefined", which the screen is expected to show as an empty
    // field.
    await store.addFoodRecord({
      localFoodRecordId: 'lunch',
      companyId: QUAY,
      foodTypeID: '1200441',
      foodTypeName: 'Soup',
      foodOperationID: COOKING,
      batchNo: 'undefined',
    });
    // Returns the row as read back from the database, so it can be passed as the parameter and
    // later compared with what is stored.
    return (await store.getAllFoodRecords(QUAY))[0];
  }

  const chooser = () => fixture.debugElement.query(By.css('name-chooser'));
  const chooseFood = async (id: string) => {
    // Fires the chooser's outputs directly, without going through its own list. The choice is
    // followed by the closing, and specs that need the chooser open again must say so themselves.
    chooser().triggerEventHandler('chosen', { id });
    chooser().triggerEventHandler('isOpenChange', false);
    await ready();
  };
  const process = () => page.querySelector<HTMLIonSelectElement>('ion-select')!;
  const chooseProcess = async (value: string) => {
    process().dispatchEvent(new CustomEvent('ionChange', { detail: { value } }));
    await ready();
  };
  const offered = () =>
    [...process().querySelectorAll('ion-select-option')].map((option) => option.textContent);
  // Matches the beginning of the label, so whatever may follow the name in it does not matter.
  const field = (label: string) =>
    [...page.querySelectorAll<HTMLIonInputElement>('ion-input')].find((input) =>
      input.label?.startsWith(label),
    )!;
  const measure = async (temperature: number) => {
    phone.thermometers.wand.temperature = temperature;
    await ready();
  };
  const press = async () => {
    phone.thermometers.wand.pressButton();
    await ready();
  };
  const tapDone = async () => {
    page.querySelector<HTMLElement>('[name="checkmark-outline"]')!.parentElement!.click();
    await ready();
  };
  // A dialog carries either plain text or markup, and both are brought into one form for
  // comparison.
  const messages = () =>
    dialogs.shown.map(({ title, text, markup }) => `${title}: ${text ?? markup}`);

  it('begins a record with its first check, once, however often it is submitted', async () => {
    // A record of the other outlet, there to see that the new record's id does not collide with
    // it.
    await store.addFoodRecord({ localFoodRecordId: '044142001', companyId: MILL });
    await open(63.5);
    expect(chooser().componentInstance.isOpen()).toBe(true);
    await chooseFood('1200441');
    await chooseProcess(COOKING);
    field('Batch').dispatchEvent(new CustomEvent('ionInput', { detail: { value: ' 12 ' } }));
    // Holds the popup open until the spec resolves it, so the further submissions below arrive
    // while the first is unfinished.
    const closed = later<void>();
    const popup = vi.spyOn(dialogs, 'open').mockImplementation((options: PopupOptions) => {
      return { options, closed: closed.promise, close: () => undefined };
    });
    // Two presses and a tap make three submissions, from which one popup, one record and one check
    // may result.
    await press();
    await press();
    await tapDone();
    expect(popup.mock.calls.map(([{ title, markup }]) => `${title}: ${markup}`)).toEqual([
      'Action Required: Submitted temperature (63.5°) must be <b>above</b> required (74°).<br/><br/>Cook on',
    ]);
    // Navigation has to wait until the user has closed the notice about the action.
    expect(go).not.toHaveBeenCalled();
    closed.resolve();
    await ready();
    expect(go.mock.calls).toEqual([['tab.haccpFoodCheckList', {}, { location: 'replace' }]]);

    const [record, ...others] = await store.getAllFoodRecords(QUAY);
    expect(others).toEqual([]);
    // The id must begin with 044142001 and go on for at least one character, so it differs from
    // the record stored above. The batch " 12 " has lost its blanks.
    expect(record).toEqual({
      local_food_record_id: expect.stringMatching(/^044142001./),
      company_id: QUAY,
      batch_no: '12',
      server_food_record_id: null,
      food_type_id: '1200441',
      food_type_name: 'Soup',
      food_operation_id: COOKING,
      food_operation_name: 'Cooking',
      start_time: NOW,
      start_time_locale: expect.stringMatching(/2027.*\d:\d\d:\d\d/),
    });
    // The check points to the new record by its local id and has the same start time. Yes-or-no
    // values and the action's id are stored as text, as in "false" and "1".
    expect(await store.getNonUploadedFoodChecks()).toEqual([
      {
        id: '04410142',
        company_id: QUAY,
        local_food_record_id: record.local_food_record_id,
        temperature: 63.5,
        start_time: NOW,
        start_time_locale: record.start_time_locale,
        is_uploaded: 'false',
        corrective_action: 'Cook on',
        corrective_action_id: '1',
        temp_limit_id: 'hot',
        compliant: 'false',
      },
    ]);
  });

  it('judges a further check by the process chosen now, and leaves the record as it was', async () => {
    const record = await begun();
    // Against the record's own process, cooking, 9° would be too low. Against cooling it is too
    // high, so the message tells which process was used.
    await open(9, record);
    expect(chooser().componentInstance.isOpen()).toBe(false);
    expect([field('Food').value, field('Batch').value, process().value]).toEqual([
      'Soup',
      '',
      COOKING,
    ]);
    await chooseProcess(COOLING);
    await press();
    expect(messages()).toEqual([
      expect.stringContaining('(9°) must be <b>below</b> required (8°)'),
    ]);
    expect(await store.getNonUploadedFoodChecks()).toMatchObject([
      { local_food_record_id: 'lunch', temp_limit_id: 'cold', corrective_action: 'Chill it' },
    ]);
    // The choice of cooling affects the new check alone, and the record still names cooking.
    expect(await store.getAllFoodRecords(QUAY)).toEqual([record]);
  });

  it('offers the processes that the food goes through, and keeps no other', async () => {
    await open(80);
    // Without a food, all processes are offered, sorted by name regardless of case: by character
    // code "cooling" would come last.
    expect(offered()).toEqual(['Cooking', 'cooling', 'Hot Serve']);
    await chooseFood('1200441');
    // The soup has a cooking and a cooling limit but none for hot serving, so that process drops
    // out.
    expect(offered()).toEqual(['Cooking', 'cooling']);
    await chooseProcess(COOLING);
    chooser().triggerEventHandler('isOpenChange', true);
    await press();
    await chooseFood('55');
    // The burger has no cooling limit, so the process chosen for the soup is emptied and not
    // carried over.
    expect([offered(), process().value]).toEqual([['Cooking'], '']);
    await press();
    const refusal = expect.stringContaining('Invalid Fields: Please fill out');
    // Two presses have been made by now, one with the chooser open and one without a process, and
    // both are refused.
    expect(messages()).toEqual([refusal, refusal]);
    await chooseProcess(COOKING);
    await measure(20);
    await tapDone();
    // The check holds 80°, the reading at the button presses, although the thermometer shows 20°
    // when the check mark is tapped.
    expect(await store.getNonUploadedFoodChecks()).toMatchObject([
      { temperature: 80, compliant: 'true' },
    ]);
  });

  // The mousse names a cooling limit that is not stored, and the user stays on the screen. The pie
  // at 20° is below its limit of 74, but its action is unknown, and the screen is left. Neither
  // case may leave a record without a check.
  it.each([
    ['without its limit', '56', COOLING, 'Error: Temperature limit not set.', false],
    ['without the action', '57', COOKING, 'Error: Corrective action is not defined for food', true],
  ])('leaves no record behind %s', async (_, food, chosen, message, leaves) => {
    await open(20);
    await chooseFood(food);
    await chooseProcess(chosen);
    await press();
    expect(messages()).toEqual([expect.stringContaining(message)]);
    expect(await store.getAllFoodRecords(QUAY)).toEqual([]);
    expect(go.mock.calls.length > 0).toBe(leaves);
  });

  it('keeps the reading of a food that the outlet no longer has', async () => {
    const record = await begun();
    // The record still names the soup, but its limits can no longer be looked up.
    await store.replaceFoodTypes(QUAY, []);
    await open(80, record);
    await press();
    expect(messages()).toEqual(['Error: Error validating temperature. Please try again later.']);
    // No check is stored and the screen stays open, so the user can try again with the reading
    // still there.
    expect([await store.getNonUploadedFoodChecks(), go.mock.calls]).toEqual([[], []]);
  });

  it('begins anew when the outlet does not follow the food', async () => {
    await open(5, await begun());
    // Storage is set first, so that the outlet is already the new one when listeners hear the
    // event.
    TestBed.inject(LocalStorageService).set('currentCompanyId', MILL);
    TestBed.inject(EventBus).emit('companyChanged', MILL);
    await ready();
    expect([chooser().componentInstance.isOpen(), field('Food').value]).toEqual([true, null]);
    // The food of the earlier record is gone, so this submission is refused.
    await press();
    expect(messages()).toEqual([expect.stringContaining('Invalid Fields')]);
    await chooseFood('1200441');
    await press();
    // The same food id now gives the mill's own name, which shows that the lookup follows the
    // outlet. The spec picks no process here, and the mill's soup has a limit for cooking only,
    // which 5° meets.
    expect(await store.getAllFoodRecords(MILL)).toMatchObject([
      { food_type_name: 'Soup of the mill' },
    ]);
  });
});
