/*
 * Turns a request for a product's labels into printed ones. It settles the printer, the template
 * and the batch number in that order, and a null from any of them ends the attempt before
 * `printLabel` runs. After that it connects, renders one command per label and sends them as a
 * run, which reports back label by label so that each can be recorded. The public fields are read
 * while labels are rendered, so the screen has to set them before it asks for a print.
 */
import { inject, Injectable } from '@angular/core';
import type { EmployeeRecord } from '../../../../common/employees/employee-records';
import type { LabelPrinter } from '../../../../common/printing/label-printer';
import type { LabelProduct } from '../../../../common/printing/label-products';
import type { LabelTemplate } from '../../../../common/printing/label-template';
import {
  type PrintedLabel,
  PrintedLabelService,
} from '../../../../common/printing/printed-label.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { Clock } from '../../../core/clock';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { AppLocale } from '../../../core/format/app-locale';
import { TrackService } from '../../../core/log/track.service';
import { asJson } from '../../../domain/printing/printer-failures';
import type { PrinterHandle } from '../../../domain/printing/printer-handle';
import { LabelPopups } from '../label-popups';
import { LabelTemplates } from '../label-templates';
import { labelNumbers, labelText } from '../label-text';
import { missingLabels, printRun } from '../numbered-run';
import { expiryOfProduct, labelTrace } from './product-label';
import { ProductPrinter } from './product-printer';

const NO_TEMPLATES =
  'There is no templates available for selected printer or for printer label stock (size), please configure it before printing';
/** Milliseconds for which the screen stays covered: another tap then means another label. */
const SETTLING_TIME = 1200;

/** Prints labels of products, and tells the service of each that a printer was given. */
@Injectable()
export class ProductPrinting {
  private readonly printer = inject(ProductPrinter);
  private readonly templates = inject(LabelTemplates);
  private readonly popups = inject(LabelPopups);
  private readonly printedLabels = inject(PrintedLabelService);
  private readonly storage = inject(LocalStorageService);
  private readonly dialogs = inject(Dialogs);
  private readonly work = inject(ScreenWork);
  private readonly track = inject(TrackService);
  private readonly clock = inject(Clock);
  private readonly locale = inject(AppLocale);

  companyId = '';
  category = '';
  /**
   * While this is null, the record of a label falls back to the person id kept in storage.
   */
  employee: EmployeeRecord | null = null;
  roundsExpiry = false;

  /** As many numbered labels as `count`, or a single one without a number for 0. */
  async preparePrinterForPrint(product: LabelProduct, count: number): Promise<void> {
    const printer = await this.printer.printerOrMessage();
    if (!printer || this.work.isOver) return;
    const template = await this.templateFor(product);
    if (!template) return;
    const asksForBatch =
      product.batchRequired === true || template.pageTemplateTypeId?.batchRequired === true;
    // A batch of 0 means that none was asked for, while null ends the attempt. The check below
    // therefore compares with null: a plain falsy test would stop every product that needs no
    // batch number.
    const batch = asksForBatch ? await this.popups.batchNumber(product.description ?? '') : 0;
    if (batch === null) return;
    await this.printLabel(printer, product, template.template!, count, batch);
  }

  private async printLabel(
    printer: LabelPrinter,
    product: LabelProduct,
    template: string,
    count: number,
    batchNumber: number,
  ): Promise<void> {
    this.printer.connection.set('unknown');
    // A rejected connection is logged and becomes null, so that it ends the attempt at the same
    // check as a missing handle.
    const handle = await this.work
      .cover(() => this.printer.tryConnectToPrinter(printer))
      .catch((error) => this.logFailure(error));
    if (!handle) return;
    // All labels are rendered before the first is sent, so an error in rendering leaves nothing
    // half printed.
    const labels = labelNumbers(count).map((labelNumber) =>
      this.prepareTemplate(product, template, printer, batchNumber, labelNumber),
    );
    // The run is started here but awaited only after the settling time, so both go on side by
    // side. A run of 300 ms still keeps the screen covered for 1200 ms; one of 5000 ms loses this
    // cover after 1200 ms, and its result is awaited without it.
    const printing = this.multiPrint(handle, labels);
    await this.work.cover(() => new Promise((resolve) => setTimeout(resolve, SETTLING_TIME)));
    const missing = await printing;
    if (!missing) return;
    // Also to whoever has left the screen since: the labels were asked for.
    if (count > 0) return this.dialogs.alert(errorPopup(missingLabels(missing)));
    // Only a single label without a number gets this far: with a count of 3, say, the return above
    // has already told how many are missing.
    this.logFailure();
    this.printer.forgetPrinter();
    const text = 'An error happened while trying to print label, please try again!';
    await this.dialogs.alert(errorPopup(text));
  }

  private multiPrint(handle: PrinterHandle, labels: PreparedLabel[]): Promise<number> {
    const commands = labels.map(({ command }) => command);
    // `place` is a position in `commands`, which has the order of `labels`, so it also finds the
    // matching trace. Sorting or filtering just one of the two would record the wrong label.
    return printRun(handle, commands, (place) => this.trackLabelPrint(labels[place].trace));
  }

  /** The label is on paper, whatever becomes of its record. */
  private trackLabelPrint(label: PrintedLabel): void {
    this.printedLabels.savePrintedLabel(label).catch(() => undefined);
  }

  private prepareTemplate(
    product: LabelProduct,
    template: string,
    printer: LabelPrinter,
    batchNumber: number,
    labelNumber: number | null,
  ) {
    const { employee, category, companyId } = this;
    // One reading of the clock serves both the time of printing and the expiry, so the two agree
    // on a label. Each label of a run takes its own reading.
    const printedAt = this.clock.now();
    const label = {
      description: product.description,
      code: product.stockCode,
      category,
      product,
      printedAt,
      expiresAt: expiryOfProduct(product, printedAt, this.roundsExpiry),
      batchNumber,
      labelNumber,
    };
    // The printed text and the record come from the same `label`, so what is stored matches what
    // was sent to the printer.
    return {
      command: labelText(template, label, { printer, employee, locale: this.locale.getLocale() }),
      trace: labelTrace(label, {
        userID: employee?.id ?? this.storage.get('currentPersonId') ?? '',
        companyID: companyId,
        corporateID: this.storage.get('currentCorporateId') ?? '',
      }),
    };
  }

  /** Null when there is none to print with, which has been said then. */
  private async templateFor({ batchRequired }: LabelProduct): Promise<LabelTemplate | null> {
    // Both a template without text and a failed lookup show their message and go on to the null at
    // the end; only the failure is logged as critical.
    try {
      const template = await this.templates.getSelectedTemplate(batchRequired ?? false);
      if (template?.template) return template;
      const text = 'Selected template is not a valid template!';
      this.work.say({ title: 'No Template', text });
    } catch (error) {
      const page = 'ProductionPrintingProductsCtrl::prepareForPrint';
      this.track.critical(page, NO_TEMPLATES, asJson(error));
      this.work.say({ title: 'No Templates Available', text: `${NO_TEMPLATES}.` });
    }
    return null;
  }

  /**
   * Returns null so that it can stand directly in a `catch` and yield an empty handle.
   */
  private logFailure(error?: unknown): null {
    const page = 'ProductionPrintingProductsCtrl::printLabel';
    this.track.critical(page, 'Error while trying to print label', asJson(error));
    return null;
  }
}

/**
 * Follows whatever `prepareTemplate` returns, so a field added there is known here too.
 */
type PreparedLabel = ReturnType<ProductPrinting['prepareTemplate']>;
