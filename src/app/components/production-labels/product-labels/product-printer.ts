import { inject, Injectable } from '@angular/core';
import type { LabelPrinter } from '../../../../common/printing/label-printer';
import { inTime } from '../../../core/async/in-time';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { nameAsMarkup } from '../../../core/dialogs/name-as-markup';
import { AutoConnectPrinterService } from '../../../domain/printing/auto-connect-printer.service';
import { ChosenPrinter } from '../chosen-printer';
import { LabelPopups } from '../label-popups';
import { LabelTemplates } from '../label-templates';
import { rememberedPrinter } from '../remembered-printer';

/**
 * The printer of product labels: always one of the outlet's, and connected as soon as it is chosen. One that somebody
 * picks becomes the outlet's default when it can be reached.
 */
@Injectable()
export class ProductPrinter extends ChosenPrinter {
  private readonly autoConnect = inject(AutoConnectPrinterService);
  private readonly templates = inject(LabelTemplates);
  private readonly popups = inject(LabelPopups);
  private readonly dialogs = inject(Dialogs);

  protected readonly log = { page: 'Label Products', connectFailure: 'critical' } as const;
  private companyId = '';
  private printers: readonly LabelPrinter[] = [];

  /** Chooses one of the outlet's printers where there is no doubt which, and begins to connect it. */
  defineDefaultPrinter(printers: readonly LabelPrinter[] | null, companyId: string): void {
    this.companyId = companyId;
    // An empty answer tells nothing new.
    this.printers = printers ?? this.printers;
    const connected = this.autoConnected();
    const printer = connected ?? rememberedPrinter(this.registry, this.printers, companyId);
    const page = 'ProductionPrintingProductsCtrl::defineDefaultPrinter';
    const choice = connected ? 'Connected already' : printer ? 'Known or the only one' : 'None';
    this.track.debug(page, choice, printer?.name);
    this.choose(printer);
    // Nobody has asked for a label yet: the products are there while the printer is still looked for.
    if (printer) void this.work.cover(() => inTime(this.canConnect(printer)), progressOf(printer));
  }

  /** They belong to the former outlet. */
  forgetPrinters(): void {
    this.printers = [];
    this.templates.fitting.set([]);
    this.forgetPrinter();
  }

  /** Null when nobody picks one. Rejects when the outlet has none. */
  async getSelectedPrinter(): Promise<LabelPrinter | null> {
    if (this.selectedPrinter) return this.selectedPrinter;
    if (!this.printers.length) throw new Error('The outlet has no printers');
    if (this.printers.length > 1) return this.openChoosePrinter();
    return (this.selectedPrinter = this.printers[0]);
  }

  async printerButtonClick(): Promise<void> {
    const printer = await this.printerOrMessage();
    if (!printer) return;
    const isConnected = await this.work.cover(() => this.isPrinterConnected(printer));
    if (this.work.isOver) return;
    if (!isConnected) return this.printerButtonAlertMessage(printer);
    this.dialogs.open({
      title: 'Successfully Connected',
      markup: `Selected printer is ${inBold(printer)} is successfully connected!`,
      closesWithScreen: true,
      buttons: [
        { text: 'Ok' },
        { text: 'Disconnect', main: true, tapped: () => void this.printerDisconnect() },
      ],
    });
  }

  /** Null when there is none to print on; that the outlet has none is said. */
  async printerOrMessage(): Promise<LabelPrinter | null> {
    try {
      return await this.getSelectedPrinter();
    } catch {
      this.connection.set('none');
      void this.popups.noPrinters();
      return null;
    }
  }

  private async openChoosePrinter(): Promise<LabelPrinter | null> {
    const printer = await this.popups.choosePrinter(this.printers);
    if (!printer || this.work.isOver) return null;
    this.choose(printer);
    if (!(await this.onInitConnectDefaultPrinter(printer))) return null;
    this.registry.setDefaultPrinter(printer.id ?? null, this.companyId);
    return printer;
  }

  private choose(printer: LabelPrinter | null): void {
    this.selectedPrinter = printer;
    this.connection.set(printer ? 'unknown' : 'none');
    this.templates.defineDefaultTemplate(printer);
  }

  /** The one that the app has connected by itself, unless it belongs to another outlet. */
  private autoConnected(): LabelPrinter | null {
    const printer = this.autoConnect.getConnectedPrinter()?.getConfig();
    return printer && this.printers.some(({ id }) => id === printer.id) ? printer : null;
  }

  private onInitConnectDefaultPrinter(printer: LabelPrinter): Promise<boolean> {
    return this.work.cover(() => this.canConnect(printer), progressOf(printer));
  }

  private canConnect(printer: LabelPrinter): Promise<boolean> {
    return this.tryConnectToPrinter(printer).then(
      () => true,
      () => false,
    );
  }

  private printerButtonAlertMessage(printer: LabelPrinter): void {
    this.dialogs.open({
      title: 'Printer',
      markup: `Selected printer ${inBold(printer)} is not connected!`,
      closesWithScreen: true,
      buttons: [
        { text: 'Cancel' },
        { text: 'Try Again', main: true, tapped: () => void this.tryAgain() },
      ],
    });
  }

  private async tryAgain(): Promise<void> {
    const [printer, ...others] = this.printers;
    // They are read anew when the app comes back to the front.
    if (!printer) return this.popups.noPrinters();
    if (others.length) return void (await this.openChoosePrinter());
    this.choose(printer);
    await this.onInitConnectDefaultPrinter(printer);
  }

  private async printerDisconnect(): Promise<void> {
    const printer = this.selectedPrinter;
    if (!printer) return this.connection.set('none');
    const handle = this.registry.init(printer);
    handle?.setOnDisconnect(() => this.forgetPrinter());
    const isStillConnected = await this.work.cover(async () => {
      // What cannot end a connection has none.
      await handle?.disconnect().catch(() => undefined);
      return this.isPrinterConnected(printer);
    });
    if (isStillConnected) return;
    this.forgetPrinter();
    this.registry.setDefaultPrinter(null, this.companyId);
  }
}

function progressOf({ name }: LabelPrinter): string {
  return `Connecting to printer\n${name ?? ''}`;
}

function inBold({ name }: LabelPrinter): string {
  return `<b>${nameAsMarkup(name)}</b>`;
}
