/*
 * Shows the choice between sending edits and sending with approval, and reports it to
 * DraftSubmission. The popover is open exactly while menuAt holds a tap event, which also tells it
 * where to appear. Dismissing it reports null, which ends the waiting submission without sending.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { IonPopover } from '@ionic/angular/ion-popover';
import { DocumentInHand } from '../document-in-hand';
import { DraftSubmission } from './draft-submission';

/** The ways in which a document can be submitted that the person may also approve. */
@Component({
  selector: 'submit-menu',
  imports: [IonItem, IonList, IonPopover],
  template: `
    <ion-popover
      alignment="end"
      [isOpen]="!!submission.menuAt()"
      [event]="submission.menuAt()"
      (didDismiss)="submission.choose(null)"
    >
      <ng-template>
        <ion-list aria-label="Submit" lines="none">
          <ion-item button [detail]="false" (click)="submission.choose('edits')">
            Submit Edits
          </ion-item>
          @if (inHand.canInvoice()) {
            <ion-item button [detail]="false" (click)="submission.choose('approve')">
              Submit &amp; Approve
            </ion-item>
          }
        </ion-list>
      </ng-template>
    </ion-popover>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SubmitMenu {
  /**
   * Must be the same instance that the editor's button uses, since the waiting promise lives in
   * it; the editor component provides it.
   */
  protected readonly submission = inject(DraftSubmission);
  /**
   * canInvoice decides whether the approval entry is listed; "Submit Edits" is there regardless.
   */
  protected readonly inHand = inject(DocumentInHand);
}
