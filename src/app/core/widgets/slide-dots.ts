import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';

/** Below a `<slide-box>`: says that there is more to swipe to, and leads there too. */
@Component({
  selector: 'slide-dots',
  template: `
    @for (name of names(); track name) {
      <button
        type="button"
        [attr.aria-label]="name"
        [attr.aria-current]="shown() === $index"
        (click)="shown.set($index)"
      ></button>
    }
  `,
  styles: `
    :host {
      display: flex;
      justify-content: center;
    }
    button {
      width: 48px;
      height: 48px;
      background: radial-gradient(circle, var(--line) 5px, transparent 6px);
    }
    button[aria-current='true'] {
      background-image: radial-gradient(circle, var(--accent) 5px, transparent 6px);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SlideDots {
  /** Of the slides, in their order. */
  readonly names = input.required<readonly string[]>();
  readonly shown = model.required<number>();
}
