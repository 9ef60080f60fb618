import { randomBytes } from 'node:crypto';

const TOKEN = /token-[\w-]{32}/g;

/** Who is signed in by which login token. */
export class Sessions {
  private readonly sessions = new Map<string, { personId: string; expired: boolean }>();

  open(personId: string): string {
    const token = `token-${randomBytes(24).toString('base64url')}`;
    this.sessions.set(token, { personId, expired: false });
    return token;
  }

  /** The signed-in person's id; none for a token that is unknown or has expired. */
  personId(token: string): string | undefined {
    const session = this.sessions.get(token);
    return session?.expired ? undefined : session?.personId;
  }

  expire(token: string): void {
    const session = this.sessions.get(token);
    if (session) session.expired = true;
  }

  expireOf(personId: string): void {
    for (const session of this.sessions.values()) {
      if (session.personId === personId) session.expired = true;
    }
  }

  /** The text with `nameOf` the person in place of every login token. */
  withoutTokens(text: string, nameOf: (personId: string) => string): string {
    return text.replace(TOKEN, (token) => {
      const session = this.sessions.get(token);
      return session ? nameOf(session.personId) : 'unknown token';
    });
  }
}
