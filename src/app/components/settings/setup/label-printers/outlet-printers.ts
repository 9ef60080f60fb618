/*
 * Settles which company the screen is about and which platform it runs on, and loads the printers
 * of that company by both.
 */
import { inject, Injectable } from '@angular/core';
import type { LabelPrinter } from '../../../../../common/printing/label-printer';
import { PrintingService } from '../../../../../common/printing/printing.service';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import { DeviceFacts } from '../../../../../platform/ports';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';

/** The label printers of the outlet that the screen is about. */
@Injectable()
export class OutletPrinters {
  private readonly printing = inject(PrintingService);
  private readonly facts = inject(DeviceFacts);

  /**
   * An absent or empty route parameter falls back to the stored company, and without that to an
   * empty string.
   */
  companyId =
    String(inject(CURRENT_SCREEN).params['companyId'] ?? '') ||
    (inject(LocalStorageService).get('currentCompanyId') ?? '');
  readonly platform = this.facts.hasDevice ? this.facts.platform : null;

  async load(): Promise<readonly LabelPrinter[]> {
    const { companyId, platform } = this;
    // An answer without data counts as no printers, but a failed request rejects.
    return (await this.printing.getAllPrintersByCompany({ companyId }, platform)).data ?? [];
  }
}
