import { inject, Injectable, signal } from '@angular/core';
import type { LabelPrinter } from '../../../../../common/printing/label-printer';
import { TrackService } from '../../../../core/log/track.service';
import { AutoConnectPrinterService } from '../../../../domain/printing/auto-connect-printer.service';
import { asJson } from '../../../../domain/printing/printer-failures';
import type { PrinterHandle } from '../../../../domain/printing/printer-handle';
import { PrinterService } from '../../../../domain/printing/printer.service';
import { LabelPopups } from '../../label-popups';
import { rememberedPrinter } from '../../remembered-printer';

/** What is known of the printer and its connection. */
export const PRINTER_LOOKS = {
  none: 'none chosen',
  neutral: 'not tried yet',
  connected: 'connected',
  disconnected: 'not connected',
  failed: 'connection failed',
};

/**
 * The printer of a plan's labels. It need not be one of the plan's outlet when it is connected already, and is connected
 * only to print.
 */
@Injectable()
export class PlanPrinter {
  private readonly popups = inject(LabelPopups);
  private readonly registry = inject(PrinterService);
  private readonly autoConnect = inject(AutoConnectPrinterService);
  private readonly track = inject(TrackService);

  private outletId = '';
  private printers: readonly LabelPrinter[] = [];
  readonly selectedPrinter = signal<LabelPrinter | null>(null);
  readonly look = signal<keyof typeof PRINTER_LOOKS>('none');

  /** Takes the outlet's printers, and chooses one where there is no doubt which. */
  defineDefaultPrinter(printers: readonly LabelPrinter[], outletId: string): LabelPrinter | null {
    this.printers = printers;
    this.outletId = outletId;
    if (!printers.length) return null;
    const connected = this.autoConnect.getConnectedPrinter()?.getConfig();
    const printer = connected ?? rememberedPrinter(this.registry, printers, outletId);
    this.selectedPrinter.set(printer);
    if (printer) {
      this.look.set('neutral');
      void this.isPrinterConnected(printer);
    }
    return printer;
  }

  /** The choice is the outlet's printer from now on. Null when there is none, or nobody picks one. */
  async openChoosePrinter(): Promise<LabelPrinter | null> {
    if (!this.printers.length) {
      void this.popups.noPrinters();
      return null;
    }
    const printer = await this.popups.choosePrinter(this.printers);
    if (!printer) return null;
    this.selectedPrinter.set(printer);
    this.registry.setDefaultPrinter(printer.id ?? null, this.outletId);
    return printer;
  }

  /** Null when the printer cannot be reached. */
  async tryConnectToPrinter(printer: LabelPrinter): Promise<PrinterHandle | null> {
    this.look.set('neutral');
    if (await this.isPrinterConnected(printer)) return this.registry.init(printer);
    const handle = this.registry.init(printer);
    try {
      if (!handle) throw new Error('The record names no printer that can be reached');
      await handle.connect();
    } catch (error) {
      this.track.error('', 'Error while connecting with printer!', asJson(error));
      this.look.set('failed');
      return null;
    }
    this.look.set('connected');
    return handle;
  }

  private async isPrinterConnected(printer: LabelPrinter): Promise<boolean> {
    const isConnected = await this.registry
      .init(printer)
      ?.isConnected()
      .catch((error) => {
        this.track.error('', 'Error while checking connection with printer!', asJson(error));
        return false;
      });
    this.look.set(isConnected ? 'connected' : 'disconnected');
    return !!isConnected;
  }
}
