import { inject, Injectable } from '@angular/core';
import type { LabelPrinter } from '../../../../common/printing/label-printer';
import { inTime } from '../../../core/async/in-time';
import { LatestRun } from '../../../core/async/latest-run';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { AutoConnectPrinterService } from '../../../domain/printing/auto-connect-printer.service';
import type { PrinterHandle } from '../../../domain/printing/printer-handle';
import { ChosenPrinter } from '../chosen-printer';
import { LabelPopups } from '../label-popups';
import { LabelSources } from '../label-sources';
import { rememberedPrinter } from '../remembered-printer';

/**
 * The printer of custom labels. Unlike that of product labels it need not be one of the outlet's when it is connected
 * already, and the one that somebody picks is connected only for the next label.
 */
@Injectable()
export class CustomLabelPrinter extends ChosenPrinter {
  private readonly sources = inject(LabelSources);
  private readonly popups = inject(LabelPopups);
  private readonly autoConnect = inject(AutoConnectPrinterService);
  private readonly loads = new LatestRun();

  protected readonly log = { page: '', connectFailure: 'error' } as const;
  private companyId = '';
  private printers: readonly LabelPrinter[] = [];

  /** Chooses a printer of the outlet, where there is no doubt which, and connects it. */
  async loadPrinters(companyId: string): Promise<void> {
    if (companyId !== this.companyId) {
      this.companyId = companyId;
      this.printers = [];
      this.forgetPrinter();
    }
    const isLatest = this.loads.start();
    const loading = () => this.sources.printers(companyId).catch(() => []);
    const printers = await this.work.cover(loading);
    if (!isLatest() || this.work.isOver) return;
    this.printers = printers ?? this.printers;
    const printer = this.defineDefaultPrinter();
    this.selectedPrinter = printer;
    if (!printer) return;
    this.connection.set('unknown');
    // The text can be written while the printer is still looked for.
    const connecting = this.tryConnectToPrinter(printer).catch(() => null);
    await this.work.cover(() => inTime(connecting));
  }

  /** Null when there is none, or nobody picks one. */
  async getSelectedPrinter(): Promise<LabelPrinter | null> {
    if (this.selectedPrinter) return this.selectedPrinter;
    if (this.printers.length !== 1) return this.openChoosePrinter();
    return (this.selectedPrinter = this.printers[0]);
  }

  async openChoosePrinter(): Promise<LabelPrinter | null> {
    const { companyId, printers } = this;
    if (!printers.length) {
      void this.popups.noPrinters();
      return null;
    }
    const printer = await this.popups.choosePrinter(printers);
    if (!printer || companyId !== this.companyId) return null;
    this.selectedPrinter = printer;
    this.registry.setDefaultPrinter(printer.id ?? null, companyId);
    return printer;
  }

  /** Says a failure. */
  async print(handle: PrinterHandle, command: string): Promise<boolean> {
    try {
      await handle.print(command);
      return true;
    } catch {
      this.connection.set('none');
      const text = 'An error happened while trying to print label, please try again!';
      this.work.say(errorPopup(text));
      return false;
    }
  }

  private defineDefaultPrinter(): LabelPrinter | null {
    if (!this.printers.length) return null;
    const connected = this.autoConnect.getConnectedPrinter()?.getConfig();
    return connected ?? rememberedPrinter(this.registry, this.printers, this.companyId);
  }
}
