import { Injectable, signal } from '@angular/core';

/** The corporate's own words, by upper-case key. */
@Injectable({ providedIn: 'root' })
export class AppTranslateService {
  readonly translations = signal<Readonly<Record<string, string>>>({});

  loadTranslationData(_corporateId: unknown, _reload = false): Promise<true> {
    throw new Error('to be built');
  }
}
