import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { SystemBrowser } from '../../platform/ports';

/**
 * The address that a link from outside opens: web addresses alone, and one without a scheme
 * counts as a web address. Everything else stays closed.
 */
export function webAddress(href: string | null | undefined): string | null {
  const text = href?.trim();
  if (!text) return null;
  if (/^https?:\/\//i.test(text)) return text;
  const hasScheme = /^[a-z][a-z0-9+-]*:/i.test(text);
  return hasScheme ? null : `http://${text}`;
}

/**
 * Event handlers in markup from outside never run, but the browser reports each as an attack on the
 * page as soon as it parses it.
 */
function withoutHandlers(html: string): string {
  return html.replace(/<[^>]*>/g, (tag) => tag.replace(/\son\w+(?=\s*=)/gi, ' data-handler'));
}

/** Markup in which every link holds plain text and the address that it opens. */
export function withPlainLinks(html: string): string {
  const { body } = new DOMParser().parseFromString(withoutHandlers(html), 'text/html');
  for (const link of body.querySelectorAll('a')) {
    link.textContent = link.textContent;
    const address = webAddress(link.getAttribute('href'));
    if (address) link.setAttribute('href', address);
    else link.removeAttribute('href');
  }
  return body.innerHTML;
}

/**
 * The one place that shows markup written outside the app. Angular's sanitising drops what is unsafe;
 * links open in the system browser, and only web addresses do.
 */
@Component({
  selector: 'outside-markup',
  template: '',
  host: { '[innerHTML]': 'markup()', '(click)': 'follow($event)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OutsideMarkup {
  readonly html = input.required<string>();
  protected readonly markup = computed(() => withoutHandlers(this.html()));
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
