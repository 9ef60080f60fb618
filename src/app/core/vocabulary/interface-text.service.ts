/*
 * Holds a language code in a signal and derives the captions from it, so `use` changes what
 * `texts` gives; a code without an entry, such as 'fr', gets the English captions.
 */
import { computed, Injectable, signal } from '@angular/core';

const TEXTS = {
  en: { login_button: 'Log In', resetPassword_button: 'Reset Password', home_title: 'Home' },
  es: { login_button: 'Hola', resetPassword_button: 'Reset Password', home_title: 'Homez' },
} as const;

/** The few fixed captions that follow the device's language. */
@Injectable({ providedIn: 'root' })
export class InterfaceText {
  private readonly language = signal('en');

  readonly texts = computed(() => TEXTS[this.language() as keyof typeof TEXTS] ?? TEXTS.en);

  use(language: string): void {
    this.language.set(language);
  }
}
