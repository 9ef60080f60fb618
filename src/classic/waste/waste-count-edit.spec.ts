/*
 * Submits a new waste count twice, with a first answer that is either lost or a refusal, and
 * checks how often it is really sent. open() does everything up to the first failed submit, and
 * each test goes on from there. The fake list grows with the first POST in both cases, so the
 * answer alone tells the two apart.
 */
import type { CountDocument } from '../../common/inventory/count-records';
import { status } from '../../testing/fake-server';
import { TestScreen } from '../../testing/test-screen';
import { WasteCountEditCtrl } from './waste-count-edit.ctrl';

const COUNT = 'InventoryWebService/inventory/count';

describe('a new waste count', () => {
  // An entry of the same day exists beforehand, so the day by itself cannot prove that the new
  // count was stored.
  const listed = [{ id: '70', transactionDate: '2027-01-03' }];
  let screen: TestScreen;
  // Quantities of the first line in each POST, in the order sent.
  const posts = () =>
    screen.server.requests
      .filter(({ method }) => method === 'POST')
      .map(({ body }) => (body as CountDocument).countLines[0].unitCountQuantity);
  const type = async (value: string) => {
    const field = screen.page.querySelector('ion-input')!;
    field.dispatchEvent(new CustomEvent('ionInput', { detail: { value } }));
    await screen.ready();
  };
  /** Meanwhile the list gains another entry of the day. */
  const open = async (answer: object) => {
    const line = { productId: '5', productDescription: 'Milk', unitCountQuantity: null };
    const count = { typeId: '9', countDate: [2027, 1, 3], countLines: [line] } as never;
    let list = listed;
    screen = new TestScreen({ stateName: 'wasteCountAdd', id: '9' });
    screen.server
      .on('GET InventoryWebService/inventory/waste/list', () => list)
      .on(`GET ${COUNT}/new`, count)
      .on(`POST ${COUNT}`, () => {
        // The server now lists a second entry, whatever it answers.
        list = [...listed, { id: '71', transactionDate: '2027-01-03' }];
        return answer;
      });
    await screen.open(WasteCountEditCtrl);
    await type('2');
    await screen.tap('Submit Count');
    expect(screen.goBack).not.toHaveBeenCalled();
  };

  it('is stored once when its answer was lost, and says what is missing', async () => {
    await open(status(504));
    await type('3');
    await screen.tap('Submit Count');
    // The 3 is never sent, because entry 71 is taken for the first try.
    expect(posts()).toEqual([2]);
    expect(screen.dialogs.shown.map(({ title, text }) => title ?? text)).toEqual([
      'POST(add) failed!',
      'Saved Before',
    ]);
    expect(screen.goBack).toHaveBeenCalledOnce();
  });

  it('is sent again after a refusal, though somebody else has sent one', async () => {
    await open({ result: 'FAIL' });
    await screen.tap('Submit Count');
    // A refused count was not stored, so entry 71 must be somebody else's and the second submit
    // has to send.
    expect(posts()).toEqual([2, 2]);
  });
});
