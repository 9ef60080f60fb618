import type { Request } from 'express';
import type { Service } from './service';

export interface ReceivedRequest {
  method: string;
  /** The address of the service that got it, such as "/rest/". */
  base: string;
  /** Behind the base: "settings/10100000001/APP_SHOW_REMEMBER_ME". */
  path: string;
  query: Record<string, string>;
  headers: Record<string, string>;
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- each test knows its own bodies
  body: any;
}

/** The service keeps the PIN as `serverNumber` too. */
const SECRET = /pass(word|code)|secret|^pw|^(user|new)?pin$|^serverNumber$/i;
const KEPT = 1000;

/** The latest requests, with names in place of login tokens and without passwords and PINs. */
export class ReceivedRequests {
  private list: ReceivedRequest[] = [];

  add(service: Service, request: Request): void {
    const { world } = service;
    const readable = (text: string) =>
      world.sessions.withoutTokens(
        text,
        (personId) => world.person(personId)?.employee.displayName ?? 'unknown person',
      );
    const clean = (value: unknown) =>
      JSON.parse(
        JSON.stringify(value ?? null, (key, entry) => {
          if (SECRET.test(key) && entry) return '(hidden)';
          return typeof entry === 'string' ? readable(entry) : entry;
        }),
      );
    this.list.push({
      method: request.method,
      base: service.base,
      path: readable(request.path.slice(1)),
      query: clean(request.query),
      headers: clean(request.headers),
      body: clean(request.body),
    });
    if (this.list.length > KEPT) this.list.shift();
  }

  matching(test: (method: string, path: string) => boolean): ReceivedRequest[] {
    return this.list.filter((request) => test(request.method, request.path));
  }

  forget(): void {
    this.list = [];
  }
}
