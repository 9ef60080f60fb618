import { BaseLocationServices, type UIRouter } from '@uirouter/core';
import { leavesScreenInPlace, type ScreenState } from './screen-state';

/** The part of the page's address behind the "#", which names the screen. */
export class HashAddress extends BaseLocationServices {
  constructor(private readonly router: UIRouter) {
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
    if (replace || this.hadNoScreen()) history.replaceState(state, title, `#${url}`);
    else history.pushState(state, title, `#${url}`);
  }

  /** A step back to an address that showed nothing of its own would change nothing. */
  private hadNoScreen(): boolean {
    const latest = this.router.globals.successfulTransitions.peekTail();
    return !!latest && leavesScreenInPlace(latest.from() as ScreenState);
  }
}
