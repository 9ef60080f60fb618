import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { type QueryValue, type Reply, ServerHttp } from '../http/server-http';
import type { CommandAnswer, Transaction, TransactionHeader } from './transaction-records';

/** Orders, deliveries and other stock movements at the service. */
@Injectable({ providedIn: 'root' })
export class TransactionService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** Gives the whole reply, its `data` null when the answer is empty. */
  getTransactions(options: {
    /** Without `delivered` only those that are not; with "any" all. */
    params: {
      companyId: string;
      transactionTypeId: string;
      delivered?: boolean | 'any';
      /** False leaves out what has been booked for good. */
      posted?: boolean;
      partnerCompanyId?: string;
      limit?: number;
      orderBy?: 'transaction_date';
      sortOrder?: 'DESC';
    };
  }): Promise<Reply<TransactionHeader[] | null>> {
    const url = this.api.getUrl('TransactionServiceManager/transaction');
    return this.http.get(url, options);
  }

  /** A stock movement without lines. The service does not store it. */
  getNewTransaction(query: {
    partnerCompanyId: string;
    transactionTypeId: string;
    companyId: string;
  }): Promise<Transaction> {
    return this.transaction('TransactionServiceManager/transaction/new', query);
  }

  /** With `includeEmptyLines`, products come too of which nothing is ordered. */
  getTransactionDetails(options: {
    transactionId: string;
    includeEmptyLines?: boolean;
  }): Promise<Transaction> {
    return this.transaction('TransactionServiceManager/transaction/detail', options);
  }

  /** What the outlet orders from its suppliers. */
  getOrders(companyId: string): Promise<TransactionHeader[]> {
    return this.list('TransactionServiceManager/transactions/orders', { companyId });
  }

  /** What others order from the outlet; with `delivered`, what it has dispatched. */
  getSalesOrders(companyId: string, delivered?: true): Promise<TransactionHeader[]> {
    const query = { companyId, delivered };
    return this.list('TransactionServiceManager/transactions/orders/sales', query);
  }

  /** An order with all that the supplier has, nothing ordered yet. The service does not store it. */
  getNewOrder(partnerCompanyId: string): Promise<Transaction> {
    return this.transaction('TransactionServiceManager/transaction/order/new', {
      partnerCompanyId,
    });
  }

  /** Stores a whole transaction, new or changed. With a type to check for, the rules of that type count as well. */
  async acceptTransaction(
    transaction: Transaction,
    typeIdForChecking?: string,
  ): Promise<CommandAnswer | null> {
    const options = typeIdForChecking ? { params: { typeIdForChecking } } : {};
    const url = this.api.getUrl('transaction/accept');
    const { data: answer } = await this.http.post<CommandAnswer | null>(url, transaction, options);
    const storedId: unknown = answer?.payload;
    return typeof storedId === 'number' ? { ...answer, payload: String(storedId) } : answer;
  }

  /** Stores a whole transaction that is dispatched, planned or moved, as it is sent. */
  async saveTransaction(transaction: Transaction): Promise<CommandAnswer | null> {
    const url = this.api.getUrl('TransactionServiceManager/transaction');
    return (await this.http.post<CommandAnswer | null>(url, transaction)).data;
  }

  async deleteTransactionLine(
    transactionId: string,
    transactionLineId: string,
  ): Promise<CommandAnswer | null> {
    const url = this.api.getUrl('TransactionServiceManager/transaction/line/delete');
    const params = { transactionId, transactionLineId };
    return (await this.http.delete<CommandAnswer | null>(url, { params })).data;
  }

  /** Passes an order or document on to the supplier. */
  async sendTransaction(id: string): Promise<CommandAnswer | null> {
    const path = `TransactionServiceManager/transaction/send/${encodeURIComponent(id)}`;
    return (await this.http.put<CommandAnswer | null>(this.api.getUrl(path), undefined)).data;
  }

  /** Books a document for good. With a type to check for, the rules of that type count as well. */
  async approveTransaction(
    transactionId: string,
    typeIdForChecking?: string,
  ): Promise<CommandAnswer | null> {
    const url = this.api.getUrl('TransactionServiceManager/transaction/approve');
    const options = { params: { transactionId, typeIdForChecking } };
    return (await this.http.put<CommandAnswer | null>(url, undefined, options)).data;
  }

  async deleteTransaction(id: string): Promise<CommandAnswer | null> {
    const path = `TransactionServiceManager/transaction/${encodeURIComponent(id)}`;
    return (await this.http.delete<CommandAnswer | null>(this.api.getUrl(path))).data;
  }

  private async transaction(
    path: string,
    params: Record<string, QueryValue>,
  ): Promise<Transaction> {
    const url = this.api.getUrl(path);
    const record = await this.http.getRecord<Transaction>(url, { params });
    return { ...record, transactionLines: record.transactionLines ?? [] };
  }

  private async list(
    path: string,
    params: Record<string, QueryValue>,
  ): Promise<TransactionHeader[]> {
    const url = this.api.getUrl(path);
    const { data } = await this.http.get<TransactionHeader[] | null>(url, { params });
    return Array.isArray(data) ? data : [];
  }
}
