import { ChangeDetectionStrategy, Component, input, output, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { EditDialog } from '../../app/core/widgets/edit-dialog';

/** What can be answered to a request for approval. */
export const responses = [
  { name: 'Approve' },
  { name: 'Deny' },
  { name: 'Request More Information' },
];

/**
 * The dialog in which a message is answered. The service takes no replies: none can be submitted, and no screen opens
 * it.
 */
@Component({
  selector: 'reply-dialog',
  imports: [EditDialog, IonButton, IonTextarea],
  template: `
    <edit-dialog heading="Reply" [isOpen]="isOpen()" (closed)="closed.emit()">
      <ion-textarea
        fill="outline"
        aria-label="Reply"
        placeholder="Reply here..."
        [rows]="6"
        [value]="message()"
        (ionInput)="message.set($event.detail.value ?? '')"
      />
      <ion-button disabled>Submit</ion-button>
      <ion-button fill="clear" (click)="closed.emit()">Cancel</ion-button>
    </edit-dialog>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReplyDialog {
  readonly isOpen = input.required<boolean>();
  readonly closed = output();
  /** Stays when the dialog is closed and opened again. */
  protected readonly message = signal('');
}
