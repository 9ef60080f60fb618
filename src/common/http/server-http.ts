import { inject, Injectable, InjectionToken } from '@angular/core';
import { parseRecords, recordsToJson } from '../record-json';
import { DefaultHeaders, forgetWithPerson } from './default-headers';

export interface Reply<T> {
  /** The parsed body, null when the answer has none. */
  data: T;
  /** The answer has no body at all. `null` is one, and can mean something else. */
  isEmpty: boolean;
  status: number;
  statusText: string;
}

/** A request without a success answer: an HTTP error status, no answer at all, or a body that cannot be read. */
export class RequestFailure extends Error {
  override readonly name = 'RequestFailure';

  constructor(
    /** 0 when the server did not answer. */
    readonly status: number,
    readonly statusText: string,
    // eslint-disable-next-line @typescript-eslint/no-explicit-any -- the shape is the server's own
    readonly data: any,
    /** Empty for an HTTP error status: only broken requests and unreadable bodies carry a message. */
    message = '',
  ) {
    super(message);
  }
}

/** Milliseconds that reading takes at most, and writing twice as long: a dead connection can hang for minutes. */
export const PATIENCE = 30_000;

export type QueryValue = string | number | boolean | null | undefined;

export interface RequestOptions {
  /** Query values; those without a value are left out, a list repeats its key. */
  params?: Record<string, QueryValue | readonly QueryValue[]>;
  /** Headers of this request alone. */
  headers?: Record<string, string>;
  /** Milliseconds after which the request fails, where `PATIENCE` does not fit. */
  timeout?: number;
  /** Answer from memory when the same address was read with this flag before, by the same person. */
  cache?: boolean;
}

/** Sees every reply and every failure; it cannot change what the caller receives. */
export interface ResponseHook {
  failed?(failure: RequestFailure): void;
}

export const RESPONSE_HOOKS = new InjectionToken<ResponseHook[]>('response hooks', {
  factory: () => [],
});

export const FETCH = new InjectionToken<typeof fetch>('fetch', {
  factory: () => (input, init) => fetch(input, init),
});

/** The app's one way to the service: records in, records out, with the default headers of the moment. */
@Injectable({ providedIn: 'root' })
export class ServerHttp {
  private readonly fetch = inject(FETCH);
  private readonly headers = inject(DefaultHeaders);
  private readonly hooks = inject(RESPONSE_HOOKS);
  private readonly cached = new Map<string, Promise<Reply<unknown>>>();

  constructor() {
    forgetWithPerson(() => this.forgetCached());
  }

  get<T>(url: string, options: RequestOptions = {}): Promise<Reply<T>> {
    if (!options.cache) return this.send<T>('GET', url, undefined, options);
    const address = withQuery(url, options.params);
    const known = this.cached.get(address) as Promise<Reply<T>> | undefined;
    if (known) return known;
    const reply = this.send<T>('GET', url, undefined, options);
    this.cached.set(address, reply);
    reply.catch(() => {
      if (this.cached.get(address) === reply) this.cached.delete(address);
    });
    return reply;
  }

  /** What was read with `cache` is read anew from now on. */
  forgetCached(): void {
    this.cached.clear();
  }

  /** A record that must be there: an empty answer is a failure too. */
  async getRecord<T extends object>(url: string, options: RequestOptions = {}): Promise<T> {
    const { data, status, statusText } = await this.get<T | null>(url, options);
    if (!data) throw new RequestFailure(status, statusText, null, 'The answer is empty');
    return data;
  }

  /** The records of a list; an empty answer has none. */
  async getList<T>(url: string, options: RequestOptions = {}): Promise<T[]> {
    return (await this.get<T[] | null>(url, options)).data ?? [];
  }

  post<T>(url: string, body: unknown, options: RequestOptions = {}): Promise<Reply<T>> {
    return this.send<T>('POST', url, body, options);
  }

  put<T>(url: string, body: unknown, options: RequestOptions = {}): Promise<Reply<T>> {
    return this.send<T>('PUT', url, body, options);
  }

  delete<T>(url: string, options: RequestOptions & { body?: unknown } = {}): Promise<Reply<T>> {
    return this.send<T>('DELETE', url, options.body, options);
  }

  private async send<T>(
    method: string,
    url: string,
    body: unknown,
    options: RequestOptions,
  ): Promise<Reply<T>> {
    const headers: Record<string, string> = {
      Accept: 'application/json',
      ...this.headers.all(),
      ...options.headers,
    };
    if (body !== undefined) headers['Content-Type'] = 'application/json';
    const text = body === undefined ? undefined : recordsToJson(body);
    try {
      return await this.exchange<T>(withQuery(url, options.params), {
        method,
        headers,
        body: text,
        // What a browser keeps of PINs and people's records would outlast their sign-out. It also lets a request for the
        // same address wait while one hangs.
        cache: 'no-store',
        signal: AbortSignal.timeout(options.timeout ?? patienceFor(method)),
      });
    } catch (error) {
      const failure =
        error instanceof RequestFailure
          ? error
          : new RequestFailure(0, '', null, withoutAnswer(error));
      for (const hook of this.hooks) hook.failed?.(failure);
      throw failure;
    }
  }

  private async exchange<T>(address: string, init: RequestInit): Promise<Reply<T>> {
    const response = await this.fetch(address, init);
    const text = await response.text();
    const { status, statusText } = response;
    if (!response.ok) throw new RequestFailure(status, statusText, parsedOrText(text));
    const isEmpty = text.trim() === '';
    return { data: parseBody<T>(text, response), isEmpty, status, statusText };
  }
}

/** What a write has begun is better waited for than sent again. */
function patienceFor(method: string): number {
  return method === 'GET' ? PATIENCE : 2 * PATIENCE;
}

const TOO_LATE = 'The server took too long to answer';

/** The server may still be at work on it. */
export function tookTooLong(failure: unknown): boolean {
  return failure instanceof RequestFailure && failure.message === TOO_LATE;
}

/** The platform's own text can hold the address, and with it a PIN or a token. */
function withoutAnswer(error: unknown): string {
  const isLate = error instanceof DOMException && error.name === 'TimeoutError';
  return isLate ? TOO_LATE : 'The server did not answer';
}

/** The service does not always say that such an answer is plain text. */
const BARE_DATE = /^\s*\d{4}-\d\d-\d\d\s*$/;

function parseBody<T>(text: string, response: Response): T {
  if (text.trim() === '') return null as T;
  try {
    return parseRecords<T>(text);
  } catch {
    const type = response.headers.get('Content-Type') ?? '';
    if (type.startsWith('text/plain') || BARE_DATE.test(text)) return text as T;
    const { status, statusText } = response;
    throw new RequestFailure(status, statusText, null, `Unexpected token ${text.trim()[0]}`);
  }
}

function parsedOrText(text: string): unknown {
  try {
    return parseRecords(text);
  } catch {
    return text || null;
  }
}

function withQuery(url: string, params: RequestOptions['params'] = {}): string {
  const query = new URLSearchParams();
  for (const [name, entry] of Object.entries(params)) {
    for (const value of [entry].flat() as QueryValue[]) {
      if (value !== null && value !== undefined) query.append(name, String(value));
    }
  }
  const text = query.toString();
  if (!text) return url;
  return url + (url.includes('?') ? '&' : '?') + text;
}
