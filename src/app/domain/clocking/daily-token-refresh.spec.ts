import { TestBed } from '@angular/core/testing';
import { StateService } from '@uirouter/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, status } from '../../../testing/fake-server';
import { TestDialogs } from '../../../testing/test-dialogs';
import { Dialogs } from '../../core/dialogs/dialogs';
import { KeptScreens } from '../../core/navigation/kept-screens';
import { DailyTokenRefresh } from './daily-token-refresh';

const today = new Date().setHours(0, 0, 0, 0);

it.each<[string, string | null, unknown, 'refreshed' | 'signed out' | 'as it was']>([
  ['on the first day', null, null, 'refreshed'],
  ['again on the same day', String(today), null, 'refreshed'],
  ['the next day', String(today - 86_400_000), { valid: true }, 'refreshed'],
  [
    'after a day when its clock was ahead',
    String(today + 172_800_000),
    { valid: true },
    'refreshed',
  ],
  ['when it is refused', '1', { valid: false }, 'signed out'],
  ['when the login has ended', '1', status(401), 'signed out'],
  ['while the service is in trouble', '1', status(502), 'as it was'],
])('a shared tablet keeps its login alive: %s', async (_, last, answer, outcome) => {
  const go = vi.fn();
  const server = new FakeServer().on('PUT security/loginToken/refresh', answer);
  TestBed.configureTestingModule({
    providers: [
      server.provider,
      fakePlatform({
        settings: last ? { lastTokenRefresh: last } : {},
        secrets: { accessToken: 'tablet' },
      }),
      { provide: Dialogs, useClass: TestDialogs },
      { provide: StateService, useValue: { go } },
      { provide: KeptScreens, useValue: { discardAll: () => undefined } },
    ],
  });
  await TestBed.inject(DailyTokenRefresh).run();

  expect(server.calls).toHaveLength(answer ? 1 : 0);
  const storage = TestBed.inject(LocalStorageService);
  expect(storage.get('lastTokenRefresh')).toBe(outcome === 'refreshed' ? String(today) : last);
  const isSignedOut = outcome === 'signed out';
  expect(storage.get('accessToken')).toBe(isSignedOut ? null : 'tablet');
  const { shown } = TestBed.inject(Dialogs) as TestDialogs;
  expect(shown.map(({ title }) => title)).toEqual(isSignedOut ? ['Login Error'] : []);
  expect(go.mock.calls).toEqual(isSignedOut ? [['signin']] : []);
});
