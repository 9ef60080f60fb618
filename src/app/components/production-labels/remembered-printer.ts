import type { LabelPrinter } from '../../../common/printing/label-printer';
import type { PrinterService } from '../../domain/printing/printer.service';

/**
 * The outlet's printer that this device connects to by itself, else its default printer. An only printer becomes the
 * default; among several that nobody has chosen from, there is none.
 */
export function rememberedPrinter(
  registry: PrinterService,
  printers: readonly LabelPrinter[],
  outletId: string,
): LabelPrinter | null {
  const id = registry.getAutoConnectPrinterId(outletId) ?? registry.getDefaultPrinterId(outletId);
  const remembered = id && printers.find((printer) => printer.id === id);
  if (remembered) return remembered;
  if (printers.length !== 1) return null;
  registry.setDefaultPrinter(printers[0].id ?? null, outletId);
  return printers[0];
}
