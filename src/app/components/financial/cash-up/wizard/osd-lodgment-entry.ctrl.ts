/*
 * Collects the lodgement lines and whether they go straight to the bank, and hands both on as one
 * part of the cash sheet. The lines are edited in the nested entry list, which works on the
 * entries of the shared cash-up model. When that list is done, its items are joined with the tick
 * as it stands at that moment.
 */
import { ChangeDetectionStrategy, Component, inject, output, signal } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import type { CashSheetBody } from '../../../../../common/cash/cash-sheet-records';
import { OsdManagerModel } from '../osd-manager-model';
import { LineEntry } from './line-entry';

/** The money that has left the tills for the safe or the bank. */
@Component({
  selector: 'lodgment-entry',
  imports: [IonCheckbox, LineEntry],
  template: `
    <line-entry
      [entries]="entries"
      (done)="done.emit({ lodgementsDirectToBank: inSafe(), lodgementItems: $event })"
    >
      Please enter all lodgements<br />dropped to safe or bank
      <ion-checkbox
        below
        labelPlacement="end"
        justify="start"
        [checked]="inSafe()"
        (ionChange)="inSafe.set($event.detail.checked)"
      >
        Lodgements are dropped directly to the bank
      </ion-checkbox>
    </line-entry>
  `,
  styles: `
    :host {
      display: contents;
    }
    ion-checkbox {
      min-height: 48px;
    }
    ion-checkbox::part(label) {
      white-space: normal;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OsdLodgmentEntryController {
  protected readonly entries = inject(OsdManagerModel).entries.lodgments;
  readonly done = output<Pick<CashSheetBody, 'lodgementsDirectToBank' | 'lodgementItems'>>();

  /** The service's name for it; ticked it means the bank. */
  protected readonly inSafe = signal(true);
}
