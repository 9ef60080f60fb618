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

/** The service reads the payments of a day from the tills. */
export interface PollTask {
  id: string;
  /** It has ended; well only with `success`. */
  processed?: boolean | null;
  success?: boolean | null;
}

/** Seconds that the service waits for the tills. */
const POLL_LIMIT = 90;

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

  /** Has the service read a day's payments, and waits for it: false when the tills did not answer. */
  async poll(companyId: string, date: string): Promise<boolean> {
    const { data } = await this.http.get<{ success?: unknown } | null>(
      this.url('poll', companyId, date, 'synchronous'),
      { params: { timeout: POLL_LIMIT }, timeout: (POLL_LIMIT + 10) * 1000 },
    );
    return data?.success === true;
  }

  /** The same without the wait: `getPollStatus` tells how far the task is. */
  async startPoll(companyId: string, date: string): Promise<PollTask | null> {
    return (await this.http.get<PollTask | null>(this.url('poll', companyId, date))).data;
  }

  async getPollStatus(taskId: string): Promise<PollTask | null> {
    return (await this.http.get<PollTask | null>(this.url('poll', 'status', taskId))).data;
  }

  private url(...segments: string[]): string {
    return this.api.getUrl(`payments/${segments.map(encodeURIComponent).join('/')}`);
  }
}
