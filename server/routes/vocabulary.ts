import { Refusal, type Service } from '../service';

export function vocabularyRoutes(service: Service): void {
  service.get('language-service/corporate/words-key-map/:corporateId', (call) => {
    const corporate = call.world.corporateOf(call.world.homeOf(call.person));
    if (corporate.id !== call.param('corporateId')) {
      throw new Refusal(403, 'This is not your corporate.');
    }
    return { VELMIC_WORDS: corporate.words };
  });
}
