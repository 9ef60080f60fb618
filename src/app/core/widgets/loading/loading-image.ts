import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The turning gear that stands in a place that is still loading. */
@Component({
  selector: 'loading-image',
  template: '',
  styles: `
    :host {
      display: block;
      height: 50px;
      background: url('./Gear_Set.svg') center / 50px no-repeat;
    }
  `,
  host: { role: 'img', 'aria-label': 'Loading' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoadingImage {}
