import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../common/api.service';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer } from '../../../testing/fake-server';
import { UserContextService } from './user-context.service';

const corporates = [{}, { corporate: { id: 5, code: 'five' } }, { corporate: { id: '6' } }];

it.each([
  ['the current one', undefined, corporates, { id: 5, code: 'five' }],
  ['a number for a text', 6, corporates, { id: '6' }],
  ['one that is not there', '7', corporates, null],
])('finds a corporate of the user: %s', async (_, id, answer, expected) => {
  expect(await context(answer).getCorporateInfo(id)).toEqual(expected);
});

it('rejects with null when the server has no corporates, or no configuration for a code', async () => {
  await expect(context([]).getCorporateInfo()).rejects.toBeNull();
  await expect(TestBed.inject(UserContextService).checkCorporateCode('x')).rejects.toBeNull();
});

function context(answer: unknown): UserContextService {
  const server = new FakeServer()
    .on('GET security/my-corporates', answer)
    .on('GET server/sso', null);
  const platform = fakePlatform({ settings: { currentCorporateId: '5' } });
  TestBed.configureTestingModule({ providers: [server.provider, platform] });
  TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
  return TestBed.inject(UserContextService);
}
