/*
 * Drives the live stock screen through its rendered page, against a fake server whose stock
 * answers are held back so that the test decides in which order they arrive. It covers an answer
 * that comes after another product was chosen, a failed load and an emptied search field.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { ApiService } from '../../../../common/api.service';
import { fakePlatform } from '../../../../testing/fake-platform';
import { FakeServer, later, type SentRequest } from '../../../../testing/fake-server';
import { screenReady } from '../../../../testing/screen-ready';
import { Dialogs, type PopupOptions } from '../../../core/dialogs/dialogs';
import { InventoryLiveController } from './inventory-live.ctrl';

it('shows the live stock of the product chosen last', async () => {
  const popups: PopupOptions[] = [];
  const answers = { beef: later(), cod: later() };
  const server = new FakeServer()
    .on('GET InventoryWebService/inventory/list/corporate/search', {
      products: [
        { id: 'beef', description: 'Beef' },
        { id: 'cod', description: 'Cod' },
      ],
    })
    .on(
      'GET InventoryWebService/inventory/live/product',
      ({ query }: SentRequest) => answers[query['productId'] as 'beef' | 'cod'].promise,
    );
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      server.provider,
      ...fakePlatform({ settings: { currentCorporateId: '1' } }),
      {
        provide: Dialogs,
        useValue: { alert: async (popup: PopupOptions) => void popups.push(popup) },
      },
    ],
  });
  TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
  const fixture = TestBed.createComponent(InventoryLiveController);
  const page = fixture.nativeElement as HTMLElement;
  const ready = async () => {
    await screenReady(fixture);
  };
  const search = async (value: string) => {
    const field = page.querySelector('ion-searchbar')!;
    field.dispatchEvent(new CustomEvent('ionInput', { detail: { value } }));
    await ready();
  };
  // Each choice searches first, because picking a product takes the list of hits away. The server
  // gives the same two products for every term, so position 0 is Beef and position 1 is Cod.
  const choose = async (position: number) => {
    await search('e');
    page.querySelectorAll<HTMLElement>('ion-item')[position].click();
    await ready();
  };
  const cells = () => [...page.querySelectorAll('td')].map((cell) => cell.textContent);
  await ready();

  await choose(0);
  await choose(1);
  // Cod is already chosen when this answer comes, so Beef's row must not appear while Cod is still
  // awaited.
  answers.beef.resolve({ items: [{ companyName: 'Quay', liveLevel: 7 }] });
  await ready();
  expect(cells()).toEqual([]);
  expect(page.textContent).toContain('60 seconds');
  answers.cod.resolve({ items: [{ companyName: 'Mill', liveLevel: 3 }] });
  await ready();
  expect(cells()).toEqual(['Mill', 'Not Counted', '', '', '', '3']);

  // The first promise is already resolved, so a second load of Beef needs a new one. The server's
  // handler looks the entry up at each request and thus finds the replacement.
  answers.beef = later();
  await choose(0);
  answers.beef.reject(new Error());
  await ready();
  // The single popup comes from the rejected load; the overtaken Beef answer raised none.
  expect(popups).toEqual([{ text: 'No Product Data Available' }]);
  expect(cells()).toEqual([]);

  await search('');
  expect(page.querySelector('table')).toBeNull();
});
