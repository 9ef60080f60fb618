import type { PrinterHandle } from '../../domain/printing/printer-handle';

/**
 * Prints numbered labels, the last one first, so that the first lies on top. Calls `handedOver` with the place of each
 * label that the printer was given. Gives how many are missing: when the printer refuses one, that one and those before.
 */
export async function printRun(
  printer: PrinterHandle,
  commands: readonly string[],
  handedOver: (place: number) => void = () => undefined,
): Promise<number> {
  for (let place = commands.length - 1; place >= 0; place--) {
    const printing = printer.print(commands[place]);
    handedOver(place);
    try {
      await printing;
    } catch {
      return place + 1;
    }
  }
  return 0;
}

/** For the popup after a run that broke off. */
export function missingLabels(count: number): string {
  return count === 1 ? 'Label 1 was not printed.' : `Labels 1 to ${count} were not printed.`;
}
