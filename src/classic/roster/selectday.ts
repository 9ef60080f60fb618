import { DestroyRef, Directive, ElementRef, inject, signal } from '@angular/core';

/** One button of the whole app. */
const marked = signal<Element | null>(null);

/** Marks the button that was tapped last, and no other. */
@Directive({
  selector: '[selectday]',
  host: {
    '[class.circular-button]': 'isMarked()',
    '[attr.aria-pressed]': 'isMarked()',
    '(click)': 'mark()',
  },
})
export class SelectDay {
  private readonly button = inject<ElementRef<Element>>(ElementRef).nativeElement;

  constructor() {
    inject(DestroyRef).onDestroy(() => {
      if (this.isMarked()) marked.set(null);
    });
  }

  protected isMarked(): boolean {
    return marked() === this.button;
  }

  protected mark(): void {
    marked.set(this.button);
  }
}
