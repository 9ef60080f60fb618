/*
 * Checks which server gets to see the login token when a file transfer is redirected. Two local
 * servers, the service and one elsewhere, note each request in `asked` with the path and the token
 * or "without", so the expected lists also prove which requests were not made. The tests differ in
 * who follows the redirect: a phone's own HTTP, which hands redirects back, or a page, where it
 * depends on the origin it came from.
 */
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { TestBed } from '@angular/core/testing';
import { DeviceHttp } from '../../../platform/ports';
import { fakePlatform } from '../../../testing/fake-platform';
import { DocumentTransfer } from '../server/document-transfer';
import { ServerService } from '../server/server.service';

declare const jsdom: { reconfigure(settings: { url: string }): void };

/** With real servers and requests: what a redirect takes along is up to them. */
describe('the login token of a file transfer', () => {
  // With `manual` the redirect itself is the answer, so following it, and deciding about the token
  // at each hop, is left to `DocumentTransfer`.
  const phone: DeviceHttp = {
    present: true,
    get: (url, headers) => fetch(url, { headers, redirect: 'manual' }),
  };
  let servers: Server[];
  let service: string;
  let elsewhere: string;
  let asked: string[];

  async function start(name: string): Promise<string> {
    const server = createServer((request, response) => {
      const { pathname, searchParams } = new URL(request.url!, 'http://localhost');
      asked.push(`${name}${pathname} ${request.headers['velmic-login-token'] ?? 'without'}`);
      response.setHeader('Access-Control-Allow-Origin', '*');
      response.setHeader('Access-Control-Allow-Headers', 'velmic-login-token');
      if (pathname === '/moved') {
        // Without `to` the path leads back to itself, which makes the endless redirect.
        response.writeHead(302, { Location: searchParams.get('to') ?? '/moved' }).end();
      } else if (pathname === '/torn') {
        // Announces five bytes, sends three and cuts the connection, so the transfer breaks after
        // a good status.
        response.writeHead(200, { 'Content-Length': 5 }).write('pho', () => response.destroy());
      } else {
        response.end('photo');
      }
    });
    servers.push(server);
    // Port 0 lets the system pick a free one, which is known only once the server listens.
    await new Promise<void>((resolve) => server.listen(0, resolve));
    return `http://localhost:${(server.address() as AddressInfo).port}`;
  }

  beforeEach(async () => {
    servers = [];
    asked = [];
    service = await start('service');
    elsewhere = await start('elsewhere');
  });
  afterEach(() => {
    // The page address belongs to the whole jsdom environment, so a test that changed it would
    // affect the next ones.
    jsdom.reconfigure({ url: 'http://localhost:3000' });
    // `close` alone would wait for connections that are still open.
    for (const server of servers) server.closeAllConnections();
    for (const server of servers) server.close();
  });

  // A given device comes last in the list and so replaces the one from `fakePlatform`.
  function transfer(device?: DeviceHttp): DocumentTransfer {
    TestBed.configureTestingModule({
      providers: [
        ...fakePlatform({ secrets: { accessToken: 'token' } }),
        { provide: ServerService, useValue: { getServerURL: () => `${service}/rest/` } },
        ...(device ? [{ provide: DeviceHttp, useValue: device }] : []),
      ],
    });
    return TestBed.inject(DocumentTransfer);
  }
  // Encoding keeps a nested address, with its own `?to=`, together as one parameter; each hop
  // unwraps one layer.
  const moved = (to: string) => `/moved?to=${encodeURIComponent(to)}`;

  it('stays with the service while a phone follows to another server and back', async () => {
    const back = `${elsewhere}${moved(`${service}/file`)}`;
    const file = await transfer(phone).fetchFile(moved(moved(back)));
    expect(await file.text()).toBe('photo');
    // Two hops stay within the service and carry the token. It is dropped on the way elsewhere and
    // not taken up again, even though the last hop returns to the service.
    expect(asked).toEqual([
      'service/moved token',
      'service/moved token',
      'elsewhere/moved without',
      'service/file without',
    ]);
  });

  it('follows within the service that the page came from, and no further', async () => {
    jsdom.reconfigure({ url: service });
    const documents = transfer();
    expect(await (await documents.fetchFile(moved('/file'))).text()).toBe('photo');
    await expect(documents.fetchFile(moved(`${elsewhere}/file`))).rejects.toThrow('completely');
    await expect(
      documents.send(moved(`${elsewhere}/file`), { method: 'POST', body: 'photo' }),
    ).rejects.toThrow('completely');
    // The first two requests are the redirect that was followed. The other two are the GET and the
    // POST that ended at the redirect: elsewhere was never asked, not even without the token.
    expect(asked).toEqual([
      'service/moved token',
      'service/file token',
      'service/moved token',
      'service/moved token',
    ]);
  });

  // The page is at localhost:3000 here, another origin than the service because of the port. A
  // direct answer still arrives, but a redirect is an error.
  it('follows nowhere from a service that the page did not come from', async () => {
    const documents = transfer();
    expect(await (await documents.fetchFile('/file')).text()).toBe('photo');
    await expect(documents.fetchFile(moved(`${elsewhere}/file`))).rejects.toThrow('completely');
    expect(asked).toEqual(['service/file token', 'service/moved token']);
  });

  it('is not sent to other addresses; those may redirect', async () => {
    const picture = await transfer().fetchFile(`${elsewhere}${moved(`${elsewhere}/file`)}`);
    expect(await picture.text()).toBe('photo');
    expect(asked).toEqual(['elsewhere/moved without', 'elsewhere/file without']);
  });

  // Status 0 says that no usable answer came, unlike a refusal by the server, which brings its own
  // status. The second row must not end up reading a file of the device.
  it.each([
    ['endless redirects', '/moved'],
    ['a redirect to the device itself', moved('file:///data/settings.xml')],
    ['half a file', '/torn'],
  ])('reports %s', async (_, path) => {
    await expect(transfer(phone).fetchFile(path)).rejects.toMatchObject({
      name: 'RequestFailure',
      status: 0,
    });
  });
});
