/*
 * Runs the temperature checks of a delivery through the editor, from the entry dialog to the draft
 * on the device and the mark below the line. The setting, the limits, the corrective actions and
 * the clock are prepared before a test opens its document. `measure` enters a temperature, `marks`
 * reads the page and `checks` reads the store, so a test can tell what is shown from what is kept.
 */
import { TestBed } from '@angular/core/testing';
import { vi } from 'vitest';
import { DocumentEditorTest, documentLine } from '../../../../../../testing/document-editor';
import { status } from '../../../../../../testing/fake-server';
import { Clock } from '../../../../../core/clock';
import { SqliteService } from '../../../../../core/database/sqlite.service';
import { HACCPService } from '../../../../../domain/haccp/haccp.service';
import { DeliveryThermometer } from '../../../delivery-thermometer';
import { DocumentLines } from '../document-lines';
import { DocumentTemperatures } from './document-temperatures';

const CHILLED = { deliveryTemperatureLimitId: '3' };

let editor: DocumentEditorTest;
let now: number;

beforeEach(async () => {
  editor = new DocumentEditorTest();
  editor.server.on('GET settings/2/DELIVERY_ALLOW_ENTER_TEMPERATURE_CHECKS', { value: 'true' });
  // The tables are created first, because the rows are then written into them.
  const store = TestBed.inject(HACCPService);
  await store.createTempLimitsTable();
  await store.createComplianceActionTable();
  // With this limit 7 is too warm and gets action 32, while 3 is within 5 and gets action 30. The
  // mark follows from that action.
  await store.replaceTempLimits([
    { id: '3', highLimit: 5, highCorrectiveAction: '32', complianceAction: '30' },
  ]);
  await store.replaceComplianceActions([
    { id: '30', description: 'Put it away' },
    { id: '32', description: 'Send it back' },
  ]);
  // Cod and Eel have a limit and so need a check. Salt has none, and its mark stays empty.
  editor.newDocument.transactionLines = [
    documentLine('Cod', CHILLED),
    documentLine('Eel', CHILLED),
    documentLine('Salt'),
  ];
  now = 1000;
  // The clock reads `now` at each call, so a test moves time by assigning to it.
  vi.spyOn(TestBed.inject(Clock), 'now').mockImplementation(() => now);
});

const marks = () =>
  [...editor.page.querySelectorAll('line-temperature')].map((its) => its.textContent.trim());
/**
 * Finds the row by its description at each call, so lines in one test need different names.
 */
const row = (name: string) =>
  editor
    .service(DocumentLines)
    .rows()
    .find(({ line }) => line().lineItemDescription === name)!;
const thermometer = () => editor.service(DeliveryThermometer);
const temperatures = () => editor.service(DocumentTemperatures);
/** Opens the line's entry, and answers it once `enter` has filled it. */
const measure = async (name: string, enter: () => void, answer = 'OK') => {
  const open = editor.dialogs.open.bind(editor.dialogs);
  // Replaces a single opening only: `enter` runs just before the entry dialog opens, when the
  // thermometer already holds its starting value. A message that follows opens as usual.
  vi.spyOn(editor.dialogs, 'open').mockImplementationOnce((options) => {
    enter();
    return open(options);
  });
  editor.dialogs.answers['Temperature Check'] = [answer];
  await temperatures().haccpEnterCheck(row(name));
  await editor.ready();
};
/**
 * Reads the first draft back from the store, not from the screen, so a check that was only shown
 * would not pass.
 */
const checks = async () => {
  const [localId] = await editor.drafts();
  const copy = await editor.store.getDocumentCopy(localId);
  return copy!.checks.map((its) => [its.temperature, its.correctiveAction_ID, its.check_Time_Date]);
};

it('keeps one check a line, dated anew by a new measurement alone', async () => {
  await editor.openNew();
  expect(marks()).toEqual(['Need temperature check', 'Need temperature check', '']);
  await measure('Cod', () => thermometer().typed(7));
  expect(editor.dialogs.shown.at(-1)!.text).toBe('Cod temperature non-compliant.\n\nSend it back');
  // Judging again after an edit hands on the check's own time, so the date stays 1000 although the
  // clock says 2000. Confirming the same 7 in the dialog counts as a new measurement and is dated
  // 2000.
  now = 2000;
  await temperatures().haccpTempCheck(row('Cod'));
  expect(await checks()).toEqual([[7, '32', 1000]]);
  await measure('Cod', () => undefined);
  expect(await checks()).toEqual([[7, '32', 2000]]);

  // Two presses of the thermometer's button
  thermometer().measured(0);
  // The button still measures Cod, the line whose dialog was opened last. Both captures must end
  // in one check, and 0 must count as a temperature, not as a missing one.
  await Promise.all([temperatures().onTemperatureCapture(), temperatures().onTemperatureCapture()]);
  await editor.ready();
  expect(await checks()).toEqual([[0, '30', 2000]]);
  await editor.resume();
  await editor.tap('View Details');
  expect(marks()).toEqual(['Temperature Compliant', 'Need temperature check', '']);
});

it('are wanted, too, when the first answer about them is lost', async () => {
  const setting = 'GET settings/2/DELIVERY_ALLOW_ENTER_TEMPERATURE_CHECKS';
  // The first request swaps in a good answer and then fails, so only a second read of the setting
  // can find it.
  editor.server.on(setting, () => {
    editor.server.on(setting, { value: 'true' });
    return Promise.reject(new Error('lost'));
  });
  await editor.openNew();
  expect(marks()).toEqual(['Need temperature check', 'Need temperature check', '']);
});

it('never keeps that a temperature was right without the temperature, wherever the app ends', async () => {
  await editor.openNew();
  const connection = (await TestBed.inject(SqliteService)['connection'])!;
  // Bound before the spy is set, otherwise the mock would call itself without end.
  const run = connection.run.bind(connection);
  // Fails the statements that insert or update in haccp_check and lets the others through, as if
  // the app stopped between the writes for one line.
  const ended = vi.spyOn(connection, 'run').mockImplementation(async (sql, values) => {
    if (/^(INSERT|UPDATE).*haccp_check/.test(sql)) throw new Error('The app has ended');
    return run(sql, values);
  });
  await measure('Cod', () => thermometer().typed(3));
  ended.mockRestore();
  await editor.leave();
  await editor.resume();
  await editor.tap('View Details');
  // The failed write left the temperature on the row, so the mark and the check must come back
  // together.
  expect([marks()[0], await checks()]).toEqual(['Temperature Compliant', [[3, '30', 1000]]]);
});

it('begins with the temperature of the line itself, until the thermometer or somebody gives another', async () => {
  await editor.openNew();
  const shown: (number | null)[] = [];
  const look = () => void shown.push(thermometer().temperature());
  await measure('Cod', () => thermometer().typed(3));
  await measure('Eel', look, 'Cancel');
  await measure('Cod', look, 'Cancel');
  // A cancelled entry returns before anything is stored: Eel begins with null despite the 3 typed
  // for Cod, Cod begins with its own 3, and the measured 4 replaces that on the screen but not in
  // the draft.
  await measure('Cod', () => (thermometer().measured(4), look()), 'Cancel');
  expect(shown).toEqual([null, 3, 4]);
  expect(await checks()).toEqual([[3, '30', 1000]]);
});

it('takes nothing for a temperature that is none, and says so where there was one', async () => {
  await editor.openNew();
  // Without an earlier temperature, an empty entry is stored as 'undefined' and raises no message.
  // Once 3 is stored, an empty entry brings the alert and leaves the 3 alone.
  await measure('Cod', () => undefined);
  expect(editor.popups).toEqual(['Temperature Check']);
  expect((await editor.stored()).lines[0]).toMatchObject({ tempCompliant: 'undefined' });
  expect(marks()[0]).toBe('Need temperature check');
  await measure('Cod', () => thermometer().typed(3));
  await measure('Cod', () => thermometer().typed(null));
  expect(editor.popups.at(-1)).toBe('Enter Valid Temp');
  expect(await checks()).toEqual([[3, '30', 1000]]);
});

it('asks for a limit that the device lacks, and keeps what cannot be judged without a judgement', async () => {
  await editor.openNew();
  await measure('Cod', () => thermometer().typed(7));
  // No limit can be found now, neither on the device nor from the service, so the judgement of the
  // 7 must stand.
  await TestBed.inject(HACCPService).deleteAllTempLimits();
  editor.server.on('GET haccp/v2/limits', () => status(503));
  await temperatures().haccpTempCheck(row('Cod'));
  expect(editor.popups.at(-1)).toBe('Temperature Not Checked');
  expect([marks()[0], await checks()]).toEqual(['Temperature Non-Compliant', [[7, '32', 1000]]]);

  // The service answers this time but knows no limit. The new 3 is kept without a judgement, and
  // action 32 is cleared because it belonged to the 7.
  editor.server.on('GET haccp/v2/limits', []);
  await measure('Cod', () => thermometer().typed(3));
  expect(editor.popups.at(-1)).toBe('Warning');
  expect(marks()[0]).toBe('Temperature Taken');
  expect(await checks()).toEqual([[3, null, 1000]]);
  await editor.leave();
  await editor.resume();
  await editor.tap('View Details');
  expect(marks()[0]).toBe('Temperature Taken');

  editor.server.on('GET haccp/v2/limits', [{ id: '3', highLimit: 5, complianceAction: '30' }]);
  await measure('Eel', () => thermometer().typed(4));
  expect(editor.popups.at(-1)).toBe('Temperature Check');
  expect(marks()[1]).toBe('Temperature Compliant');
});

it('tells of a document of the service whether its temperatures were right', async () => {
  // The document does not say whether a check was right. That comes from comparing its action with
  // the limit's compliance action: 30 matches, 32 does not.
  const check = (correctiveAction_ID: string) => ({
    ...CHILLED,
    haccpTemperatureCheck: { id: '77', tempLimitId: '3', correctiveAction_ID, temperature: 3 },
  });
  editor.document.transactionLines = [
    documentLine('Cod', { id: '901', ...check('30') }),
    documentLine('Eel', { id: '902', ...check('32') }),
  ];
  await editor.openPosted();
  await editor.tap('View Details');
  // Lower case shows that these are badges: the checks have an id from the service and can no
  // longer be tapped.
  expect(marks()).toEqual(['temperature compliant', 'temperature non-compliant']);
});
