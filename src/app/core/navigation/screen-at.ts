import { getParams, parseUrl, type StateRule, type UrlService } from '@uirouter/core';
import type { AppLink } from './app-link';

/** The registered screen that an address such as "#/tab/count/7?from=home" opens; null when there is none. */
export function screenAt(address: string, urls: UrlService): AppLink | null {
  const { path, search, hash } = parseUrl(address.replace(/^#/, ''));
  const found = urls.match({ path, search: getParams(search), hash });
  if (found?.rule.type !== 'STATE') return null;
  return { name: (found.rule as StateRule).state.name, params: found.match };
}

const FOR_EVERYBODY = new Set([
  'sso',
  'signin',
  'signup',
  'resetPassword',
  'forgotpassword',
  'new-user',
  'oops',
]);

/** Whether the screen is there for people who are not signed in. */
export function isForEverybody(screen: string): boolean {
  return FOR_EVERYBODY.has(screen.split('.')[0]);
}
