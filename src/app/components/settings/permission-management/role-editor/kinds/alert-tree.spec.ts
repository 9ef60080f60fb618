import { alertRows, alertTree } from './alert-tree';

it('the tree of alerts puts message types first, and leaves out what lacks its parent', () => {
  const tree = alertTree(
    [
      { id: '3', name: 'Late', parentCategoryId: '2' },
      { id: '2', name: 'Deliveries', parentCategoryId: '1' },
      { id: '1', name: 'Stock', parentCategoryId: '0' },
      { id: '9', name: 'Lost', parentCategoryId: '8' },
      { id: '5', name: 'Staff', parentCategoryId: '0' },
    ],
    [
      { id: '1', name: 'Count', categoryId: '1' },
      { id: '2', name: 'Refused', categoryId: '2' },
      { id: '3', name: 'A day late', categoryId: '3' },
      { id: '4', name: 'Lost too', categoryId: '7' },
    ],
  );
  const [stock] = tree;
  const rows = (...opened: typeof stock.items) =>
    alertRows(tree, new Set(opened)).map(({ node, level, isOpen }) => [node.name, level, isOpen]);
  expect(rows()).toEqual([
    ['Stock', 0, false],
    ['Staff', 0, false],
  ]);
  const deliveries = stock.items[1];
  expect(rows(stock, deliveries, deliveries.items[1])).toEqual([
    ['Stock', 0, true],
    ['Count', 1, undefined],
    ['Deliveries', 1, true],
    ['Refused', 2, undefined],
    ['Late', 2, undefined],
    ['Staff', 0, false],
  ]);
});
