import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { type Reply, type RequestOptions, ServerHttp } from '../http/server-http';
import type { CustomerCompany, PosSiteItem } from './cash-records';
import type {
  CashDeclaration,
  CashSheet,
  CashSheetBody,
  CashVariance,
  CreditCardType,
  PayoutCategory,
  StoredCashSheet,
} from './cash-sheet-records';

/** The daily cash sheets of the outlets, with the tills, customers and categories that they name. */
@Injectable({ providedIn: 'root' })
export class OSDManagerService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** The tills and card terminals of an outlet, in the order in which they are shown. */
  getPosSiteItems(
    companyId: string,
    options: Pick<RequestOptions, 'cache'> = {},
  ): Promise<PosSiteItem[]> {
    return this.list(`OSDCashManager/posSiteItems/${encodeURIComponent(companyId)}`, options);
  }

  /** The same for every outlet. */
  getPayoutCategories(): Promise<PayoutCategory[]> {
    return this.list('OSDCashManager/osdPayoutCategories');
  }

  async getCreditCardTypes(companyId: string | null | undefined): Promise<CreditCardType[]> {
    if (!companyId) return Promise.reject('Company Id is not defined!');
    return this.list(`credit_card_types/company/${encodeURIComponent(companyId)}`);
  }

  /** Who may buy from an outlet on account. */
  async getAccountCustomers(companyId: string): Promise<CustomerCompany[]> {
    return (await this.getCustomers(companyId, 'BASIC')).filter(isInUse);
  }

  /** Every customer company of an outlet, discontinued ones too. */
  getCustomers(ownerCompanyId: string, view?: 'BASIC'): Promise<CustomerCompany[]> {
    const params = { companyType: 'CUSTOMER', ownerCompanyId, view };
    return this.list('companies', { params });
  }

  /** The cash sheets of a day, "yyyy-MM-dd", or all that the outlet has. One says that the day is cashed up. */
  async getCashSummary(companyId: string, date?: string): Promise<CashSheet[]> {
    const params = { companyId, startDate: date, endDate: date };
    return (await this.list<CashSheet>('cash/cashsheets', { params })).filter(isInUse);
  }

  async getCashSheet(cashSheetId: string): Promise<CashSheet | null> {
    const url = this.api.getUrl('cash/cashsheet');
    return (await this.http.get<CashSheet | null>(url, { params: { cashSheetId } })).data;
  }

  /** How far the sheet is from what it should be; nothing is known without an answer to that. */
  getVariance(companyId: string, date: string, sheet: CashSheetBody): Promise<CashVariance> {
    return this.record(this.http.put(this.sheetUrl(companyId, date, 'variance'), sheet));
  }

  /** Sent again it is booked again: ask `getCashSummary` first. */
  postNewOsd(companyId: string, date: string, sheet: CashSheetBody): Promise<CashVariance> {
    return this.record(this.http.post(this.sheetUrl(companyId, date, 'v2'), sheet));
  }

  /** The short form of `postNewOsd`. Sent again it is booked again, too. */
  async declareCash(declaration: CashDeclaration): Promise<void> {
    await this.http.post(this.api.getUrl('cash/cashsheet'), declaration);
  }

  /** A posted sheet with everything that it holds. */
  getOSDbyId(id: string): Promise<StoredCashSheet> {
    return this.record(this.http.get(this.url(id)));
  }

  /** Those of a day, or of all days until `lastDate`. */
  getOSDbyDate(companyId: string, date: string, lastDate?: string): Promise<StoredCashSheet[]> {
    const days = lastDate ? { from: date, to: lastDate } : { date };
    return this.list('OSDCashManager/date', { params: { companyId, ...days } });
  }

  updateOsd(sheet: StoredCashSheet): Promise<StoredCashSheet> {
    return this.record(this.http.put(this.api.getUrl('OSDCashManager'), sheet));
  }

  async deleteOsd(id: string): Promise<void> {
    await this.http.delete(this.url(id));
  }

  savePostSiteItem(item: PosSiteItem): Promise<Partial<PosSiteItem>> {
    return this.record(this.http.put(this.url('savePOSSiteItem'), item));
  }

  savePayoutCategory(category: PayoutCategory): Promise<Partial<PayoutCategory>> {
    return this.record(this.http.put(this.url('saveOSDPayoutCategory'), category));
  }

  private sheetUrl(companyId: string, date: string, what: string): string {
    return `${this.url(companyId)}/${date}/${what}`;
  }

  private url(segment: string): string {
    return this.api.getUrl(`OSDCashManager/${encodeURIComponent(segment)}`);
  }

  private async list<T>(path: string, options: RequestOptions = {}): Promise<T[]> {
    const { data, status } = await this.http.get<T[] | null>(this.api.getUrl(path), options);
    return (status === 200 && data) || [];
  }

  /** Only the status 200 brings records, here too. */
  private async record<T extends object>(reply: Promise<Reply<T | null>>): Promise<T> {
    const { data, status } = await reply;
    return (status === 200 && data) || ({} as T);
  }
}

function isInUse({ disontinued }: { disontinued?: boolean | null }): boolean {
  return disontinued !== true;
}
