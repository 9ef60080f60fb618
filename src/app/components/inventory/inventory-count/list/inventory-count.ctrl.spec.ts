/*
 * Drives the count list screen through its rendered page, with a fake server, an in-memory
 * database, and dialogs and navigation that are merely recorded. A test builds a CountListTest,
 * which sets up the TestBed, then arranges server answers or local counts and calls open. Choices
 * and taps are sent as DOM events and followed by ready, so the page is read after pending work
 * has settled. The screen and the test share the services of one TestBed, so a test can store a
 * value or emit an event and watch the screen follow. Calling open again creates a new screen over
 * those same services.
 */
import { ApplicationRef } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { ApiService } from '../../../../../common/api.service';
import type { CountHeader } from '../../../../../common/inventory/count-records';
import type { Outlet } from '../../../../../common/outlet';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import { fakePlatform } from '../../../../../testing/fake-platform';
import { FakeServer, later, type SentRequest, status } from '../../../../../testing/fake-server';
import { memoryDatabase } from '../../../../../testing/memory-database';
import { screenReady } from '../../../../../testing/screen-ready';
import { Dialogs, type PopupOptions } from '../../../../core/dialogs/dialogs';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { EventBus } from '../../../../core/event-bus';
import { ServerService } from '../../../../core/server/server.service';
import type { StockTakeRecord } from '../../../../domain/inventory/stock-take-tables';
import { StockTakes } from '../../../../domain/inventory/stock-takes.service';
import { CountHandOver } from '../count-hand-over';
import { SavedCounts } from '../saved-counts';
import { InventoryCountCtrl } from './inventory-count.ctrl';
import { NewCount } from './new-count';
import { NEW_COUNT_QUESTION } from './new-count.popup';

/**
 * Method and path without the query, which a handler receives apart. Registering this key again
 * takes over from the earlier answer; that is how the tests change the service's behaviour midway.
 */
const COUNTS = 'GET InventoryWebService/inventory/count/list';

describe('the count list', () => {
  it('shows the counts of the type chosen last, with their marks', async () => {
    const list = new CountListTest();
    list.counts = [
      submitted('9', [2024, 3, 4], { typeId: '6', countedDateTimeString: '2024-03-04T17:15:00' }),
      submitted('8', [2024, 3, 3], { typeId: '6', status: 2 }),
    ];
    // Set on the shared hand-over before the screen exists, so the screen has to take up type 6
    // from there instead of starting with the first type, 5.
    list.handOver.selectedCountType.set('6');
    await list.open();
    // Count 9 has a counted time, 17:15, which is shown before its description. Count 8 has none,
    // and its status 2 adds nothing to the text of the heading.
    expect(list.rows).toEqual(['5:15 PM Count 9', 'Count 8']);
    expect(list.text).toContain('03/04/2024');

    // The service knows the types 5 and 6. An unknown id falls back to the first, Bar/Kitchen, and
    // as both counts are of type 6 the list is then empty.
    list.handOver.selectedCountType.set('a waste type');
    await list.open();
    expect(list.text).toContain('There are no inventory counts of this type');
    expect(list.handOver.countTypeSelectedDescription()).toBe('Bar/Kitchen');
  });

  it('drops answers for an earlier type, and all of them once it is left', async () => {
    const list = new CountListTest();
    await list.open();
    const early = later();
    // The answer for type 6 is held back while type 5 is asked for and shown. When it arrives at
    // last, it must not replace Count 5.
    list.server.on(COUNTS, () => early.promise);
    await list.chooseType('6');
    list.server.on(COUNTS, [submitted('5', [2024, 3, 1])]);
    await list.chooseType('5');
    early.resolve([submitted('6', [2024, 3, 1])]);
    await list.ready();
    expect(list.rows).toEqual(['Count 5']);

    const late = later();
    list.server.on(COUNTS, () => late.promise);
    await list.chooseType('6');
    await list.leave();
    // The request fails after the screen is destroyed. A popup now would appear over whatever
    // screen came next.
    late.reject(new Error());
    await list.ready();
    expect(list.popups).toEqual([]);
  });

  it('keeps what it showed when the counts cannot be read, but nothing of another outlet', async () => {
    const list = new CountListTest();
    list.counts = [submitted('9', [2024, 3, 4])];
    await list.open();
    list.server.on(COUNTS, () => status(500));
    // The second open makes a new component with its own CountList, so Count 9 can come neither
    // from the failing server nor from the first screen's instance: it has to be kept somewhere
    // that outlasts a screen.
    await list.open();
    expect(list.rows).toEqual(['Count 9']);
    expect(list.text).toContain('could not be refreshed');
    // Only who begins a count, which needs them, is told by a popup.
    expect(list.popups).toEqual([]);
    await list.addCount();
    expect(list.popups.at(-1)?.text).toContain('Error Code: 103');

    // Stored before the event is sent, because the screen's listener ignores the event's value and
    // asks for the current outlet itself.
    TestBed.inject(LocalStorageService).set('currentCompanyId', '3');
    TestBed.inject(EventBus).emit('companyChanged', '3');
    await list.ready();
    // The service still answers 500, so nothing is known of outlet 3, and the rows of outlet 2 may
    // not stand in for it.
    expect(list.rows).toEqual([]);
    expect(list.text).toContain('could not be loaded');
  });

  it('still lists the counts in progress when the app was started offline', async () => {
    const list = new CountListTest();
    await list.store.addStockTake(inProgress('71'));
    // A waste count is in the same table but does not belong in this list, hence one in progress
    // below and not two.
    await list.store.addStockTake(inProgress('72', { wasteEntry: true }));
    list.server.on('GET InventoryWebService/inventory/count/types', () => status(500));
    await list.open();
    expect(list.text).toContain('In-Progress (1)');
    await list.showInProgress();
    await list.tap('Edit');
    // Without the types there is no description to pass on, so the name is empty; the local count
    // is still found by its id.
    expect(list.wentTo).toEqual([
      { stateName: 'inventoryCountEditLocal', countTypeName: '', id: '71' },
    ]);
  });

  it('goes from a head office to the first outlet that holds stock, and takes the app along', async () => {
    const list = new CountListTest('4');
    const current = () => TestBed.inject(LocalStorageService).get('currentCompanyId');
    const told: string[] = [];
    // Records what the rest of the app is told. At the end it holds just '3': the move from 4 to 2
    // on opening is stored but not announced by this event.
    TestBed.inject(EventBus).on('companyChangedChild', (outletId) => told.push(outletId));
    await list.open();
    expect(current()).toBe('2');
    expect(list.server.requests.at(-1)?.query).toEqual({ companyId: '2', countTypeId: '5' });

    await list.chooseOutlet('3');
    expect(current()).toBe('3');
    expect(told).toEqual(['3']);
    expect(list.server.requests.at(-1)?.query).toEqual({ companyId: '3', countTypeId: '5' });
  });

  it('calls no outlet empty before its counts are known', async () => {
    const list = new CountListTest();
    await list.open();
    // This promise is never settled, so the counts of outlet 3 stay unknown for the whole test.
    list.server.on('GET InventoryWebService/inventory/count/types', () => later().promise);
    await list.chooseOutlet('3');
    expect(list.text).not.toContain('There are no inventory counts');
  });

  it('begins a new count also when the answer that it waits for is overtaken', async () => {
    const list = new CountListTest();
    await list.open();
    const types = later();
    const [overtaken, newest] = [later(), later()];
    const answers = [overtaken.promise, newest.promise];
    list.server.on('GET InventoryWebService/inventory/count/types', () => types.promise);
    // Hands out one promise per request, in order: the first request waits for overtaken, the
    // second for newest.
    list.server.on(COUNTS, () => answers.shift());
    await list.chooseOutlet('3');
    // Not awaited, since it cannot finish before the answers below are given; awaiting it here
    // would hang the test.
    void list.addCount();
    await list.ready();
    types.resolve([{ countTypeId: '5', description: 'Bar/Kitchen' }]);
    await list.ready();
    overtaken.resolve([]);
    await list.ready();
    // The first answer has arrived but a newer request is still open, so the form must keep
    // waiting, without an error. It opens once newest is resolved.
    expect(list.popups).toEqual([]);
    newest.resolve([]);
    await list.ready();
    expect(list.popups).toMatchObject([{ title: 'New Count' }]);
  });

  it('refuses a new count at a taken time also when the service sends its ids as numbers', async () => {
    const list = new CountListTest();
    const types = [{ countTypeId: 6, description: 'Line Check', lineCheck: true }];
    const taken = submitted('9', [2024, 3, 4], { countedDateTimeString: '2024-03-04T17:15:00' });
    // The ids 6, 9 and 2 are numbers here, though the app's records hold them as strings. The
    // comparison with the chosen type and outlet must still succeed.
    list.server
      .on('GET InventoryWebService/inventory/count/types', types)
      .on(COUNTS, [{ ...taken, id: 9, companyId: 2, typeId: 6 }]);
    await list.open();
    void list.addCount();
    await list.ready();
    // The form itself is not rendered: its question is taken from the popup's injector and
    // answered directly, as the form would do it.
    const { create } = list.popups.at(-1)!.injector!.get(NEW_COUNT_QUESTION);
    // The time 17:15 falls in the same minute as 17:15:00 of the submitted count on the same day,
    // so the count is refused and nothing is opened.
    create({ day: '2024-03-04', beforeTrading: false, time: '17:15' });
    expect(list.popups.at(-1)?.title).toBe('Stock Take Exist');
    expect(list.wentTo).toEqual([]);
  });

  it.each([
    ['true', 'Remove New Local Count', 2],
    ['false', 'Remove Existing Local Count', 3],
  ])('removes a count in progress, new: %s, with its lines', async (isNew, title, sentences) => {
    const list = new CountListTest();
    // Two counts with a line each, and a location beside them, would show it if removing 71 took
    // away more than its own record and lines.
    for (const id of ['71', '72']) {
      await list.store.addStockTake(inProgress(id, { isNewCount: isNew }));
      await list.store.addStockTakeLine({ id: `l${id}`, stockTakeId: id });
    }
    await list.store.addLocation({ id: 'bar', companyId: 2, code: 'B', name: 'Bar' });
    await list.open();
    await list.showInProgress();
    expect(list.rows).toEqual(['Local 71', 'Local 72']);
    await list.tap('Delete');
    expect(list.popups.at(-1)?.title).toBe(title);
    // Paragraphs are split at blank lines: two for a new count, three for a copy of an existing
    // one.
    expect(list.popups.at(-1)?.text?.split('\n\n')).toHaveLength(sentences);
    await list.answer('Delete');
    expect(list.rows).toEqual(['Local 72']);
    expect(await list.store.getAllCountLines('71')).toEqual([]);
    expect(await list.store.getAllCountLines('72')).toHaveLength(1);
    expect(await list.store.getLocations(2)).toHaveLength(1);
  });

  it('never lists a count that is saved, and deletes its copy as soon as it can', async () => {
    const list = new CountListTest();
    await list.store.addStockTake(inProgress('71'));
    // Marks 71 as saved while its copy is still in the table, the state left behind when saving
    // succeeds and the clean-up does not.
    TestBed.inject(LocalStorageService).set('savedCounts', { 71: true });
    // Fails once; the next call reaches the real method again, so the second open can delete the
    // copy.
    vi.spyOn(list.store, 'removeCount').mockRejectedValueOnce(new Error('disk full'));
    list.server.on('GET InventoryWebService/inventory/count/types', () => status(500));
    await list.open();
    expect(list.text).toContain('In-Progress (0)');
    // The copy is still stored though the page counts none: hiding it must not depend on deleting
    // it.
    expect(await list.store.getInProgressCounts()).toHaveLength(1);
    await list.open();
    expect(await list.store.getInProgressCounts()).toEqual([]);
  });

  it('follows when a count that was left while it was sent has been saved', async () => {
    const list = new CountListTest();
    await list.store.addStockTake(inProgress('71'));
    await list.open();
    expect(list.text).toContain('In-Progress (1)');
    list.counts = [submitted('9', [2024, 3, 5])];
    // The screen is not opened again. Adding the id alone has to make it read both the counts in
    // progress and the submitted ones anew.
    await TestBed.inject(SavedCounts).add('71');
    await list.ready();
    expect(list.text).toContain('In-Progress (0)');
    expect(list.rows).toEqual(['Count 9']);
  });

  // The record is laid over the defaults of inProgress, so {} is a count of outlet 2 and type 5.
  // The waste count belongs to outlet 3 and still refuses. An empty refusal means that the count
  // opens.
  it.each<[string, StockTakeRecord | null, string]>([
    ['nothing is in progress', null, ''],
    ['a count of the type is in progress', {}, 'Existing Count'],
    ['any waste count is', { companyId: '3', wasteEntry: true }, 'Local Waste Count Exist'],
  ])('opens a submitted count when %s', async (_when, local, refusal) => {
    const list = new CountListTest();
    list.counts = [submitted('9', [2024, 3, 4])];
    if (local) await list.store.addStockTake(inProgress('71', local));
    await list.open();
    await list.tap('Edit');
    expect(list.popups.map(({ title }) => title)).toEqual(refusal ? [refusal] : []);
    const opened = { stateName: 'inventoryCountEdit', countTypeName: 'Bar/Kitchen', id: '9' };
    expect(list.wentTo).toEqual(refusal ? [] : [opened]);
  });
});

/**
 * The order matters: with 4 current, the screen has to pass over 1 and 4 and settle on 2, the
 * first that holds stock.
 */
const outlets: Outlet[] = [
  { id: '1', corporateId: '1', code: 'GROUP', companyName: 'Group' },
  { id: '4', corporateId: '1', code: 'headoffice', companyName: 'Head Office' },
  { id: '2', corporateId: '1', code: 'QUAY', companyName: 'Quay' },
  { id: '3', corporateId: '1', code: 'MILL', companyName: 'Mill' },
];

/** The count list of the outlet 2, with the real tables. */
class CountListTest {
  /** The service's counts of every outlet and type, the latest first. */
  counts: CountHeader[] = [];
  /**
   * Filled by open and alert alike, in the order of the calls, so at(-1) is the latest popup.
   */
  readonly popups: PopupOptions[] = [];
  /**
   * The parameters of each navigation. The state passed to go is left out, as the parameters carry
   * a stateName of their own.
   */
  readonly wentTo: unknown[] = [];
  /**
   * The last handler reads counts when a request comes in, not when it is registered, so a test
   * may set counts after construction. Ids are compared strictly, as strings.
   */
  readonly server = new FakeServer()
    .on('GET settings/2/JUMP_COUNT_MULTIPLE_COUNTS_PER_DAY', { value: 'true' })
    .on('GET InventoryWebService/inventory/count/types', [
      { countTypeId: '5', description: 'Bar/Kitchen' },
      { countTypeId: '6', description: 'Line Check', lineCheck: true },
    ])
    .on('GET InventoryWebService/inventory/count/list', ({ query }: SentRequest) =>
      this.counts.filter(
        ({ companyId, typeId }) =>
          companyId === query['companyId'] && typeId === query['countTypeId'],
      ),
    );
  /**
   * Both are set by open; the page cannot be read or tapped before it. A second open replaces
   * them.
   */
  private screen!: ComponentFixture<InventoryCountCtrl>;
  private page!: HTMLElement;

  constructor(currentCompanyId = '2') {
    // Resolves at once, so code that awaits an alert goes on as if it had been dismissed. Buttons
    // do nothing until answer taps them.
    const popup = (options: PopupOptions) => {
      this.popups.push(options);
      return Promise.resolve();
    };
    // Has to come before the first inject, because the TestBed cannot be configured once its
    // injector exists. The field server is already set, as initialisers run before this body.
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular(),
        this.server.provider,
        memoryDatabase(),
        { provide: CURRENT_SCREEN, useValue: { shown: () => true } },
        ...fakePlatform({
          settings: { currentCompanyId },
          secrets: { userInfo: JSON.stringify({ corporateId: '1', allowedCompanies: outlets }) },
        }),
        {
          provide: Dialogs,
          useValue: { open: popup, alert: popup, showLoading: () => () => undefined },
        },
        { provide: ServerService, useValue: { getServerURL: () => FakeServer.baseUrl } },
        {
          provide: StateService,
          useValue: { go: async (_state: string, to: object) => this.wentTo.push(to) },
        },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    // A constructor cannot await, so the tables are merely begun here, ahead of any record that a
    // test adds.
    void this.store.createStockTakeTable();
    void this.store.createStockTakeLineTable();
    void this.store.createLocationTable();
  }

  get handOver(): CountHandOver {
    return TestBed.inject(CountHandOver);
  }
  get store(): StockTakes {
    return TestBed.inject(StockTakes);
  }

  /**
   * Nothing navigates to the screen in this set-up, so beforeEnter, which starts the loading, is
   * called by hand.
   */
  async open(): Promise<void> {
    this.screen = TestBed.createComponent(InventoryCountCtrl);
    this.page = this.screen.nativeElement as HTMLElement;
    this.screen.componentInstance.beforeEnter();
    await this.ready();
  }

  addCount(): Promise<void> {
    // The component provides NewCount itself, so it must come from the component's injector; the
    // TestBed's would not find the screen's instance. The type is the first one known at the
    // moment of the call.
    return this.screen.debugElement.injector.get(NewCount).addCount(this.handOver.countTypes()[0]);
  }

  async leave(): Promise<void> {
    this.screen.destroy();
    await this.ready();
  }

  async ready(): Promise<void> {
    await screenReady(TestBed.inject(ApplicationRef));
  }

  /** The counts on show, each with its marks. */
  get rows(): string[] {
    const headings = [...this.page.querySelectorAll('ion-item h2')];
    // The texts of a heading's children are joined by spaces, so a time and a description become
    // '5:15 PM Count 9'. The trim drops the space that an empty first or last child leaves.
    return headings.map((heading) => [...heading.children].map(textOf).join(' ').trim());
  }

  get text(): string {
    return textOf(this.page);
  }

  chooseOutlet(outletId: string): Promise<void> {
    return this.change('outlet-select ion-select', outletId);
  }

  chooseType(countTypeId: string): Promise<void> {
    return this.change('choice-field[label="Count Type"] ion-select', countTypeId);
  }

  showInProgress(): Promise<void> {
    return this.change('ion-segment', 'in-progress');
  }

  /** Taps this action of the first row. */
  async tap(action: 'Edit' | 'Delete'): Promise<void> {
    // querySelector takes the first match in the page, hence the first row. If no row offers the
    // action, the test fails here.
    this.page.querySelector<HTMLElement>(`ion-item-option [aria-label=${action}]`)!.click();
    await this.ready();
  }

  /** Answers the last popup with one of its buttons. */
  async answer(text: string): Promise<void> {
    const button = this.popups.at(-1)!.buttons!.find((one) => one.text === text)!;
    // A button without a handler is accepted and has no effect.
    button.tapped?.();
    await this.ready();
  }

  private async change(selector: string, value: string): Promise<void> {
    const detail = { value };
    // Sends the event that an Ionic control emits on a change, with the value in detail, without
    // opening the control.
    this.page.querySelector(selector)!.dispatchEvent(new CustomEvent('ionChange', { detail }));
    await this.ready();
  }
}

/** A count in progress on the device, of the outlet 2. */
function inProgress(id: string, more: StockTakeRecord = {}): StockTakeRecord {
  // The given fields are spread last and win over the defaults. Without any, the count is of
  // outlet 2 and type 5, and no waste count.
  return {
    id,
    corporateId: '1',
    companyId: '2',
    typeId: '5',
    countDate: '03/05/2024',
    description: `Local ${id}`,
    isNewCount: true,
    wasteEntry: false,
    ...more,
  };
}

/** A submitted count of the outlet 2, taken after trading. */
function submitted(
  id: string,
  countDate: CountHeader['countDate'],
  more: Partial<CountHeader> = {},
): CountHeader {
  // There is no counted time by default, so such a count is an untimed one; a test that needs a
  // time passes it in more.
  return {
    id,
    companyId: '2',
    typeId: '5',
    countDate,
    status: 1,
    beforeTrading: false,
    description: `Count ${id}`,
    ...more,
  };
}

function textOf(element: Element): string {
  // Runs of white space become one space, so line breaks in the templates do not matter to the
  // expected texts.
  return (element.textContent ?? '').replace(/\s+/g, ' ').trim();
}
