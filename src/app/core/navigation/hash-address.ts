import { BaseLocationServices, type UIRouter } from '@uirouter/core';

/** The part of the page's address behind the "#", which names the screen. */
export class HashAddress extends BaseLocationServices {
  constructor(router: UIRouter) {
    super(router, true);
    // The browser's own back button, and addresses that are typed.
    addEventListener('popstate', this._listener);
  }

  override dispose(router: UIRouter): void {
    super.dispose(router);
    removeEventListener('popstate', this._listener);
  }

  protected _get(): string {
    return location.hash.replace(/^#/, '');
  }

  protected _set(state: unknown, title: string, url: string, replace: boolean): void {
    if (replace) history.replaceState(state, title, `#${url}`);
    else history.pushState(state, title, `#${url}`);
  }
}
