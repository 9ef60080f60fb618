import { Injectable } from '@angular/core';

/** Moves the slides in the part of a screen that provides it. No screen does so yet. */
@Injectable()
export class SlideCtrl {
  /** Dispatches "slideBox.nextSlide" and "slideBox.previousSlide". */
  readonly events = new EventTarget();

  next(): void {
    this.events.dispatchEvent(new Event('slideBox.nextSlide'));
  }

  previous(): void {
    this.events.dispatchEvent(new Event('slideBox.previousSlide'));
  }

  slideChanged(index: number): void {
    console.log(`Slide changed to ${index}`);
  }
}
