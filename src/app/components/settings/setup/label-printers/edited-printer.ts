/*
 * Keeps the form of one printer: loads its record, takes changes, and saves it together with the
 * default and auto-connect marks. The record goes to the server, whereas the marks are kept per
 * outlet in the printer registry and are written only after the server has accepted the record.
 * Both load and save note the outlet at their start, as it can change while they wait. After
 * either succeeds, the present values become the ones against which later changes are judged.
 */
import { inject, Injectable, signal } from '@angular/core';
import type { LabelPrinter } from '../../../../../common/printing/label-printer';
import { PrintingService } from '../../../../../common/printing/printing.service';
import { onlyFields } from '../../../../../common/record-json';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import { refusalText } from '../../../../core/server/refusal';
import { PrinterService } from '../../../../domain/printing/printer.service';
import { EditorLog } from './editor-log';
import { OutletPrinters } from './outlet-printers';
import { PrinterReach } from './printer-reach';
import { OFFSETS } from './printer-record';

/** A printer of the outlet with what is being changed about it, and its marks on this device. */
@Injectable()
export class EditedPrinter {
  private readonly outlet = inject(OutletPrinters);
  private readonly printing = inject(PrintingService);
  private readonly registry = inject(PrinterService);
  private readonly dialogs = inject(Dialogs);
  private readonly work = inject(ScreenWork);
  private readonly log = inject(EditorLog);

  /**
   * The very signal of PrinterReach, not a copy: a change to the record here is at once what the
   * connection works with.
   */
  readonly record = inject(PrinterReach).printer;
  /**
   * Kept apart from the record, which may hold more about the stock than its id. Null when none is
   * chosen.
   */
  readonly labelStock = signal<{ id: string } | null>(null);
  /** Null while the outlet has no such printer, and nobody has touched the switch. */
  readonly isDefault = signal<boolean | null>(null);
  /**
   * Has the same three values as isDefault.
   */
  readonly isAutoConnect = signal<boolean | null>(null);

  private readonly changes = askAboutChanges(
    () => {
      // Lists what the user can change by hand. The address is left out, as the screen sets it by
      // itself.
      const { name, topOffSet, leftOffset } = this.record() ?? {};
      const marks = [this.labelStock()?.id, this.isDefault(), this.isAutoConnect()];
      return this.record() && [name, topOffSet, leftOffset, ...marks];
    },
    { endsWithOutlet: true },
  );

  show(printer: LabelPrinter): void {
    // Offsets may come as text or be absent: '12' becomes 12, 0 stays 0, and null falls back to
    // the default.
    this.record.set({
      ...printer,
      topOffSet: wholeNumber(printer.topOffSet) ?? OFFSETS.topOffSet,
      leftOffset: wholeNumber(printer.leftOffset) ?? OFFSETS.leftOffset,
    });
    // A stock without an id counts as none, so that isComplete asks for one.
    this.labelStock.set(printer.labelStock?.id ? printer.labelStock : null);
  }

  change(values: LabelPrinter): void {
    // Given values win over those of the record. If there is no record yet, they alone become it.
    this.record.update((printer) => ({ ...printer, ...values }));
  }

  /** False when it could not be read; the form is empty then. */
  async load(printerId: string): Promise<boolean> {
    const { companyId, platform } = this.outlet;
    const loaded = await this.printing
      .getPrinterInCompany({ companyId, printerId })
      .then(({ data }) => data)
      .catch((error) => {
        this.log.error('activate', 'Error while loading the printer', error);
        return null;
      });
    if (loaded) this.log.debug('activate', 'Printer', loaded);
    // The outlet has changed meanwhile.
    if (companyId !== this.outlet.companyId) return false;
    this.show(loaded ?? { printerType: 'Zebra', osConfiguration: platform });
    // With 301 loaded, a stored '301' gives true, '302' gives false, and no stored mark gives
    // null.
    const marked = (id: string | null) => (id ? id === loaded?.id : null);
    this.isDefault.set(marked(this.registry.getDefaultPrinterId(companyId)));
    this.isAutoConnect.set(marked(this.registry.getAutoConnectPrinterId(companyId)));
    // Comes after all the fields are set, or the loaded values themselves would count as changes.
    this.changes.settle();
    return !!loaded;
  }

  isComplete(): boolean {
    const { id, name, identifier, printerType, printerAddress } = this.record() ?? {};
    const texts = [id, name?.trim(), identifier, printerType, printerAddress, this.labelStock()];
    return texts.every(Boolean);
  }

  /** Says a failure, and keeps what was entered. */
  async save(): Promise<boolean> {
    const { companyId } = this.outlet;
    const record = this.record();
    const printerId = record?.id;
    if (!printerId) return false;
    const stock = this.labelStock();
    // Only the id of the chosen stock is sent; with none chosen, the record's own goes back.
    const data = { ...record, labelStock: stock ? onlyFields(stock, ['id']) : record.labelStock };
    // Read before the request, so that a switch flipped while it runs does not slip into this
    // save.
    const [isDefault, isAutoConnect] = [this.isDefault(), this.isAutoConnect()];
    const saving = () => this.printing.updatePrinterInCompany({ companyId, printerId, data });
    try {
      await this.work.cover(saving);
    } catch (error) {
      this.log.critical('updatePrinter', 'Error while updating the printer', error);
      void this.dialogs.alert(errorPopup(refusalText(error, 'Error updating printer')));
      return false;
    }
    this.changes.settle();
    this.log.debug('updatePrinter', 'Printer', data);
    const { registry } = this;
    const defaultId = registry.getDefaultPrinterId(companyId);
    // Null, an untouched switch, changes nothing. False clears the mark only if it is this
    // printer's: with 302 as default, switching off 301 leaves 302 in place.
    if (isDefault) registry.setDefaultPrinter(printerId, companyId);
    else if (isDefault === false && defaultId === printerId) {
      registry.setDefaultPrinter(null, companyId);
    }
    // The same rule as for the default printer.
    const autoConnectId = registry.getAutoConnectPrinterId(companyId);
    if (isAutoConnect) registry.setAutoConnectPrinterId(printerId, companyId);
    else if (isAutoConnect === false && autoConnectId === printerId) {
      registry.setAutoConnectPrinterId(null, companyId);
    }
    return true;
  }
}

/** The service sends numbers, text or nothing. */
function wholeNumber(value: unknown): number | null {
  // parseInt reads the leading digits, so '12.7' gives 12; nothing or plain words give NaN and so
  // null.
  const number = parseInt(String(value ?? ''), 10);
  return isNaN(number) ? null : number;
}
