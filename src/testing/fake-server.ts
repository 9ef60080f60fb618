import type { Provider } from '@angular/core';
import { FETCH } from '../common/http/server-http';

export interface SentRequest {
  method: string;
  /** Path behind "/rest/", without the query. */
  path: string;
  query: Record<string, string>;
  headers: Record<string, string>;
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- each test knows its own bodies
  body: any;
}

type Answer = unknown | Response | Promise<unknown>;
type Answerer = (request: SentRequest) => Answer;

/**
 * Answers the requests of a unit test and remembers them.
 *
 *     const server = new FakeServer().on('GET cash/companyCurrency/7', { symbol: '£' });
 *     TestBed.configureTestingModule({ providers: [server.provider, ...fakePlatform()] });
 */
export class FakeServer {
  static readonly baseUrl = 'http://server.test/rest/';

  readonly requests: SentRequest[] = [];
  private readonly answers = new Map<string, Answerer>();
  private other: Answerer = () => status(404);

  readonly provider: Provider = { provide: FETCH, useValue: this.fetch.bind(this) };

  /** `call` is such as "GET settings/7/KEY"; the answer is a body, a `Response`, a promise of either, or makes one. */
  on(call: string, answer: Answer | Answerer): this {
    this.answers.set(call, typeof answer === 'function' ? (answer as Answerer) : () => answer);
    return this;
  }

  /** Answers what `on` was not told of. */
  otherwise(answerer: Answerer): this {
    this.other = answerer;
    return this;
  }

  /** Method and path of every request so far. */
  get calls(): string[] {
    return this.requests.map((request) => `${request.method} ${request.path}`);
  }

  private async fetch(input: RequestInfo | URL, init: RequestInit = {}): Promise<Response> {
    const url = new URL(String(input), FakeServer.baseUrl);
    const request: SentRequest = {
      method: init.method ?? 'GET',
      path: url.pathname.replace(/^.*?\/rest\//, ''),
      query: Object.fromEntries(url.searchParams),
      headers: { ...(init.headers as Record<string, string>) },
      body: typeof init.body === 'string' ? JSON.parse(init.body) : init.body,
    };
    this.requests.push(request);
    const answerer = this.answers.get(`${request.method} ${request.path}`) ?? this.other;
    const answer = await Promise.race([answerer(request), aborted(init.signal)]);
    return answer instanceof Response ? answer : Response.json(answer ?? null);
  }
}

/** An answer that calls itself JSON and is none. */
export function brokenJson(text: string): Response {
  return new Response(text, { headers: { 'Content-Type': 'application/json' } });
}

/** Rejects when the request is given up. */
function aborted(signal: AbortSignal | null | undefined): Promise<never> {
  return new Promise((_, reject) =>
    signal?.addEventListener('abort', () => reject(signal.reason as Error)),
  );
}

export function status(code: number, body?: unknown): Response {
  return new Response(body === undefined ? null : JSON.stringify(body), { status: code });
}

/** A promise that the test settles itself: for answers that come late. */
export function later<T>(): {
  promise: Promise<T>;
  resolve(value: T): void;
  reject(e: unknown): void;
} {
  let resolve!: (value: T) => void;
  let reject!: (error: unknown) => void;
  const promise = new Promise<T>((yes, no) => {
    resolve = yes;
    reject = no;
  });
  return { promise, resolve, reject };
}

/** Lets everything that is ready to run do so. */
export function settled(): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve));
}
