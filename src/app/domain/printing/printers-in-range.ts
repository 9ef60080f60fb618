import type { BluetoothLe } from '../../../platform/ports';

export interface FoundPrinter {
  identifier: string;
  name: string;
  rssi?: number;
}

/**
 * Every device in range that tells its name, half a second after the end of the scan.
 * The scan ends early once it has found the one that is looked for.
 */
export function printersInRange(
  ble: BluetoothLe,
  seconds: number,
  isLookedFor: (printer: FoundPrinter) => boolean = () => false,
): Promise<FoundPrinter[]> {
  const found = new Map<string, FoundPrinter>();
  return new Promise((resolve, reject) => {
    const end = () => resolve([...found.values()]);
    const over = setTimeout(end, seconds * 1000 + 500);
    const scan = ble.scan(seconds, ({ id: identifier, name, rssi }) => {
      if (!name || found.has(identifier)) return;
      const printer = { identifier, name, rssi };
      found.set(identifier, printer);
      if (isLookedFor(printer)) void ble.stopScan().then(end, end);
    });
    scan.catch((error) => {
      clearTimeout(over);
      reject(error);
    });
  });
}
