import { afterRenderEffect, ElementRef, inject, type Signal } from '@angular/core';

/**
 * For a screen of the frame with a keypad of its own, which takes the place of the frame's lower bar. Its styles are in
 * `keypad-screen.css`; while the keypad shows, the screen has the class `typing`.
 */
export function coverLowerBar(isTyping: Signal<boolean>): void {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  afterRenderEffect(() => {
    if (!isTyping()) return;
    const area = host.offsetParent?.getBoundingClientRect();
    const below = area ? window.innerHeight - area.bottom : 0;
    host.style.setProperty('--lower-bar', `${below}px`);
  });
}
