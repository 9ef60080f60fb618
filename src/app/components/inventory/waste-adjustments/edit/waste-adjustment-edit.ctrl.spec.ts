/*
 * Opens the whole editor screen against a fake server and works it as people do, by typing and
 * tapping. One test follows the question about unsaved changes, the other what a submission
 * contains when the stored adjustment has changed since it was opened.
 */
import { status } from '../../../../../testing/fake-server';
import { TestScreen } from '../../../../../testing/test-screen';
import { WasteAdjustmentEditCtrl } from './waste-adjustment-edit.ctrl';

const PATH = 'TransactionServiceManager/transaction';

it('asks who leaves with another reference alone, until the service has it', async () => {
  const screen = new TestScreen({ currentCompanyId: '7', transactionId: '9' });
  screen.server
    .on(`GET ${PATH}/detail`, {
      transactionHeader: { id: 9, yourRef: 'Spoilage', transactionDate: '2027-01-02' },
      transactionLines: null,
    })
    .on('GET server/ping', {})
    .on(`POST ${PATH}`, { result: 'SUCCESS' });
  await screen.open(WasteAdjustmentEditCtrl);
  // Loading alone must not count as a change.
  expect(await screen.asksBeforeLeaving()).toBe(false);
  await screen.type('Ref *', 'Fridge broke');
  expect(await screen.asksBeforeLeaving()).toBe(true);
  await screen.tap('Submit');
  expect(screen.go).toHaveBeenCalledOnce();
  // The reference still differs from the loaded one, but the service has taken it, so nothing is
  // left to lose.
  expect(await screen.asksBeforeLeaving()).toBe(false);
});

it('brings nothing back that somebody else has changed meanwhile', async () => {
  const line = (id: number, quantityOut: number) => ({
    id,
    lineItemDescription: `No. ${id}`,
    quantityOut,
  });
  const transactionHeader = { id: 9, yourRef: 'Spoilage', transactionDate: '2027-01-02' };
  const screen = new TestScreen({ currentCompanyId: '7', transactionId: '9' });
  screen.server
    .on(`GET ${PATH}/detail`, {
      transactionHeader,
      transactionLines: [line(1, 2), line(2, 2), line(3, 2)],
    })
    .on('GET server/ping', {})
    .on(`POST ${PATH}`, status(503));
  await screen.open(WasteAdjustmentEditCtrl);
  await screen.type('Ref *', 'Fridge broke');
  // Taps Submit and boils the posted body down to reference, date and a pair of id and quantity
  // for each line.
  const submit = async () => {
    await screen.tap('Submit');
    const { transactionHeader, transactionLines } = screen.server.requests.at(-1)!.body;
    const { yourRef, transactionDate } = transactionHeader;
    const lines = transactionLines.map((its: ReturnType<typeof line>) => [its.id, its.quantityOut]);
    return [yourRef, transactionDate, ...lines];
  };
  screen.server.on(`GET ${PATH}/detail`, {
    transactionHeader: { ...transactionHeader, yourRef: 'Old', transactionDate: '2027-01-01' },
    transactionLines: [line(1, 2), line(3, 5)],
  });
  expect(await submit()).toEqual(['Fridge broke', '2027-01-01', [1, 2], [3, 5]]);
  // Without an answer it goes as it was opened.
  screen.server.on(`GET ${PATH}/detail`, status(503));
  expect(await submit()).toEqual(['Fridge broke', '2027-01-02', [1, 2], [2, 2], [3, 2]]);
});
