/*
 * Prints the labels of a plan line. `prepareForPrint` settles the printer, the template and the
 * batch number in turn, and each of these can end the print; then it connects, builds all commands
 * and hands them to `printRun`. `loadPrintersAndTemplates` has to run before, because it fetches
 * the templates, the employee and the rounding that a print reads. The chosen printer and template
 * are kept by their own services, and choosing a printer here settles the template anew.
 */
import { inject, Injectable } from '@angular/core';
import type { EmployeeRecord } from '../../../../../common/employees/employee-records';
import type { LabelPrinter } from '../../../../../common/printing/label-printer';
import type { LabelTemplate } from '../../../../../common/printing/label-template';
import type { PlanLine } from '../../../../../common/transactions/production-plan-records';
import { Clock } from '../../../../core/clock';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { AppLocale } from '../../../../core/format/app-locale';
import { LabelPopups } from '../../label-popups';
import { LabelSources } from '../../label-sources';
import { LabelTemplates } from '../../label-templates';
import { labelNumbers, labelText } from '../../label-text';
import { missingLabels, printRun } from '../../numbered-run';
import { expiryOfLine } from './expiry-of-line';
import { PlanPrinter } from './plan-printer';

/** Prints labels for what a plan makes. Nothing of it is recorded at the service. */
@Injectable()
export class PlanLabels {
  private readonly sources = inject(LabelSources);
  private readonly popups = inject(LabelPopups);
  private readonly printer = inject(PlanPrinter);
  private readonly templates = inject(LabelTemplates);
  private readonly clock = inject(Clock);
  private readonly locale = inject(AppLocale);
  private readonly dialogs = inject(Dialogs);
  private readonly work = inject(ScreenWork);

  private employee: EmployeeRecord | null = null;
  /**
   * When true, food printed on 3 May at 14:20 with 48 hours expires on 5 May at 0:00, otherwise at
   * 14:20. It stays false when the outlet's setting can't be read.
   */
  private roundsExpiry = false;

  /** Reads what labels of the plan's outlet need. Where that fails, the print says what is missing. */
  async loadPrintersAndTemplates(outletId: string): Promise<void> {
    // Not awaited, so a slow answer holds up neither printers nor templates.
    this.sources.roundsExpiry(outletId).then(
      (rounds) => (this.roundsExpiry = rounds),
      () => undefined,
    );
    // Each read catches its own failure; otherwise one that fails would take the results of the
    // other two with it.
    const [templates, printers, employee] = await this.work.cover(() =>
      Promise.all([
        this.sources.templates().catch(() => []),
        this.sources.printers(outletId).catch(() => null),
        this.sources.employee().catch(() => null),
      ]),
    );
    // The screen was left in the meantime, so nothing is taken over.
    if (this.work.isOver) return;
    this.templates.all = templates;
    this.employee = employee;
    this.settleTemplates(this.printer.defineDefaultPrinter(printers ?? [], outletId));
  }

  /** Lets somebody choose another printer. */
  async selectPrinter(): Promise<LabelPrinter | null> {
    const printer = await this.printer.openChoosePrinter();
    // When nobody picks a printer, the present one keeps its template.
    if (printer) this.settleTemplates(printer);
    return printer;
  }

  async openChooseTemplate(): Promise<void> {
    await this.templates.openChooseTemplate();
  }

  /** As many numbered labels as `count`, or a single one without a number for 0. */
  async prepareForPrint(line: PlanLine, count: number): Promise<void> {
    // Checked first, so that nobody answers questions for a print that is refused anyway.
    if (this.popups.areTooMany(count)) return;
    const printer = this.printer.selectedPrinter() ?? (await this.selectPrinter());
    if (!printer) return;
    const batchRequired = line.batchRequired ?? false;
    const template = await this.templateFor(batchRequired);
    if (!template?.template) return;
    // Either the line or the type of the template can demand a batch number.
    const asksForBatch = batchRequired || template.pageTemplateTypeId?.batchRequired === true;
    const batch = asksForBatch ? await this.popups.batchNumber(line.lineItemDescription) : 0;
    // Only null, from the popup, ends the print. 0 means a label without a batch number, so a
    // plain truth test would stop every print that asks for none.
    if (batch === null) return;
    // Connects only after all questions are answered, so a print given up earlier never reaches
    // the printer.
    const handle = await this.work.cover(() => this.printer.tryConnectToPrinter(printer));
    if (!handle) return this.work.say(errorPopup("Couldn't connect to selected printer!"));
    // A count of 3 gives commands numbered 1, 2 and 3; a count of 0 gives one with null. All exist
    // before the first is sent.
    const commands = labelNumbers(count).map((labelNumber) =>
      this.labelOf(line, printer, template.template!, batch, labelNumber),
    );
    // The run goes from the last label to the first. If label 3 of 3 prints and label 2 is
    // refused, this is 2 and the alert names labels 1 to 2.
    const missing = await printRun(handle, commands);
    if (!missing) return;
    const single = 'An error happened while trying to print label, please try again!';
    // Also to somebody who has left the screen while the labels were printed.
    await this.dialogs.alert(errorPopup(count > 0 ? missingLabels(missing) : single));
  }

  /** Null when there is none to print with, which has been said then. */
  private async templateFor(batchRequired: boolean): Promise<LabelTemplate | null> {
    // An error from the lookup and a template without content get different messages, but both end
    // as null.
    try {
      const template = await this.templates.getSelectedTemplate(batchRequired);
      if (template?.template) return template;
      this.work.say({
        title: 'No Template',
        text: 'Selected template is not a valida template!',
      });
    } catch {
      this.work.say({
        title: 'No Templates Available',
        text: 'There is no templates available, please configure it before printing.',
      });
    }
    return null;
  }

  private labelOf(
    line: PlanLine,
    printer: LabelPrinter,
    template: string,
    batchNumber: number,
    labelNumber: number | null,
  ): string {
    // Read once per label, so that its print time and its expiry start from the same moment.
    const printedAt = this.clock.now();
    const label = {
      description: line.lineItemDescription,
      code: line.lineItemCode,
      product: line,
      printedAt,
      expiresAt: expiryOfLine(line, printedAt, this.roundsExpiry),
      batchNumber,
      labelNumber,
    };
    const { employee } = this;
    return labelText(template, label, { printer, employee, locale: this.locale.getLocale() });
  }

  /** A template that was remembered for another printer is none for this one. */
  private settleTemplates(printer: LabelPrinter | null): void {
    if (!this.templates.defineDefaultTemplate(printer)) this.templates.forget();
  }
}
