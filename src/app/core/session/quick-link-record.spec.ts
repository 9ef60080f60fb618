/*
 * Builds records straight from permission values, well-formed or not, and checks the rows and
 * icons that result. Input without usable actions still gives one empty row, so callers can rely
 * on a first row.
 */
import { QuickLinkRecord } from './quick-link-record';

describe('quick-link record', () => {
  const link = (appCommand: string | null, more = {}) => ({ appCommand, ...more });
  const commands = (permission: unknown) =>
    new QuickLinkRecord('7', permission).quickLinkRows.map((row) => row.map((a) => a.appCommand));

  it.each([
    ['no object', null, [[]]],
    ['a bare list', [link('a')], [[]]],
    ['no list', { quickLinkActions: null }, [[]]],
    ['actions without a command alone', { quickLinkActions: [link(null), {}] }, [[]]],
    [
      'seven commands among others',
      { quickLinkActions: ['a', 'b', null, 'c', 'd', 'e', 'f', null, 'g'].map((c) => link(c)) },
      [['a', 'b', 'c'], ['d', 'e', 'f'], ['g']],
    ],
  ])('of %s', (_case, permission, rows) => {
    // Actions without a command drop out before the rows are cut: nine entries lose two, and seven
    // make rows of 3, 3 and 1.
    expect(commands(permission)).toEqual(rows);
  });

  it('shows the icon meant for this app where there is one', () => {
    const actions = [link('a', { icon: 'old', clientIcon: 'new' }), link('b', { icon: 'own' })];
    const [row] = new QuickLinkRecord('7', { quickLinkActions: actions }).quickLinkRows;
    expect(row.map((action) => action.icon)).toEqual(['new', 'own']);
  });
});
