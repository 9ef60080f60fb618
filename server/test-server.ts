import { mkdtempSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, beforeEach } from 'vitest';
import { startLocalServer, type LocalServer } from './local-server';

/** Runs while the tests of the importing file do, afresh for each. */
export let server: LocalServer;
export const appFolder = mkdtempSync(join(tmpdir(), 'app-'));

beforeAll(async () => {
  writeFileSync(join(appFolder, 'index.html'), '<title>The app</title>');
  writeFileSync(join(appFolder, 'deployment.json'), '{}');
  writeFileSync(join(appFolder, 'main-7XQ2KD4A.js'), 'export {};\n'.repeat(500));
  server = await startLocalServer({ port: 0, appFolder });
});
beforeEach(() => server.startAfresh());
afterAll(() => server.close());

/** `call` is such as "GET server/ping". */
export async function ask(
  call: string,
  options: {
    token?: string;
    body?: unknown;
    base?: string;
    headers?: Record<string, string>;
  } = {},
) {
  const [method, path] = call.split(' ');
  const response = await fetch(`${server.url}${options.base ?? '/rest/'}${path}`, {
    method,
    headers: {
      'Content-Type': 'application/json',
      ...(options.token && { 'velmic-login-token': options.token }),
      ...options.headers,
    },
    body: options.body === undefined ? undefined : JSON.stringify(options.body),
  });
  const text = await response.text();
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- answers of every kind
  return { status: response.status, text, body: (/^[[{]/.test(text) && JSON.parse(text)) as any };
}

export async function accounts(email: string, base?: string) {
  const body = { loginHostName: '', email };
  return (await ask('POST security/userAccount/list', { body, base })).body.accounts;
}

export async function signIn(email: string, password = 'harbour', place = 0) {
  const userId = (await accounts(email))[place].personId;
  const body = { userId, loginIP: '', password };
  const answer = (await ask('POST security/userAccount/login', { body })).body;
  return { userId, ...answer, token: answer.loginToken };
}
