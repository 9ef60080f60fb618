/*
 * Saves a printer through SendOnce, which gets three things: the ids known before, a way to find a
 * printer that has appeared since, and the request itself. The request updates the printer that
 * was found and creates one only when there is none. The printers are first read when the service
 * is created, so that later additions can be told apart.
 */
import { inject, Injectable } from '@angular/core';
import type { LabelPrinter } from '../../../../../common/printing/label-printer';
import { PrintingService } from '../../../../../common/printing/printing.service';
import { SendOnce } from '../../../../core/server/send-once';
import { OutletPrinters } from './outlet-printers';

/** Adds printers to the outlet, none of them twice. */
@Injectable()
export class NewPrinters {
  private readonly outlet = inject(OutletPrinters);
  private readonly printing = inject(PrintingService);
  private readonly sendOnce = inject(SendOnce);

  /**
   * Starts at creation, so outlet has to be injected above it.
   */
  private before = this.read();

  /** Those that the outlet had when the screen was opened; none when they could not be read. */
  known(): Promise<readonly LabelPrinter[]> {
    return this.before.catch(() => []);
  }

  async save(data: LabelPrinter): Promise<void> {
    const { companyId } = this.outlet;
    const { identifier } = data;
    // A first reading that failed is repeated here and kept; if it fails again, save rejects
    // before anything is sent.
    const before = await this.before.catch(() => (this.before = this.read()));
    await this.sendOnce.send(`label printer ${identifier} of ${companyId}`, {
      mark: { known: before.map(({ id }) => id) },
      find: async ({ known }) => {
        // With 301 and 302 known, a printer 303 with this identifier is found, but 302 with the
        // same identifier is not.
        const isNew = (printer: LabelPrinter): printer is LabelPrinter & { id: string } =>
          printer.identifier === identifier && !known.includes(printer.id);
        return (await this.outlet.load()).find(isNew) ?? null;
      },
      post: async (stored) => {
        if (stored) {
          // The new data wins; keys it lacks keep their stored values.
          const record = { ...stored, ...data };
          const printerId = stored.id;
          await this.printing.updatePrinterInCompany({ companyId, printerId, data: record });
        } else {
          await this.printing.createPrinterInCompany({ companyId, data });
        }
        return { isSaved: true };
      },
    });
  }

  private read(): Promise<readonly LabelPrinter[]> {
    const printers = this.outlet.load();
    // Marks a failure as handled while nobody waits yet; whoever awaits the returned promise still
    // gets it.
    printers.catch(() => undefined);
    return printers;
  }
}
