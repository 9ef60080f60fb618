import { DestroyRef, Directive, ElementRef, inject, output } from '@angular/core';
import { guardFromDoubleTap } from '../dialogs/double-tap-guard';

const HOLD_TIME = 500;
/** Pixels: a finger never lies quite still. */
const TOLERANCE = 10;

/**
 * Tells that the element is held. What is held is not tapped as well: `(click)` then stays silent.
 *
 *     <ion-button (click)="print()" (longPress)="choosePrinter()">
 */
@Directive({
  selector: '[longPress]',
  host: {
    style: 'user-select: none; -webkit-user-select: none; -webkit-touch-callout: none',
    '(pointerdown)': 'begin($event)',
    '(pointermove)': 'move($event)',
    '(pointerup)': 'release()',
    '(pointercancel)': 'end()',
    '(pointerleave)': 'end()',
    '(contextmenu)': '$event.preventDefault()',
  },
})
export class LongPress {
  readonly longPress = output();

  private timer: ReturnType<typeof setTimeout> | undefined;
  private start = { x: 0, y: 0 };
  private wasHeld = false;

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Before the listeners of the element itself.
    element.addEventListener('click', (click) => this.swallow(click), { capture: true });
    inject(DestroyRef).onDestroy(() => this.end());
  }

  protected begin({ clientX: x, clientY: y, button }: PointerEvent): void {
    this.end();
    this.wasHeld = false;
    this.start = { x, y };
    if (button !== 0) return;
    this.timer = setTimeout(() => {
      this.wasHeld = true;
      this.longPress.emit();
    }, HOLD_TIME);
  }

  protected move({ clientX, clientY }: PointerEvent): void {
    const { x, y } = this.start;
    if (Math.hypot(clientX - x, clientY - y) > TOLERANCE) this.end();
  }

  protected release(): void {
    this.end();
    if (!this.wasHeld) return;
    // Something else may lie under the finger by now.
    guardFromDoubleTap();
    // A click that comes later is a screen reader's, or a key's.
    setTimeout(() => (this.wasHeld = false));
  }

  protected end(): void {
    clearTimeout(this.timer);
  }

  private swallow(click: Event): void {
    if (this.wasHeld) click.stopImmediatePropagation();
    this.wasHeld = false;
  }
}
