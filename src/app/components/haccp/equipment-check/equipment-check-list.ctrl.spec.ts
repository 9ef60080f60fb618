/*
 * Exercises the list of equipment checks with a fake server, an in-memory database and recorded
 * dialogs. The setup stores two areas and three appliances for one outlet and creates the
 * component, but nothing is loaded until enter sets the parameters and calls beforeEnter, as
 * navigation would. From there the specs look at the drawn rows, the remembered area and the
 * dialogs. Later changes reach the screen through storage and the event bus.
 */
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { signal } from '@angular/core';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { ApiService } from '../../../../common/api.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { fakePlatform } from '../../../../testing/fake-platform';
import { FakeServer } from '../../../../testing/fake-server';
import { memoryDatabase } from '../../../../testing/memory-database';
import { screenReady } from '../../../../testing/screen-ready';
import { TestDialogs } from '../../../../testing/test-dialogs';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { EventBus } from '../../../core/event-bus';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { HACCPService } from '../../../domain/haccp/haccp.service';
import { HaccpCommonService } from '../haccp-common.service';
import { HACCPEquipCheckListCtrl } from './equipment-check-list.ctrl';

const QUAY = '7';
const MILL = '8';
const DAY = 24 * 60 * 60 * 1000;
const LEVEL = 'GET settings/7/HACCP_EQUIPMENT_SETUP_AT_LEVEL';

describe('the list of equipment checks', () => {
  // One object serves all specs: the component keeps a reference to it, so enter can swap the
  // parameters after the component has been created.
  const here = { params: { haccpAreaId: null as unknown }, shown: signal(true) };
  let server: FakeServer;
  let dialogs: TestDialogs;
  let storage: LocalStorageService;
  let store: HACCPService;
  let fixture: ComponentFixture<HACCPEquipCheckListCtrl>;

  beforeEach(async () => {
    server = new FakeServer().on(LEVEL, { value: 'OUTLET' });
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular({ animated: false }),
        fakePlatform({ settings: { currentCompanyId: QUAY } }),
        server.provider,
        memoryDatabase(),
        { provide: Dialogs, useClass: TestDialogs },
        { provide: StateService, useValue: { go: vi.fn() } },
        { provide: CURRENT_SCREEN, useValue: here },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    dialogs = TestBed.inject(Dialogs) as TestDialogs;
    storage = TestBed.inject(LocalStorageService);
    store = TestBed.inject(HACCPService);
    // The tables must exist before the areas and appliances below can be added.
    await TestBed.inject(HaccpCommonService).createTables();
    // Stores is added before bar on purpose: the fallback area is the first as stored, whereas by
    // name bar would come first.
    await store.addArea({ id: 'stores', companyId: QUAY, name: 'Stores' });
    await store.addArea({ id: 'bar', companyId: QUAY, name: 'bar' });
    for (const [id, name] of [
      ['1', 'Walk-in fridge'],
      ['2', 'ice cream freezer'],
    ]) {
      await store.addEquipment({ id, name, companyId: QUAY, haccpAreaId: 'stores' });
    }
    await store.addEquipment({ id: '3', name: 'Ale', companyId: QUAY, haccpAreaId: 'bar' });
    fixture = TestBed.createComponent(HACCPEquipCheckListCtrl);
  });

  const ready = async () => {
    await screenReady(fixture);
  };
  async function enter(haccpAreaId: unknown = null): Promise<void> {
    here.params = { haccpAreaId };
    // The test has no router to call this hook, so it is called by hand, after the parameters it
    // reads have been set.
    fixture.componentInstance.beforeEnter();
    await ready();
  }
  const text = () => (fixture.nativeElement as HTMLElement).textContent.replace(/\s+/g, ' ');
  const rows = () =>
    [...(fixture.nativeElement as HTMLElement).querySelectorAll('check-row')].map((row) =>
      row.textContent.replace(/\s+/g, ' ').trim(),
    );

  // The columns are a name for the case, the parameter passed, the area remembered from before and
  // the area that must be shown.
  it.each([
    ['nothing', null, 'bar', 'bar'],
    ['nothing, the last area being of another outlet', null, 'elsewhere', 'stores'],
    ['nothing, never having chosen', null, null, 'stores'],
    ['a menu link', 'undefined', 'bar', 'bar'],
    ['a menu link, the last area being of another outlet', 'undefined', 'elsewhere', 'stores'],
    ['a menu link, never having chosen', 'undefined', null, 'stores'],
    ['a record without an area', { value: '' }, 'bar', 'bar'],
    ['a record', { value: 'stores' }, 'bar', 'stores'],
  ])('opened with %s', async (_, asked, chosenLast, shown) => {
    if (chosenLast) storage.set('currentAreaId', chosenLast);
    await enter(asked);
    // The area shown is also written back, so a remembered "elsewhere" has become "stores" by now.
    expect(storage.get('currentAreaId')).toBe(shown);
    const names = { bar: ['Ale'], stores: ['ice cream freezer', 'Walk-in fridge'] };
    // Appliances without a check carry a notice after their name, which is cut off here. The names
    // are expected in an order that ignores case: by character code "Walk-in fridge" would precede
    // "ice cream freezer".
    expect(rows().map((row) => row.split(' No local checks')[0])).toEqual(
      names[shown as keyof typeof names],
    );
  });

  it('shows the latest check of each, and forgets those that were sent a week ago', async () => {
    const add = (id: string, itemId: string, temperature: number, daysAgo: number, sent: boolean) =>
      store.addEquipCheck({
        id,
        companyId: QUAY,
        equipmentItemID: itemId,
        temperature,
        startTime: new Date(2027, 0, 5, 15, 4, 9).getTime() - daysAgo * DAY,
        isUploaded: sent,
        compliant: temperature === 0,
        correctiveAction: 'Some action',
      });
    // Only Date is faked. Real timers keep running, so waiting for the screen still works.
    vi.useFakeTimers({ now: new Date(2027, 0, 5, 16), toFake: ['Date'] });
    await add('a', '1', 4, 1, true);
    await add('b', '1', 0, 0, true);
    // Sent and eight days old, hence before the limit of seven days: it is deleted on entering,
    // and the freezer shows no check.
    await add('old', '2', 8, 8, true);
    await enter();
    expect(rows()).toEqual([
      'ice cream freezer No local checks on this device within last 7 days',
      'Walk-in fridge (0°) 3:04:09 PM | 1/5/27 | Some action',
    ]);
    // Thirty days old but not sent, so it survives the clean-up: 30 days before January 5 is
    // December 6. It also brings up the notice about checks to upload.
    await add('waiting', '2', 9, 30, false);
    await enter({ value: '' });
    expect(rows()[0]).toBe('ice cream freezer (9°) 3:04:09 PM | 12/6/26 | Some action');
    expect(text()).toContain('There are local checks that need to be uploaded.');
    vi.useRealTimers();
  });

  it('shows the text of a row in full at a tap on its mark or its name, and cuts it at the next', async () => {
    await enter();
    const row = (fixture.nativeElement as HTMLElement).querySelector('check-row')!;
    // Both taps go to the same row, so their order matters: the mark unfolds the text and the name
    // folds it again.
    for (const [part, isWrapped] of [
      ['ion-icon', true],
      ['h2', false],
    ] as const) {
      row.querySelector<HTMLElement>(part)!.click();
      await ready();
      expect(row.querySelector('.wrapped') !== null).toBe(isWrapped);
    }
  });

  it('shows what a download brings, and nothing of the outlet before', async () => {
    await enter();
    // Storage is changed before the event is sent, because the screen takes the outlet id from
    // storage when it reacts.
    storage.set('currentCompanyId', MILL);
    TestBed.inject(EventBus).emit('companyChanged', MILL);
    await ready();
    expect(text()).toContain('No areas/sections downloaded for this');
    // With no area to show, the list is cleared, so the appliances of outlet 7 do not linger.
    expect(rows()).toEqual([]);

    await store.addArea({ id: 'cold', companyId: MILL, name: 'Cold Rooms' });
    await store.addEquipment({ id: '9', name: 'Cold room', companyId: MILL, haccpAreaId: 'cold' });
    // Adding rows to the store does not redraw the screen. This event does, and only when it names
    // the current outlet.
    TestBed.inject(EventBus).emit('haccpDataStored', MILL);
    await ready();
    expect(rows()).toEqual([expect.stringContaining('Cold room')]);
  });

  it('offers a download once in a run, and again when appliances are set up elsewhere', async () => {
    await enter();
    await enter();
    // The first entry finds no stored level, which counts as a change and leads to the offer. The
    // second finds the same level and stays quiet.
    expect(dialogs.shown.map(({ title }) => title)).toEqual(['Sync Data']);
    server.on(LEVEL, { value: 'CORPORATE' });
    await enter();
    await enter();
    // The new level gives one more offer at the third entry, and none at the fourth.
    expect(dialogs.shown).toHaveLength(2);
  });
});
