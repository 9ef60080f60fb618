import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../../common/api.service';
import { fakePlatform } from '../../../../testing/fake-platform';
import { FakeServer, later, settled } from '../../../../testing/fake-server';
import { memoryDatabase } from '../../../../testing/memory-database';
import { TestDialogs } from '../../../../testing/test-dialogs';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { OfflineOrdersService } from '../../../domain/transactions/offline-orders.service';
import { SupplierMgmtService } from '../../../domain/transactions/supplier-mgmt.service';
import { OrderLocations } from './order-locations';

describe('the locations for orders', () => {
  let server: FakeServer;
  let orders: OrderLocations;
  const placements = () => TestBed.inject(OfflineOrdersService);
  const names = () => orders.locations().map(({ name }) => name);

  /** The service counts what it lists. */
  function outletHas(outletId: string, locations: string[], products: string[]): void {
    const places = products.map((productId, itemOrder) => {
      return { id: `${outletId}${productId}`, productId, itemOrder, locationId: locations[0] };
    });
    const lists = { locations: locations.map(location), company: places };
    for (const [kind, list] of Object.entries(lists)) {
      const path = `GET inventory/productLocations/${kind}/${outletId}`;
      server.on(
        path,
        list.map((record) => ({ ...record, companyId: outletId })),
      );
      for (let n = 0; n < 5; n++) server.on(`${path}/checkNumber/${n}`, n === list.length);
    }
  }

  async function enter(outletId: string): Promise<void> {
    await orders.showOutlet(outletId);
    await orders.checkProductsAndLocationsExistsInDB();
  }

  beforeEach(() => {
    server = new FakeServer();
    TestBed.configureTestingModule({
      providers: [
        server.provider,
        memoryDatabase(),
        ...fakePlatform(),
        { provide: Dialogs, useClass: TestDialogs },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    orders = TestBed.inject(OrderLocations);
    outletHas('2', ['Bar', 'Cellar'], ['gin', 'wine']);
    outletHas('3', ['Kitchen'], ['beef']);
  });

  it('are downloaded once, and offered with overall totals in every outlet, offline too', async () => {
    await enter('2');
    await enter('3');
    expect(names()).toEqual(['Kitchen', 'OVERALL TOTALS']);
    server.requests.length = 0;
    await orders.checkProductsAndLocationsExistsInDB();
    expect(server.calls.every((call) => call.includes('checkNumber'))).toBe(true);

    await orders.showOutlet('2');
    expect(names()).toEqual(['Bar', 'Cellar', 'OVERALL TOTALS']);
    expect(await placements().getProductLocations('3')).toMatchObject([{ productId: 'beef' }]);
  });

  it('follow the service, but none that a count may need is removed from the device', async () => {
    await enter('2');
    outletHas('2', ['Bar', 'Store', 'Yard'], ['gin']);
    await enter('2');
    expect(names()).toEqual(['Bar', 'Store', 'Yard', 'OVERALL TOTALS']);
    expect(await placements().getProductLocations('2')).toHaveLength(1);
    await orders.showOutlet('2');
    expect(names()).toContain('Cellar');
  });

  it('leave what belongs to the next outlet alone when they come late', async () => {
    const late = later<unknown[]>();
    server.on('GET inventory/productLocations/company/2', () => late.promise);
    server.on('GET inventory/productLocations/locations/2', () => late.promise);
    const first = enter('2');
    await vi.waitUntil(() => server.calls.includes('GET inventory/productLocations/company/2'));
    await enter('3');
    late.resolve([
      { ...location('Bar'), companyId: '2', productId: 'gin', locationId: 'Bar', itemOrder: 0 },
    ]);
    await first;
    expect(names()).toEqual(['Kitchen', 'OVERALL TOTALS']);
    expect(await placements().getProductLocationsCount('3')).toEqual([{ totalProductsInDB: 1 }]);
  });

  it('are asked for twice at most when the service never agrees', async () => {
    for (let n = 0; n < 5; n++) {
      server.on(`GET inventory/productLocations/company/3/checkNumber/${n}`, false);
    }
    await enter('3');
    const downloads = server.calls.filter((call) => call.endsWith('company/3'));
    expect(downloads).toHaveLength(2);
  });

  it('bring every table that an order needs', async () => {
    await orders.showOutlet('2');
    const store = TestBed.inject(SupplierMgmtService);
    expect(await store.getTransactionHeaders('2')).toEqual([]);
    expect(await store.getDeletedTransactionLinesByTransaction('81001')).toEqual([]);
    await settled();
  });
});

function location(name: string) {
  return { id: name, code: name, name };
}
