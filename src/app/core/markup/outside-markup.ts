import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { SystemBrowser } from '../../../platform/ports';

/** "http:" and "https:" addresses; everything else that a text from outside names stays closed. */
export function webAddress(href: string | null | undefined): string | null {
  const text = href?.trim();
  return text && /^https?:\/\//i.test(text) ? text : null;
}

/**
 * The one place that shows markup written outside the app. Angular's sanitising drops what is unsafe;
 * links open in the system browser, and only web addresses do.
 */
@Component({
  selector: 'outside-markup',
  template: '',
  host: { '[innerHTML]': 'html()', '(click)': 'follow($event)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OutsideMarkup {
  readonly html = input.required<string>();
  private readonly browser = inject(SystemBrowser);

  protected follow(tap: Event): void {
    const link = (tap.target as Element).closest('a');
    if (!link) return;
    tap.preventDefault();
    tap.stopPropagation();
    const address = webAddress(link.getAttribute('href'));
    if (address) this.browser.open(address);
  }
}
