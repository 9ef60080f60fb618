import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../common/api.service';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer } from '../../../testing/fake-server';
import { UserContextService } from './user-context.service';

const corporates = [
  {},
  { corporate: { id: 5, code: 'five' } },
  { corporate: { id: '6', code: 'six' } },
];

it.each([
  ['the current one', undefined, corporates, 'five'],
  ['a named one', '6', corporates, 'six'],
  ['one that is not there', '7', corporates, undefined],
])('finds a corporate of the user: %s', async (_, id, answer, code) => {
  expect((await context(answer).getCorporateInfo(id))?.code).toBe(code);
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
