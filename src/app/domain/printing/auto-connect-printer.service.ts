import { inject, Injectable } from '@angular/core';
import type { LabelPrinter } from '../../../common/printing/label-printer';
import { PrintingService } from '../../../common/printing/printing.service';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { DeviceFacts } from '../../../platform/ports';
import { LatestRun } from '../../core/async/latest-run';
import { Dialogs } from '../../core/dialogs/dialogs';
import { dialogsForNow } from '../../core/dialogs/late-dialogs';
import { nameAsMarkup } from '../../core/dialogs/name-as-markup';
import { TrackService } from '../../core/log/track.service';
import { asJson } from './printer-failures';
import { isSamePrinter, type PrinterHandle } from './printer-handle';
import { PrinterService } from './printer.service';
import { ZebraPrinter } from './zebra-printer';

const PAGE = 'Printer Auto Connect';
const RETRY_DELAY = 5 * 60_000;

/** An outlet's printer, as it was when the connection was asked for. */
interface Wanted {
  companyId: string;
  printerId: string;
}

/** Connects the printer that is remembered for the outlet, after sign-in and after a change of outlet. */
@Injectable({ providedIn: 'root' })
export class AutoConnectPrinterService {
  private readonly storage = inject(LocalStorageService);
  private readonly printing = inject(PrintingService);
  private readonly printers = inject(PrinterService);
  private readonly zebra = inject(ZebraPrinter);
  private readonly facts = inject(DeviceFacts);
  private readonly dialogs = inject(Dialogs);
  private readonly track = inject(TrackService);

  private readonly runs = new LatestRun();
  private attempts = 0;
  private connectedPrinter: PrinterHandle | null = null;

  /** Connects the printer that is remembered for the current outlet, and reports its own failure. */
  autoConnect(source: 'login' | 'company', dialogs = dialogsForNow(this.dialogs)): void {
    const companyId = this.storage.get('currentCompanyId') ?? '';
    const printerId = this.printers.getAutoConnectPrinterId(companyId);
    if (printerId === null) {
      this.track.debug(PAGE, `Auto connect id is not set for company${companyId}`, source);
      this.runs.cancel();
      this.connectedPrinter = null;
    } else {
      void this.scheduleConnect({ companyId, printerId }, dialogs);
    }
  }

  /** The printer that was connected last without a screen asking for it. */
  getConnectedPrinter(): PrinterHandle | null {
    return this.connectedPrinter;
  }

  /** Remembers and connects the printer of an outlet that has a single one. */
  async setOnlyPrinterAsAutoConnectPrinter(companyId: string): Promise<void> {
    const platform = this.facts.hasDevice ? this.facts.platform : null;
    const { data } = await this.printing.getAllPrintersByCompany({ companyId }, platform);
    const printerId = data?.length === 1 ? data[0].id : undefined;
    if (printerId === undefined) {
      this.connectedPrinter = null;
      return;
    }
    this.printers.setAutoConnectPrinterId(printerId, companyId);
    await this.scheduleConnect({ companyId, printerId });
  }

  /** Whoever comes later is told nothing of a failure: the label screens show whether the printer is there. */
  private async scheduleConnect(
    wanted: Wanted,
    dialogs = dialogsForNow(this.dialogs),
  ): Promise<void> {
    const isLatest = this.runs.start();
    this.attempts++;
    const attempt = () => `${named(wanted)} attempt: ${this.attempts}`;
    try {
      await this.connect(wanted, isLatest);
      this.track.debug(PAGE, `Schedule connecting try again to connect to printer:${attempt()}`);
    } catch (reason) {
      const description = `Schedule connect error connecting${attempt()}`;
      this.track.error(PAGE, description, asJson(reason));
      // A newer run has cut this one off and speaks for itself.
      if (isLatest()) this.offerRetry(wanted, reason as LabelPrinter | false, dialogs);
    }
  }

  /** Ends quietly where there is nothing to connect. Fails with the printer, or with false when it could not be read. */
  private async connect(wanted: Wanted, isLatest: () => boolean): Promise<void> {
    const chosen = this.printers.printer()?.getConfig();
    void this.printers.printer()?.disconnect();
    void this.zebra.disconnect();
    const printer = await this.getCompanyPrinter(wanted).catch((error) => {
      const description = `Schedule connect error connecting${named(wanted)}`;
      this.track.error(PAGE, description, asJson(error));
      if (isLatest()) this.connectedPrinter = null;
      return Promise.reject(false);
    });
    // Meanwhile the outlet has changed, or a screen has chosen its printer: labels must not go elsewhere.
    if (!isLatest() || this.printers.printer()?.getConfig() !== chosen) return;

    const handle = this.printers.init(printer);
    if (!handle) {
      this.track.error(PAGE, `Company printer is null for printer:${named(wanted)}`);
      this.connectedPrinter = null;
      return;
    }
    this.track.debug(PAGE, `Company printer is define for printer:${named(wanted)}`);
    try {
      await handle.connect();
    } catch (error) {
      this.track.error(PAGE, `Connect error for printer:${named(wanted)}`, asJson(error));
      // Whoever has chosen another printer meanwhile does not wait for this one.
      if (!isSamePrinter(this.printers.printer()?.getConfig(), printer)) return;
      return Promise.reject(printer);
    }
    if (!isLatest()) return;
    this.connectedPrinter = handle;
    this.track.debug(PAGE, `Successfully create connection for printer:${named(wanted)}`);
  }

  private async getCompanyPrinter(wanted: Wanted): Promise<LabelPrinter | null> {
    try {
      const { data } = await this.printing.getPrinterInCompany(wanted);
      if (data) this.track.debug(PAGE, `Printer exists for printer:${named(wanted)}`);
      return data;
    } catch (error) {
      const description = `Error getting printer for printer:${named(wanted)}`;
      this.track.error(PAGE, description, asJson(error));
      throw error;
    }
  }

  private offerRetry(wanted: Wanted, printer: LabelPrinter | false, dialogs: Dialogs): void {
    const name = printer ? `<b>${nameAsMarkup(printer.name)}</b> ` : '';
    dialogs.open({
      title: 'Printer connect error',
      markup:
        `Unable to auto-connect to printer ${name}, please ensure the printer is turned on, ` +
        "within range, ensure another printer isn't connected",
      buttons: [
        { text: 'Cancel' },
        {
          text: 'Try Again',
          main: true,
          tapped: () => void setTimeout(() => void this.retry(wanted, dialogs), RETRY_DELAY),
        },
      ],
    });
  }

  /** Also after a change of outlet, but never at the cost of a printer that is connected by now. */
  private async retry(wanted: Wanted, dialogs: Dialogs): Promise<void> {
    if (!(await this.zebra.isInUse())) await this.scheduleConnect(wanted, dialogs);
  }
}

function named({ companyId, printerId }: Wanted): string {
  return `${printerId} for company: ${companyId}`;
}
