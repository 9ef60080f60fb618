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
  expect(await screen.asksBeforeLeaving()).toBe(false);
  await screen.type('Ref *', 'Fridge broke');
  expect(await screen.asksBeforeLeaving()).toBe(true);
  await screen.tap('Submit');
  expect(screen.go).toHaveBeenCalledOnce();
  expect(await screen.asksBeforeLeaving()).toBe(false);
});
