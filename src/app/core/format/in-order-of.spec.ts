import { inOrderOf } from './in-order-of';

it('orders by a text as people look for it, and bears records without one', () => {
  const names = ['Table 10', 'Zoë', 'élan', null, 'Table 9', 'Eve', undefined, 'adam'];
  const inOrder = names.map((name) => ({ name })).toSorted(inOrderOf(({ name }) => name));
  expect(inOrder.map(({ name }) => name ?? '')).toEqual([
    '',
    '',
    'adam',
    'élan',
    'Eve',
    'Table 9',
    'Table 10',
    'Zoë',
  ]);
});
