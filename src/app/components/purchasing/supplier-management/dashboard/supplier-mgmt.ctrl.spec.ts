/*
 * Enters the dashboard and checks what its refresh leaves in the HACCP store on the device. Before
 * each test a first entry stores limit 1 and action 5; the test then changes the server's answers
 * or the connection and enters again. `known` reads the ids back and `TestDialogs` records the
 * popups, so that the stored lists and the message are checked side by side.
 */
import { ApplicationRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { ApiService } from '../../../../../common/api.service';
import { fakePlatform } from '../../../../../testing/fake-platform';
import { FakeServer, status } from '../../../../../testing/fake-server';
import { memoryDatabase } from '../../../../../testing/memory-database';
import { screenReady } from '../../../../../testing/screen-ready';
import { TestDialogs } from '../../../../../testing/test-dialogs';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { ServerService } from '../../../../core/server/server.service';
import { HACCPService } from '../../../../domain/haccp/haccp.service';
import { InventorySupplierMgmtCtrl } from './supplier-mgmt.ctrl';

const LIMITS = 'GET haccp/v2/limits';
const ACTIONS = 'GET haccp/v1/actions';
const noLimits = 'Error downloading temperature limits. Please try again later.';

describe('the dashboard of supplier documents', () => {
  const server = new FakeServer();
  let isConnected: boolean;
  let shown: HTMLElement;

  beforeEach(async () => {
    isConnected = true;
    server
      .on(LIMITS, [{ id: '1', name: 'Chilled' }])
      .on(ACTIONS, [{ id: '5', name: 'Reject' }])
      .on('GET security/isAllowed', { success: true });
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular(),
        server.provider,
        memoryDatabase(),
        ...fakePlatform({ settings: { currentCompanyId: '2' } }),
        { provide: Dialogs, useClass: TestDialogs },
        { provide: StateService, useValue: {} },
        {
          provide: ServerService,
          useValue: {
            getServerURL: () => FakeServer.baseUrl,
            // Reads `isConnected` at each call, so that a test can go offline after the first
            // entry.
            checkConnection: async () => ({ connected: isConnected }),
          },
        },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    await enter();
    // Secures the starting point: a later '1 5' proves that the old lists were kept only if they
    // were there before.
    expect(await known()).toBe('1 5');
  });

  async function enter(): Promise<void> {
    const screen = TestBed.createComponent(InventorySupplierMgmtCtrl);
    shown = screen.nativeElement as HTMLElement;
    // Called by hand, because no navigation takes place here that would do it.
    screen.componentInstance.beforeEnter();
    await screenReady(TestBed.inject(ApplicationRef));
  }

  /** The ids of the limits and actions on the device. */
  async function known(): Promise<string> {
    const store = TestBed.inject(HACCPService);
    const [limits, actions] = [
      await store.getAllTempLimits(),
      await store.getAllComplianceActions(),
    ];
    // Limits come before actions: '2 3 6' is limits 2 and 3 with action 6, and '2' alone means
    // that no action is left.
    return [...limits, ...actions].map(({ id }) => id).join(' ');
  }

  // A row holds the answer for the limits, the answer for the actions, the ids expected and the
  // message, if any. The null in 'a broken list' keeps limit 2 out as well, so limit 1 stays.
  // 'limits alone' shows that the two lists are not one step: the new limit 2 stands beside the
  // old action 5.
  it.each<[string, unknown, unknown, string, string | undefined]>([
    ['new lists', [{ id: '2' }, { id: '3' }], [{ id: '6' }], '2 3 6', undefined],
    ['no limits', [], [{ id: '6' }], '1 5', undefined],
    ['no list of limits', {}, [{ id: '6' }], '1 6', undefined],
    ['no actions', [{ id: '2' }], [], '2', undefined],
    ['a corporate without limits', status(400, {}), [{ id: '6' }], '1 5', undefined],
    ['a failure', status(500, { message: 'down' }), [{ id: '6' }], '1 5', noLimits],
    [
      'a broken list',
      [{ id: '2' }, null],
      [{ id: '6' }],
      '1 5',
      'Error downloading data. Please try again later.',
    ],
    [
      'limits alone',
      [{ id: '2' }],
      status(500),
      '2 5',
      'Error downloading compliance actions. Please try again later.',
    ],
  ])('renews the limits whole or not at all: %s', async (_, limits, actions, expected, message) => {
    server.on(LIMITS, limits).on(ACTIONS, actions);
    await enter();
    expect(await known()).toBe(expected);
    const { shown: popups } = TestBed.inject(Dialogs) as TestDialogs;
    // Compares all popups since the test began, so a silent case also fails when the first entry
    // says something.
    expect(popups.map(({ text }) => text)).toEqual(message ? [message] : []);
  });

  it('keeps what it knows offline, and shows invoices to those who may see them', async () => {
    expect(shown.textContent).toContain('Invoice');
    isConnected = false;
    // `enter` makes a new component whose invoice tile starts hidden, and a failed request leaves
    // it so.
    server.on('GET security/isAllowed', status(500));
    await enter();
    expect(await known()).toBe('1 5');
    expect((TestBed.inject(Dialogs) as TestDialogs).shown[0].title).toBe('No Connection');
    expect(shown.textContent).not.toContain('Invoice');
    expect(shown.textContent).toContain('Credit Notes');
  });
});
