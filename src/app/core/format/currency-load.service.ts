import { inject, Injectable, signal } from '@angular/core';
import { ServerHttp } from '../../../common/http/server-http';
import { LatestRun } from '../async/latest-run';
import { listen } from '../event-bus';
import { isClientError } from '../server/refusal';
import { ServerService } from '../server/server.service';

export interface CurrencyRecord {
  symbol: string;
  companyId: string;
  [field: string]: unknown;
}

/** Milliseconds until an outlet's currency is asked for again that could not be read. */
const NEXT_TRY = 30_000;

@Injectable({ providedIn: 'root' })
export class CurrencyLoadService {
  private readonly http = inject(ServerHttp);
  private readonly server = inject(ServerService);

  private readonly questions = new LatestRun();
  private held: CurrencyRecord | null = null;

  /** The symbol of every amount on screen: that of the outlet asked for last, and none while it is not known. */
  readonly symbol = signal('$');

  constructor() {
    listen('companyChanged', (outletId) => this.follow(outletId));
    listen('companyChangedChild', (outletId) => this.follow(outletId));
  }

  /** The outlet's currency; the last one is remembered. */
  async getCurrency(outletId: string): Promise<CurrencyRecord> {
    const isLatest = this.questions.start();
    const known = this.held?.companyId === outletId ? this.held : null;
    // It is another outlet's.
    if (this.held && !known) this.symbol.set('');
    try {
      const record = known ?? (await this.request(outletId));
      if (isLatest() && record.symbol) {
        this.held = record;
        this.symbol.set(record.symbol);
      }
      return record;
    } catch (error) {
      if (!isClientError(error)) setTimeout(() => isLatest() && this.follow(outletId), NEXT_TRY);
      throw error;
    }
  }

  private follow(outletId: string): void {
    this.getCurrency(outletId).catch(() => undefined);
  }

  private async request(outletId: string): Promise<CurrencyRecord> {
    const url = `${this.server.getServerURL()}cash/companyCurrency/${encodeURIComponent(outletId)}`;
    const { data } = await this.http.get<{ symbol: string }>(url);
    return { ...data, companyId: outletId };
  }
}
