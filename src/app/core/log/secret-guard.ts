import { inject, Injectable } from '@angular/core';
import { DefaultHeaders } from '../../../common/http/default-headers';
import { LocalStorageService } from '../../../common/storage/local-storage.service';

const BLANK = '***';

/** A name such as "accessToken", "password" or "pin" with its value, as in an address, in JSON or in JSON within JSON. */
const NAMED_SECRET =
  /((?:token|pass(?:word|phrase|code)|\b(?:user|new|old)?pin)[\\"']*\s*[:=]\s*)(?:(\\*["'])(?:\\.|[^\\])*?\2|[^\s"'\\&,;)}\]]+)/gi;

/** Blanks what a careless caller hands to a log: callers mean to name no secret at all. */
@Injectable({ providedIn: 'root' })
export class SecretGuard {
  private readonly storage = inject(LocalStorageService);
  private readonly headers = inject(DefaultHeaders);

  clean(text: string): string {
    const tokens = [this.storage.get('accessToken'), this.headers.get('velmic-login-token')];
    return tokens
      .reduce<string>((rest, token) => (token ? rest.replaceAll(token, BLANK) : rest), text)
      .replace(NAMED_SECRET, (_, name: string, quote = '') => name + quote + BLANK + quote);
  }
}
