import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';
import type { Transaction } from './transaction-records';

export interface InvoiceEntry {
  id: string;
  partnerName: string;
  netTotal?: number | null;
  /** "yyyy-MM-dd" */
  dueDate?: string | null;
  sendStatus?: string | null;
  /** "OVERDUE", "DUE" or "RECURRING". */
  transactionStatus?: string | null;
  /** The month in which it is due. */
  dueMonthYearNumeric?: number | null;
  [field: string]: unknown;
}

/** What an outlet owes, and what it is owed. `TransactionService` reads an invoice whole. */
@Injectable({ providedIn: 'root' })
export class InvoicesService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** `type` is "ACCOUNTS_PAYABLE" or "ACCOUNTS_RECEIVABLE"; the partner 0 stands for all. */
  getInvoices(
    companyId: string,
    type: string,
    partnerCompanyId?: string | number,
  ): Promise<InvoiceEntry[]> {
    const params = { companyId, partnerCompanyId, type };
    return this.http.getList(this.url('invoices/list'), { params });
  }

  /** One that the service has prepared for the partner, but not stored. `type` is "SALE" or "PURCHASE". */
  async getNewInvoice(partnerCompanyId?: string, type?: string): Promise<Transaction | null> {
    const params = { partnerCompanyId, type };
    const url = this.url('transaction/invoice/new');
    return (await this.http.get<Transaction | null>(url, { params })).data;
  }

  async addLine(line: { description?: string; price?: string }): Promise<void> {
    await this.http.post(this.url('transaction/line/add'), line, { params: { action: 'post' } });
  }

  private url(path: string): string {
    return this.api.getUrl(`TransactionServiceManager/${path}`);
  }
}
