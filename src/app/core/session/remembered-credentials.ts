import { inject, Injectable } from '@angular/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { SettingsStore } from '../../../platform/ports';

export interface Credentials {
  username: string;
  password: string;
}

const SECRETS = ['save_username', 'save_password'];

/** The e-mail and password that "Remember Me" keeps, in the device's protected store. */
@Injectable({ providedIn: 'root' })
export class RememberedCredentials {
  private readonly storage = inject(LocalStorageService);
  private readonly settings = inject(SettingsStore);

  read(): Credentials | null {
    this.adoptEarlierOnes();
    if (this.storage.get('save_rememberMe') === null) return null;
    return {
      username: this.storage.get('save_username') ?? '',
      password: this.storage.get('save_password') ?? '',
    };
  }

  remember({ username, password }: Credentials): void {
    this.storage.set('save_username', username);
    this.storage.set('save_password', password);
    this.storage.set('save_rememberMe', 'true');
  }

  /** It does not fit the account any more. */
  forgetPassword(): void {
    this.adoptEarlierOnes();
    this.storage.remove('save_password');
  }

  forget(): void {
    this.adoptEarlierOnes();
    for (const key of [...SECRETS, 'save_rememberMe']) this.storage.remove(key);
  }

  /** Earlier versions left both among the plain settings, as Base64 text. */
  private adoptEarlierOnes(): void {
    for (const key of SECRETS) {
      const encoded = this.settings.get(key);
      if (encoded === null) continue;
      const text = fromBase64(encoded);
      if (text !== null) this.storage.set(key, text);
      this.settings.remove(key);
    }
  }
}

function fromBase64(encoded: string): string | null {
  let text: string;
  try {
    text = atob(encoded);
  } catch {
    return null;
  }
  try {
    const bytes = Uint8Array.from(text, (char) => char.charCodeAt(0));
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes);
  } catch {
    return text;
  }
}
