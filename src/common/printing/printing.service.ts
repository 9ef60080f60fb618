/*
 * Reads and changes an outlet's label printers over HTTP, and fetches the templates and label
 * stocks that go with them. The printer operations build their addresses in two steps, the
 * outlet's list first and the single printer beneath it, and hand on the reply as it came. No
 * printer is kept here between calls.
 */
import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { type Reply, ServerHttp } from '../http/server-http';
import type { LabelPrinter, LabelStock } from './label-printer';
import type { LabelTemplate } from './label-template';

interface OutletPrinter {
  companyId: string;
  printerId: string;
}

/** The label printers of an outlet, and what they print. Most operations give the whole reply. */
@Injectable({ providedIn: 'root' })
export class PrintingService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** `platform` is such as "android": identifiers differ between platforms. */
  getAllPrintersByCompany(
    { companyId }: { companyId: string },
    platform: string | null,
  ): Promise<Reply<LabelPrinter[]>> {
    return this.http.get(this.printers(companyId), { params: { platform } });
  }

  getPrinterInCompany(printer: OutletPrinter): Promise<Reply<LabelPrinter | null>> {
    return this.http.get(this.printer(printer));
  }

  createPrinterInCompany(options: {
    companyId: string;
    data: LabelPrinter;
  }): Promise<Reply<LabelPrinter>> {
    return this.http.post(this.printers(options.companyId), options.data);
  }

  /**
   * The path takes `printerId` from the options and not `data.id`. The two are not compared, so
   * the caller has to keep them in agreement.
   */
  updatePrinterInCompany(
    options: OutletPrinter & { data: LabelPrinter },
  ): Promise<Reply<LabelPrinter>> {
    return this.http.put(this.printer(options), options.data);
  }

  deletePrinterInCompany(printer: OutletPrinter): Promise<Reply<null>> {
    return this.http.delete(this.printer(printer));
  }

  getAllTemplates(): Promise<Reply<LabelTemplate[] | null>> {
    return this.http.get(this.api.getUrl('printing/templates'));
  }

  /** The label stocks for which the corporate has templates. */
  async getFilteredLabelsByTemplates(corporateId: string): Promise<LabelStock[]> {
    const path = `printing/labelStocks/${encodeURIComponent(corporateId)}`;
    const { data } = await this.http.get<LabelStock[] | null>(this.api.getUrl(path));
    // An empty answer becomes an empty list, so callers can loop over it; `getAllTemplates` leaves
    // that null to its caller.
    return data ?? [];
  }

  private printers(companyId: string): string {
    return this.api.getUrl(`printing/printers/${encodeURIComponent(companyId)}`);
  }

  /**
   * Each id is encoded by itself, so "a/b" stays one segment, "a%2Fb".
   */
  private printer({ companyId, printerId }: OutletPrinter): string {
    return `${this.printers(companyId)}/${encodeURIComponent(printerId)}`;
  }
}
