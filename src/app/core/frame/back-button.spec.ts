import { backActionOn } from './back-button';

describe('the hardware back button', () => {
  const navigation = {
    actionGroups: [
      { code: 'STOCK', actions: [{ appLink: 'tab.orders', children: [{ appLink: 'tab.child' }] }] },
      { code: 'EMPTY' },
      {
        code: 'HACCP',
        actions: [
          { appLink: "tab.haccpEquipCheckList({haccpAreaId: 'undefined'})" },
          { appLink: "tab.food({id: '1'})" },
        ],
      },
    ],
  };

  it.each([
    ['signin', 'ask to leave'],
    ['lockScreen', 'ask to leave'],
    ['tab.home', 'ask to leave'],
    ['tab.orders', 'ask to leave'],
    ['tab.haccpEquipCheckList', 'ask to leave'],
    ['tab.child', 'step back'],
    ['tab.food', 'step back'],
    ['tab.anything', 'step back'],
    ['oops', 'step back'],
    ['clockIn', 'open home'],
    ['declareTips', 'open home'],
  ])('on %s does: %s', (name, action) => {
    expect(backActionOn({ name }, false, navigation)).toBe(action);
  });

  it('asks on a root screen, and on the roster while it shows no back button', () => {
    expect(backActionOn({ name: 'tab.any', root: true }, true, null)).toBe('ask to leave');
    expect(backActionOn({ name: 'tab.outletSchedule' }, false, null)).toBe('ask to leave');
    expect(backActionOn({ name: 'tab.outletSchedule' }, true, null)).toBe('step back');
  });
});
