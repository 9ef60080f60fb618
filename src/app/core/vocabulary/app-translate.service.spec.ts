/*
 * Checks which vocabulary `AppTranslateService` settles on, how often it asks the server, and
 * which of two overlapping loads wins. The helper `service` builds a new fake server and then the
 * service that talks to it, so a test must call it before it touches `server`.
 */
import { TestBed } from '@angular/core/testing';
import { fakePlatform, testDeployment } from '../../../testing/fake-platform';
import { FakeServer, later, status } from '../../../testing/fake-server';
import { DEPLOYMENT } from '../server/deployment-settings';
import { AppTranslateService } from './app-translate.service';
import { corporateWords, ukWords, usWords } from './built-in-words';

describe('AppTranslateService', () => {
  const path = 'GET language-service/corporate/words-key-map/';
  let server: FakeServer;

  // Corporate 5 has words of its own, 6 gets an answer without any, and 7 gets status 500.
  // Corporate 7 is also the one that the deployment names.
  function service(localeName: string | null = null): AppTranslateService {
    server = new FakeServer()
      .on(`${path}5`, { VELMIC_WORDS: { OUTLET: 'Pub' } })
      .on(`${path}6`, {})
      .on(`${path}7`, () => status(500));
    TestBed.configureTestingModule({
      providers: [
        server.provider,
        fakePlatform({ facts: { localeName } }),
        { provide: DEPLOYMENT, useValue: { ...testDeployment, corporateWithOwnWords: '7' } },
      ],
    });
    return TestBed.inject(AppTranslateService);
  }

  // The ids come as numbers and as text because both must work. The row for 7 has an American
  // locale yet expects `corporateWords`, so the corporate is matched before the locale. The object
  // in the last row must cause no request at all.
  it.each<[string, unknown, string | null, Record<string, string>, number]>([
    ['the server has', 5, null, { OUTLET: 'Pub' }, 1],
    ['British English has when the server has none', '6', 'en_GB', ukWords, 1],
    ['American English has when the server has none', '6', 'en-US', usWords, 1],
    ['are built in for the corporate when the server fails', 7, 'en_US', corporateWords, 1],
    ['the device suggests when no corporate is stored', {}, 'en_US', usWords, 0],
  ])('takes the words that %s', async (_, corporateId, locale, words, requests) => {
    const vocabulary = service(locale);
    await expect(vocabulary.loadTranslationData(corporateId)).resolves.toBe(true);
    expect(vocabulary.translations()).toEqual(words);
    expect(server.requests).toHaveLength(requests);
  });

  it('shares one load a run, until told to reload', async () => {
    const vocabulary = service();
    await Promise.all([vocabulary.loadTranslationData(5), vocabulary.loadTranslationData('6')]);
    await vocabulary.loadTranslationData('6');
    // The calls for '6' send nothing: without a reload, the first load answers whatever corporate
    // is asked for.
    expect(server.calls).toEqual([`${path}5`]);
    await vocabulary.loadTranslationData(5, true);
    expect(server.calls).toEqual([`${path}5`, `${path}5`]);
  });

  it('keeps the words of the corporate that signed in last', async () => {
    const vocabulary = service();
    const late = later<unknown>();
    const newest = later<unknown>();
    server.on(`${path}8`, late.promise).on(`${path}9`, newest.promise);
    const released: string[] = [];
    const first = vocabulary
      .loadTranslationData(8)
      .then(() => released.push(vocabulary.translations()['OUTLET']));
    const second = vocabulary.loadTranslationData(9, true);
    // The older answer arrives first, while the reload is still waiting. The first caller must not
    // be released with 'Old', so `released` holds just 'New'.
    late.resolve({ VELMIC_WORDS: { OUTLET: 'Old' } });
    newest.resolve({ VELMIC_WORDS: { OUTLET: 'New' } });
    await Promise.all([first, second]);
    expect(released).toEqual(['New']);
    expect(vocabulary.translations()).toEqual({ OUTLET: 'New' });
  });
});
