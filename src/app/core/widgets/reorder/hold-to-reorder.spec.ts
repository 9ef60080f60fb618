import { reorderedList } from './hold-to-reorder';

it.each([
  [1, 3, 'acdb'],
  [3, 0, 'dabc'],
])('moves an item from %d to %d: %s', (fromIndex, toIndex, expected) => {
  expect(reorderedList([...'abcd'], { fromIndex, toIndex }).join('')).toBe(expected);
});
