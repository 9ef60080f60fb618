/*
 * Lets a program outside the process steer the local server: every POST route runs one operation
 * of `LocalServer`, and GET `/requests` returns what it received. The arguments come from the
 * query through `value`, `needed` and `amount`, which throw a `Refusal` when one is missing or
 * malformed, so that the operation does not run.
 */
import { Router, type Request } from 'express';
import type { LocalServer } from './local-server';
import { Refusal } from './service';

/** The server's own operations over HTTP, with their arguments as query values. */
export function controlRoutes(server: LocalServer): Router {
  const operations: Record<string, (request: Request) => void> = {
    delay: (request) =>
      server.delay(
        needed(request, 'call'),
        amount(request, 'milliseconds') ?? 1000,
        times(request),
      ),
    fail: (request) =>
      server.fail(
        needed(request, 'call'),
        amount(request, 'status'),
        value(request, 'message'),
        times(request),
      ),
    drop: (request) => server.drop(needed(request, 'call'), times(request)),
    answer: (request) =>
      server.answer(needed(request, 'call'), value(request, 'text') ?? '', times(request)),
    leaveOut: (request) => server.leaveOut(needed(request, 'call'), needed(request, 'field')),
    mend: () => server.mend(),
    expireTokens: (request) => server.expireTokens(needed(request, 'email')),
    requireUpdate: (request) => server.requireUpdate(value(request, 'message') ?? null),
    sendNumericIds: () => server.sendNumericIds(),
    startAfresh: () => server.startAfresh(),
  };

  const router = Router();
  router.get('/requests', (request, response) => {
    response.json(server.requests(value(request, 'call')));
  });
  // The key of an operation is also its route, so a new entry above is enough to add one.
  for (const [name, run] of Object.entries(operations)) {
    router.post(`/${name}`, (request, response) => {
      run(request);
      response.json({ success: true });
    });
  }
  // Must come last, as it catches whatever no route took, including a GET for an operation.
  router.use(() => {
    throw new Refusal(404, `There is "requests" to get, and to post: ${Object.keys(operations)}.`);
  });
  return router;
}

function value(request: Request, name: string): string | undefined {
  const text = request.query[name];
  // A name given twice arrives as an array and, like an empty text, counts as not given.
  return typeof text === 'string' && text !== '' ? text : undefined;
}

function needed(request: Request, name: string): string {
  const text = value(request, name);
  if (text === undefined) throw new Refusal(400, `"${name}" is missing.`);
  return text;
}

function amount(request: Request, name: string): number | undefined {
  const text = value(request, name);
  if (text === undefined) return undefined;
  // Digits alone pass: "0" and "250" do, "-1", "1.5" and "1e3" do not.
  if (!/^\d+$/.test(text)) throw new Refusal(400, `"${name}" is no whole number.`);
  return Number(text);
}

const times = (request: Request) => amount(request, 'times');
