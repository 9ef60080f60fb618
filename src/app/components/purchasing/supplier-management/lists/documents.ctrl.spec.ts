import { TestBed } from '@angular/core/testing';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import type { TransactionHeader } from '../../../../../common/transactions/transaction-records';
import { later, type SentRequest, status } from '../../../../../testing/fake-server';
import { ListTest } from '../../../../../testing/list-test';
import { EventBus } from '../../../../core/event-bus';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import type { DocumentAction } from '../editor/document-types';
import { InventorySupplierMgmtListCtrl } from './documents.ctrl';

const DOCUMENTS = 'GET TransactionServiceManager/transaction';
const DETAIL = 'GET TransactionServiceManager/transaction/detail';
const SEND = 'PUT TransactionServiceManager/transaction/send/9';
const APPROVE = 'PUT TransactionServiceManager/transaction/approve';
const DELETE = 'DELETE TransactionServiceManager/transaction/9';

describe('the lists of supplier documents', () => {
  it('show the documents of the outlet chosen last, whatever comes late', async () => {
    const list = new DocumentListTest('delivery');
    list.documents = [document('9'), document('10'), document('4', { outletId: '3' })];
    const late = later();
    list.server.on(DOCUMENTS, () => late.promise);
    await list.open();
    list.server.on(DOCUMENTS, list.documentsOf);
    await list.changeOutlet('3');
    late.resolve([document('9')]);
    await list.ready();
    expect(list.rows).toEqual(['Fish 4']);

    list.isConnected = false;
    await list.changeOutlet('2');
    expect(list.rows).toEqual([]);
    expect(list.titles).toEqual(['No Connection']);
    expect(list.text).toContain('The deliveries could not be loaded');
    expect(list.text).not.toContain('There are no');

    list.isConnected = true;
    await list.tryAgain();
    expect(list.rows).toEqual(['Fish 10', 'Fish 9']);
  });

  it('let documents be changed once it is known who may, though the first answer was lost', async () => {
    const list = new DocumentListTest('delivery');
    list.documents = [document('9')];
    list.server.on('GET security/isAllowed', () => Promise.reject(new Error('Lost')));
    const timers = vi.spyOn(globalThis, 'setTimeout');
    await list.open();
    expect(list.canDelete).toBe(false);
    list.server.on('GET security/isAllowed', { success: true });
    for (const [askAgain, wait] of [...timers.mock.calls]) if (wait === 3_000) askAgain();
    await list.ready();
    expect(list.canDelete).toBe(true);
  });

  it('open with the work in progress, of this outlet and kind', async () => {
    const list = new DocumentListTest('creditNotes');
    await list.draft(document('', { typeId: '18', partnerName: 'Begun' }));
    await list.draft(document('8', { typeId: '15' }));
    await list.draft(document('7', { typeId: '18', outletId: '3' }));
    await list.open();
    expect(list.rows).toEqual(['NOT SENT Begun']);

    vi.spyOn(list.store, 'getTransactionByType').mockRejectedValueOnce(new Error('disk'));
    await list.open();
    expect(list.text).toContain('The in-progress credit notes could not be loaded');
    await list.tryAgain();
    expect(list.rows).toEqual(['NOT SENT Begun']);
  });

  it('show the processed transfers that arrive, and say that others are missing', async () => {
    const list = new DocumentListTest('transfer');
    list.server.on(DOCUMENTS, ({ query }: SentRequest) => {
      if (query['delivered'] !== 'true') return [];
      return query['transactionTypeId'] === '31' ? status(500) : [document('5', { typeId: '32' })];
    });
    await list.open();
    expect(list.text).toContain('There are no transfers out for this');
    await list.showTab('Processed Transfers');
    expect(list.text).toContain('Processed Transfers (1)');
    expect(list.rows).toEqual(['transfer out Fish 5']);
    expect(list.text).toContain('This list may not be complete');
    await list.tap('View');
    expect(list.wentTo).toMatchObject([{ itemId: '5', processedTransaction: true }]);
  });

  it('show a transfer that only the device has, to go on with or to delete', async () => {
    const list = new DocumentListTest('transfer');
    list.documents = [document('9', { typeId: '32' })];
    const begun = { typeId: '32', partnerName: 'Mill', transactionDate: '2024-03-06' };
    await list.draft(document('', begun));
    await list.draft(document('9', { typeId: '32' }));
    await list.open();
    expect(list.rows).toEqual(['in-progress Mill', 'Fish 9']);
    await list.tap('Edit');
    expect(list.wentTo).toMatchObject([{ actionType: 'transfer', isInprogress: true }]);
    list.dialogs.answers['Remove Local transfer'] = ['Delete'];
    await list.tap('Delete');
    expect(list.rows).toEqual(['Fish 9']);
    expect(await list.draftNotes()).toHaveLength(1);
  });

  it('override an earlier edit only with what the service has', async () => {
    const list = new DocumentListTest('delivery');
    list.documents = [document('9')];
    await list.draft(document('9', { transactionNote: 'typed' }));
    await list.open();
    await list.showTab('Deliveries');
    list.dialogs.answers['Edit In-Progress'] = ['Resume', 'Override', 'Override'];
    await list.tap('Edit');
    expect(list.wentTo).toMatchObject([{ itemId: '9', isInprogress: true }]);

    list.server.on(DETAIL, () => status(500));
    await list.tap('Edit');
    expect(list.titles.at(-1)).toBe('Error');
    expect(await list.draftNotes()).toEqual(['typed']);
    expect(list.wentTo).toHaveLength(1);

    const transactionHeader = document('9', { transactionNote: 'of the service' });
    list.server.on(DETAIL, { transactionHeader, transactionLines: [] });
    await list.tap('Edit');
    expect(await list.draftNotes()).toEqual(['of the service']);
    expect(list.wentTo[1]).toMatchObject({ itemId: '9', isInprogress: false });
  });

  const unexplained = 'There is an issue with your submission. Please try again.';
  it.each<[string, string, unknown]>([
    ['Already booked', 'with an error', status(409, { result: 'FAIL', payload: 'Already booked' })],
    ['Already booked', 'with success', { result: 'ERROR', payload: 'Already booked' }],
    [unexplained, 'without a reason', { result: 'FAILED' }],
    [unexplained, 'without a body', status(500)],
  ])('keep the draft of a document whose approval fails: %s, %s', async (text, _, answer) => {
    const list = new DocumentListTest('returns');
    list.documents = [document('9', { typeId: '24' })];
    await list.draft(document('9', { typeId: '24' }));
    await list.open();
    await list.showTab('Returns');
    list.server.on(APPROVE, answer);
    list.dialogs.answers['Info'] = ['Cancel', 'Approve', 'Approve', 'Approve'];
    list.dialogs.answers['Warning'] = ['No', 'Yes', 'Yes'];
    await list.tap('Approve');
    await list.tap('Approve');
    expect(list.server.calls).not.toContain(APPROVE);
    await list.tap('Approve');
    expect(list.dialogs.shown.at(-1)).toMatchObject({ title: 'Error', text });
    expect(await list.draftNotes()).toHaveLength(1);

    // Once it is accepted, a draft that cannot be deleted is no longer offered.
    vi.spyOn(list.store, 'removeTransaction').mockRejectedValue(new Error('disk full'));
    list.server.on(APPROVE, { result: 'SUCCESS' });
    await list.tap('Approve');
    expect(list.text).toContain('In-progress (0)');
  });

  it('approve no delivery whose reference or totals are missing or wrong', async () => {
    const list = new DocumentListTest('delivery');
    list.server
      .on('GET settings/2/PURCHASE_ORDER_REQUIRE_YOUR_REF', { value: 'true' })
      .on('GET TransactionServiceManager/configuration/2/31', {
        purchasingEnforcePartnerNetGrossMatch: true,
      })
      .on(APPROVE, { result: 'SUCCESS' });
    const totals = { netTotal: 1234.5, taxTotal: null, partnerNetTransactionTotal: 1234 };
    for (const its of [
      {},
      { yourRef: 'F1' },
      { yourRef: 'F1', ...totals, partnerTaxTransactionTotal: 0 },
      { yourRef: 'F1', ...totals, partnerTaxTransactionTotal: 0.5 },
    ]) {
      list.documents = [document('9', its)];
      await list.open();
      await list.tap('Approve');
    }
    expect(list.dialogs.shown.map(({ text }) => text)).toEqual([
      'Please enter partner ref.',
      'Please enter all required (*) fields.',
      expect.stringContaining(
        'of 1,234.00 does not match the current transaction total of 1,234.50',
      ),
    ]);
    const approvals = list.server.requests.filter(({ path }) => APPROVE.endsWith(path));
    expect(approvals.map(({ query }) => query)).toEqual([
      { transactionId: '9', typeIdForChecking: '11' },
    ]);
  });

  const notSent =
    'There is an error with sending your order. Please check your vendor configuration.';
  it.each<[string, unknown]>([
    ['No address', { result: 'FAILED', payload: 'No address' }],
    [notSent, { result: 'FAILED' }],
    ['Ask the supplier', { status: 400, result: 'Ask the supplier' }],
    [notSent, { status: 400 }],
    [notSent, status(500)],
  ])('say why a credit note was not sent, and keep its draft: %s', async (text, answer) => {
    const list = new DocumentListTest('creditNotes');
    list.documents = [document('9', { typeId: '18' })];
    await list.draft(document('9', { typeId: '18' }));
    await list.open();
    await list.showTab('Completed');
    list.server.on(SEND, answer);
    list.dialogs.answers['Warning'] = ['Yes', 'Yes'];
    await list.tap('Send');
    expect(list.dialogs.shown.at(-1)).toMatchObject({ title: 'Error', text });
    expect(await list.draftNotes()).toHaveLength(1);

    list.isConnected = false;
    await list.tap('Send');
    expect(list.titles.at(-1)).toBe('Poor Connection');

    list.isConnected = true;
    list.server.on(SEND, () => {
      list.documents = [document('9', { typeId: '18', sent: true })];
      return { result: 'SUCCESS' };
    });
    await list.tap('Send');
    expect(list.titles.at(-1)).toBe('Success');
    expect(list.rows).toEqual(['SENT Fish 9']);
    expect(await list.draftNotes()).toEqual([]);
  });

  it('delete a document at the service or its draft, and say when either fails', async () => {
    const list = new DocumentListTest('invoice');
    list.documents = [document('9', { typeId: '11' })];
    await list.draft(document('9', { typeId: '11' }));
    await list.open();
    await list.showTab('Invoices');
    list.dialogs.answers['Delete transaction'] = ['OK', 'OK', 'OK'];
    for (const [answer, text] of [
      [{ result: 'FAILED', payload: 'Approved before' }, 'Approved before'],
      [status(500), 'An error occurred while deleting transaction. Please try again later!'],
    ]) {
      list.server.on(DELETE, answer);
      await list.tap('Delete');
      expect(list.dialogs.shown.at(-1)).toMatchObject({ title: 'Error', text });
    }
    list.server.on(DELETE, () => {
      list.documents = [];
      return { result: 'SUCCESS' };
    });
    await list.tap('Delete');
    expect(list.text).toContain('There are no invoices for this location');

    await list.showTab('In-progress');
    list.dialogs.answers['Remove Local invoice'] = ['Delete', 'Delete'];
    vi.spyOn(list.store, 'removeTransaction').mockRejectedValueOnce(new Error('disk full'));
    await list.tap('Delete');
    expect(list.titles.at(-1)).toBe('Error');
    await list.tap('Delete');
    expect(list.text).toContain('There are no in-progress invoices');
  });
});

class DocumentListTest extends ListTest<InventorySupplierMgmtListCtrl> {
  constructor(actionType: DocumentAction) {
    const here = { params: { actionType }, shown: () => true };
    super(InventorySupplierMgmtListCtrl, { provide: CURRENT_SCREEN, useValue: here });
    this.server.on(DOCUMENTS, this.documentsOf);
  }

  /** Leaves a draft on the device. */
  async draft(transactionHeader: TransactionHeader): Promise<void> {
    await this.store.copyDocument({ transactionHeader, transactionLines: [] });
  }

  async draftNotes(): Promise<(string | null)[]> {
    const drafts = await this.store.getInProgressTransactions();
    return drafts.map(({ transactionNote }) => transactionNote);
  }

  async changeOutlet(outletId: string): Promise<void> {
    TestBed.inject(LocalStorageService).set('currentCompanyId', outletId);
    TestBed.inject(EventBus).emit('companyChanged', outletId);
    await this.ready();
  }
}

/** A delivery of the supplier 71 to the outlet 2; one without an id is new on the device. */
function document(id: string, more: Partial<TransactionHeader> = {}): TransactionHeader {
  return {
    id,
    typeId: '15',
    outletId: '2',
    partnerCompanyId: '71',
    partnerName: `Fish ${id}`,
    transactionDate: '2024-03-05',
    dueDate: '2024-03-06',
    sent: false,
    netTotal: 0,
    taxTotal: 0,
    ...more,
  };
}
