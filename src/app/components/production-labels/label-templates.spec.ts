/*
 * Checks how LabelTemplates narrows the templates to a printer, remembers one on the device and
 * decides when to ask. Storage is reached through the real service on a fake platform, while the
 * popup is a mock, so the tests can set its answer and count the questions.
 */
import { TestBed } from '@angular/core/testing';
import type { LabelTemplate } from '../../../common/printing/label-template';
import { withTextIds } from '../../../common/record-json';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { fakePlatform } from '../../../testing/fake-platform';
import { LabelPopups } from './label-popups';
import { LabelTemplates } from './label-templates';

/**
 * The stock is of unknown type so that a test can pass 2 or "2"; withTextIds must see the value as
 * the service would send it.
 */
const template = (id: string, stock: unknown, forBatches = false): LabelTemplate =>
  withTextIds({
    id,
    printerType: 'zebra',
    labelStockId: { id: stock as string },
    pageTemplateTypeId: { isBatchRequired: forBatches },
    template: '^XA^XZ',
  });
/**
 * Spelled "Zebra" against the templates' "zebra": the kind of printer is compared without regard
 * to case.
 */
const printerWith = (stock: unknown) =>
  withTextIds({ id: '1', printerType: 'Zebra', labelStock: { id: stock as string } });

function open(templates: LabelTemplate[]) {
  // Answers like "Cancel" until a test sets something else.
  const chooseTemplate = vi.fn<LabelPopups['chooseTemplate']>(async () => null);
  TestBed.configureTestingModule({
    providers: [
      ...fakePlatform(),
      LabelTemplates,
      { provide: LabelPopups, useValue: { chooseTemplate } },
    ],
  });
  const storage = TestBed.inject(LocalStorageService);
  // Reads the storage itself, so it shows what would outlast the service.
  const remembered = () => storage.getObject<{ id?: string }>('selectedPrintingTemplate').id;
  const labels = TestBed.inject(LabelTemplates);
  // Has to be set before defineDefaultTemplate, which changes nothing while the list is empty.
  labels.all = templates;
  return { labels, remembered, chooseTemplate };
}

it('offers what fits the printer, and tells the label stock 2 from "2"', async () => {
  const { labels, remembered } = open([template('a', 2), template('b', '2'), template('c', 3)]);
  expect(labels.defineDefaultTemplate(printerWith(2))).toBe(true);
  // A single fitting template is remembered at once, without a question.
  expect([labels.fitting().map(({ id }) => id), remembered()]).toEqual([['a'], 'a']);

  // The remembered one also serves a printer that it does not fit.
  expect(labels.defineDefaultTemplate(printerWith('9'))).toBe(false);
  expect((await labels.getSelectedTemplate(false))?.id).toBe('a');
  // The remembered "a" is not for batches and nothing fits stock "9", so there is nothing left to
  // offer.
  await expect(labels.getSelectedTemplate(true)).rejects.toThrow();
});

it('asks only where several templates fit the kind of product', async () => {
  const { labels, remembered, chooseTemplate } = open([
    template('a', 1),
    template('b', 1),
    template('batch', 1, true),
  ]);
  labels.defineDefaultTemplate(printerWith(1));
  // Two of the three fitting templates are for products without batches, so the popup is asked;
  // its null leaves nothing remembered.
  expect(await labels.getSelectedTemplate(false)).toBeNull();
  expect(remembered()).toBeUndefined();
  // The only one for batches is taken without a question, hence still one call.
  expect((await labels.getSelectedTemplate(true))?.id).toBe('batch');
  expect(chooseTemplate).toHaveBeenCalledOnce();

  chooseTemplate.mockResolvedValue({ chosen: labels.all[1] });
  // The remembered "batch" is of the wrong kind, which leads to the second question.
  expect((await labels.getSelectedTemplate(false))?.id).toBe('b');
  labels.defineDefaultTemplate(printerWith(1));
  // "b" still fits the printer, so it stays remembered and no third question follows.
  expect((await labels.getSelectedTemplate(false))?.id).toBe('b');
  expect(chooseTemplate).toHaveBeenCalledTimes(2);

  // "Save" without a choice keeps the former one.
  chooseTemplate.mockResolvedValue({ chosen: null });
  expect((await labels.openChooseTemplate())?.id).toBe('b');
});
