import { inject, Injectable } from '@angular/core';
import { type Reply, RequestFailure, ServerHttp } from '../../../common/http/server-http';
import { type PendingRecord, pendingRecord } from '../async/pending-record';
import { ServerService } from './server.service';

export type SettingView = 'SIMPLE' | 'DETAILED';

export interface CompanySetting {
  value?: string | boolean | number | null;
  [field: string]: unknown;
}

export interface SettingGroup {
  settings?: Record<string, CompanySetting>;
  [field: string]: unknown;
}

/** Reads an outlet's configuration. Each reader judges the values and knows its own default. */
@Injectable({ providedIn: 'root' })
export class CompanySettings {
  private readonly http = inject(ServerHttp);
  private readonly server = inject(ServerService);

  readonly view = { SIMPLE: 'SIMPLE', DETAILED: 'DETAILED' } as const;

  getSetting(
    outletId: string,
    key: string,
    view?: SettingView | null,
  ): PendingRecord<CompanySetting & { error?: string }> {
    return filledByReply(this.http.get(this.address(outletId, key), { params: { view } }));
  }

  /** Null when the reply has no body; rejects with false on any failure. */
  async getSettingPromise(
    outletId: string,
    key: string,
    view?: SettingView | null,
    cache = false,
  ): Promise<CompanySetting | null> {
    try {
      const url = this.address(outletId, key);
      const options = { params: { view }, cache };
      return (await this.http.get<CompanySetting | null>(url, options)).data;
    } catch {
      return Promise.reject(false);
    }
  }

  getSettingGroup(
    outletId: string,
    code: string,
    view?: SettingView | null,
  ): PendingRecord<SettingGroup & { error?: string }> {
    return filledByReply(
      this.http.get(this.address('group', outletId, code), { params: { view } }),
    );
  }

  /** Has the server read an outlet's settings anew. */
  clearCache(outletId: string): PendingRecord<{ error?: string }> {
    return filledByReply(this.http.delete(this.address('cache', outletId)));
  }

  private address(...segments: string[]): string {
    return `${this.server.getServerURL()}settings/${segments.map(encodeURIComponent).join('/')}`;
  }
}

function filledByReply<T extends object>(
  reply: Promise<Reply<T | null>>,
): PendingRecord<T & { error?: string }> {
  return pendingRecord<Reply<T | null>, T & { error?: string }>(
    reply,
    {} as T,
    ({ data }) => data ?? ({} as T),
    (failure) => ({ error: statusTextOf(failure) }) as T & { error?: string },
  );
}

/** Never empty: HTTP/2 sends no status text, and a broken request has none. */
function statusTextOf(failure: unknown): string {
  if (!(failure instanceof RequestFailure)) return String(failure);
  return failure.statusText || failure.message || `HTTP ${failure.status}`;
}
