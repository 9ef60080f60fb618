import { inject, Pipe, type PipeTransform } from '@angular/core';
import { AppTranslateService } from './app-translate.service';
import type { Vocabulary } from './built-in-words';

export type WordMode = 'sentence' | 'lowercase' | 'uppercase' | 'plain';

/** Puts a key, or the words of a sentence, into the corporate's vocabulary. */
export function localizationTranslate(
  translations: Vocabulary,
  word: string | null | undefined,
  mode: WordMode = 'plain',
): string {
  if (!word) return '';
  if (mode === 'sentence') {
    return replaceWords(translations, word, (own, piece) =>
      startsLowerCase(piece) ? lowerFirst(own) : upperFirst(own),
    );
  }
  const own = ownWord(translations, word);
  if (own === undefined) return word.toLowerCase().split('_').map(upperFirst).join(' ');
  if (mode === 'lowercase') return lowerFirst(own);
  return mode === 'uppercase' ? upperFirst(own) : own;
}

/** Replaces every blank-separated word that is a key in any case; the others stay as they are. */
export function replaceWords(
  translations: Vocabulary,
  text: string,
  replacement: (own: string, piece: string) => string = (own) => own,
): string {
  return text
    .split(' ')
    .map((piece) => {
      const own = ownWord(translations, piece.toUpperCase());
      return own === undefined ? piece : replacement(own, piece);
    })
    .join(' ');
}

/** Texts alone count: the map comes from outside and can lack a word or hold null for it. */
function ownWord(translations: Vocabulary, key: string): string | undefined {
  const own: unknown = translations[key];
  return typeof own === 'string' ? own : undefined;
}

const upperFirst = (text: string) => text.charAt(0).toUpperCase() + text.slice(1);
const lowerFirst = (text: string) => text.charAt(0).toLowerCase() + text.slice(1);
const startsLowerCase = (text: string) => text.charAt(0) !== text.charAt(0).toUpperCase();

/** Runs at every refresh of every view, so it works only when something changed. */
@Pipe({ name: 'localizationTranslate', pure: false })
export class LocalizationTranslatePipe implements PipeTransform {
  private readonly translations = inject(AppTranslateService).translations;

  private from: Vocabulary | undefined;
  private word: string | null | undefined;
  private mode: WordMode | undefined;
  private text = '';

  transform(word: string | null | undefined, mode?: WordMode): string {
    const translations = this.translations();
    if (translations !== this.from || word !== this.word || mode !== this.mode) {
      this.text = localizationTranslate(translations, word, mode);
      this.from = translations;
      this.word = word;
      this.mode = mode;
    }
    return this.text;
  }
}
