import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';

/** Tells the service of one label that a printer was given. */
export interface PrintedLabel {
  userID: string;
  productID: string;
  /** "yyyy-MM-dd", as `expired`. */
  printed: string;
  expired: string;
  companyID: string;
  corporateID: string;
  canceled: 0;
  /** 0 without one, as `labelNr`. */
  batchNr: number;
  labelNr: number;
}

@Injectable({ providedIn: 'root' })
export class PrintedLabelService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  async savePrintedLabel(label: PrintedLabel): Promise<void> {
    await this.http.post(this.api.getUrl('printing/printedLabels'), label);
  }
}
