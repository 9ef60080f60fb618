import { inject, Injectable, signal } from '@angular/core';
import { ServerHttp } from '../../../common/http/server-http';
import { LatestRun } from '../async/latest-run';
import { listen } from '../event-bus';
import { ServerService } from '../server/server.service';

export interface CurrencyRecord {
  symbol: string;
  companyId: string;
  [field: string]: unknown;
}

@Injectable({ providedIn: 'root' })
export class CurrencyLoadService {
  private readonly http = inject(ServerHttp);
  private readonly server = inject(ServerService);

  private readonly questions = new LatestRun();
  private held: CurrencyRecord | null = null;

  /** The symbol of every amount on screen: that of the outlet asked for last. */
  readonly symbol = signal('$');

  constructor() {
    const follow = (outletId: string) => void this.getCurrency(outletId).catch(() => undefined);
    listen('companyChanged', follow);
    listen('companyChangedChild', follow);
  }

  /** The outlet's currency; the last one is remembered. */
  async getCurrency(outletId: string): Promise<CurrencyRecord> {
    const isLatest = this.questions.start();
    const known = this.held?.companyId === outletId ? this.held : null;
    const record = known ?? (await this.request(outletId));
    if (isLatest() && record.symbol) {
      this.held = record;
      this.symbol.set(record.symbol);
    }
    return record;
  }

  private async request(outletId: string): Promise<CurrencyRecord> {
    const url = `${this.server.getServerURL()}cash/companyCurrency/${encodeURIComponent(outletId)}`;
    const { data } = await this.http.get<{ symbol: string }>(url);
    return { ...data, companyId: outletId };
  }
}
