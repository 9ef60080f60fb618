import { inject, signal } from '@angular/core';
import type { LabelPrinter } from '../../../common/printing/label-printer';
import { nameAsMarkup } from '../../core/dialogs/name-as-markup';
import { ScreenWork } from '../../core/dialogs/screen-work';
import { TrackService } from '../../core/log/track.service';
import { asJson } from '../../domain/printing/printer-failures';
import { isSamePrinter, type PrinterHandle } from '../../domain/printing/printer-handle';
import { PrinterService } from '../../domain/printing/printer.service';

/** Unknown while a chosen printer has not answered yet. */
export type Connection = 'connected' | 'unknown' | 'none';

/** The printer that a label screen prints on. Which one that is, each screen decides in its own way. */
export abstract class ChosenPrinter {
  protected readonly registry = inject(PrinterService);
  protected readonly work = inject(ScreenWork);
  protected readonly track = inject(TrackService);

  /** How the screen's entries in the log look. */
  protected abstract readonly log: { page: string; connectFailure: 'error' | 'critical' };
  protected selectedPrinter: LabelPrinter | null = null;
  private attempt: { printer: LabelPrinter; handle: Promise<PrinterHandle> } | null = null;
  readonly connection = signal<Connection>('none');

  /**
   * The printer that takes labels now. Rejects when it cannot be reached, which has been said then. Whoever asks while
   * it is being connected waits with the first.
   */
  tryConnectToPrinter(printer: LabelPrinter): Promise<PrinterHandle> {
    if (this.attempt && isSamePrinter(this.attempt.printer, printer)) return this.attempt.handle;
    const attempt = { printer, handle: this.connectedPrinter(printer) };
    const end = () => {
      if (this.attempt === attempt) this.attempt = null;
    };
    attempt.handle.then(end, end);
    this.attempt = attempt;
    return attempt.handle;
  }

  /** The next label chooses a printer again. */
  forgetPrinter(): void {
    this.selectedPrinter = null;
    this.connection.set('none');
  }

  protected async isPrinterConnected(printer: LabelPrinter): Promise<boolean> {
    const handle = this.registry.init(printer);
    handle?.setOnDisconnect(() => this.forgetPrinter());
    const isConnected = await handle?.isConnected().catch((error) => {
      const description = 'Error while checking connection with printer!';
      this.track.error(this.log.page, description, asJson(error), 0);
      return false;
    });
    this.connection.set(isConnected ? 'connected' : 'none');
    return !!isConnected;
  }

  private async connectedPrinter(printer: LabelPrinter): Promise<PrinterHandle> {
    return (await this.isPrinterConnected(printer))
      ? this.registry.init(printer)!
      : this.printerConnect(printer);
  }

  private async printerConnect(printer: LabelPrinter): Promise<PrinterHandle> {
    const handle = this.registry.init(printer);
    // A failure is said here.
    handle?.setOnDisconnect(-1);
    try {
      if (!handle) throw new Error('The record names no printer that can be reached');
      await handle.connect();
    } catch (error) {
      const { page, connectFailure } = this.log;
      this.track[connectFailure](page, 'Error while connecting with printer!', asJson(error), 0);
      this.connection.set('none');
      const name = `<b>${nameAsMarkup(printer.name)}</b>`;
      const markup = `Printer ${name} has disconnected or is connected to another device!`;
      this.work.say({ icon: 'alert', title: 'Error', markup });
      throw error;
    }
    handle.setOnDisconnect(() => this.forgetPrinter());
    this.connection.set('connected');
    return handle;
  }
}
