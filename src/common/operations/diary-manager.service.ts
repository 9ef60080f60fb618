/*
 * Reads, writes and deletes diary entries over HTTP. Each method gets its address from the private
 * `url`: without an id it means the whole collection, with one a single entry. The writes resolve
 * with nothing, so a caller that wants the saved state has to ask for the list again.
 */
import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';
import type { DiaryEntry, DiaryListOptions, DiaryRequest } from './diary-records';

/** The managers' diaries of the outlets. */
@Injectable({ providedIn: 'root' })
export class DiaryManagerService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** An answer that is no list counts as an empty one. */
  async getDiaryList(options: DiaryListOptions): Promise<DiaryEntry[]> {
    const { data } = await this.http.get<unknown>(this.url(), { params: { ...options } });
    return Array.isArray(data) ? (data as DiaryEntry[]) : [];
  }

  async createDiary(entry: DiaryRequest): Promise<void> {
    await this.http.post(this.url(), entry);
  }

  async updateDiary(id: string, entry: DiaryRequest): Promise<void> {
    await this.http.put(this.url(id), entry);
  }

  async deleteDiary(id: string): Promise<void> {
    await this.http.delete(this.url(id));
  }

  /**
   * `url()` gives "operations/diary" and `url('a/b')` gives "operations/diary/a%2Fb".
   */
  private url(...segments: string[]): string {
    return this.api.getUrl(['operations/diary', ...segments.map(encodeURIComponent)].join('/'));
  }
}
