/*
 * Works the report screen through its select fields and reads the outcome from the page, with a
 * fake server behind it. One test compares two counts; the other lets requests overlap and fail,
 * and expects the earlier choices back. The fields are addressed by position: 0 is the outlet, 1
 * the type, 2 the opening count and 3 the closing count.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { ApiService } from '../../../../common/api.service';
import { fakePlatform } from '../../../../testing/fake-platform';
import { FakeServer, later, type SentRequest, status } from '../../../../testing/fake-server';
import { screenReady } from '../../../../testing/screen-ready';
import { Dialogs, type PopupOptions } from '../../../core/dialogs/dialogs';
import { InventoryReportCtrl } from './inventory-report.ctrl';

const COUNTS = 'GET InventoryWebService/inventory/count/list';
/**
 * The month counts from 1, so id '2' gives [2024, 3, 2], which the page shows as 03/02/2024.
 */
const count = (id: string) => ({ id, typeId: '5', countDate: [2024, 3, Number(id)], status: 1 });

describe('the count report', () => {
  let page: HTMLElement;
  let popups: PopupOptions[];
  let ready: () => Promise<void>;
  const server = new FakeServer();
  const choose = async (choice: number, value: string) => {
    const select = page.querySelectorAll('ion-select')[choice];
    select.dispatchEvent(new CustomEvent('ionChange', { detail: { value } }));
    await ready();
  };
  /** What the opening count can be chosen from. */
  const offered = () =>
    [...page.querySelectorAll('ion-select')[2].querySelectorAll('ion-select-option')].map(
      (option) => option.textContent?.trim(),
    );
  const chosen = () => [...page.querySelectorAll('ion-select')].map((select) => select.value);
  const viewButton = () => page.querySelector('ion-button');

  beforeEach(async () => {
    popups = [];
    // The server is shared by the tests, so its answers are set again before each one. A count
    // returns its own id as the unit quantity, which lets the cells show which count went into
    // which column.
    server
      .on('GET InventoryWebService/inventory/count/types', [
        { countTypeId: '5', description: 'Weekly' },
        { countTypeId: '6', description: 'Bar' },
      ])
      .on(COUNTS, [count('2'), count('1')])
      .on('GET InventoryWebService/v2/inventory/count', ({ query: { countId } }: SentRequest) => ({
        countLines: [{ productId: 'gin', productDescription: 'Gin', unitCountQuantity: countId }],
      }));
    // Quay comes first and is therefore the outlet selected at the start.
    const userInfo = {
      corporateId: '1',
      allowedCompanies: [
        { id: '2', companyName: 'Quay' },
        { id: '3', companyName: 'Mill' },
      ],
    };
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular(),
        server.provider,
        ...fakePlatform({ secrets: { userInfo: JSON.stringify(userInfo) } }),
        {
          provide: Dialogs,
          useValue: {
            alert: async (popup: PopupOptions) => void popups.push(popup),
            // Gives back a function, because viewReport calls the result to hide the loading
            // display.
            showLoading: () => () => undefined,
          },
        },
      ],
    });
    // Comes before the component is created, as its constructor already requests the count types.
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    const fixture = TestBed.createComponent(InventoryReportCtrl);
    page = fixture.nativeElement as HTMLElement;
    ready = async () => {
      await screenReady(fixture);
    };
    await ready();
  });

  it('compares an opening and a closing count once both are chosen', async () => {
    // At first there are only the outlet and the type; the fields for the two counts appear after
    // a type is chosen.
    expect(page.querySelectorAll('ion-select')).toHaveLength(2);
    await choose(1, '5');
    expect(offered()).toEqual(['03/02/2024', '03/01/2024']);
    await choose(2, '1');
    expect(viewButton()).toBeNull();
    await choose(3, '2');
    viewButton()!.click();
    await ready();
    const cells = [...page.querySelectorAll('td')].map((cell) => cell.textContent);
    // The lines name no unit, so the fallback word Unit is written after the quantity.
    expect(cells).toEqual(['Gin', '1 Unit', '2 Unit']);
  });

  it('offers counts of the chosen outlet and type only, the earlier ones again after a failure', async () => {
    await choose(1, '5');
    await choose(2, '1');
    await choose(3, '2');
    // Held back so that it can arrive after a newer request has already failed.
    const late = later();
    server.on(COUNTS, () => late.promise);
    await choose(0, '3');
    // The counts of the former outlet must be gone while those of outlet 3 are still pending.
    expect(offered()).toEqual([]);
    expect(viewButton()).toBeNull();
    server.on(COUNTS, () => status(500));
    await choose(1, '6');
    // Count 9 answers an outdated request and must not be offered.
    late.resolve([count('9')]);
    await ready();
    // The choices return to the last ones whose counts were known, with both picked counts. Outlet
    // 3 is skipped, as its counts had not arrived when the type was changed.
    expect(chosen()).toEqual(['2', '5', '1', '2']);
    expect(offered()).toEqual(['03/02/2024', '03/01/2024']);
    expect(popups.map(({ text }) => text)).toEqual([expect.stringContaining('102')]);
  });
});
