/*
 * Finds the words for a corporate and publishes them in the `translations` signal.
 * `loadTranslationData` hands out one shared promise, and `load` asks the server first and turns
 * to the built-in lists when that gives nothing. A failed request counts as no words, so callers
 * need no error handling of their own.
 */
import { inject, Injectable, signal } from '@angular/core';
import { ServerHttp } from '../../../common/http/server-http';
import { LatestRun } from '../async/latest-run';
import { Clock } from '../clock';
import { DEPLOYMENT } from '../server/deployment-settings';
import { ServerService } from '../server/server.service';
import { corporateWords, ukWords, usWords, type Vocabulary } from './built-in-words';

interface WordsAnswer {
  VELMIC_WORDS?: Vocabulary | null;
}

/** The corporate's own words, by upper-case key. */
@Injectable({ providedIn: 'root' })
export class AppTranslateService {
  private readonly http = inject(ServerHttp);
  private readonly server = inject(ServerService);
  private readonly clock = inject(Clock);
  private readonly ownWordsCorporate = inject(DEPLOYMENT).corporateWithOwnWords;

  private readonly loads = new LatestRun();
  private newest: Promise<true> | null = null;

  readonly translations = signal<Vocabulary>({});

  /**
   * Loads once a run unless told to reload. Always resolves, once the words are in place;
   * when a reload overtakes it, with the words of the reload.
   */
  loadTranslationData(corporateId: unknown, reload = false): Promise<true> {
    // The promise is stored before the load has finished, so callers that come in the meantime
    // share it. Their `corporateId` is ignored unless they ask for a reload.
    if (!this.newest || reload) this.newest = this.load(corporateId);
    return this.newest;
  }

  private async load(corporateId: unknown): Promise<true> {
    const isLatest = this.loads.start();
    const words = (await this.serverWords(corporateId)) ?? this.builtInWords(corporateId);
    // An overtaken load drops its words and waits for the newer promise, so an old answer cannot
    // replace a newer one.
    if (!isLatest() && this.newest) return this.newest;
    this.translations.set(words);
    return true;
  }

  private async serverWords(corporateId: unknown): Promise<Vocabulary | null> {
    // An empty id, 0, null or an object sends no request.
    if (!corporateId || typeof corporateId === 'object') return null;
    const path = `language-service/corporate/words-key-map/${encodeURIComponent(String(corporateId))}`;
    try {
      const url = this.server.getServerURL() + path;
      const reply = await this.http.get<WordsAnswer | null>(url);
      // An empty map is still an answer and is kept; only null or a missing field leads to the
      // built-in words.
      return reply.data?.VELMIC_WORDS ?? null;
    } catch {
      return null;
    }
  }

  private builtInWords(corporateId: unknown): Vocabulary {
    // Compared as text, so 7 matches '7'.
    if (this.ownWordsCorporate && String(corporateId) === String(this.ownWordsCorporate)) {
      return corporateWords;
    }
    return this.clock.localeId() === 'en_us' ? usWords : ukWords;
  }
}
