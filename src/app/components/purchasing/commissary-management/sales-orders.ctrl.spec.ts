/*
 * Follows one sales order list through a change of outlet, a search and a change of tab, all on
 * the same screen. The fake server answers by outlet and by delivered flag, and holds back the
 * answers for the first outlet until the second one's orders are shown.
 */
import { ApplicationRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { ApiService } from '../../../../common/api.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { fakePlatform } from '../../../../testing/fake-platform';
import { FakeServer, later, type SentRequest } from '../../../../testing/fake-server';
import { screenReady } from '../../../../testing/screen-ready';
import { EventBus } from '../../../core/event-bus';
import { SearchBarService } from '../../../core/widgets/search-bar/search-bar.service';
import { SalesOrdersCtrl } from './sales-orders.ctrl';

it("lists an outlet's sales orders, and none of the outlet before", async () => {
  // Stands for both requests of outlet 2, which stay unanswered until the test resolves them.
  const late = later<unknown[]>();
  const orders: Record<string, unknown[]> = {
    '3': [
      { id: '81', partnerName: 'Quay', dueDate: '2024-03-05', sent: true },
      { id: '9', partnerName: 'Mill' },
    ],
    '3 delivered': [{ id: '7', partnerName: 'Inn', sent: true, yourRef: 'PO7' }],
  };
  const server = new FakeServer().on(
    'GET TransactionServiceManager/transactions/orders/sales',
    ({ query }: SentRequest) => {
      if (query['companyId'] === '2') return late.promise;
      return orders[query['delivered'] === 'true' ? '3 delivered' : '3'];
    },
  );
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      server.provider,
      ...fakePlatform({ settings: { currentCompanyId: '2' } }),
      { provide: StateService, useValue: {} },
    ],
  });
  TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
  const screen = TestBed.createComponent(SalesOrdersCtrl);
  const page = screen.nativeElement as HTMLElement;
  const ready = async () => {
    await screenReady(TestBed.inject(ApplicationRef));
  };
  // One text for each heading and each first paragraph, with the parts joined by blanks.
  const rows = () =>
    [...page.querySelectorAll('h2, p:first-of-type')].map(({ children }) =>
      [...children].map(({ textContent }) => textContent).join(' '),
    );
  screen.componentInstance.beforeEnter();
  await ready();

  // Stored before the event is emitted, because the screen reads the current outlet itself and
  // ignores the value that comes with the event.
  TestBed.inject(LocalStorageService).set('currentCompanyId', '3');
  TestBed.inject(EventBus).emit('companyChanged', '3');
  await ready();
  // An answer for the outlet before arrives last and must not replace the rows of outlet 3.
  late.resolve([{ id: '5', partnerName: 'Late' }]);
  await ready();
  expect(rows()).toEqual([
    'SENT Quay',
    'Due: Mar 5, 2024 Partner Ref: N/A',
    'NOT SENT Mill',
    'Partner Ref: N/A',
  ]);

  // What was typed holds when the search bar is closed.
  page.querySelector<HTMLElement>('[name=search-outline]')!.click();
  await ready();
  const field = page.querySelector('ion-searchbar')!;
  field.dispatchEvent(new CustomEvent('ionInput', { detail: { value: 'mill' } }));
  // Closing the bar hides the field but leaves its text in force, so only Mill remains.
  TestBed.inject(SearchBarService).hide();
  await ready();
  expect(rows()).toEqual(['NOT SENT Mill', 'Partner Ref: N/A']);

  const detail = { value: 'dispatched' };
  page.querySelector('ion-segment')!.dispatchEvent(new CustomEvent('ionChange', { detail }));
  // The search applies to both tabs, and "mill" would hide the only dispatched order.
  screen.componentInstance['search'].text.set('');
  await ready();
  // A dispatched order carries no mark for sent or not sent, although its record says it was sent.
  expect(rows()).toEqual(['Inn', 'Partner Ref: PO7']);
});
