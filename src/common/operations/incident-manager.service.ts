/*
 * Lists, creates, changes and deletes incidents over HTTP. Listing and creating use the bare
 * collection address, changing and deleting add the incident's id to it. A failed request rejects
 * the returned promise, as no method here catches anything.
 */
import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';
import type { Incident, IncidentListOptions, IncidentRequest } from './incident-records';

/** The incident logs of the outlets. */
@Injectable({ providedIn: 'root' })
export class IncidentManagerService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  getIncidentList(options: IncidentListOptions): Promise<Incident[]> {
    // The spread copies the options into a plain object; null days are passed on as null.
    return this.http.getList(this.url(), { params: { ...options } });
  }

  async createIncident(incident: IncidentRequest): Promise<void> {
    await this.http.post(this.url(), incident);
  }

  async updateIncident(id: string, incident: IncidentRequest): Promise<void> {
    await this.http.put(this.url(id), incident);
  }

  async deleteIncident(id: string): Promise<void> {
    await this.http.delete(this.url(id));
  }

  private url(...segments: string[]): string {
    return this.api.getUrl(['operations/incidents', ...segments.map(encodeURIComponent)].join('/'));
  }
}
