/*
 * Runs the real waste count screen against a fake server and an in-memory database, working it
 * through its select fields and buttons. What the screen asked for is read from the recorded
 * requests, what it shows from the page, and where it went from the calls to StateService. Each
 * test may change the server's answers midway, which affects the requests made after that.
 */
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { ApiService } from '../../../../../common/api.service';
import { fakePlatform } from '../../../../../testing/fake-platform';
import { FakeServer, later, status } from '../../../../../testing/fake-server';
import { memoryDatabase } from '../../../../../testing/memory-database';
import { screenReady } from '../../../../../testing/screen-ready';
import { TestDialogs } from '../../../../../testing/test-dialogs';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { EventBus } from '../../../../core/event-bus';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { ServerService } from '../../../../core/server/server.service';
import { OutletChoice } from '../../../../domain/outlets/outlet-choice';
import { CountHandOver } from '../count-hand-over';
import { WasteCountCtrl } from './waste-count.ctrl';

const TYPES = 'GET InventoryWebService/inventory/waste/types';
const LIST = 'GET InventoryWebService/inventory/waste/list';
const outlets = [
  { id: '2', corporateId: '1', code: 'QUAY', companyName: 'Quay' },
  { id: '3', corporateId: '1', code: 'MILL', companyName: 'Mill' },
];
const waste = { countTypeId: '7', description: 'Waste' };
const meals = { countTypeId: '8', description: 'Staff Meals' };

describe('the list of waste counts', () => {
  let server: FakeServer;
  let screen: ComponentFixture<WasteCountCtrl>;
  let wentTo: unknown[];

  const page = () => screen.nativeElement as HTMLElement;
  const ready = () => screenReady(screen);
  // Nothing navigates here, so the entry hook is called by hand. Every call builds a new screen
  // with its own WasteCountList, while CountHandOver lives on from the screen before.
  const open = async () => {
    screen = TestBed.createComponent(WasteCountCtrl);
    screen.componentInstance.beforeEnter();
    await ready();
  };
  // Field 0 is the outlet and field 1 the type, by their order on the page.
  const choose = async (field: number, value: string) => {
    const choice = page().querySelectorAll('ion-select')[field];
    choice.dispatchEvent(new CustomEvent('ionChange', { detail: { value } }));
    await ready();
  };
  /** Outlet and type of the counts read last. */
  const shown = () => {
    const { query } = server.requests.findLast(({ path }) => path.endsWith('waste/list'))!;
    // For outlet 2 with no type chosen this gives "2 " with the space at the end.
    return `${query['companyId']} ${query['countTypeId']}`;
  };

  // Outlet 2 is the current one, and the device counts as connected unless a test says otherwise.
  beforeEach(() => {
    wentTo = [];
    server = new FakeServer().on(TYPES, [waste, meals]).on(LIST, []);
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular(),
        server.provider,
        memoryDatabase(),
        ...fakePlatform({
          settings: { currentCompanyId: '2' },
          secrets: { userInfo: JSON.stringify({ corporateId: '1', allowedCompanies: outlets }) },
        }),
        { provide: Dialogs, useClass: TestDialogs },
        { provide: CURRENT_SCREEN, useValue: { shown: () => true, params: {} } },
        {
          provide: ServerService,
          useValue: { checkConnection: async () => ({ connected: true }) },
        },
        {
          provide: StateService,
          useValue: { go: async (...where: unknown[]) => wentTo.push(where) },
        },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
  });

  it('begins with the first type, which the two outlet choices treat each in its way', async () => {
    await open();
    expect(shown()).toBe('2 7');
    await choose(1, '8');
    expect(shown()).toBe('2 8');

    // This is the outlet changed from elsewhere in the app: the screen keeps the type it is
    // showing, 8.
    TestBed.inject(OutletChoice).choose('3');
    TestBed.inject(EventBus).emit('companyChanged', '3');
    await ready();
    expect(shown()).toBe('3 8');
    // The screen's own field goes by the type of the count begun last instead. None has been begun
    // yet, so the first type, 7, returns.
    await choose(0, '2');
    expect(shown()).toBe('2 7');

    // The type begun last, if the corporate still has it.
    await choose(1, '8');
    // Adding a count of type 8 with none in progress opens the editor and records 8 as the type
    // begun last.
    page().querySelector('ion-button')!.click();
    await ready();
    const params = { stateName: 'inventoryCountListView', countTypeName: 'Staff Meals', id: '8' };
    expect(wentTo).toEqual([['tab.inventoryCountWasteEdit', params]]);
    await open();
    // A new screen begins with the first type; the recorded one plays its part only when an outlet
    // is chosen in the field.
    expect(shown()).toBe('2 7');
    await choose(0, '3');
    expect(shown()).toBe('3 8');
    // The corporate has no type 99, so the first type takes its place.
    TestBed.inject(CountHandOver).selected.set('99');
    await choose(0, '2');
    expect(shown()).toBe('2 7');
  });

  it('can show no type, but not where there is a single one', async () => {
    await open();
    await choose(1, '');
    expect(shown()).toBe('2 ');
    expect(page().querySelector('ion-button')!.disabled).toBe(true);
    // With a single type left, the empty choice is not carried over and that type is selected by
    // itself.
    server.on(TYPES, [meals]);
    TestBed.inject(EventBus).emit('companyChanged', '2');
    await ready();
    expect(shown()).toBe('2 8');
  });

  it('keeps no counts of the former type, and tells those that could not be read from none', async () => {
    server.on(LIST, [
      { id: '1', altRef: 'Older', transactionDate: '2024-03-04' },
      { id: '2', altRef: 'Newer', transactionDate: '2024-03-05', netTotal: 0, ourRef: 'W2' },
    ]);
    await open();
    const rows = () => [...page().querySelectorAll('ion-item h2')].map((its) => its.textContent);
    // The server sends the older count first, so this order is the screen's own.
    expect(rows()).toEqual(['Newer', 'Older']);
    // A total of 0 is still shown; only a missing one is left out.
    expect(page().querySelector('ion-item p')?.textContent).toContain('Net Total: 0 | Sys Ref: W2');
    // The answer is held back to look at the page while the new type is loading.
    const late = later();
    server.on(LIST, late.promise);
    await choose(1, '8');
    expect(rows()).toEqual([]);
    late.resolve(status(500));
    await ready();
    expect(page().textContent).toContain('The submitted waste counts could not be loaded');
    // A failed load must not read like an outlet without counts.
    expect(page().textContent).not.toContain('There are no waste entry counts');
  });

  // The deletion is answered with 404 in all three rows, so the list read afterwards decides.
  // Count 1 still listed gives a message, an empty list gives none, and a list that fails with 503
  // proves nothing and gives one.
  it.each([
    ['is still there', [{ id: '1' }], 1],
    ['somebody else has deleted', [], 0],
    ['may be there', status(503), 1],
  ])('says that a count was not deleted that %s', async (_what, listed, messages) => {
    const dialogs = TestBed.inject(Dialogs) as TestDialogs;
    dialogs.answers['Remove Waste Count'] = ['Yes'];
    server.on(LIST, [{ id: '1' }]);
    await open();
    // Set only after opening, because the row must be on the page before it can be removed.
    server.on(LIST, listed).on('DELETE TransactionServiceManager/transaction/1', status(404));
    page().querySelector<HTMLElement>('ion-item-option')!.click();
    await ready();
    const said = dialogs.shown.filter(({ title }) => title === 'Error Removing Waste Count');
    expect(said).toHaveLength(messages);
  });
});
