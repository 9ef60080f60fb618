import { ListOrder } from './list-order';

it('turns at every tap on a heading, whichever it is', () => {
  const rows = [
    { number: 9, staff: 'Ben', id: '10' },
    { number: 10, staff: null, id: '9' },
    { number: 11, staff: 'anna', id: '8' },
    { number: 12, staff: null, id: '10' },
  ];
  const order = new ListOrder<(typeof rows)[number]>('number', { staff: 'id' });
  const numbers = () => order.sorted(rows).map(({ number }) => number);
  expect(numbers()).toEqual([12, 11, 10, 9]);
  order.choose('staff');
  expect(numbers()).toEqual([10, 12, 11, 9]);
  order.choose('number');
  expect(numbers()).toEqual([12, 11, 10, 9]);
  order.choose('number');
  expect(numbers()).toEqual([9, 10, 11, 12]);
});
