import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { type RequestOptions, ServerHttp } from '../http/server-http';
import { idAsReceived } from '../record-json';
import type {
  BankAccount,
  BankStatement,
  BankTransaction,
  Expense,
  InvoiceSummary,
  LedgerAccount,
  OpenInvoice,
  PartnerStatement,
  TaxGroup,
} from './banking-records';

/** Bank accounts, what was paid and what it was paid for, and what is still due. */
@Injectable({ providedIn: 'root' })
export class BankingService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  getAccounts(companyId: string): Promise<BankAccount[]> {
    return this.list('banking/accounts', { companyId });
  }

  /** Of the invoices that `InvoicesService` lists. */
  getInvoiceSummary(companyId: string): Promise<InvoiceSummary[]> {
    return this.list('invoices/summary', { companyId });
  }

  /** `type` is "ACCOUNTS_PAYABLE" or "ACCOUNTS_RECEIVABLE". */
  getPartnerStatements(companyId: string, type: string): Promise<PartnerStatement[]> {
    return this.list('statements/summary', { companyId, type });
  }

  getStatement(bankAccountId: string): Promise<BankStatement | null> {
    return this.read('banking/account/statement', { bankAccountId });
  }

  getTransaction(transactionId: string): Promise<BankTransaction | null> {
    return this.read('banking/account/transaction', { transactionId });
  }

  getOpenInvoices(companyId: string): Promise<OpenInvoice[]> {
    return this.list('invoices/list', { companyId });
  }

  /** Says which invoices a payment has paid. Sent again it fails: ask the transaction first whether it is matched. */
  async matchPayment(paymentId: string, invoices: readonly OpenInvoice[]): Promise<void> {
    const transactionId = invoices.map((invoice) => idAsReceived(invoice, 'id'));
    await this.http.post(this.url('banking/account/matchpayment'), { paymentId, transactionId });
  }

  getLedgerAccounts(companyId: string): Promise<LedgerAccount[]> {
    return this.list('generalledger/accounts', { companyId });
  }

  getTaxGroups(companyId: string): Promise<TaxGroup[]> {
    return this.list('tax/producttaxgroups', { companyId });
  }

  /** One that is sent twice is booked twice. */
  async saveExpense(expense: Expense): Promise<void> {
    await this.http.post(this.url('expenses/expense'), expense);
  }

  private list<T>(path: string, params: RequestOptions['params']): Promise<T[]> {
    return this.http.getList(this.url(path), { params });
  }

  private async read<T>(path: string, params: RequestOptions['params']): Promise<T | null> {
    return (await this.http.get<T | null>(this.url(path), { params })).data;
  }

  private url(path: string): string {
    return this.api.getUrl(`FinancialServiceManager/${path}`);
  }
}
