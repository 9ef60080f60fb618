/*
 * Sends one call through each of four resources to a fake server, then compares the recorded
 * queries and bodies.
 */
import { TestBed } from '@angular/core/testing';
import { FakeServer } from '../testing/fake-server';
import { ApiService } from './api.service';
import {
  addInventoryService,
  attachmentService,
  pinService,
  ProductLocationsProductsService,
} from './resources';

describe('resources', () => {
  it('put parameters and bound fields into the path, and the rest into the query', async () => {
    const server = new FakeServer();
    // Paths lack the segments that get no value: `:id` in the first and `:type` in the third.
    for (const call of [
      'GET inventory/productLocations/4/products',
      'POST inventory/productLocations/4/products',
      'DELETE RestWebServiceManager/object/attachments/9',
      'POST security/updatePIN/7',
    ]) {
      server.on(call, null);
    }
    TestBed.configureTestingModule({ providers: [server.provider] });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);

    const placed = TestBed.inject(ProductLocationsProductsService);
    // The null answer comes out of `query` as an empty list.
    expect(await placed.query({ locationId: 4, companyId: '31' })).toEqual([]);
    await TestBed.inject(addInventoryService).save({ locationId: 4, itemOrder: 0 });
    await TestBed.inject(attachmentService).delete({ id: 9 });
    await TestBed.inject(pinService).save({ personId: '7', pin: '0042' });

    // Requests stand in the order of the awaited calls. Bound fields stay in the body as well:
    // `locationId` fills the path, while `pin`, which its path does not name, is repeated in the
    // query.
    expect(server.requests.map(({ query, body }) => [query, body])).toEqual([
      [{ companyId: '31' }, undefined],
      [{}, { locationId: 4, itemOrder: 0 }],
      [{}, undefined],
      [{ pin: '0042' }, { personId: '7', pin: '0042' }],
    ]);
  });
});
