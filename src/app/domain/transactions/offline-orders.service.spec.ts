/*
 * Checks the store of product placements against a database in memory. Several writes are started
 * without waiting, and the awaited read after them must already see their results, so the tests
 * also depend on calls running in the order they were issued.
 */
import { TestBed } from '@angular/core/testing';
import { memoryDatabase } from '../../../testing/memory-database';
import { OfflineOrdersService } from './offline-orders.service';

describe('OfflineOrdersService', () => {
  let store: OfflineOrdersService;
  const placement = { id: 'p1', companyId: '7', productId: 'gin', locationId: 'bar', itemOrder: 1 };

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [memoryDatabase()] });
    store = TestBed.inject(OfflineOrdersService);
  });

  it('replaces every placement with a download, creating the table first', async () => {
    expect(await store.checkIfProductLocationTableExists()).toEqual([]);
    void store.replaceProductLocations([{ ...placement, companyId: '8' }]);
    // The repeated placement is stored once, which leaves two rows, and the row of outlet 8 is
    // gone.
    void store.replaceProductLocations([placement, placement, { ...placement, id: 'p2' }]);
    expect(await store.getProductLocationsCount('7')).toEqual([{ totalProductsInDB: 2 }]);
    expect(await store.getProductLocationsCount('8')).toEqual([{ totalProductsInDB: 0 }]);
    expect(await store.checkIfProductLocationTableExists()).toEqual([{ name: 'product_location' }]);
    // Only the placement table was created by the download.
    expect(await store.checkIfTransactionLineTableExists()).toEqual([]);
  });

  it('adds and deletes single placements', async () => {
    void store.createProductLocationTable();
    void store.addProductLocation({ ...placement, caseSize: 12 });
    void store.addProductLocation({ ...placement, id: 'p2', locationId: 'cellar' });
    // A single insert rejects an id that is taken, whereas a download accepts repeats.
    await expect(store.addProductLocation(placement)).rejects.toThrow('UNIQUE');
    void store.deleteProductByProductAndLocationId('7', 'gin', 'cellar');
    // Columns left out come back as empty text, and the number 12 as the text '12'.
    expect(await store.getProductLocations('7')).toMatchObject([
      {
        ...placement,
        stockCountUnitId: '',
        caseSize: '12',
        packSize: '',
        caseDescription: '',
        packDescription: '',
      },
    ]);
    void store.deleteItemsFromProductLocation(8);
    // The number 7 also matches the stored text '7'.
    void store.deleteItemsFromProductLocation(7);
    expect(await store.getProductLocations(7)).toEqual([]);
  });
});
