import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { ApiService } from '../../../../common/api.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { fakePlatform } from '../../../../testing/fake-platform';
import { FakeServer, status } from '../../../../testing/fake-server';
import { memoryDatabase } from '../../../../testing/memory-database';
import { screenReady } from '../../../../testing/screen-ready';
import { TestDialogs } from '../../../../testing/test-dialogs';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { EventBus } from '../../../core/event-bus';
import { NavigationService } from '../../../core/menu/navigation.service';
import { HACCPService } from '../../../domain/haccp/haccp.service';
import { HACCPCtrl } from './haccp.ctrl';

const [QUAY, MILL] = ['1', '2'];

describe('the start screen of food safety', () => {
  let server: FakeServer;
  let dialogs: TestDialogs;
  let page: HTMLElement;
  let ready: () => Promise<void>;
  const go = vi.fn(async () => undefined);

  beforeEach(async () => {
    const allowedCompanies = [
      { id: QUAY, companyName: 'Quay' },
      { id: MILL, companyName: 'Mill' },
    ];
    server = new FakeServer().on('GET server/ping', {});
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular({ animated: false }),
        server.provider,
        memoryDatabase(),
        fakePlatform({
          settings: { currentCompanyId: QUAY },
          secrets: { userInfo: JSON.stringify({ allowedCompanies }) },
        }),
        { provide: Dialogs, useClass: TestDialogs },
        { provide: CURRENT_SCREEN, useValue: { shown: () => true } },
        { provide: StateService, useValue: { go, get: (name: string) => ({ name }) } },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    dialogs = TestBed.inject(Dialogs) as TestDialogs;
    const store = TestBed.inject(HACCPService);
    await store.createFoodTypesTable();
    await store.createAreasTable();
    await store.createEquipmentsTable();
    // The page stays silent only if foods, areas and equipment are all present for the outlet. One
    // record of each is enough; without any one of them 'Sync Data' would already be shown when
    // the tests begin.
    const known = { id: '9', companyId: QUAY, name: 'Any' };
    await Promise.all([store.addFoodType(known), store.addArea(known), store.addEquipment(known)]);
    // The page shows no tiles while the navigation is unknown. An empty object counts as known, so
    // the sign-off tile is there to tap.
    TestBed.inject(NavigationService).navigation.set({});
    const fixture = TestBed.createComponent(HACCPCtrl);
    page = fixture.nativeElement as HTMLElement;
    ready = async () => {
      await screenReady(fixture);
    };
    // The constructor starts its look for missing data without waiting, so that has to settle
    // before a test reads the popups.
    await ready();
  });

  const outlet = () => page.querySelector('ion-select')!;
  const popups = () => dialogs.shown.map(({ title }) => title);

  it('shows the same outlet as the frame, and offers the data that it lacks', async () => {
    const told: string[] = [];
    TestBed.inject(EventBus).on('companyChangedChild', (outletId) => told.push(outletId));
    expect([outlet().value, popups()]).toEqual([QUAY, []]);

    outlet().dispatchEvent(new CustomEvent('ionChange', { detail: { value: MILL } }));
    await ready();
    expect(TestBed.inject(LocalStorageService).get('currentCompanyId')).toBe(MILL);
    expect([told, popups()]).toEqual([[MILL], ['Sync Data']]);
    expect(server.calls).toContain(`GET settings/${MILL}/TEMPERATURE_MEASUREMENT_UNIT`);

    // Acts as the frame does: the stored outlet changes first, then the event tells of it. The
    // page's listener takes the outlet from the event and stores nothing itself.
    TestBed.inject(LocalStorageService).set('currentCompanyId', QUAY);
    TestBed.inject(EventBus).emit('companyChanged', QUAY);
    await ready();
    // `told` still holds only '2', so a change from outside is not announced again. There is no
    // second popup, because the outlet '1' has its data.
    expect([outlet().value, told, popups()]).toEqual([QUAY, [MILL], ['Sync Data']]);
  });

  it('opens the sign-off while the service can be reached', async () => {
    const signOff = page.querySelector<HTMLElement>('action-tiles button:last-child')!;
    server.on('GET server/ping', () => status(503));
    signOff.click();
    await ready();
    expect([popups(), go.mock.calls]).toEqual([['Poor Connection'], []]);
    server.on('GET server/ping', {});
    signOff.click();
    await ready();
    const parameters = { tab: 1, equipData: null, foodData: null, taskData: null };
    // Exactly one call after two taps: the refused tap did not navigate, not even late.
    expect(go).toHaveBeenCalledExactlyOnceWith('tab.haccpMngCheckSignOff', parameters, {
      inherit: false,
    });
  });
});
