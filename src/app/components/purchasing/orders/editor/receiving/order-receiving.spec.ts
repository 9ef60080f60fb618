/*
 * Runs the receiving of an order through the whole editor, against a fake server and a copy on the
 * device. Each test starts from the same order of four lines, already in receiving mode, and acts
 * through taps and typed figures. Results are read from the page, from the popups shown and from
 * the stored copy. Tests that reopen the editor prove that a value was stored and not merely
 * shown.
 */
import { TestBed } from '@angular/core/testing';
import { later, status } from '../../../../../../testing/fake-server';
import { OrderEditorTest, sampleLine, storedOrder } from '../../../../../../testing/order-editor';
import { HACCPService } from '../../../../../domain/haccp/haccp.service';
import { DeliveryThermometer } from '../../../delivery-thermometer';
import { OrderSubmission } from '../submission/order-submission';
import { DeliveryTemperatures } from './delivery-temperatures';

/**
 * Gives a line a temperature limit, and with it the temperature button. The id must match the
 * limit stored in the setup below.
 */
const CHILLED = { deliveryTemperatureLimitId: '3' };
/** Of an earlier delivery. */
const earlier = { haccpTemperatureCheck: { temperature: 3, compliant: true } };

let editor: OrderEditorTest;

beforeEach(async () => {
  editor = new OrderEditorTest();
  const store = TestBed.inject(HACCPService);
  await store.createTempLimitsTable();
  await store.createComplianceActionTable();
  // Up to 5 degrees a temperature is compliant and records action 30, as Cod at 0 degrees shows
  // below; 7 degrees is too warm.
  await store.replaceTempLimits([
    { id: '3', highLimit: 5, highCorrectiveAction: '32', complianceAction: '30' },
  ]);
  await store.replaceComplianceActions([
    { id: '30', description: 'Put it away' },
    { id: '32', description: 'Send it back' },
  ]);
  // The extra values are spread last, so they can replace the defaults.
  const line = (name: string, id: string, more = {}) =>
    sampleLine(name, { id, transactionId: '900', quantityOrdered: 5, ...more });
  // Four cases: Cod is partly delivered and has an old check, so 5 - 1 = 4 are outstanding. Eel
  // needs a first temperature, Hake needs none, and Salt has arrived in full, 5 - 5 = 0.
  editor.order = {
    ...storedOrder({ ourRef: 'PO900' }),
    transactionLines: [
      line('Cod', '901', { ...CHILLED, ...earlier, quantityDelivered: 1, weighedDelivery: true }),
      line('Eel', '902', CHILLED),
      line('Hake', '903'),
      line('Salt', '904', { quantityDelivered: 5 }),
    ],
  };
  // Hake stands before Cod on the shelf, the reverse of the alphabet, so a test can tell the two
  // orders apart.
  await editor.place({ Freezer: ['Hake', 'Cod'] });
  await editor.open('viewOrder', '900');
  await editor.tap('Receive products');
});

/** Of each line: what is outstanding, what has been received, and its buttons. */
const lines = () =>
  [...editor.page.querySelectorAll('order-line')].map((line) => {
    // The last button, Additional Info, is left out. Hake thus has two texts, '5' and an empty
    // one, which are joined and trimmed to '5 |'.
    const texts = line.querySelectorAll('.figure, delivery-details ion-button:not(:last-child)');
    return [...texts]
      .map((part) => part.textContent.trim())
      .join(' | ')
      .trim();
  });
/**
 * Works for lines with a temperature limit, where the first button is the one for the temperature.
 * Null stands for a reading that is no number.
 */
const measure = async (name: string, degrees: number | null) => {
  editor.service(DeliveryThermometer).measured(degrees);
  editor.dialogs.answers['Temperature Check'] = ['OK'];
  editor.line(name).querySelector<HTMLElement>('delivery-details ion-button')!.click();
  await editor.ready();
};

it('keeps what was received and measured over a change of location and a restart', async () => {
  // Cod has a compliant check, but from an earlier delivery, so its button asks for a new one.
  expect(lines()).toEqual(['4 |  | Temperature', '5 |  | Temperature', '5 |', '0 |']);
  expect(editor.line('Cod').textContent).toContain('Receive by Total Weight');
  // 4.5 exceeds the 4 outstanding. It is accepted, and the line is marked for it further down.
  await editor.type('Cod', '4.5');
  // Zero degrees is a real reading and must not be taken for a missing one.
  await measure('Cod', 0);
  await measure('Eel', 7);
  expect(editor.dialogs.shown.at(-1)!.text).toContain('Eel temperature non-compliant.');
  const [cod, eel] = ['4 | 4.5 | Temperature Compliant', '5 |  | Temperature Non-Compliant'];
  expect(lines().slice(0, 2)).toEqual([cod, eel]);

  await editor.set('Order By Location', true);
  await editor.set('Select Location:', 'Freezer');
  expect(lines()).toEqual(['5 |', cod]);
  await editor.openAgain();
  // The mode does not outlast the restart, while the figures and temperatures do.
  await editor.tap('Receive products');
  expect(lines().slice(0, 2)).toEqual([cod, eel]);
  expect(editor.line('Cod').querySelector('[aria-label="More than outstanding"]')).not.toBeNull();
  expect((await editor.stored()).lines[0]).toMatchObject({
    tempCompliant: '0',
    haccpTemperatureCheck: { temperature: 0, correctiveAction_ID: '30', company_ID: '2' },
  });
});

it('receives all that is listed and expected, once it has been measured', async () => {
  await measure('Eel', 3);
  await editor.tap('Receive all products below');
  // Cod has not been measured and stays empty, Eel and Hake get their 5, and Salt has nothing
  // outstanding. The popup names Cod as the line that was held back.
  expect(lines()).toEqual(['4 |  | Temperature', '5 | 5 | Temperature Compliant', '5 | 5', '0 |']);
  expect(editor.popups).toEqual(['Temperature Check', 'Action Required']);
  expect(editor.dialogs.shown.at(-1)!.markup).toContain('<b>Cod</b>');
});

it('lets a figure be taken back of a product that is no longer waited for', async () => {
  const received = () => editor.line('Salt').querySelectorAll<HTMLButtonElement>('.quantity')[1];
  expect(received().disabled).toBe(true);
  // Writes to the copy past the sheet, so the page does not know of the 2 until the lines are read
  // again.
  await editor.copy.storeLine('904', { quantityReceived: 2 });
  await editor.set('Order By Location', true); // reads the lines again
  expect(received().disabled).toBe(false);
  await editor.tap('Receive all products below');
  // Nothing of Salt is outstanding, so receiving all replaces the 2 with 0.
  expect((await editor.stored()).lines.at(-1)!.quantityReceived).toBe(0);
});

it('takes a new temperature in place of the old one, and none that is no number', async () => {
  await measure('Cod', 9);
  // The invalid reading is refused and the verdict on 9 degrees stays.
  await measure('Cod', null);
  expect(editor.popups.at(-1)).toBe('Enter Valid Temp');
  expect(lines()[0]).toBe('4 |  | Temperature Non-Compliant');
  // With no limits left, the check keeps the 4 degrees without a verdict, and the button falls
  // back to its plain text.
  await TestBed.inject(HACCPService).deleteAllTempLimits();
  await measure('Cod', 4);
  expect(editor.popups.at(-1)).toBe('Warning');
  expect(lines()[0]).toBe('4 |  | Temperature');
  expect((await editor.stored()).lines[0].haccpTemperatureCheck).toEqual({ temperature: 4 });
});

it('receives nothing with a temperature whose limits are late, and keeps it until they come', async () => {
  const limits = 'GET haccp/v2/limits';
  await TestBed.inject(HACCPService).deleteAllTempLimits();
  editor.server.on(limits, () => status(503));
  // The 20 degrees stay with the line as a temperature without a check, which counts as not
  // measured when the order is saved.
  await measure('Eel', 20);
  expect(editor.popups).toEqual(['Temperature Check', 'Temperature Not Checked']);
  await editor.type('Eel', '5');
  await editor.openAgain();
  await editor.tap('Receive products');
  await editor.service(OrderSubmission).save();
  expect(editor.popups.at(-1)).toBe('Action Required');
  await editor.type('Eel', 'x');
  await editor.tap('Receive all products below');
  // The 5 outstanding are not filled in, since the temperature still has no verdict after the
  // restart.
  expect(lines()[1]).toBe('5 | 0 | Temperature');

  editor.dialogs.answers['Temperature Check'] = ['OK'];
  editor.dialogs.answers['Temperature Not Checked'] = ['Try Again'];
  // The first request fails and puts the limits in place for the second, so the verdict comes with
  // Try Again.
  editor.server.on(limits, () => {
    editor.server.on(limits, [
      { id: '3', highLimit: 5, highCorrectiveAction: '32', complianceAction: '30' },
    ]);
    return status(503);
  });
  // Clicks without setting a new reading: the popup has to offer the stored 20 degrees by itself.
  editor.line('Eel').querySelector<HTMLElement>('delivery-details ion-button')!.click();
  await editor.ready();
  expect(editor.dialogs.shown.at(-1)!.text).toContain('Eel temperature non-compliant.');
  expect((await editor.stored()).lines[1]).toMatchObject({
    haccpTemperatureCheck: { temperature: 20, compliant: false },
  });
});

it('keeps the latest temperature, whichever is judged last', async () => {
  const limit = { id: '3', highLimit: 5, highCorrectiveAction: '32', complianceAction: '30' };
  const store = TestBed.inject(HACCPService);
  const late = later<unknown>();
  await store.deleteAllTempLimits();
  // Holds back the limits, so the verdict on 20 degrees is still pending while 4 degrees is
  // measured and judged by the limits on the device.
  editor.server.on('GET haccp/v2/limits', late.promise);
  await measure('Eel', 20);
  await store.replaceTempLimits([limit]);
  await measure('Eel', 4);
  // The older reading can be judged only now. If it were stored, the line would turn
  // non-compliant.
  late.resolve([limit]);
  await editor.ready();
  expect(lines()[1]).toBe('5 |  | Temperature Compliant');
});

it('measures with the button of the thermometer the line whose popup was opened last', async () => {
  const temperatures = editor.service(DeliveryTemperatures);
  const thermometer = editor.service(DeliveryThermometer);
  thermometer.measured(3);
  // No popup has been opened yet, so there is no line to measure and the reading of 3 changes
  // nothing.
  await temperatures.onTemperatureCapture();
  await measure('Eel', 4);
  thermometer.measured(8);
  // Opening the popup for Eel has chosen it, so the 8 degrees go to Eel and Cod stays unmeasured.
  await temperatures.onTemperatureCapture();
  await editor.ready();
  expect(lines().slice(0, 2)).toEqual(['4 |  | Temperature', '5 |  | Temperature Non-Compliant']);
});

it("keeps the reference and totals of the supplier's document, and marks what is no number", async () => {
  const field = (label: string) =>
    [...editor.page.querySelectorAll('ion-input')].find((its) => its.label === label)!;
  const type = async (label: string, value: string) => {
    // Sends the event that Ionic's input would send, with the value in its detail.
    field(label).dispatchEvent(new CustomEvent('ionInput', { detail: { value } }));
    await editor.ready();
  };
  await type('Partner Ref', 'A7');
  await type('Partner Net', '1,234.50');
  await type('Partner Tax', '12,5');
  const faults = ['Partner Net', 'Partner Tax'].map((label) => field(label).errorText);
  // '1,234.50' is refused as an amount, while '12,5' with a decimal comma passes. Both are kept as
  // typed, so the fault shows again after the restart.
  expect(faults).toEqual(['Not an amount', undefined]);
  await editor.openAgain();
  await editor.tap('Receive products');
  const labels = ['Partner Ref', 'Partner Net', 'Partner Tax', 'System Ref'];
  expect(labels.map((label) => field(label).value)).toEqual(['A7', '1,234.50', '12,5', 'PO900']);
  expect(field('Partner Net').errorText).toBe('Not an amount');
});
