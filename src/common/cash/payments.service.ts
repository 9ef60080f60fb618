import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';

interface PaidAmounts {
  /** What to call it. */
  display: string;
  /** With tips and service charge. */
  amount?: number | null;
  serviceChargeAmount?: number | null;
  tipsAmount?: number | null;
}

/** What was paid in one way. */
export interface PaymentBreakdown extends PaidAmounts {
  /** "CASH", "CREDIT_CARD", "PAY_OUT", "CASH_IN", "VOUCHER" or "VOUCHER_SOLD" among others. */
  paymentType: string;
  count?: number | null;
  subtypes?: PaidAmounts[] | null;
}

/** The payments that the outlets' tills have taken. */
@Injectable({ providedIn: 'root' })
export class PaymentsService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** One entry for each payment type of the day: all but `excludeTypes`, or `types` alone. */
  getSummary(
    companyId: string,
    date: string,
    { excludeTypes, types }: { excludeTypes?: string[]; types?: string[] } = {},
  ): Promise<PaymentBreakdown[]> {
    const params = { date, companyId, excludeType: excludeTypes, type: types };
    const url = this.api.getUrl(`payments/summary/${encodeURIComponent(companyId)}`);
    return this.http.getList(url, { cache: true, params });
  }
}
