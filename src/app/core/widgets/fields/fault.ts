import { Directive, input } from '@angular/core';

/**
 * Marks a field of Ionic's, and shows below it what is wrong, for as long as something is:
 *
 *     <ion-input label="Name*" [fault]="showsMissing() && !name() && 'Required'" />
 */
@Directive({
  selector: 'ion-input[fault], ion-select[fault], ion-textarea[fault]',
  host: {
    '[attr.error-text]': 'fault() || null',
    '[class.ion-invalid]': '!!fault()',
    '[class.ion-touched]': '!!fault()',
    // At every key Ionic sets its two classes anew, from these.
    '[class.ng-invalid]': '!!fault()',
    '[class.ng-touched]': '!!fault()',
  },
})
export class Fault {
  readonly fault = input.required<FaultText>();
}

/** Nothing, while nothing is wrong. */
export type FaultText = string | false | null | undefined;
