import { computed, inject, type Signal } from '@angular/core';
import { AppTranslateService } from '../../../core/vocabulary/app-translate.service';
import { localizationTranslate } from '../../../core/vocabulary/localization-translate.pipe';

/** What the corporate calls something, for texts that no view puts together. Call it where `inject` works. */
export function ownWord(key: string): Signal<string> {
  const vocabulary = inject(AppTranslateService);
  return computed(() => localizationTranslate(vocabulary.translations(), key));
}
