import { booleanAttribute, ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { LoadedRecord } from '../../async/loaded-record';
import { NotLoaded } from '../not-loaded';
import { LoadingImage } from './loading-image';

/**
 * Says that a record or a list loads, or that it could not be loaded. Once it is there, nothing is left to say:
 *
 *     <load-state what="The checks" [of]="checks" (again)="loadChecks()" />
 *     @if (checks.entries(); as entries) { … }
 *
 * With `onlyFailure` something else on the screen shows that it loads.
 */
@Component({
  selector: 'load-state',
  imports: [LoadingImage, NotLoaded],
  template: `
    @if (of().failed() && !of().loading()) {
      <not-loaded [what]="what()" [isOld]="!!of().record()" (again)="again.emit()" />
    } @else if (!of().record() && !onlyFailure()) {
      <loading-image />
    }
  `,
  styles: `
    :host:empty {
      display: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoadState {
  /** As the text begins, such as "The checks". */
  readonly what = input.required<string>();
  readonly of = input.required<LoadedRecord<unknown>>();
  readonly onlyFailure = input(false, { transform: booleanAttribute });
  readonly again = output();
}
