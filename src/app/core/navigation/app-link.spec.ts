import { parseAppLink } from './app-link';

describe('parseAppLink', () => {
  it.each([
    ['tab.home', { name: 'tab.home', params: {} }],
    ["tab.orders({typeId: '16'})", { name: 'tab.orders', params: { typeId: '16' } }],
    [
      'tab.x({"a": 1.5, b: true, c: null})',
      { name: 'tab.x', params: { a: 1.5, b: true, c: null } },
    ],
    [
      "tab.x({ a: 'one, two', b: 'three' })",
      { name: 'tab.x', params: { a: 'one, two', b: 'three' } },
    ],
    ['tab.x({a: alert(1)})', null],
    ['https://elsewhere.test/', null],
    ['', null],
  ])('reads %s', (link, expected) => {
    expect(parseAppLink(link)).toEqual(expected);
  });
});
