import { canBeSent, dueDateFault } from './order-list-rules';

it.each([
  ['not sent', { sent: false, status: 1 }, false, true],
  ['sent', { sent: true, status: 1 }, true, false],
  ['awaiting approval', { sent: true, status: 2 }, true, true],
  ['awaiting approval by somebody else', { sent: true, status: 2 }, false, false],
])('an order that is %s can be sent or not', (_state, order, mayApprove, expected) => {
  expect(canBeSent(order, mayApprove)).toBe(expected);
});

it.each([
  [null, 'not defined'],
  ['2024-03-04', 'in past'],
  ['2024-03-05', null],
  ['2025-01-01', null],
])('with the due date %s an order has the fault: %s', (dueDate, fault) => {
  const found = dueDateFault(dueDate, '2024-03-05');
  if (fault) expect(found).toContain(fault);
  else expect(found).toBeNull();
});
