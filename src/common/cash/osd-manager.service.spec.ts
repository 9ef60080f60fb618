/*
 * Runs `OSDManagerService` against a fake server to pin down which records reach the caller.
 * Discontinued customers are missing from those offered for accounts but stay in the full list.
 * Records are taken from status 200 only: other successful answers become an empty list, while a
 * failure rejects.
 */
import { TestBed } from '@angular/core/testing';
import { FakeServer } from '../../testing/fake-server';
import { ApiService } from '../api.service';
import { OSDManagerService } from './osd-manager.service';

describe('OSDManagerService', () => {
  let server: FakeServer;
  let client: OSDManagerService;

  beforeEach(() => {
    server = new FakeServer();
    TestBed.configureTestingModule({ providers: [server.provider] });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    client = TestBed.inject(OSDManagerService);
  });

  it('offers an outlet’s customers for accounts without the discontinued ones', async () => {
    server.on('GET companies', [
      { id: 1, name: 'Town Hall' },
      { id: 2, name: 'Old Mill', disontinued: true },
      { id: 3, name: 'Old Pier', disontinued: true },
      { id: 4, name: 'Cash Customer', disontinued: false },
    ]);
    // A missing flag counts as in use, just like false; only true drops a customer.
    const names = (await client.getAccountCustomers('31')).map(({ name }) => name);
    expect(names).toEqual(['Town Hall', 'Cash Customer']);
    expect(await client.getCustomers('31')).toHaveLength(4);
    const asked = { companyType: 'CUSTOMER', ownerCompanyId: '31' };
    expect(server.requests.map(({ query }) => query)).toEqual([{ ...asked, view: 'BASIC' }, asked]);
  });

  it('takes records from an answer with status 200 alone', async () => {
    const tills = 'GET OSDCashManager/posSiteItems/31';
    // 204 has no body; 202 brings a record that is dropped all the same.
    for (const answer of [
      new Response(null, { status: 204 }),
      Response.json([{ id: 1 }], { status: 202 }),
    ]) {
      server.on(tills, answer);
      expect(await client.getPosSiteItems('31')).toEqual([]);
    }
    // A failed request must not pass for an outlet without tills, so the error reaches the caller.
    server.on(tills, new Response(null, { status: 500 }));
    await expect(client.getPosSiteItems('31')).rejects.toMatchObject({ status: 500 });
  });
});
