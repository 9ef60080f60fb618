import { SimulatedLabelPrinter } from './simulated-label-printer';

/** The label printers around the simulated phone. The local server knows them as those of an outlet. */
export const printersNearby = {
  pass: {
    ids: { android: 'AC:3F:A4:52:1B:07', ios: '5E0C7A14-3F5B-4C9A-9D0E-7B1C2E64A807' },
    serialNumber: 'D4J205100871',
    model: 'ZD421',
    address: '192.168.1.40',
    network: 'Harbour Staff',
  },
  pastry: {
    ids: { android: 'AC:3F:A4:52:2C:19', ios: 'B2D94E60-81C7-4E1F-A3B5-06F8D17C2C19' },
    serialNumber: 'D4J205100962',
    model: 'ZD421',
    address: '0.0.0.0',
    network: '',
  },
  /** Fresh from its box: no outlet has it yet. */
  unpacked: {
    ids: { android: 'AC:3F:A4:61:3D:5E', ios: '91F7C0D3-2A6E-4B58-A4C7-3E8D05B93D5E' },
    serialNumber: 'D4J223801376',
    model: 'ZD421',
    address: '0.0.0.0',
    network: '',
  },
};

export function labelPrintersNearby(platform: 'android' | 'ios') {
  const make = ({ ids, ...facts }: typeof printersNearby.pass) =>
    new SimulatedLabelPrinter({ id: ids[platform], ...facts });
  return {
    pass: make(printersNearby.pass),
    pastry: make(printersNearby.pastry),
    unpacked: make(printersNearby.unpacked),
  };
}
