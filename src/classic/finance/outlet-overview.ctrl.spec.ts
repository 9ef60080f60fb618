/*
 * Runs the overview against a fake server and a mocked clock. One test compares figures before and
 * after the day has loaded; the other steps between dates around the hour at which the current day
 * changes.
 */
import { TestBed } from '@angular/core/testing';
import { Clock } from '../../app/core/clock';
import { TestScreen } from '../../testing/test-screen';
import { OutletOverviewCtrl } from './outlet-overview.ctrl';

describe('OutletOverviewCtrl', () => {
  const overview = () => TestBed.runInInjectionContext(() => new OutletOverviewCtrl());

  it('compares sales with the forecast and wages, once the day is there', async () => {
    const screen = new TestScreen({ outletId: '7', date: '2027-03-01' });
    screen.server
      .on('GET hrm/salesAndWages/7/2027-03-01', { defaultSalesDataType: 'GROSS' })
      .on('GET permission/allowedCompaniesOfType/7', { id: 7 });
    const its = overview();
    const day = { sales: { grossSales: 110 }, forecastSales: { grossSales: 100 }, costBase: 33 };
    // The kind of sales to read comes with the day, so both figures are 0 until it has loaded.
    expect([its.getSales(day.sales), its.getWages(day)]).toEqual([0, 0]);
    await vi.waitFor(() => expect(its.salesSummary()).not.toBeNull());
    // 110 against a forecast of 100 is 10 per cent more, and wages of 33 are 30 per cent of 110.
    expect([its.updateSalesComparison(day), its.updateLaborComparison(day)]).toEqual([10, 30]);
    // A summary without a forecast counts as 100 per cent above it.
    expect(its.updateSalesComparison({ sales: { grossSales: 5 } })).toBe(100);
    expect(its.updateLaborComparison({ costBase: 5 })).toBeNull();
    expect(its.getWages({ wages: { dataTypes: { BASE_COST: 4 } } })).toBe(4);
    // The summary of the checks could not be read.
    await vi.waitFor(() => expect(its.error()).toBe('Cannot Load data'));
  });

  it.each([
    [4, '2027-02-28', []],
    [5, '2027-02-28', [['tab.outletOverview', { outletId: '7', date: '2027-03-01' }]]],
  ])('at %d o’clock it moves on from %s to %j', (hour, date, opened) => {
    const screen = new TestScreen({ outletId: '7', date });
    // At four on 1 March, 28 February is still the current day, so there is no step forward; at
    // five there is one.
    vi.spyOn(TestBed.inject(Clock), 'now').mockReturnValue(+new Date(2027, 2, 1, hour));
    const its = overview();
    its.incrementDate();
    expect(screen.go.mock.calls).toEqual(opened);
    // Navigation is mocked and the parameters stay as they were, so this step starts from 28
    // February again.
    its.decrementDate();
    expect(screen.go).toHaveBeenLastCalledWith('tab.outletOverview', {
      outletId: '7',
      date: '2027-02-27',
    });
  });
});
