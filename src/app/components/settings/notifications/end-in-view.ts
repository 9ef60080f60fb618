import { DestroyRef, Directive, ElementRef, inject, output } from '@angular/core';

/**
 * Stands at the end of a list, and tells when it is in view: from the start, or once somebody has scrolled there.
 * To have it checked again, it is made anew.
 */
@Directive({ selector: '[endInView]' })
export class EndInView {
  readonly endInView = output();

  constructor() {
    const observer = new IntersectionObserver((entries) => {
      if (entries.some(({ isIntersecting }) => isIntersecting)) this.endInView.emit();
    });
    observer.observe(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement);
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }
}
