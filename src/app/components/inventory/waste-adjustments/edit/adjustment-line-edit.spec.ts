/*
 * Runs AdjustmentLineEdit and WasteAdjustmentEditService together against a fake server and checks
 * the JSON that the adjustment would be sent as. One line is saved first untouched, then with
 * another unit.
 */
import { inject } from '@angular/core';
import { recordsToJson } from '../../../../../common/record-json';
import { TestScreen } from '../../../../../testing/test-screen';
import { AdjustmentLineEdit } from './adjustment-line-edit';
import { WasteAdjustmentEditService } from './waste-adjustment-edit.service';

/**
 * Injects both services in one place, so that the test works on the instances that share the
 * adjustment.
 */
class Editor {
  readonly data = inject(WasteAdjustmentEditService);
  readonly lineEdit = inject(AdjustmentLineEdit);
}

const PATH = 'TransactionServiceManager/transaction';
const bottle = { stockUnitId: 5, stockUnitDescription: 'Bottle' };
const crate = { stockUnitId: 6, stockUnitDescription: 'Crate' };

it('a line that is saved without a change keeps the unit in the form in which it came', async () => {
  const line = {
    id: 91,
    productId: 21,
    lineItemDescription: 'Gin',
    transactionUnitId: 5,
    transactionUnitDescription: 'Bottle',
    unitCostPrice: 4,
    quantityOut: 2,
  };
  const screen = new TestScreen();
  screen.server
    .on(`GET ${PATH}/detail`, {
      transactionHeader: { id: 9, partnerCompanyId: 71 },
      transactionLines: [line],
    })
    .on(`GET ${PATH}/line/casepackunits`, [crate, bottle])
    .on('GET inventory/v2/products/21', { id: 21, productType: 'STOCK' })
    .on('GET InventoryWebService/product/costs/21', { calculatedStandardCost: 4 });
  const { data, lineEdit } = screen.control(Editor, AdjustmentLineEdit, WasteAdjustmentEditService);
  // Goes through recordsToJson because the form of the ids matters on the way out: in the editor
  // the unit is the text '6', in the JSON the number 6.
  const sent = () => JSON.parse(recordsToJson(data.transaction())).transactionLines;
  await data.loadTransaction('9');

  // Read from the transaction anew before each edit, since a save puts a new object in place of
  // the old line.
  await lineEdit.edit(data.transaction()!.transactionLines[0]);
  await lineEdit.save();
  expect(sent()).toEqual([{ ...line, dirtyLine: true }]);

  await lineEdit.edit(data.transaction()!.transactionLines[0]);
  lineEdit.unitId.set('6');
  await lineEdit.save();
  expect(sent()).toMatchObject([{ transactionUnitId: 6, transactionUnitDescription: 'Crate' }]);
});
