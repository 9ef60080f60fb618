import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  input,
  model,
  signal,
  ViewEncapsulation,
} from '@angular/core';

/**
 * Shows one of its child elements, from 0 on. People swipe to the others, and `shown` follows; set, it moves there.
 *
 *     <slide-box [(shown)]="step" [mayGoOn]="isFilledIn()">
 *       <section>…</section>
 *       <section>…</section>
 *     </slide-box>
 */
@Component({
  selector: 'slide-box',
  template: '<ng-content />',
  styleUrl: './slide-box.css',
  // The slides belong to the screen around.
  encapsulation: ViewEncapsulation.None,
  host: {
    // A slide may hold nothing that takes the focus: the arrow keys lead on from it.
    tabindex: '0',
    '(scroll)': 'follow()',
    '(wheel)': 'goal = null',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SlideBox {
  readonly shown = model.required<number>();
  /** Otherwise no swipe leads past the slide that shows. The way back stays open. */
  readonly mayGoOn = input(true);

  private readonly box = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly slides = signal<readonly HTMLElement[]>([]);
  /** Where the box is moving by itself: slides on the way there are not shown. */
  protected goal: number | null = null;

  constructor() {
    const readSlides = () => this.slides.set([...this.box.children] as HTMLElement[]);
    const changes = new MutationObserver(readSlides);
    const sizes = new ResizeObserver(() => {
      this.moveTo(this.shown(), 'instant');
      this.showFocused();
    });
    changes.observe(this.box, { childList: true });
    sizes.observe(this.box);
    inject(DestroyRef).onDestroy(() => {
      changes.disconnect();
      sizes.disconnect();
    });
    this.box.addEventListener('touchstart', (touch) => this.take(touch), { passive: true });
    afterRenderEffect(() => this.arrange(this.shown(), this.mayGoOn()));
    afterRenderEffect(() => {
      if (this.slides().length) this.moveTo(this.shown());
    });
  }

  protected follow(): void {
    const position = this.box.scrollLeft / this.box.clientWidth;
    const slide = Math.round(position);
    const isThere = Math.abs(position - slide) < 0.01;
    if (!isThere || (this.goal !== null && this.goal !== slide)) return;
    this.goal = null;
    this.shown.set(slide);
  }

  /** From here on the finger leads. Elsewhere on the screen it would pull the side menu in. */
  private take(touch: Event): void {
    this.goal = null;
    touch.stopPropagation();
  }

  /** Smoothly, for who doesn't mind. */
  private moveTo(slide: number, behavior: ScrollBehavior = 'auto'): void {
    const left = slide * this.box.clientWidth;
    if (Math.abs(this.box.scrollLeft - left) < 1) return;
    this.goal = slide;
    this.box.scrollTo({ left, behavior });
  }

  /** The keyboard takes its place from the slide, and may hide the field that it is for. */
  private showFocused(): void {
    const focused = document.activeElement;
    if (focused && this.box.contains(focused)) focused.scrollIntoView({ block: 'nearest' });
  }

  private arrange(shown: number, mayGoOn: boolean): void {
    const slides = this.slides();
    const hadFocus = slides.some(
      (slide, index) => index !== shown && slide.contains(document.activeElement),
    );
    for (const [index, slide] of slides.entries()) {
      slide.toggleAttribute('inert', index !== shown);
      slide.classList.toggle('out-of-reach', index > shown && !mayGoOn);
    }
    if (!hadFocus) return;
    slides[shown]?.setAttribute('tabindex', '-1');
    slides[shown]?.focus({ preventScroll: true });
  }
}
