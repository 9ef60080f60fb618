import { Refusal } from '../../service';

type Sent = unknown;

/** The id of an entry of a list, if one was sent. */
export function knownId(sent: Sent, list: readonly { id: string }[], what: string): string | null {
  return known(
    sent,
    list.map(({ id }) => id),
    what,
  );
}

/** The same for lists whose entries are stored by their code. */
export function knownCode(
  sent: Sent,
  list: readonly { code: string }[],
  what: string,
): string | null {
  return known(
    sent,
    list.map(({ code }) => code),
    what,
  );
}

function known(sent: Sent, keys: readonly string[], what: string): string | null {
  if (isMissing(sent)) return null;
  if (!keys.includes(String(sent))) throw new Refusal(400, `There is no such ${what}.`);
  return String(sent);
}

/** An instant or a day, as it was sent. */
export function sentDate(sent: Sent): string | null {
  if (isMissing(sent)) return null;
  if (typeof sent !== 'string' || !Date.parse(sent)) throw new Refusal(400, 'This is no date.');
  return sent;
}

export function sentNote(sent: Sent): string | null {
  if (sent === undefined || sent === null) return null;
  if (typeof sent !== 'string') throw new Refusal(400, 'This is no text.');
  return sent;
}

/** As a number, or as it was typed. */
export function sentRate(sent: Sent): number {
  const rate = isMissing(sent) ? NaN : Number(sent);
  if (!(rate >= 0 && rate < 1000)) throw new Refusal(400, 'This is no pay rate.');
  return rate;
}

export function checkEmail(email: string | null): void {
  if (email && !/^\S+@\S+\.\S+$/.test(email)) throw new Refusal(400, 'This is no email address.');
}

function isMissing(sent: Sent): boolean {
  return sent === undefined || sent === null || sent === '';
}
