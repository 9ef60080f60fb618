import { Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { StateService, UrlService } from '@uirouter/core';
import { RESPONSE_HOOKS, ServerHttp } from '../../../common/http/server-http';
import { fakePlatform } from '../../../testing/fake-platform';
import { brokenJson, FakeServer, settled, status } from '../../../testing/fake-server';
import { provideNavigation } from '../navigation/navigation';
import { ResponseObserver } from './response-observer';

@Component({ template: '' })
class Page {}

it.each([
  ['a text that begins with a "T"', 'signin', () => brokenJson('This page is gone')],
  ['another text', 'home', () => brokenJson('<html>This page is gone</html>')],
  ['a refused token', 'home', () => status(401, { message: 'Unexpected token T' })],
])('after %s the app is at %s and the caller has the failure', async (_, state, answer) => {
  const server = new FakeServer().on('GET orders', answer);
  const screen = async () => Page;
  TestBed.configureTestingModule({
    providers: [
      server.provider,
      fakePlatform(),
      provideNavigation([
        { name: 'signin', url: '/login', screen },
        { name: 'home', url: '/home', screen },
      ]),
      { provide: RESPONSE_HOOKS, useFactory: () => [inject(ResponseObserver)] },
    ],
  });
  const http = TestBed.inject(ServerHttp);
  TestBed.inject(UrlService).listen();
  await TestBed.inject(StateService).go('home');

  await expect(http.get(`${FakeServer.baseUrl}orders`)).rejects.toThrow();
  await settled();
  await settled();
  expect(TestBed.inject(StateService).current.name).toBe(state);
});
