import { Injectable } from '@angular/core';
import type { PendingRecord } from '../async/pending-record';

export type SettingView = 'SIMPLE' | 'DETAILED';

export interface CompanySetting {
  value?: string | boolean | number | null;
  [field: string]: unknown;
}

export interface SettingGroup {
  settings?: Record<string, CompanySetting>;
  [field: string]: unknown;
}

@Injectable({ providedIn: 'root' })
export class CompanySettings {
  readonly view = { SIMPLE: 'SIMPLE', DETAILED: 'DETAILED' } as const;

  getSetting(
    _outletId: string,
    _key: string,
    _view?: SettingView | null,
  ): PendingRecord<CompanySetting & { error?: string }> {
    throw new Error('to be built');
  }
  getSettingPromise(
    _outletId: string,
    _key: string,
    _view?: SettingView | null,
    _cache?: boolean,
  ): Promise<CompanySetting | null> {
    throw new Error('to be built');
  }
  getSettingGroup(
    _outletId: string,
    _code: string,
    _view?: SettingView | null,
  ): PendingRecord<SettingGroup & { error?: string }> {
    throw new Error('to be built');
  }
}
