/*
 * Creates the list screen against a fake server, with three allowed outlets, and checks which
 * adjustment types it offers and which adjustments it asks for. `beforeEach` prepares the server
 * and the providers, `open` fixes the address and creates the screen, and the helpers read the
 * rendered page or the recorded requests. Changes from outside, such as a menu that loads late or
 * another outlet, go through the injected services, and `ready` has to be awaited before the page
 * is read again.
 */
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { ApiService } from '../../../../../common/api.service';
import { fakePlatform } from '../../../../../testing/fake-platform';
import { FakeServer, type SentRequest, status } from '../../../../../testing/fake-server';
import { screenReady } from '../../../../../testing/screen-ready';
import { TestDialogs } from '../../../../../testing/test-dialogs';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { EventBus } from '../../../../core/event-bus';
import { NavigationService } from '../../../../core/menu/navigation.service';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { OutletChoice } from '../../../../domain/outlets/outlet-choice';
import { WasteAdjustmentCtrl } from './waste-adjustment.ctrl';

const LIST = 'GET TransactionServiceManager/transaction';
const outlets = [
  { id: '1', corporateId: '1', code: 'headoffice', companyName: 'Group' },
  { id: '2', corporateId: '1', code: 'QUAY', companyName: 'Quay' },
  { id: '3', corporateId: '1', code: 'MILL', companyName: 'Mill' },
];

describe('the list of waste adjustments', () => {
  let server: FakeServer;
  let screen: ComponentFixture<WasteAdjustmentCtrl>;
  let addresses: unknown[];

  const page = () => screen.nativeElement as HTMLElement;
  const ready = () => screenReady(screen);
  const open = async (companyId = '') => {
    // The screen reads its address in the constructor, so the parameters must be in place before
    // it is created. The override must also precede the first inject, after which TestBed accepts
    // none.
    TestBed.overrideProvider(CURRENT_SCREEN, {
      useValue: { shown: () => true, params: { companyId } },
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    screen = TestBed.createComponent(WasteAdjustmentCtrl);
    await ready();
  };
  const types = () =>
    [...page().querySelectorAll('.choices > choice-field ion-select-option')].map((option) =>
      option.textContent.trim(),
    );
  const rows = () => [...page().querySelectorAll('ion-item h2')].map((its) => its.textContent);
  // Takes the latest request for the list, since every change of outlet or type sends another one.
  const asked = () => server.requests.filter(({ path }) => path.endsWith('transaction')).at(-1)!;

  beforeEach(() => {
    addresses = [];
    // Both answers carry the outlet that was asked for: outlet 2 gets the types 21 and 22 and the
    // row "Waste of 2", so a mix-up of outlets shows in the result.
    server = new FakeServer()
      .on('GET companies', ({ query }: SentRequest) => [
        { id: `${query['ownerCompanyId']}1`, name: 'Cash Customer' },
        { id: `${query['ownerCompanyId']}2`, name: 'cash customer' },
      ])
      .on(LIST, ({ query }: SentRequest) => [
        { id: '9', yourRef: `Waste of ${query['companyId']}` },
      ]);
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular(),
        server.provider,
        ...fakePlatform({
          settings: { currentCompanyId: '1' },
          secrets: { userInfo: JSON.stringify({ allowedCompanies: outlets }) },
        }),
        { provide: Dialogs, useClass: TestDialogs },
        { provide: CURRENT_SCREEN, useValue: {} },
        {
          provide: StateService,
          useValue: { go: async (_state: string, to: object) => addresses.push(to) },
        },
      ],
    });
  });

  it('offers cash customers only where the menu has no waste counts, whenever it comes', async () => {
    await open();
    expect(types()).toEqual(['Adjustment Type', 'Cash Customer', 'cash customer']);
    // The types are loaded by now, so the menu alone must narrow them. The name is compared
    // exactly, which is why "cash customer" stays.
    TestBed.inject(NavigationService).stockNav.set([[{ name: 'Waste' }]] as never);
    await ready();
    expect(types()).toEqual(['Adjustment Type', 'cash customer']);
  });

  it('shows an outlet with stock, of all types until one is chosen, and never the former one', async () => {
    await open();
    // The address names no outlet and the current one is the head office, so the choice moves on
    // to outlet 2.
    expect(TestBed.inject(OutletChoice).current()).toBe('2');
    expect(asked().query).toEqual({
      limit: '20',
      orderBy: 'transaction_date',
      sortOrder: 'DESC',
      companyId: '2',
      posted: 'false',
      transactionTypeId: '30',
    });
    const choice = page().querySelectorAll('ion-select')[1];
    choice.dispatchEvent(new CustomEvent('ionChange', { detail: { value: '22' } }));
    await ready();
    expect(asked().query['partnerCompanyId']).toBe('22');

    // With a failing list, rows of outlet 2 would stay on the page if the change of outlet did not
    // clear them first.
    server.on(LIST, () => status(500));
    TestBed.inject(EventBus).emit('companyChanged', '3');
    await ready();
    expect([rows(), addresses]).toEqual([[], [{ companyId: '3' }]]);
    // Type 22 belongs to outlet 2, so the request for outlet 3 must go out without it.
    expect(asked().query).not.toHaveProperty('partnerCompanyId');
    expect(page().textContent).toContain('The waste adjustments could not be loaded');
    expect(page().textContent).not.toContain('No waste');
  });

  it('begins with the outlet of its address', async () => {
    await open('3');
    expect(rows()).toEqual(['Waste of 3']);
  });
});
