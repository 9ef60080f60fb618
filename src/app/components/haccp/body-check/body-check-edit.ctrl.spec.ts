import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { ApiService } from '../../../../common/api.service';
import { FakeServer, later, status } from '../../../../testing/fake-server';
import { memoryDatabase } from '../../../../testing/memory-database';
import { onScreen } from '../../../../testing/on-screen';
import { screenReady } from '../../../../testing/screen-ready';
import { TestDialogs } from '../../../../testing/test-dialogs';
import { phoneWithThermometers } from '../../../../testing/thermometers';
import { Dialogs, type PopupOptions } from '../../../core/dialogs/dialogs';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { NavigationHistory } from '../../../core/navigation/navigation-history';
import { BodyCheckSQLService } from '../../../domain/haccp/body-check-sql.service';
import { ProbeService } from '../../../domain/probes/probe.service';
import { HaccpBodyCheckEditCtrl } from './body-check-edit.ctrl';

const SEND = 'POST haccp/v2/check/body';
const ann = { id: 31, firstName: 'Ann', lastName: 'Lee', companyId: 7 };

describe('a new body temperature check', () => {
  const goBack = vi.fn();
  const params: { prevCheck: { employeeId: string } | null } = { prevCheck: null };
  let phone: ReturnType<typeof phoneWithThermometers>;
  let server: FakeServer;
  let dialogs: TestDialogs;
  let page: HTMLElement;
  let ready: () => Promise<void>;

  beforeEach(() => {
    goBack.mockClear();
    phone = phoneWithThermometers({ settings: { currentCompanyId: '7' } });
    const limit = { lowLimit: 35, lowCorrectiveAction: 1, highLimit: 38, highCorrectiveAction: 3 };
    server = new FakeServer()
      .on('GET hrm/employees/7/currentStaff', [ann])
      .on('GET hrm/employees/7/loanedInStaff', [])
      .on('GET haccp/v2/limits/body/staff', { id: 5, ...limit })
      .on('GET haccp/v2/limits/body/customer', { id: 6, ...limit })
      .on('GET haccp/v1/actions', [
        { id: 1, description: 'Measure again' },
        { id: 3, description: 'Send <b>home</b>' },
      ])
      .on(SEND, { recordId: 1 });
    TestBed.configureTestingModule({
      providers: [
        onScreen,
        provideIonicAngular({ animated: false }),
        ...phone.providers,
        server.provider,
        memoryDatabase(),
        { provide: Dialogs, useClass: TestDialogs },
        { provide: StateService, useValue: {} },
        { provide: NavigationHistory, useValue: { backView: () => ({}), goBack } },
        { provide: CURRENT_SCREEN, useValue: { params, shown: signal(true) } },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    dialogs = TestBed.inject(Dialogs) as TestDialogs;
    void TestBed.inject(BodyCheckSQLService).createTable();
  });

  /** With the thermometer connected already. */
  async function open(measured: number | 'low', prevCheck: { employeeId: string } | null = null) {
    params.prevCheck = prevCheck;
    const { wand } = phone.thermometers;
    await TestBed.inject(ProbeService).connect({ ...wand, title: wand.name, measure_unit: 0 });
    const fixture = TestBed.createComponent(HaccpBodyCheckEditCtrl);
    page = fixture.nativeElement as HTMLElement;
    ready = async () => {
      await screenReady(fixture);
    };
    await ready();
    await measure(measured);
  }

  const measure = async (temperature: number | 'low') => {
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
  const figure = () => page.querySelector<HTMLIonInputElement>('temperature-field ion-input')!;
  const titles = () => dialogs.shown.map(({ title }) => title);
  const stored = async () =>
    (await TestBed.inject(BodyCheckSQLService).getAllBodyChecks('7')).map(
      ({ employeeName, temperature, actionId }) => [employeeName, temperature, actionId],
    );

  it('is saved once, however often the thermometer is pressed meanwhile', async () => {
    await open(38.2, { employeeId: '31' });
    const closed = later<void>();
    const popup = vi.spyOn(dialogs, 'open').mockImplementation((options: PopupOptions) => {
      return { options, closed: closed.promise, close: () => undefined };
    });
    await press();
    await measure(20);
    await press();
    await tapDone();
    expect(popup).toHaveBeenCalledOnce();
    expect(popup.mock.calls[0][0].markup).toBe(
      'Submitted temperature (38.2 °C) must be <b>below</b> required (38 °C).<br/><br/>Send &lt;b&gt;home&lt;/b&gt;',
    );
    const wayBack = later<void>();
    goBack.mockReturnValueOnce(wayBack.promise);
    closed.resolve();
    await press();
    await tapDone();
    expect(goBack).toHaveBeenCalledOnce();
    // The screen before could not be loaded: the button leads there again.
    wayBack.reject(new Error());
    await ready();
    await tapDone();
    expect(goBack).toHaveBeenCalledTimes(2);
    expect(await stored()).toEqual([['Ann Lee', 38.2, '3']]);
  });

  it('keeps a captured temperature that was refused until it is submitted by hand', async () => {
    await open(36.5);
    await press();
    await measure(20);
    await press();
    expect([titles(), figure().value]).toEqual([['Invalid Fields'], '36.5']);
    page
      .querySelector('ion-segment')!
      .dispatchEvent(new CustomEvent('ionChange', { detail: { value: 'Customer' } }));
    await tapDone();
    expect(await stored()).toEqual([['Customer', 36.5, null]]);
  });

  it('takes readings again after a press without one', async () => {
    await open('low', { employeeId: '-1' });
    await press();
    expect([titles(), figure().readonly]).toEqual([['Invalid Fields'], true]);
    await measure(36.5);
    await press();
    expect(await stored()).toEqual([['Customer', 36.5, null]]);
  });

  it('does not let a fever pass when the actions cannot be loaded', async () => {
    server.on('GET haccp/v1/actions', () => status(500));
    await open(40, { employeeId: '31' });
    await press();
    expect(titles()).toEqual(['Error']);
    expect([await stored(), server.calls.includes(SEND)]).toEqual([[], false]);
    expect(goBack).not.toHaveBeenCalled();
  });

  it('keeps the form when neither the device nor the service could store the check', async () => {
    server.on(SEND, () => status(500));
    await open(36.5, { employeeId: '31' });
    const full = vi.spyOn(TestBed.inject(BodyCheckSQLService), 'addBodyCheck');
    full.mockRejectedValue(new Error('full'));
    await tapDone();
    await measure(20);
    expect([titles(), figure().value]).toEqual([['Error'], '36.5']);
    expect(goBack).not.toHaveBeenCalled();
    full.mockRestore();
    await tapDone();
    expect(await stored()).toEqual([['Ann Lee', 36.5, null]]);
  });
});
