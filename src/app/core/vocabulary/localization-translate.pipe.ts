import { inject, Pipe, type PipeTransform } from '@angular/core';
import { AppTranslateService } from './app-translate.service';

export type WordMode = 'sentence' | 'lowercase' | 'uppercase' | 'plain';

/** Puts a key, or the words of a sentence, into the corporate's vocabulary. */
export function localizationTranslate(
  _translations: Readonly<Record<string, string>>,
  _word: string | null | undefined,
  _mode: WordMode = 'plain',
): string {
  throw new Error('to be built');
}

@Pipe({ name: 'localizationTranslate', pure: false })
export class LocalizationTranslatePipe implements PipeTransform {
  private readonly vocabulary = inject(AppTranslateService);

  transform(word: string | null | undefined, mode?: WordMode): string {
    return localizationTranslate(this.vocabulary.translations(), word, mode);
  }
}
