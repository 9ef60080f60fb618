/*
 * Answers with the words of the corporate in the path, under VELMIC_WORDS.
 */
import type { Service } from '../service';

export function vocabularyRoutes(service: Service): void {
  service.get('language-service/corporate/words-key-map/:corporateId', (call) => ({
    VELMIC_WORDS: call.corporate(call.param('corporateId')).words,
  }));
}
