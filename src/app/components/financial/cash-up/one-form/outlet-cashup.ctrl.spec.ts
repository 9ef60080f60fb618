/*
 * Tests the short cash close by calling the component's methods directly and looking at the
 * requests a fake server received. Covered are what a declaration contains, that a failed save can
 * be repeated after the outlet has changed, and that a day with a sheet gets no second one.
 * Dialogs and navigation are replaced, so their calls can be checked.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService, TransitionService } from '@uirouter/core';
import { ApiService } from '../../../../../common/api.service';
import { withTextIds } from '../../../../../common/record-json';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import { fakePlatform } from '../../../../../testing/fake-platform';
import { FakeServer, status } from '../../../../../testing/fake-server';
import { screenReady } from '../../../../../testing/screen-ready';
import { TestDialogs } from '../../../../../testing/test-dialogs';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { EventBus } from '../../../../core/event-bus';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { BusinessDates } from '../../../../domain/outlets/business-dates';
import { OutletCashupCtrl } from './outlet-cashup.ctrl';

describe('the short cash close', () => {
  const go = vi.fn();
  let server: FakeServer;
  let dialogs: TestDialogs;

  beforeEach(() => {
    go.mockClear();
    server = new FakeServer().on('GET cash/cashsheets', []).on('POST cash/cashsheet', {});
    // Each outlet has its own date, so the body shows whether outlet and day still belong together
    // after a change.
    const told = async (outletId: string) => (outletId === '7' ? '2027-01-01' : '2027-01-02');
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular({ animated: false }),
        server.provider,
        ...fakePlatform({ settings: { currentCompanyId: '7', currentPersonId: '31' } }),
        { provide: Dialogs, useClass: TestDialogs },
        { provide: BusinessDates, useValue: { told } },
        { provide: StateService, useValue: { go } },
        { provide: TransitionService, useValue: { onBefore: () => () => undefined } },
        { provide: CURRENT_SCREEN, useValue: { shown: () => true } },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    TestBed.inject(LocalStorageService).set('userInfo', withTextIds({ corporateId: 1 }));
    dialogs = TestBed.inject(Dialogs) as TestDialogs;
  });

  async function open() {
    const fixture = TestBed.createComponent(OutletCashupCtrl);
    const ready = () => screenReady(fixture);
    await ready();
    // The methods are protected, for the template's use; the cast makes them callable from here.
    const screen = fixture.componentInstance as unknown as {
      enter(entered: object): void;
      saveOutletCashup(): Promise<void>;
    };
    return { ready, enter: screen.enter.bind(screen), save: () => screen.saveOutletCashup() };
  }
  const sent = () => server.requests.filter(({ method }) => method === 'POST').map((r) => r.body);

  it('sends what was touched alone, and leads back once it is saved', async () => {
    const { enter, ready, save } = await open();
    // NaN stands for text that is no amount. Saving then ends before any request.
    enter({ cashTotal: NaN });
    await save();
    expect(sent()).toEqual([]);
    // Null replaces the NaN from before. The false has to be sent as well, because a touched
    // toggle is an entry.
    enter({ cashTotal: null, lodgementSlipNumber: false });
    server.on('POST cash/cashsheet', status(500));
    await save();
    expect(dialogs.shown).toMatchObject([{ title: 'Error' }]);
    expect(go).not.toHaveBeenCalled();
    server.on('POST cash/cashsheet', {});
    // Only the outlet and its date change; the entries are kept and go out with the second save.
    TestBed.inject(EventBus).emit('companyChanged', '8');
    await ready();
    await save();
    // The emptied amount arrives as empty text, and the bag number is missing because nobody
    // touched it.
    const touched = { corporateId: 1, userId: '31', cashTotal: '', lodgementSlipNumber: false };
    // Two bodies, since the request that was answered with an error was sent, too.
    expect(sent()).toEqual([
      { ...touched, companyId: '7', businessDate: '2027-01-01' },
      { ...touched, companyId: '8', businessDate: '2027-01-02' },
    ]);
    const options = { location: 'replace' };
    expect(go).toHaveBeenCalledWith('tab.cashierSessionManagement', {}, options);
  });

  it('books nothing on a day that somebody else has closed', async () => {
    // The sheet is found before anything is posted, so the colleague is reported and neither a
    // request nor a navigation follows.
    server.on('GET cash/cashsheets', [{ id: 9, managerName: 'Ann' }]);
    await (await open()).save();
    expect(dialogs.shown).toMatchObject([{ title: 'Already Cashed Up' }]);
    expect([sent(), go.mock.calls]).toEqual([[], []]);
  });
});
