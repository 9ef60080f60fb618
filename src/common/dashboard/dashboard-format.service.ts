import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { type QueryValue, type Reply, ServerHttp } from '../http/server-http';

/** A dashboard as the service keeps it for a person and an outlet. */
export interface DashboardFormat {
  sections: DashboardSection[];
}

export interface DashboardSection {
  /** "THREE_COLUMN", "TWO_COLUMN", "TWO_ONE", "ONE_TWO" or "ROW". */
  type: string;
  columns?: DashboardColumn[];
  /** For the type "ROW". */
  panels?: DashboardPanelEntry[];
}

export interface DashboardColumn {
  panels: DashboardPanelEntry[];
}

export interface DashboardPanelEntry {
  title: string;
  panel: DashboardPanelDefinition;
  defaultOptions?: DashboardOptionDefinition[];
  options?: SavedDashboardOption[];
}

export interface DashboardPanelDefinition {
  /** Path of the panel's view. */
  url: string;
  /** Markup: to be sanitised before it is shown. */
  explanation?: string;
}

export interface DashboardOptionDefinition {
  id: string;
  optionName: string;
  defaultValue: DashboardOptionValue;
}

export interface SavedDashboardOption {
  /** The definition that the value belongs to. */
  dashboardPanelOptionId: string;
  value: DashboardOptionValue;
}

export type DashboardOptionValue = string | number | boolean | null;

export interface DashboardFormatQuery extends Record<string, QueryValue> {
  formatId?: string;
  dashboard?: string;
  personId?: string;
  companyId?: string;
  corporateId?: string;
}

@Injectable({ providedIn: 'root' })
export class DashboardFormatService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  getFormat(options: { params: DashboardFormatQuery }): Promise<Reply<DashboardFormat>> {
    return this.http.get(this.api.getUrl('dashboard/format'), options);
  }
}
