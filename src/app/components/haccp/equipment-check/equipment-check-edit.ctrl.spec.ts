/*
 * Drives the equipment check page from outside: a fake thermometer gives readings and button
 * presses, and the tests look at the page, the dialogs, the navigation and the rows in an
 * in-memory database. `beforeEach` fills the tables and fixes the time. `open` must run before the
 * other helpers, since it creates the page and sets `page` and `ready`, which they use. The clock
 * stands still, so ids and times of stored checks can be compared exactly.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { FakeServer, later } from '../../../../testing/fake-server';
import { memoryDatabase } from '../../../../testing/memory-database';
import { onScreen } from '../../../../testing/on-screen';
import { screenReady } from '../../../../testing/screen-ready';
import { TestDialogs } from '../../../../testing/test-dialogs';
import { phoneWithThermometers } from '../../../../testing/thermometers';
import { Clock } from '../../../core/clock';
import { Dialogs, type PopupOptions } from '../../../core/dialogs/dialogs';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { HACCPService } from '../../../domain/haccp/haccp.service';
import { ProbeService } from '../../../domain/probes/probe.service';
import { HaccpCommonService } from '../haccp-common.service';
import { HACCPEquipCheckEditCtrl } from './equipment-check-edit.ctrl';

const QUAY = '7';
const MILL = '8';

describe('a new equipment check', () => {
  const go = vi.fn();
  // The page gets this very object through `CURRENT_SCREEN`, so `open` changes its fields and must
  // not replace it.
  const params = { equipId: '', equipName: '' };
  let phone: ReturnType<typeof phoneWithThermometers>;
  let dialogs: TestDialogs;
  let store: HACCPService;
  let page: HTMLElement;
  let ready: () => Promise<void>;

  beforeEach(async () => {
    // The mock is made once for all tests, and several of them count its calls.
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
    await TestBed.inject(HaccpCommonService).createTables();
    // The remainder of this time by 1,000,000 is 42. Appended to the last six characters of
    // '1200441' it gives the id '20044142'.
    vi.spyOn(TestBed.inject(Clock), 'now').mockReturnValue(1_800_000_000_042);
    // Id, outlet and limit. '1200441' exists in both outlets, with the other outlet's row added
    // first, so a lookup by id alone could pick the wrong limit. '45' has no limit, '46' names one
    // that is never added, and '47' belongs to the other outlet alone.
    for (const [id, companyId, temperatureLimitId] of [
      ['1200441', MILL, 'warm'],
      ['1200441', QUAY, 'fridge'],
      ['44', QUAY, 'display'],
      ['45', QUAY, null],
      ['46', QUAY, 'gone'],
      ['47', MILL, 'fridge'],
    ]) {
      await store.addEquipment({ id: id!, companyId, temperatureLimitId });
    }
    // For 'fridge', 0 is too low and calls for action 1, 3.5 is compliant with action 3, and 9 is
    // too warm.
    const bands = { lowLimit: 0, lowCorrectiveAction: 1, midLimit: 5, midCorrectiveAction: 2 };
    await store.addTempLimit({ id: 'fridge', ...bands, complianceAction: 3 });
    await store.addTempLimit({ id: 'warm', lowLimit: 60, lowCorrectiveAction: 1 });
    // Action 99 is not added below, which makes this the limit without a known action.
    await store.addTempLimit({ id: 'display', highLimit: 8, highCorrectiveAction: 99 });
    // The tags are there to show that a description is escaped before it goes into the popup's
    // markup.
    await store.addComplianceAction({ id: 1, description: 'Turn it <b>up</b>' });
    await store.addComplianceAction({ id: 2, description: 'Turn it down' });
    await store.addComplianceAction({ id: 3, description: 'None' });
  });

  /** With the thermometer connected already. */
  async function open(equipId: string, measured: number | 'low') {
    Object.assign(params, { equipId, equipName: 'Fish fridge' });
    const { wand } = phone.thermometers;
    // Connected before the page is created, so the page finds a thermometer and need not ask for
    // one.
    await TestBed.inject(ProbeService).connect({ ...wand, title: wand.name, measure_unit: 0 });
    const fixture = TestBed.createComponent(HACCPEquipCheckEditCtrl);
    page = fixture.nativeElement as HTMLElement;
    ready = async () => {
      await screenReady(fixture);
    };
    await ready();
    await measure(measured);
  }

  // Waits for the page to take in the new reading. 'low' stands for a thermometer that gives no
  // usable number.
  const measure = async (temperature: number | 'low') => {
    phone.thermometers.wand.temperature = temperature;
    await ready();
  };
  // The button on the thermometer submits, as a tap on the page's check mark does.
  const press = async () => {
    phone.thermometers.wand.pressButton();
    await ready();
  };
  const tapDone = async () => {
    // The icon is found by its name, and the click goes to the element around it.
    page.querySelector<HTMLElement>('[name="checkmark-outline"]')!.parentElement!.click();
    await ready();
  };
  const figure = () =>
    page.querySelector<HTMLIonInputElement>('temperature-field ion-input')!.value;
  // A dialog has either plain text or markup, and the text is taken first.
  const messages = () =>
    dialogs.shown.map(({ title, text, markup }) => `${title}: ${text ?? markup}`);
  const stored = () => store.getNonUploadedEquipChecks();
  const readings = async () => (await stored()).map(({ temperature }) => temperature);

  it('is judged by the limit of the current outlet and waits on the device', async () => {
    await open('1200441', 3.5);
    await press();
    expect(messages()).toEqual([]);
    expect(go.mock.calls).toEqual([
      ['tab.haccpEquipCheckList', { haccpAreaId: { value: '' } }, { location: 'replace' }],
    ]);
    // The table gives booleans and the action's id back as text, hence 'false', 'true' and '3'.
    expect(await stored()).toEqual([
      {
        id: '20044142',
        company_id: QUAY,
        record_id: null,
        temperature: 3.5,
        start_time: 1_800_000_000_042,
        start_time_locale: expect.stringMatching(/2027.*\d:\d\d:\d\d/),
        equipment_item_id: '1200441',
        equipment_item_name: 'Fish fridge',
        is_uploaded: 'false',
        corrective_action: 'None',
        corrective_action_id: '3',
        temp_limit_id: 'fridge',
        compliant: 'true',
      },
    ]);
  });

  it('is stored once, however often it is submitted while what to do is shown', async () => {
    await open('1200441', 0);
    // The popup stays open until this promise is resolved, so the presses that follow fall into
    // the time while it is shown.
    const closed = later<void>();
    const popup = vi.spyOn(dialogs, 'open').mockImplementation((options: PopupOptions) => {
      return { options, closed: closed.promise, close: () => undefined };
    });
    await press();
    await measure(9);
    await press();
    await tapDone();
    expect(popup.mock.calls.map(([{ title, markup }]) => [title, markup])).toEqual([
      [
        'Action Required',
        'Submitted temperature (0°) must be <b>above</b> required (0°).<br/><br/>Turn it &lt;b&gt;up&lt;/b&gt;',
      ],
    ]);
    // The 9 measured meanwhile does not replace the submitted 0, and the page is not left before
    // the popup is closed.
    expect([figure(), go.mock.calls.length]).toEqual(['0', 0]);
    closed.resolve();
    await ready();
    await press();
    await tapDone();
    // A reading equal to the low limit is too low already. It also shows that 0 is stored as a
    // temperature and not taken for an empty field. The list must have exactly this one row,
    // despite the further press and tap.
    expect(await stored()).toMatchObject([{ temperature: 0, compliant: 'false' }]);
    expect(go).toHaveBeenCalledOnce();
  });

  it('takes the next press after one without a reading', async () => {
    await open('1200441', 'low');
    await press();
    expect(messages()).toEqual([expect.stringContaining('Invalid Fields: Please fill out')]);
    await measure(4);
    await press();
    expect(await readings()).toEqual([4]);
  });

  it.each([
    ['an appliance without a limit', '45'],
    ['a limit that is not on the device', '46'],
    ['an appliance of another outlet', '47'],
  ])('stays when there is no limit: %s', async (_, id) => {
    // 4 would be compliant with 'fridge', so the missing limit is the sole reason for the message.
    await open(id, 4);
    await press();
    expect(messages()).toEqual(['Error: Temperature limit not set.\n\nPlease set the limit.']);
    expect([await stored(), go.mock.calls]).toEqual([[], []]);
  });

  it('is not stored without the action that its limit names', async () => {
    await open('44', 9);
    await press();
    expect(messages()).toEqual([
      'Error: Corrective action is not defined for equipment temperature limit! Please update limit settings.',
    ]);
    expect(await stored()).toEqual([]);
    // Unlike with a missing limit, the page is left here, although nothing was stored.
    expect(go).toHaveBeenCalledOnce();
  });

  it('keeps a temperature that could not be stored, until it is or another is measured', async () => {
    await open('1200441', 4);
    // The write fails until `mockRestore`, so both presses before that fail.
    const full = vi.spyOn(store, 'addEquipCheck').mockRejectedValue(new Error('full'));
    await press();
    await measure(9);
    expect(messages()).toEqual(['Error: The check could not be saved. Please try again.']);
    // The 4 that failed stays in the field, though the thermometer shows 9 by now.
    expect([figure(), go.mock.calls]).toEqual(['4', []]);
    // This press takes the current reading, so 9 replaces the kept 4 and fails in its turn.
    await press();
    expect(figure()).toBe('9');
    await measure(3);
    full.mockRestore();
    // The tap submits the kept 9 and not the 3 measured since.
    await tapDone();
    expect(await readings()).toEqual([9]);
  });
});
