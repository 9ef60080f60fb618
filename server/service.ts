import { Readable } from 'node:stream';
import { Router, type Request, type Response } from 'express';
import { answerText, withTextIds } from './id-forms';
import type { Corporate, OutletRecord } from './sample/corporates';
import type { Person } from './sample/people';
import { World } from './sample/world';

/** Ends a call with an HTTP error status and `{ message }`. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    message: string,
    /** Further fields of the answer. */
    readonly details: Record<string, unknown> = {},
  ) {
    super(message);
  }
}

/** One request, with what every route needs of it. */
export class Call {
  /** The JSON body, its ids as text; an empty record when there is none. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- each route tests the fields it reads
  readonly body: Record<string, any>;

  constructor(
    readonly world: World,
    private readonly request: Request,
  ) {
    this.body = withTextIds(request.body ?? {}) as typeof this.body;
  }

  /** A value of the path, such as `id` of "security/user/:id"; empty when the path has none. */
  param(name: string): string {
    return String(this.request.params[name] ?? '');
  }

  /** A query value; empty when it is missing. */
  query(name: string): string {
    const value = this.request.query[name];
    return typeof value === 'string' ? value : '';
  }

  /** The values of a key that may be repeated. */
  queries(name: string): string[] {
    const value = this.request.query[name];
    return [value].flat().filter((entry) => typeof entry === 'string');
  }

  /** A header of the request; empty when it is missing. */
  header(name: string): string {
    return this.request.get(name) ?? '';
  }

  /** The absolute address of a path of the service. */
  address(path: string): string {
    const { protocol, baseUrl } = this.request;
    return `${protocol}://${this.request.get('host')}${baseUrl}/${path}`;
  }

  /** The fields and files of a form. */
  async form(): Promise<FormData> {
    const body = Readable.toWeb(this.request) as ReadableStream<Uint8Array>;
    const headers = { 'Content-Type': this.request.get('Content-Type') ?? '' };
    try {
      return await new globalThis.Response(body, { headers }).formData();
    } catch {
      throw new Refusal(400, 'The form cannot be read.');
    }
  }

  /** A text of the body that must be there. */
  text(name: string): string {
    const value: unknown = this.body[name];
    if (typeof value !== 'string' || value.trim() === '') {
      throw new Refusal(400, `"${name}" is missing.`);
    }
    return value;
  }

  /** True or false, which the body must say. */
  choice(name: string): boolean {
    const value: unknown = this.body[name];
    if (typeof value !== 'boolean') throw new Refusal(400, `"${name}" is missing.`);
    return value;
  }

  /** An id of the body that must be there. */
  id(name: string): string {
    return this.text(name);
  }

  /** Whom the login token stands for, if anybody. */
  get reader(): Person | undefined {
    const token = this.request.get('velmic-login-token') ?? '';
    return this.world.person(this.world.sessions.personId(token) ?? '');
  }

  /** The same for calls that need somebody. */
  get person(): Person {
    if (!this.request.get('velmic-login-token')) {
      throw new Refusal(401, 'No login token in request');
    }
    const person = this.reader;
    if (!person) {
      throw new Refusal(401, 'Token has expired please login again!', {
        exceptionCode: 3,
        exceptionConstant: 'INVALIDATED',
      });
    }
    return person;
  }

  /** Refuses a request that does not name the account that the device is signed in with, as staff records demand. */
  requireAccount(): void {
    const owner = this.world.sessions.personId(this.request.get('access_token') ?? '');
    if (!owner || owner !== this.request.get('userId')) {
      throw new Refusal(401, 'The headers "userId" and "access_token" name no account.');
    }
  }

  /** The signed-in person's corporate, which the request has to name. */
  corporate(id: string): Corporate {
    const corporate = this.world.corporateOf(this.world.homeOf(this.person));
    if (corporate.id !== id) throw new Refusal(403, 'This is not your corporate.');
    return corporate;
  }

  /** An outlet that the signed-in person may use. */
  outlet(id: string): OutletRecord {
    const outlet = this.world.outlet(id);
    if (!outlet) throw new Refusal(404, 'There is no such outlet.');
    if (!this.person.outletIds.includes(id)) throw new Refusal(403, 'You may not use this outlet.');
    return outlet;
  }

  /** The signed-in person, or one of the staff that they manage. A shared tablet clocks its staff. */
  staff(id: string): Person {
    const person = this.world.person(id);
    if (!person) throw new Refusal(404, 'There is no such person.');
    const me = this.person;
    const manages =
      (me.isTablet || me.roles.some((role) => role.manages)) &&
      me.outletIds.includes(person.employee.companyId);
    if (person !== me && !manages) throw new Refusal(403, 'You may not act for this person.');
    return person;
  }

  /** Somebody who works in one of the signed-in person's outlets. */
  colleague(id: string): Person {
    const person = this.world.person(id);
    const mine = this.person.outletIds;
    if (!person?.outletIds.some((outletId) => mine.includes(outletId))) {
      throw new Refusal(404, 'There is no such person in your outlets.');
    }
    return person;
  }

  /** The signed-in person, whom the request has to name: for what nobody else may see or change. */
  myself(id: string): Person {
    if (id !== this.person.id) throw new Refusal(403, 'You may only do this for yourself.');
    return this.person;
  }
}

/** Gives the answer's JSON, a file, or nothing for an empty answer. */
type Answer = (call: Call) => unknown;
type Method = 'get' | 'post' | 'put' | 'delete';

interface Route {
  method: Method;
  path: string;
  answer: Answer;
}

/** The service at one address: its data and the routes that the domains add. */
export class Service {
  private made: World | null = null;
  /** What an app that asks for its version is told; null while every version will do. */
  requiredUpdate: string | null = null;
  private readonly routes: Route[] = [];
  private readonly pages: Route[] = [];

  constructor(
    /** Such as "/rest/". */
    readonly base: string,
    private readonly place: string,
  ) {
    this.startAfresh();
  }

  get world(): World {
    return (this.made ??= new World(this.place));
  }

  startAfresh(): void {
    // Making it takes a while: at once where nearly all requests go, elsewhere with the first one.
    this.made = this.place ? null : new World();
    this.requiredUpdate = null;
  }

  get(path: string, answer: Answer): void {
    this.signedIn('get', path, answer);
  }
  post(path: string, answer: Answer): void {
    this.signedIn('post', path, answer);
  }
  put(path: string, answer: Answer): void {
    this.signedIn('put', path, answer);
  }
  delete(path: string, answer: Answer): void {
    this.signedIn('delete', path, answer);
  }

  /** A route that needs no login token. */
  open(method: Method, path: string, answer: Answer): void {
    this.routes.push({ method, path, answer });
  }

  /** A page for people, which a browser opens beside "/rest/" without a login token. */
  page(path: string, answer: Answer): void {
    this.pages.push({ method: 'get', path, answer });
  }

  private signedIn(method: Method, path: string, answer: Answer): void {
    // Reading the person refuses a missing or expired token.
    this.open(method, path, (call) => call.person && answer(call));
  }

  /** The address beside which the service lies, such as "/". */
  get webRoot(): string {
    return this.base.replace(/rest\/$/, '');
  }

  pageRouter(): Router {
    return this.routerOf(this.pages);
  }

  router(): Router {
    // "employees/person" before "employees/:id", wherever the two are declared.
    const routes = [...this.routes].sort((a, b) => byText(pattern(a.path), pattern(b.path)));
    const router = this.routerOf(routes);
    router.use((request) => {
      throw new Refusal(404, `There is no ${request.method} ${request.path.slice(1)}.`);
    });
    return router;
  }

  private routerOf(routes: readonly Route[]): Router {
    const router = Router();
    for (const { method, path, answer } of routes) {
      router[method](`/${path}`, async (request, response) => {
        const call = new Call(this.world, request);
        await send(response, call, await answer(call));
      });
    }
    return router;
  }
}

/** The path with its parameters last in the alphabet. */
function pattern(path: string): string {
  return path.replace(/:\w+/g, '~');
}

function byText(a: string, b: string): number {
  return a === b ? 0 : a < b ? -1 : 1;
}

async function send(response: Response, call: Call, body: unknown): Promise<void> {
  if (body === undefined) response.end();
  else if (body instanceof Blob) {
    response.type(body.type).send(Buffer.from(await body.arrayBuffer()));
  } else response.type('json').send(answerText(call.world, call.reader, body));
}
