/*
 * Checks how a found device is matched with the printers of an outlet, which address its record
 * keeps, and where the lines of the test label end up.
 */
import { passRecord, pastryRecord } from '../../../../../testing/label-printers';
import { alreadyConfigured, toldBy } from './printer-record';
import { testLabel } from './test-label';

// In the case of two matches, PASTRY-BT belongs to 302 and SN-1 to 301; the order of the outlet
// decides, not the kind of match.
it.each([
  ['its identifier', { identifier: 'PASTRY-BT', serialNumber: 'SN-9' }, '302'],
  ['its serial number', { identifier: 'NEW-BT', serialNumber: 'SN-2' }, '302'],
  ['its advertised name', { identifier: 'NEW-BT', name: 'SN-2' }, '302'],
  ['the first of two', { identifier: 'PASTRY-BT', serialNumber: 'SN-1' }, '301'],
  ['nothing', { identifier: 'NEW-BT', serialNumber: 'SN-9', name: 'SN-9' }, undefined],
  ['nothing but what both lack', {}, undefined],
])('knows a printer of the outlet by %s', (_, found, id) => {
  // Printer 303 has neither identifier nor serial number, so the empty search shows that two
  // missing values do not match.
  const outlet = [passRecord(), pastryRecord(), { id: '303' }];
  expect(alreadyConfigured(outlet, found)?.id).toBe(id);
});

it.each([
  ['192.168.1.20', '192.168.1.20'],
  ['?', '0.0.0.0'],
  [undefined, '0.0.0.0'],
])('keeps the address "%s" as %s', (ipAddress, printerAddress) => {
  const device = { id: 'x', services: [], characteristics: [], ipAddress };
  expect(toldBy(device, null).printerAddress).toBe(printerAddress);
});

it('begins the test label at the offsets of the printer', () => {
  // Four lines of head, four texts of four lines each and the end make 21; the second text starts
  // at index 8, so its ^FD is at 10.
  const label = testLabel({ leftOffset: 120, topOffSet: 40 }, '3.9.0', '01/02/2027');
  const lines = label.split('\n');
  expect(lines).toHaveLength(21);
  expect([lines[3], lines[10], lines[18], lines[20]]).toEqual([
    '^LH120,40',
    '^FDApp Name: Quorvane',
    '^FDDate: 01/02/2027',
    '^XZ',
  ]);
});
