import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import type { RosterSection } from '../hrm/roster-records';
import { type Reply, type RequestOptions, ServerHttp } from '../http/server-http';
import type {
  BreakReturn,
  BreakType,
  ClockEvent,
  PersonClockStatus,
  StoredClockEvent,
} from './clock-records';

/** Milliseconds. People queue at the tablet, and what they clock can be sent later. */
export const CLOCKING_PATIENCE = 10_000;

/** Staff at the clock. A request can go out under another login token than the one in force. */
@Injectable({ providedIn: 'root' })
export class ClockingService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  getClockStatus(personId: string, loginToken?: string): Promise<Reply<PersonClockStatus | null>> {
    return this.http.get(this.url('personClockStatus', 'today', personId), under(loginToken));
  }

  /** Everybody who can clock at the outlet. */
  async getCompanyClockStatus(
    companyId: string,
    loginToken?: string,
  ): Promise<PersonClockStatus[]> {
    const { data } = await this.http.get<{ personClockStatus?: PersonClockStatus[] } | null>(
      this.url('companyClockStatus', 'today', companyId),
      under(loginToken),
    );
    return data?.personClockStatus ?? [];
  }

  /** Resolves when the service has accepted the event. */
  postClockEvent(event: ClockEvent | StoredClockEvent, loginToken?: string): Promise<unknown> {
    return this.http.post(this.url('clockEvent', ''), event, under(loginToken));
  }

  /** The kinds of break that the person may take. */
  getBreakTypes(personId: string): Promise<Reply<BreakType[] | null>> {
    return this.http.get(this.url('breakTypes', personId), under());
  }

  /** Whether the person may come back from the break already. */
  async allowBreakReturn(personId: string): Promise<BreakReturn | null> {
    const url = this.url('breakReturnAllowed', personId);
    return (await this.http.get<BreakReturn | null>(url, under())).data;
  }

  /** Where the person has clocked in. */
  async getCurrentSection(personId: string): Promise<RosterSection | null> {
    const url = this.url('personClockStatus', personId, 'current', 'section');
    return (await this.http.get<RosterSection | null>(url, under())).data;
  }

  private url(...segments: string[]): string {
    return this.api.getUrl(['hrm/clocking', ...segments.map(encodeURIComponent)].join('/'));
  }
}

function under(loginToken?: string): RequestOptions {
  return {
    timeout: CLOCKING_PATIENCE,
    headers: loginToken ? { 'velmic-login-token': loginToken } : undefined,
  };
}
