import { TestBed } from '@angular/core/testing';
import { FakeServer } from '../../testing/fake-server';
import { ApiService } from '../api.service';
import { SalesReportingService } from './sales-reporting.service';

it('asks each report in the form that it takes', async () => {
  const server = new FakeServer()
    .on('GET dayPartSales/getDayPartData', [])
    .on('GET salesReporting/hourlyCategorySales', {});
  TestBed.configureTestingModule({ providers: [server.provider] });
  TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
  const client = TestBed.inject(SalesReportingService);
  await client.getDayPartData('1', '2024-03-05');
  await client.getHourlyCategorySales('1', '2024-03-05', ['11', '12', '13', '14', '15']);
  const day = '05/03/2024';
  expect(server.requests.map(({ query }) => query)).toEqual([
    { companyId: '1', startDate: day, endDate: day, dataType: 'CATEGORY' },
    {
      companyId: '1',
      date: day,
      category1: '11',
      category2: '12',
      category3: '13',
      category4: '14',
    },
  ]);
});
