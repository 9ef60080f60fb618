import { setTimeout as wait } from 'node:timers/promises';
import type { RequestHandler, Response } from 'express';
import { withGaps } from './gaps';

interface Fault {
  concerns: CallTest;
  /** How many requests it still meets. */
  times: number;
  delay?: number;
  /** Ends the connection without an answer. */
  drop?: boolean;
  /** Answers in place of the service. */
  answer?: (response: Response) => void;
  /** A field that the service's answer leaves empty. */
  gap?: string;
}

export type CallTest = (method: string, path: string) => boolean;

/** Reads "settings/*" or "POST security/userAccount/login"; "*" stands for any text. */
export function callTest(call: string): CallTest {
  const [, method, path] = /^(?:([A-Z]+) )?\/?(.*)$/s.exec(call)!;
  const wanted = new RegExp(
    `^${path.replace(/[.+?^${}()|[\]\\]/g, '\\$&').replaceAll('*', '.*')}$`,
    's',
  );
  return (its, address) => (!method || method === its) && wanted.test(address);
}

/** What the server was told to do wrong. */
export class Faults {
  private list: Fault[] = [];

  add(call: string, times = Infinity, fault: Omit<Fault, 'concerns' | 'times'>): void {
    this.list.push({ ...fault, concerns: callTest(call), times });
  }

  clear(): void {
    this.list = [];
  }

  /** `bases` are left out of the address: faults name what is behind them. */
  handler(bases: string[]): RequestHandler {
    return async (request, response, next) => {
      const base = bases.find((start) => request.path.startsWith(start)) ?? '/';
      const path = request.path.slice(base.length);
      const met = this.list.filter(({ concerns, times }) => {
        return times > 0 && concerns(request.method, path);
      });
      for (const fault of met) fault.times -= 1;
      for (const { delay } of met) if (delay) await wait(delay);
      const answer = met.find((fault) => fault.answer)?.answer;
      for (const { gap } of met) if (gap) leaveOut(gap, response);
      // A browser asks again by itself after an empty answer, but not after an unreadable one.
      if (met.some((fault) => fault.drop)) request.socket.end('broken');
      else if (answer) answer(response);
      else next();
    };
  }
}

function leaveOut(field: string, response: Response): void {
  const send = response.send.bind(response);
  response.send = (body: unknown) => {
    response.send = send;
    const isJson = typeof body === 'string' && response.statusCode < 300;
    return send(isJson ? JSON.stringify(withGaps(JSON.parse(body), field)) : body);
  };
}
