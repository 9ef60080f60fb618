import {
  ChangeDetectionStrategy,
  Component,
  effect,
  ElementRef,
  inject,
  input,
  SecurityContext,
} from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { SystemBrowser } from '../../platform/ports';

/** The rest of a `style` could cover the app, or pass for a part of it. */
const KEPT_STYLES = ['color', 'font-size', 'text-align'];

/**
 * The address that a link from outside opens: one on the web, or a mail to be written. One without a scheme counts as
 * a web address. Everything else stays closed.
 */
export function linkAddress(href: string | null | undefined): string | null {
  const text = href?.trim();
  if (!text) return null;
  if (/^(https?:\/\/|mailto:)/i.test(text)) return text;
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

function parsed(html: string): HTMLElement {
  return new DOMParser().parseFromString(withoutHandlers(html), 'text/html').body;
}

/** What markup from outside says, in one line. */
export function markupText(html: string): string {
  const withSpaces = html.replace(/<(br|\/(p|div|li|td|h\d))\b/gi, ' $&');
  return parsed(withSpaces).textContent.replace(/\s+/g, ' ').trim();
}

/** Markup in which every link holds plain text and the address that it opens, or another one that it is to keep. */
export function withPlainLinks(
  html: string,
  addressOf: (href: string | null) => string | null = linkAddress,
): string {
  const body = parsed(html);
  for (const link of body.querySelectorAll('a')) {
    link.textContent = link.textContent;
    const address = addressOf(link.getAttribute('href'));
    if (address) link.setAttribute('href', address);
    else link.removeAttribute('href');
  }
  return body.innerHTML;
}

/**
 * The one place that shows markup written outside the app. Angular's sanitising drops what is unsafe, and every `style`
 * with it; colour, size and alignment of the text come back behind it. Links open outside the app.
 */
@Component({
  selector: 'outside-markup',
  template: '',
  host: { '(click)': 'follow($event)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OutsideMarkup {
  readonly html = input.required<string>();
  private readonly browser = inject(SystemBrowser);
  private readonly sanitizer = inject(DomSanitizer);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    effect(() => showSafely(this.html(), this.element, this.sanitizer));
  }

  protected follow(tap: Event): void {
    const link = (tap.target as Element).closest('a, area');
    if (!link) return;
    tap.preventDefault();
    tap.stopPropagation();
    const address = linkAddress(link.getAttribute('href'));
    if (address) this.browser.open(address);
  }
}

/** Puts markup from outside into an element, without what is unsafe. */
export function showSafely(html: string, place: HTMLElement, sanitizer: DomSanitizer): void {
  const body = parsed(html);
  const styles: CSSStyleDeclaration[] = [];
  // The app's classes are not for others. Through the sanitising, a class is the place of the element's style.
  for (const element of body.querySelectorAll('[class], [style]')) {
    const { style } = document.createElement('span');
    style.cssText = element.getAttribute('style') ?? '';
    element.setAttribute('class', String(styles.push(style) - 1));
  }
  place.innerHTML = sanitizer.sanitize(SecurityContext.HTML, body.innerHTML) ?? '';
  for (const element of place.querySelectorAll<HTMLElement>('[class]')) {
    const style = styles[Number(element.className)];
    for (const name of KEPT_STYLES) element.style.setProperty(name, style.getPropertyValue(name));
    element.removeAttribute('class');
  }
}
