import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import type { DescribedRecord } from '../described-record';
import { AccountHeaders } from '../http/account-headers';
import { type QueryValue, ServerHttp } from '../http/server-http';

/** What somebody was warned about, or praised for. */
export interface DisciplinaryRecord {
  /** A new one has none. */
  id?: string;
  personId?: string;
  /** An instant, like the other dates; a calendar day from some records. */
  issueDate?: string | null;
  releaseDate?: string | null;
  followUpDate?: string | null;
  /** The id of the type. It may be a number: compare it as text. */
  event?: string | number | null;
  letterSent?: boolean | null;
  notes?: string | null;
  employeeNotes?: string | null;
  [field: string]: unknown;
}

/** The disciplinary records of staff, which the service calls events. */
@Injectable({ providedIn: 'root' })
export class DisciplinaryService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);
  private readonly account = inject(AccountHeaders);

  getRecords(personId: string): Promise<DisciplinaryRecord[]> {
    return this.http.getList(this.url('events'), this.options({ personId }));
  }

  /** Null when the answer is empty. */
  async getRecord(recordId: string): Promise<DisciplinaryRecord | null> {
    const options = this.options({ eventId: recordId });
    return (await this.http.get<DisciplinaryRecord | null>(this.url('event'), options)).data;
  }

  /** The types that an outlet tells apart. Its id goes by the name of a record's. */
  getTypes(outletId: string): Promise<DescribedRecord[]> {
    return this.http.getList(this.url('event/types'), this.options({ eventId: outletId }));
  }

  /** Changes the record that the id names. One without an id is stored anew, as often as it is sent. */
  async save(record: DisciplinaryRecord): Promise<void> {
    await this.http.post(this.url('event'), record, this.options());
  }

  private options(params?: Record<string, QueryValue>) {
    return { params, headers: this.account.get() };
  }

  private url(path: string): string {
    return this.api.getUrl(`HRMServicesManager/disciplinary/${path}`);
  }
}
