import type { LabelPrinter, LabelStock } from '../../src/common/printing/label-printer';
import { printersNearby } from '../../src/platform/simulated/printers-nearby';
import { HARBOUR, PRAIRIE } from './corporates';

export interface PrinterRecord extends LabelPrinter {
  id: string;
  companyId: string;
}

export const labelStocks: LabelStock[] = [
  { id: '1', description: '72 × 56 mm, removable' },
  { id: '2', description: '50 × 25 mm, freezer' },
];

/** Each printer once for every platform, as its identifier there differs. */
export function samplePrinters(): PrinterRecord[] {
  const printers = [
    { companyId: HARBOUR.quayside, name: 'Pass', stock: '1', ...printersNearby.pass },
    // No template fits its labels.
    { companyId: HARBOUR.quayside, name: 'Pastry', stock: '2', ...printersNearby.pastry },
    // Its outlet is too far away for the simulated phone.
    {
      companyId: HARBOUR.bakery,
      name: 'Cold room',
      stock: '1',
      ids: { android: 'AC:3F:A4:60:07:5D', ios: '0F3A6B92-C5D1-47E8-8E24-9A1B53D6075D' },
      serialNumber: 'D4J211300415',
      model: 'ZD421',
      address: '0.0.0.0',
      network: '',
    },
    // The same device, so that the simulated phone finds one in either corporate.
    { companyId: PRAIRIE.downtown, name: 'Line', stock: '1', ...printersNearby.pass },
  ];
  return printers.flatMap(({ companyId, name, stock, ids, ...printer }, place) =>
    (['android', 'ios'] as const).map((platform, second) => ({
      id: String(301 + 2 * place + second),
      companyId,
      name,
      printerType: 'Zebra',
      identifier: ids[platform],
      printerAddress: printer.address,
      serialNumber: printer.serialNumber,
      printerModel: printer.model,
      printerFirmware: 'V84.20.21Z',
      osConfiguration: platform,
      ssid: printer.network,
      labelStock: { id: stock },
      leftOffset: 120,
      topOffSet: 40,
    })),
  );
}
