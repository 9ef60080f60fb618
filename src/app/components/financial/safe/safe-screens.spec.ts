import { signal, type Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService, TransitionService } from '@uirouter/core';
import { ApiService } from '../../../../common/api.service';
import type { SafeConfig } from '../../../../common/cash/safe-records';
import { fakePlatform } from '../../../../testing/fake-platform';
import { FakeServer, later, status } from '../../../../testing/fake-server';
import { screenReady } from '../../../../testing/screen-ready';
import { TestDialogs } from '../../../../testing/test-dialogs';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { NotePopup, type NoteRequest } from '../../../core/dialogs/note-popup';
import { EventBus } from '../../../core/event-bus';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { NavigationHistory } from '../../../core/navigation/navigation-history';
import { SafeMngmtSafeCountCtrl } from './actions/safe-mngmt-safe-count.ctrl';
import { SafeMngmtGlobalConfirmations } from './booking/safe-mngmt-global-confirmations.ctrl';
import { SafeMngmtGlobalSubmission } from './booking/safe-mngmt-global-submission.ctrl';
import { type BookedAction, SafeEntries } from './safe-entries';
import { SafeMngmtCtrl } from './safe-mngmt.ctrl';

const POST = 'POST safe/transaction/9/1';
const CHECK = 'GET safe/transaction/9/1/checkVariance';
const config: SafeConfig = {
  allFloats: [],
  lodgementsInSafe: [],
  maxVarianceCount: 1,
  currency: { symbol: '£', denominations: [{ id: '10', display: '£20', value: 20 }] },
};
const session = {
  outletId: '9',
  safe: { id: '1', name: 'Office' },
  user: { id: '2', knownAs: 'Ann' },
};

let server: FakeServer;
let dialogs: TestDialogs;
let notes: NoteRequest[];
/** What is answered to them; null for the button that leaves things as they are. */
let explanations: (string | null)[];
const here = { state: { name: '' }, params: {}, shown: signal(true) };
const go = vi.fn(async () => undefined);

beforeEach(() => {
  go.mockClear();
  notes = [];
  explanations = [];
  server = new FakeServer();
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular({ animated: false }),
      server.provider,
      ...fakePlatform({ settings: { currentCompanyId: '9' } }),
      { provide: CURRENT_SCREEN, useValue: here },
      { provide: Dialogs, useClass: TestDialogs },
      { provide: NavigationHistory, useValue: { backView: () => null } },
      { provide: StateService, useValue: { go } },
      { provide: TransitionService, useValue: { onBefore: () => () => undefined } },
      {
        provide: NotePopup,
        useValue: {
          ask: async (request: NoteRequest) => {
            notes.push(request);
            return explanations.shift();
          },
        },
      },
    ],
  });
  TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
  dialogs = TestBed.inject(Dialogs) as TestDialogs;
});

async function open(
  screen: Type<unknown>,
  params: { action?: BookedAction; entries?: SafeEntries; config?: SafeConfig } = {},
) {
  here.params = { config, session, ...params };
  const fixture = TestBed.createComponent(screen);
  await screenReady(fixture);
  const page = fixture.nativeElement as HTMLElement;
  return {
    text: () => page.textContent.replace(/\s+/g, ' '),
    ready: () => screenReady(fixture),
    leave: () => fixture.destroy(),
    tap: async (name: string) => {
      const named = (button: HTMLElement) =>
        button.textContent.trim() || button.shadowRoot?.querySelector('button')?.ariaLabel;
      const buttons = [...page.querySelectorAll('ion-button')];
      buttons.find((button) => named(button) === name)!.click();
      await screenReady(fixture);
    },
  };
}

it('takes no float whose balance somebody has emptied, but one that came without', async () => {
  const bar = { id: '20', name: 'Bar', lastBalance: 150 };
  const hall = { id: '21', name: 'Hall', lastBalance: null };
  const entries = new SafeEntries();
  entries.SAFE_COUNT.checkFloat(bar, { isInSafe: true, balance: null });
  entries.SAFE_COUNT.checkFloat(hall, { isInSafe: true });
  const floats = { ...config, allFloats: [bar, hall], doCountFloatBalance: true };
  const params = { action: 'SAFE_COUNT', entries, config: floats } as const;
  here.state.name = 'tab.safeMngmtConfirmTillFloat';
  const screen = await open(SafeMngmtGlobalConfirmations, params);
  await screen.tap('Next');
  expect(dialogs.shown.at(-1)!.text).toBe('Please correct the marked amounts.');
  expect(go).not.toHaveBeenCalled();
  entries.SAFE_COUNT.checkFloat(bar, { balance: 0 });
  await screen.tap('Next');
  expect(go).toHaveBeenCalledOnce();
});

describe('the safe count', () => {
  let entries: SafeEntries;
  beforeEach(() => {
    entries = new SafeEntries();
    entries.SAFE_COUNT.money.set({ '10': { looseCount: '25' } });
  });

  it('is counted again as often as the outlet allows, and then explained', async () => {
    server.on(CHECK, { varianceStatus: 'VARIANCE_TOO_LARGE', variance: 20 });
    explanations = [null, 'Found a note'];
    const shows = { ...config, showExpectedSafeBalance: true };
    const screen = await open(SafeMngmtSafeCountCtrl, { entries, config: shows });
    expect(screen.text()).toContain('Office (£500.00)');
    await screen.tap('Next');
    expect(go).not.toHaveBeenCalled();
    await screen.tap('Next');
    expect(notes.map(({ text, cancel }) => [text?.split('\n')[0], cancel])).toEqual([
      [
        'There is a large variance with your count total. The expected count amount is £480.',
        'Re-count',
      ],
      [
        'There is a large variance with your count total (expected £480), and you have exceeded the maximum number of re-counts.',
        undefined,
      ],
    ]);
    expect(server.requests[0].query).toEqual({ count: '500' });
    expect(entries.SAFE_COUNT.varianceNote).toBe('Found a note');
    expect(go).toHaveBeenCalledOnce();

    // An explanation belongs to the count that it was given for.
    server.on(CHECK, { varianceStatus: 'VARIANCE_OK', variance: 0 });
    await screen.tap('Next');
    expect(entries.SAFE_COUNT.varianceNote).toBe('');
  });

  it.each([
    ['cannot be checked', '25', status(503), 'Error submitting safe information'],
    ['is mistyped', '2x', { varianceStatus: 'VARIANCE_OK' }, 'correct the marked amounts'],
  ])('stays when it %s', async (_, looseCount, answer, text) => {
    server.on(CHECK, answer);
    entries.SAFE_COUNT.money.set({ '10': { looseCount } });
    const screen = await open(SafeMngmtSafeCountCtrl, { entries });
    await screen.tap('Next');
    expect(dialogs.shown[0].text).toContain(text);
    expect(go).not.toHaveBeenCalled();
    expect(entries.SAFE_COUNT.money()).toEqual({ '10': { looseCount } });
  });
});

describe('the summary', () => {
  const params = () => ({ action: 'SAFE_PAYOUT' as const, entries: new SafeEntries() });

  it('books once, however often it shows', async () => {
    const answer = later<unknown>();
    server.on(POST, answer.promise);
    const payout = params();
    const first = await open(SafeMngmtGlobalSubmission, payout);
    first.leave();
    const again = await open(SafeMngmtGlobalSubmission, payout);
    expect(again.text()).not.toContain('successful');
    answer.resolve({ balance: 0, transactionTimeMillis: 1 });
    await again.ready();
    again.leave();
    const third = await open(SafeMngmtGlobalSubmission, payout);
    expect(third.text()).toMatch(/Safe Payout successful! Finish$/);
    expect(server.calls).toEqual([POST]);
  });

  it('leads back to the menu with what was entered when it fails', async () => {
    server.on(POST, status(400));
    const payout = params();
    await open(SafeMngmtGlobalSubmission, payout);
    expect(dialogs.shown[0].text).toContain('Error submitting safe information');
    const [state, handedOn] = go.mock.calls[0] as unknown[];
    expect(state).toBe('tab.safeMngmtActions');
    expect(handedOn).toMatchObject({ config, entries: payout.entries });
    server.on(POST, {});
    await open(SafeMngmtGlobalSubmission, payout);
    expect(server.calls).toEqual([POST, POST]);
  });

  it.each([
    ['tab.safeMngmtActions', { allFloats: [], lodgementsInSafe: [] }],
    ['tab.financial', status(500)],
  ])('ends at %s', async (state, answer) => {
    server.on(POST, {}).on('GET safe/transaction/9/config', answer);
    const screen = await open(SafeMngmtGlobalSubmission, params());
    await screen.tap('Finish');
    expect(go).toHaveBeenCalledWith(state, expect.anything(), { location: 'replace' });
  });
});

describe('the access to the safes', () => {
  const safes = (...names: string[]) => ({
    safes: names.map((name, index) => ({ id: String(index + 1), name })),
    users: [],
  });

  it.each([
    [safes('Office', 'Bar'), 'Please select safe and employee.', ['Safe*', 'Employee*']],
    [safes('Office'), 'Please select employee.', ['Employee*']],
    [safes(), 'No safe(s) for this Outlet.', []],
  ])('asks for what there is to choose (%#)', async (answer, caption, labels) => {
    server.on('GET safe/transaction/9/config', answer);
    const screen = await open(SafeMngmtCtrl);
    expect(screen.text()).toContain(caption);
    const fields = [...document.querySelectorAll('ion-select')].map(({ label }) => label);
    expect(fields).toEqual(labels);
    expect(screen.text()).toContain('Verify');
  });

  it('forgets the former outlet’s at the change, also when the new ones cannot be loaded', async () => {
    server.on('GET safe/transaction/9/config', safes('Office'));
    const screen = await open(SafeMngmtCtrl);
    TestBed.inject(EventBus).emit('companyChanged', '8');
    await screen.ready();
    expect(screen.text()).toContain('The safes could not be loaded');
    expect(screen.text()).not.toContain('Please select');
  });
});
