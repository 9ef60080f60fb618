import { TestBed } from '@angular/core/testing';
import { later, type SentRequest, status } from '../../../../testing/fake-server';
import { TestScreen } from '../../../../testing/test-screen';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { EventBus } from '../../../core/event-bus';
import { CashierSessionEndCtrl } from './cashier-session-end.ctrl';
import { CashierSessionManagementCtrl } from './cashier-session-management.ctrl';
import { CashierSessionStartCtrl } from './cashier-session-start.ctrl';

describe('the sessions of a day', () => {
  const session = (id: number, closed?: boolean) => ({
    id,
    personFirstName: `Cashier ${id}`,
    closed,
  });
  const CLOSE = 'End of Night Cash Close';

  async function open() {
    const screen = new TestScreen();
    screen.server
      .on('GET companyDates/currentBusinessDate/7', '2027-03-06')
      .on('GET companyDates/currentBusinessDate/8', '2027-03-07')
      .on('GET cash/cashierSessions/company', [session(1), session(2, true)])
      .on('GET cash/cashsheets', []);
    return screen;
  }

  async function chooseOutlet(screen: TestScreen, id: string) {
    TestBed.inject(LocalStorageService).set('currentCompanyId', id);
    TestBed.inject(EventBus).emit('companyChanged', id);
    await screen.ready();
  }

  it('are those of the business date, and keep the night from being closed', async () => {
    const screen = await open();
    screen.server.on('GET companyDates/currentBusinessDate/7', status(500));
    await screen.open(CashierSessionManagementCtrl);
    expect(screen.text).toContain('The business date could not be loaded');
    screen.server.on('GET companyDates/currentBusinessDate/7', '2027-03-06');
    await screen.tap('Try Again');
    expect(screen.server.requests.at(-1)!.query).toMatchObject({ startDate: '2027-03-06' });
    expect(screen.text).toMatch(
      /Open Cashier Sessions\s*Cashier 1.*Closed Cashier Sessions\s*Cashier 2/,
    );
    await screen.tap(CLOSE);
    expect(screen.dialogs.shown.at(-1)?.text).toContain('There are 1 \nOpen');
    expect(screen.go).not.toHaveBeenCalled();
  });

  it('of the former outlet are gone at once, and so are its late ones', async () => {
    const screen = await open();
    const late = later();
    screen.server.on('GET cash/cashierSessions/company', ({ query }: SentRequest) =>
      query['companyId'] === '7' ? late.promise : status(500),
    );
    await screen.open(CashierSessionManagementCtrl);
    await chooseOutlet(screen, '8');
    late.resolve([]);
    await screen.ready();
    expect(screen.text).toContain('The cashier sessions could not be loaded');
    const button = [...screen.page.querySelectorAll('ion-button')].find((its) =>
      its.textContent.includes(CLOSE),
    )!;
    expect(button.disabled).toBe(true);
  });
});

it('can be started where colleagues lack a name', async () => {
  const screen = new TestScreen();
  const staff = [
    { id: 3, firstName: 'Zoe', lastName: 'Ames' },
    { id: 4, firstName: 'Ana', lastName: null },
  ];
  screen.server.on('GET HRMServicesManager/outlet/staff/', staff);
  await screen.open(CashierSessionStartCtrl);
  const choices = [...screen.page.querySelectorAll('ion-select-option')];
  expect(choices.map((one) => one.textContent.trim())).toEqual([
    'Select Cashier',
    'Ana',
    'Ames Zoe',
  ]);
});

it('is not started once more after a colleague, unless somebody wants another one', async () => {
  const screen = new TestScreen();
  const SESSIONS = 'GET cash/cashierSessions/company';
  const session = (id: number, personId: number) => ({ id, personId, closed: null });
  screen.server
    .on('GET HRMServicesManager/outlet/staff/', [{ id: 3, firstName: 'Zoe', lastName: 'Ames' }])
    .on(SESSIONS, [session(1, 3)])
    .on('POST cash/cashierSession', null);
  await screen.open(CashierSessionStartCtrl);
  await screen.choose('Cashier:', '3');
  await screen.type('Drawer Starting Balance:', '150');
  screen.server.on(SESSIONS, [session(1, 3), session(2, 4), session(3, 3)]);
  const posts = () => screen.server.calls.filter((call) => call.startsWith('POST')).length;
  await screen.tap('Start Session');
  expect(screen.dialogs.shown.at(-1)?.text).toContain('for this cashier meanwhile');
  expect(posts()).toBe(0);
  await screen.tap('Start Session');
  expect(posts()).toBe(1);
});

describe('the end of a session', () => {
  const open = async (prepared: object) => {
    const screen = new TestScreen({ sessionId: '5' });
    screen.server
      .on('GET cash/cashierSession/prepareClose', { id: 5, closeTime: 9, sales: 12, ...prepared })
      .on('POST cash/cashierSession', null);
    await screen.open(CashierSessionEndCtrl);
    const count = async (label: string, text: string) => {
      const field = screen.page.querySelector<HTMLInputElement>(`[aria-label="${label}"]`)!;
      field.value = text;
      field.dispatchEvent(new Event('input'));
      await screen.ready();
    };
    return { screen, count };
  };
  const BALANCE = 'Drawer Ending Balance:';

  it('has the balance that was typed, until the count changes', async () => {
    const { screen, count } = await open({ closeBalance: 900 });
    await count('$20 Quantity', '2');
    await screen.type(BALANCE, '75');
    await count('Quarter Rolls', '1');
    await count('Dime Coins', '3x');
    await screen.tap('End Session');
    expect(screen.dialogs.shown).toHaveLength(1);
    await count('Dime Coins', '3');
    await screen.tap('End Session', 2);
    const posts = screen.server.requests.filter(({ method }) => method === 'POST');
    const ended = { id: 5, closeTime: 9, sales: 12, closed: true, closeBalance: 50.3 };
    expect(posts.map(({ body }) => body)).toEqual([ended]);
  });

  it('is not left without a question once a balance is typed, counted or not', async () => {
    const { screen } = await open({});
    expect(await screen.asksBeforeLeaving()).toBe(false);
    await screen.type(BALANCE, '212.35');
    await screen.tap('Cancel');
    expect(screen.go).toHaveBeenCalledOnce();
    expect(await screen.asksBeforeLeaving()).toBe(true);
  });

  it('replaces no balance unseen that a colleague has counted meanwhile', async () => {
    const { screen, count } = await open({});
    await count('$20 Quantity', '2');
    const PREPARE = 'GET cash/cashierSession/prepareClose';
    screen.server.on(PREPARE, { id: 5, closed: true, closeBalance: null });
    await screen.tap('End Session');
    expect(screen.dialogs.shown.at(-1)?.text).toContain('ended meanwhile. Nothing');
    screen.server.on(PREPARE, { id: 5, closed: true, closeBalance: 212.35 });
    await screen.tap('End Session');
    expect(screen.dialogs.shown.at(-1)?.text).toContain('with a balance of 212.35');
    expect(booked(screen)).toEqual([]);
    screen.server.on('POST cash/cashierSession', () => Promise.reject(new Error()));
    await screen.tap('End Session');
    // What an own try without an answer has left is nobody else's.
    screen.server
      .on(PREPARE, { id: 5, closed: true, closeBalance: 40 })
      .on('POST cash/cashierSession', null);
    await count('$20 Quantity', '3');
    await screen.tap('End Session');
    expect(booked(screen)).toEqual([40, 60]);
    expect(screen.go).toHaveBeenCalledOnce();
  });

  it('counts rolls of each coin', async () => {
    const { screen, count } = await open({});
    for (const [coin, rolls] of Object.entries({ Quarter: 1, Dime: 2, Nickel: 3, Penny: 5 })) {
      await count(`${coin} Rolls`, String(rolls));
    }
    await screen.tap('End Session');
    expect(screen.server.requests.at(-1)!.body.closeBalance).toBe(10 + 2 * 5 + 3 * 2 + 5 * 0.5);
  });

  const booked = (screen: TestScreen) =>
    screen.server.requests.flatMap(({ method, body }) =>
      method === 'POST' ? [body.closeBalance] : [],
    );

  it('names its cashier, and asks before a drawer that nobody has counted is booked as empty', async () => {
    const { screen } = await open({ personFirstName: 'Ana', closeBalance: 212.35 });
    expect(screen.text).toContain('Cashier: Ana');
    await screen.tap('End Session');
    expect(screen.dialogs.shown.at(-1)!.title).toBe('Nothing Counted');
    expect(booked(screen)).toEqual([]);
    screen.dialogs.answers['Nothing Counted'] = ['End Session'];
    await screen.tap('End Session');
    expect(booked(screen)).toEqual([0]);
  });

  it.each([
    [{ closed: true, closeBalance: 212.35 }, null, 212.35],
    [{}, '0', 0],
  ])('is not asked about for %j with the balance %s typed', async (prepared, typed, balance) => {
    const { screen } = await open(prepared);
    if (typed !== null) await screen.type(BALANCE, typed);
    await screen.tap('End Session');
    expect([screen.dialogs.shown, booked(screen)]).toEqual([[], [balance]]);
  });
});
