import { afterNextRender, ElementRef, inject, Injector } from '@angular/core';

/** Gives the way to bring a component's first marked field into view. Call it where `inject` works. */
export function faultFinder(): () => void {
  const injector = inject(Injector);
  const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
  const show = () =>
    nativeElement
      .querySelector('.ion-invalid')
      ?.scrollIntoView({ block: 'center', behavior: 'smooth' });
  return () => afterNextRender(show, { injector });
}
