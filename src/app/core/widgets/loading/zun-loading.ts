import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { LoadingImage } from './loading-image';

/** `<div [zunLoading]="loading()">…</div>`: shows the loading image in place of its content while the value is true. */
@Component({
  selector: '[zunLoading]',
  imports: [LoadingImage],
  template: `
    @if (zunLoading() === true) {
      <loading-image />
    } @else {
      <ng-content />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ZunLoading {
  readonly zunLoading = input.required<unknown>();
}
