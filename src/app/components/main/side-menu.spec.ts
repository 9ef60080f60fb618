/*
 * Checks the order of the menu's groups and of the entries within one, and when the sign-off is
 * added to them. Both functions are called directly with plain objects, without a component.
 */
import type { ActionGroup } from '../../core/menu/navigation.service';
import { groupActions, menuGroups } from './side-menu';

describe('side menu', () => {
  it('orders groups by sort order, those without one last and equal ones as they came', () => {
    const groups = [
      { code: 'late' },
      { code: 'b', sortOrder: 2 },
      { code: 'c', sortOrder: 2 },
      { code: 'later', sortOrder: null },
      { code: 'first', sortOrder: 0 },
    ];
    const order = menuGroups({ actionGroups: groups }).map((group) => group.code);
    // No sort order and null both count as Infinity. Infinity minus Infinity is NaN, so the sort
    // has to compare such keys for equality first to leave `late` before `later`.
    expect(order).toEqual(['first', 'b', 'c', 'late', 'later']);
    expect(menuGroups(null)).toEqual([]);
  });

  it.each<[string, ActionGroup, string[]]>([
    [
      'adds the sign-off to food safety, last',
      {
        code: 'HACCP',
        actions: [
          { code: 'food', sortOrder: 2 },
          { code: 'area', sortOrder: 1 },
        ],
      },
      ['area', 'food', 'signoff'],
    ],
    [
      'keeps the sign-off that the service sent',
      { code: 'HACCP', actions: [{ code: 'signoff', sortOrder: 1 }, { code: 'food' }] },
      ['signoff', 'food'],
    ],
    ['adds none elsewhere', { code: 'STOCK', actions: [{ code: 'count' }] }, ['count']],
    ['leaves an empty group empty', { code: 'HACCP', actions: [] }, []],
  ])('%s', (_what, group, codes) => {
    // However often the group is opened.
    groupActions(group);
    // Taken from a second call on the same object, so a sign-off that piled up from call to call
    // would show.
    expect(groupActions(group).map((action) => action.code)).toEqual(codes);
  });
});
