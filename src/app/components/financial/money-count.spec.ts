import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { hasMistyped, moneyTotal, type MoneyCount, piecesOf } from './counted-money';
import { MoneyCountTable } from './money-count';

const money = [
  { id: '20', display: '£20', value: 20, bagValue: 0 },
  { id: '02', display: '20p', value: 0.2, bagValue: 10 },
  { id: '01', display: '10p', value: 0.1, bagValue: null },
];

it.each<[MoneyCount, number]>([
  [{}, 0],
  [{ '20': { looseCount: '2' }, '02': { bagCount: '1', looseCount: '3' } }, 50.6],
  [{ '02': { looseCount: '1' }, '01': { looseCount: '1' } }, 0.3],
  // A roll that is worth nothing, and fields that were emptied.
  [{ '20': { bagCount: '4', looseCount: '' }, '01': { bagCount: '2', looseCount: ' ' } }, 0],
])('counts %j as %d', (count, total) => {
  expect(moneyTotal(money, count)).toBe(total);
  expect(hasMistyped(count)).toBe(false);
});

it.each(['2x', '-2', '1,006'])('tells that "%s" is no number, and counts nothing', (looseCount) => {
  const count = { '20': { looseCount }, '02': { looseCount: '1' } };
  expect([moneyTotal(money, count), hasMistyped(count)]).toEqual([0.2, true]);
  expect(piecesOf(money[0], count)).toEqual({ bagCount: 0, looseCount: 0 });
});

it('offers rolls only where there are some, and shows what each line comes to and what is mistyped', async () => {
  const fixture = TestBed.createComponent(MoneyCountTable);
  const count = signal<MoneyCount>({});
  const inputs = {
    denominations: money,
    count: count(),
    bags: 'Roll',
    pieces: 'Loose',
    symbol: '£',
  };
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  const field = (label: string) => page.querySelector<HTMLInputElement>(`[aria-label="${label}"]`);
  expect(field('£20 Roll')).toBeNull();
  for (const [label, text] of [
    ['£20 Loose', '1,250'],
    ['20p Roll', '3'],
    ['20p Loose', '4'],
  ]) {
    field(label)!.value = text;
    field(label)!.dispatchEvent(new Event('input'));
  }
  await fixture.whenStable();
  const totals = [...page.querySelectorAll('td.total')].map((cell) => cell.textContent?.trim());
  expect(totals).toEqual(['', '£30.8', '']);
  const faults = [...page.querySelectorAll('[role=alert]')].map((one) => one.textContent);
  expect(faults).toEqual(['Is it 1250 or 1.250?']);
});
