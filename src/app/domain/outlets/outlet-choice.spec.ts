import { TestBed } from '@angular/core/testing';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, settled } from '../../../testing/fake-server';
import { CurrencyLoadService } from '../../core/format/currency-load.service';
import { OutletChoice } from './outlet-choice';

it.each([
  ['keeps an outlet with stock, though ids came as numbers', '12', '12', '$'],
  ['leaves a head office for the first outlet with stock', '10', '11', '€'],
])('%s', async (_, current, expected, symbol) => {
  const server = new FakeServer().on('GET cash/companyCurrency/11', { symbol: '€' });
  const allowedCompanies = [
    { id: 10, corporateId: 10, code: 'KITCHENS' },
    { id: 13, corporateId: 10, code: 'headoffice' },
    { id: 14, corporateId: 10 },
    { id: 11, corporateId: 10, code: 'QUAY' },
    { id: 12, corporateId: 10, code: 'MILL' },
  ];
  TestBed.configureTestingModule({
    providers: [
      server.provider,
      ...fakePlatform({
        settings: { currentCompanyId: current },
        secrets: { userInfo: JSON.stringify({ allowedCompanies }) },
      }),
    ],
  });
  const outlets = TestBed.inject(OutletChoice);
  expect(outlets.withStock().map(({ code }) => code)).toEqual(['QUAY', 'MILL']);
  expect(outlets.currentWithStock()).toBe(expected);
  expect(outlets.current()).toBe(expected);
  await settled();
  expect(TestBed.inject(CurrencyLoadService).symbol()).toBe(symbol);
});
