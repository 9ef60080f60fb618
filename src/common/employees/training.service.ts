import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import type { DescribedRecord } from '../described-record';
import { AccountHeaders } from '../http/account-headers';
import { ServerHttp } from '../http/server-http';

/** A course that somebody has completed. It can't be changed. */
export interface CompletedCourse {
  /** Most come without one. */
  id?: string;
  trainer?: string | null;
  trainerRemarks?: string | null;
  dateCompleted?: string | null;
  /** A percentage. */
  standardAchieved?: number | null;
  passed?: boolean | null;
  [field: string]: unknown;
}

/** What was never filled in is absent. */
export interface NewCompletedCourse {
  personId: string;
  courseId?: string;
  /** "yyyy-MM-dd" */
  dateCompleted?: string | null;
  standardAchieved?: number | null;
  trainer?: string;
  trainerRemarks?: string;
}

/** The training of staff. */
@Injectable({ providedIn: 'root' })
export class TrainingService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);
  private readonly account = inject(AccountHeaders);

  getCompletedCourses(personId: string): Promise<CompletedCourse[]> {
    const options = { params: { personId }, headers: this.account.get() };
    return this.http.getList(this.url('completed'), options);
  }

  /** What the person signed in may read of themselves. */
  getOwnCompletedCourses(personId: string): Promise<CompletedCourse[]> {
    const url = this.url(`completed/${encodeURIComponent(personId)}`);
    return this.http.getList(url, { params: { action: 'get' } });
  }

  /** Every course of the corporate. */
  getCourses(corporateId: string): Promise<DescribedRecord[]> {
    const options = { params: { corporateId }, headers: this.account.get() };
    return this.http.getList(this.url('courses'), options);
  }

  /** One that is sent twice is stored twice. */
  async addCompletedCourse(course: NewCompletedCourse): Promise<void> {
    const headers = this.account.get();
    const { userId } = headers;
    await this.http.post(this.url('course/completed'), { userId, ...course }, { headers });
  }

  private url(path: string): string {
    return this.api.getUrl(`HRMServicesManager/training/${path}`);
  }
}
