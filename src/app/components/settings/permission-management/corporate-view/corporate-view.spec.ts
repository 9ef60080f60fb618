/*
 * Follows the way from the list of corporates to their outlets, then checks what the outlet screen
 * shows when it has entries, has none or cannot load them.
 */
import { TestScreen } from '../../../../../testing/test-screen';
import { CorporatesController } from '../corporates/corporates.ctrl';
import { CorporateViewController } from './corporate-view.ctrl';

it('leads from the corporates to their outlets', async () => {
  const screen = new TestScreen();
  screen.server.on('GET permission/corporates', [
    { id: 1, description: 'Harbour', numberOfOutlets: 4 },
    { id: 2, description: 'Prairie', numberOfOutlets: 25 },
  ]);
  await screen.open(CorporatesController);
  expect(screen.text).toContain('Harbour 4 Outlets');
  await screen.tap('Search');
  const field = screen.page.querySelector('ion-searchbar')!;
  expect(field.placeholder).toBe('Search corporates');
  // A number of the record will do.
  field.dispatchEvent(new CustomEvent('ionInput', { detail: { value: '25' } }));
  await screen.ready();
  // The search for "25" matches the number of outlets of "Prairie", so this tap reaches id 2.
  // Without the filter "Harbour" would come first and the calls would carry "1".
  await screen.tap('Info');
  await screen.tap('Edit');
  expect(screen.go.mock.calls).toEqual([
    ['tab.corporate_view', { id: '2' }],
    ['tab.corporate_edit', { id: '2' }],
  ]);
});

it.each([
  [
    [{ id: 7, name: 'Quay', companyTypeName: 'Café', corporateCode: 'HARBOUR' }],
    'HARBOUR Quay Café',
  ],
  [[], 'Corporate viewNo Outlets'],
  [undefined, 'Corporate viewThe Outlets could not be loaded'],
])('shows the outlets %o of a corporate under its code', async (outlets, text) => {
  const screen = new TestScreen({ id: '1' });
  // In the `undefined` case no answer is registered, which makes the load fail.
  if (outlets) screen.server.on('GET permission/corporates/1/companies', outlets);
  await screen.open(CorporateViewController);
  expect(screen.text).toContain(text);
  // Done in all three cases: adding must work even when the outlets are missing.
  await screen.tap('Add Outlet');
  expect(screen.go).toHaveBeenCalledWith('tab.company_new', { corporateId: '1' });
});
