/*
 * Checks that invoices read by `getOpenInvoices` go back to the service with ids of the JSON type
 * in which they came.
 */
import { TestBed } from '@angular/core/testing';
import { FakeServer } from '../../testing/fake-server';
import { ApiService } from '../api.service';
import { BankingService } from './banking.service';

it('names a payment by text, and its invoices as the service did', async () => {
  const server = new FakeServer()
    .on('GET FinancialServiceManager/invoices/list', [{ id: 7 }, { id: '08' }])
    .on('POST FinancialServiceManager/banking/account/matchpayment', null);
  TestBed.configureTestingModule({ providers: [server.provider] });
  TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
  const client = TestBed.inject(BankingService);
  await client.matchPayment('5', await client.getOpenInvoices('1'));
  // 7 returns as a number and '08' keeps its zero; `paymentId` stays the text that was passed.
  expect(server.requests.at(-1)?.body).toEqual({ paymentId: '5', transactionId: [7, '08'] });
});
