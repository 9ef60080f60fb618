/*
 * Reads cases, groups them by outlet with totals, and writes single cases through the gateway.
 * loadData joins two independent reads, the cases and the setting with the types to count, and
 * passes both to prepareData. Reads of cases and persons go through the client, while writes go
 * through ServerHttp with headers built from storage for each request. The service keeps no cases
 * itself, so each load asks again.
 */
import { inject, Injectable } from '@angular/core';
import { ApiService } from '../../../../common/api.service';
import { ServerHttp } from '../../../../common/http/server-http';
import { CaseManagerService } from '../../../../common/operations/case-manager.service';
import type { CasePerson, TrackedCase } from '../../../../common/operations/case-records';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { Clock } from '../../../core/clock';
import { CompanySettings } from '../../../core/server/company-settings.service';
import type { CaseBody } from './case-body';
import { type CaseTotals, countsOfAll } from './case-counts';

export interface OutletCases {
  companyId: string;
  totals: CaseTotals;
  cases: readonly TrackedCase[];
}

/** Reads the cases of the request tracker, and writes them. */
@Injectable({ providedIn: 'root' })
export class TrackerService {
  private readonly client = inject(CaseManagerService);
  private readonly settings = inject(CompanySettings);
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);
  private readonly storage = inject(LocalStorageService);
  private readonly clock = inject(Clock);

  /** The cases of all outlets. The setting of this one says which types are counted. */
  async loadData(outletId: string): Promise<OutletCases[]> {
    // Both requests run at the same time. When either fails, loadData rejects and returns no
    // partial result.
    const [cases, types] = await Promise.all([this.getCases(), this.getCaseTypes(outletId)]);
    return this.prepareData(cases, types);
  }

  async getCases(): Promise<TrackedCase[]> {
    return (await this.client.getCases()).data ?? [];
  }

  async getCasePersons(companyId: string): Promise<CasePerson[]> {
    return (await this.client.getCasePersons({ companyId })).data ?? [];
  }

  async createCase(record: CaseBody): Promise<void> {
    await this.http.post(this.gatewayUrl(), record, { headers: this.headers() });
  }

  async updateCase(id: string, record: CaseBody): Promise<void> {
    // The id is encoded so that it stays one segment of the path: 'a/b' becomes 'a%2Fb'.
    const url = this.gatewayUrl(`/${encodeURIComponent(id)}`);
    await this.http.put(url, record, { headers: this.headers() });
  }

  private async getCaseTypes(outletId: string): Promise<string[]> {
    const setting = await this.settings.getSettingPromise(outletId, 'REQUEST_TRACKER_TYPES');
    const value = setting?.value;
    // A missing, empty or non-text value gives no types, whereas a plain split of '' would give
    // one empty type. 'ISSUE,REQUEST' gives two.
    return typeof value === 'string' && value ? value.split(',') : [];
  }

  private prepareData(cases: readonly TrackedCase[], types: readonly string[]): OutletCases[] {
    const byOutlet = new Map<string, TrackedCase[]>();
    for (const one of cases) {
      // Cases without an outlet are gathered in one group under ''.
      const companyId = one.companyId ?? '';
      byOutlet.set(companyId, [...(byOutlet.get(companyId) ?? []), one]);
    }
    // The clock is read once, so the totals of all outlets refer to the same moment. The map keeps
    // the order in which outlets first occur, and an outlet without cases gets no group.
    const now = this.clock.now();
    return [...byOutlet].map(([companyId, ofOutlet]) => ({
      companyId,
      totals: countsOfAll(ofOutlet, types, now),
      cases: ofOutlet,
    }));
  }

  private gatewayUrl(rest = ''): string {
    return this.api.getGatewayUrl(this.api.api.operations.case + rest);
  }

  private headers(): Record<string, string> {
    // Both headers are sent even when storage has no value, then as empty text.
    return {
      'user-id': this.storage.get('currentPersonId') ?? '',
      'corporate-id': this.storage.get('currentCorporateId') ?? '',
    };
  }
}
