/*
 * Checks the vocabulary lookup twice: as a plain function over a table of words and modes, and as
 * a pipe in a rendered component whose vocabulary changes later.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { fakePlatform } from '../../../testing/fake-platform';
import { AppTranslateService } from './app-translate.service';
import { corporateWords, ukWords, usWords, type Vocabulary } from './built-in-words';
import {
  localizationTranslate,
  LocalizationTranslatePipe,
  type WordMode,
} from './localization-translate.pipe';

describe('localizationTranslate', () => {
  // Outside sentences the key must match in case: 'outlet' misses `OUTLET` and becomes 'Outlet',
  // not 'Location'. 'constructor' finds a function inherited by every plain object, which must not
  // count as a word. In a sentence each piece between blanks is looked up alone, so 'Outlet:' with
  // its colon stays, and so does the double blank.
  it.each<[Vocabulary, string | null, WordMode | undefined, string]>([
    [ukWords, 'OUTLET', undefined, 'Outlet'],
    [usWords, 'OUTLET', undefined, 'Location'],
    [corporateWords, 'OUTLET', undefined, 'Cafe'],
    [usWords, 'OUTLET', 'lowercase', 'location'],
    [usWords, 'CASH_NOTES', 'uppercase', 'Bills'],
    [{ OUTLET: 'iPoint' }, 'OUTLET', 'plain', 'iPoint'],
    [{ OUTLET: 'iPoint' }, 'OUTLET', 'uppercase', 'IPoint'],
    // Without a word for it, the key itself is made readable.
    [{}, 'PRSI_NUMBER', undefined, 'Prsi Number'],
    [usWords, 'outlet', undefined, 'Outlet'],
    [{}, 'constructor', 'lowercase', 'Constructor'],
    [usWords, 'Stock Take', 'sentence', 'Inventory Take'],
    [usWords, 'view outlet list', 'sentence', 'view location list'],
    [usWords, 'lodgement  Outlet: OUTLET', 'sentence', 'bank Deposit  Outlet: Location'],
    [usWords, null, 'sentence', ''],
    [usWords, '', undefined, ''],
  ])('%# gives the words of the corporate', (words, word, mode, expected) => {
    expect(localizationTranslate(words, word, mode)).toBe(expected);
  });

  it('changes on screen when the vocabulary arrives', async () => {
    @Component({
      imports: [LocalizationTranslatePipe],
      template: `{{ 'OUTLET' | localizationTranslate }}
        {{ 'new outlet' | localizationTranslate: 'sentence' }}`,
      changeDetection: ChangeDetectionStrategy.OnPush,
    })
    class Title {}

    TestBed.configureTestingModule({ providers: [fakePlatform()] });
    const title = TestBed.createComponent(Title);
    await title.whenStable();
    // No words are loaded yet: the plain key is made readable, while the sentence keeps its own
    // words.
    expect(title.nativeElement.textContent).toBe('Outlet new outlet');
    // The component has no inputs and is `OnPush`, so the refresh comes from the signal that the
    // pipe reads while the template renders.
    TestBed.inject(AppTranslateService).translations.set(usWords);
    await title.whenStable();
    expect(title.nativeElement.textContent).toBe('Location new location');
  });
});
