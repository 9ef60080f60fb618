import { inject, Injectable, signal } from '@angular/core';
import type { LabelPrinter } from '../../../common/printing/label-printer';
import type { LabelTemplate } from '../../../common/printing/label-template';
import { idAsReceived } from '../../../common/record-json';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { LabelPopups } from './label-popups';

const REMEMBERED = 'selectedPrintingTemplate';

/**
 * The templates that fit a screen's printer, and the one that was chosen last on this device, which all screens,
 * outlets and printers share. A screen that prints provides its own.
 */
@Injectable()
export class LabelTemplates {
  private readonly storage = inject(LocalStorageService);
  private readonly popups = inject(LabelPopups);

  /** Those of every printer and label. */
  all: readonly LabelTemplate[] = [];
  readonly fitting = signal<readonly LabelTemplate[]>([]);

  /** Finds what fits the printer; with neither a printer nor templates all stays as it was. False when nothing fits. */
  defineDefaultTemplate(printer: LabelPrinter | null): boolean {
    if (!printer || !this.all.length) return true;
    const fitting = this.all.filter((template) => fits(template, printer));
    this.fitting.set(fitting);
    if (fitting.length === 1) this.remember(fitting[0]);
    if (fitting.length < 2) return fitting.length > 0;
    const remembered = this.remembered();
    const present = fitting.find(({ id }) => id === remembered?.id);
    if (present) this.remember(present);
    else if (remembered) this.forget();
    return true;
  }

  /** Null when the person chose none. Rejects when there is none for products of that kind. */
  async getSelectedTemplate(batchRequired: boolean): Promise<LabelTemplate | null> {
    const isForKind = ({ pageTemplateTypeId }: LabelTemplate) =>
      pageTemplateTypeId?.isBatchRequired === batchRequired;
    const remembered = this.remembered();
    if (remembered && isForKind(remembered)) return remembered;
    const suitable = this.fitting().filter(isForKind);
    if (!suitable.length) throw new Error('No template fits');
    if (suitable.length > 1) return this.openChooseTemplate(batchRequired);
    this.remember(suitable[0]);
    return suitable[0];
  }

  /** Offers all that fit the printer, or only those for products with a batch number. */
  async openChooseTemplate(batchRequired = false): Promise<LabelTemplate | null> {
    const offered = this.fitting().filter(
      ({ pageTemplateTypeId }) => !batchRequired || pageTemplateTypeId?.isBatchRequired === true,
    );
    if (!offered.length) throw new Error('No template fits');
    const answer = await this.popups.chooseTemplate(offered);
    if (!answer) return null;
    if (answer.chosen) this.remember(answer.chosen);
    return answer.chosen ?? this.remembered();
  }

  forget(): void {
    this.storage.remove(REMEMBERED);
  }

  private remember(template: LabelTemplate): void {
    this.storage.set(REMEMBERED, template);
  }

  private remembered(): LabelTemplate | null {
    const template = this.storage.getObject<Partial<LabelTemplate> | null>(REMEMBERED);
    return template?.id ? (template as LabelTemplate) : null;
  }
}

function fits({ printerType, labelStockId }: LabelTemplate, printer: LabelPrinter): boolean {
  if (!printerType || !printer.printerType || !labelStockId || !printer.labelStock) return false;
  if (printerType.toLowerCase() !== printer.printerType.toLowerCase()) return false;
  // The service means 2 and "2" as different label stocks.
  return idAsReceived(labelStockId, 'id') === idAsReceived(printer.labelStock, 'id');
}
