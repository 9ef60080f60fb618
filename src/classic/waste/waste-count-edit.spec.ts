import type { CountDocument } from '../../common/inventory/count-records';
import { status } from '../../testing/fake-server';
import { TestScreen } from '../../testing/test-screen';
import { WasteCountEditCtrl } from './waste-count-edit.ctrl';

const COUNT = 'InventoryWebService/inventory/count';

it('stores a new waste count once when its answer was lost, and says what is missing', async () => {
  const line = { productId: '5', productDescription: 'Milk', unitCountQuantity: null };
  const count = { typeId: '9', countDate: [2027, 1, 3], countLines: [line] } as never;
  const listed = [{ id: '70', transactionDate: '2027-01-03' }];
  const screen = new TestScreen({ stateName: 'wasteCountAdd', id: '9' });
  screen.server
    .on('GET InventoryWebService/inventory/waste/list', () => listed)
    .on(`GET ${COUNT}/new`, count)
    .on(`POST ${COUNT}`, () => {
      listed.push({ id: '71', transactionDate: '2027-01-03' });
      return status(504);
    });
  await screen.open(WasteCountEditCtrl);
  const posts = () =>
    screen.server.requests
      .filter(({ method }) => method === 'POST')
      .map(({ body }) => (body as CountDocument).countLines[0].unitCountQuantity);

  const type = async (value: string) => {
    const field = screen.page.querySelector('ion-input')!;
    field.dispatchEvent(new CustomEvent('ionInput', { detail: { value } }));
    await screen.ready();
  };

  await type('2');
  await screen.tap('Submit Count');
  expect(screen.goBack).not.toHaveBeenCalled();
  await type('3');
  await screen.tap('Submit Count');
  expect(posts()).toEqual([2]);
  expect(screen.dialogs.shown.map(({ title, text }) => title ?? text)).toEqual([
    'POST(add) failed!',
    'Saved Before',
  ]);
  expect(screen.goBack).toHaveBeenCalledOnce();
});
