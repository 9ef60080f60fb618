/*
 * Draws one inbox row from the record its parent hands in: month, day and weekday of the send
 * date, then subject and sender. The unread mark goes out twice, as a class for the eye and as
 * hidden text for screen readers. It needs `messageRead` to be exactly `false`, so a record
 * without that field looks read.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import type { MessageRecord } from '../../../../common/messages/message.service';
import { UserLocaleDatePipe } from '../../../core/format/display.pipes';

/** What a row of the inbox says of its message. */
@Component({
  selector: 'message-row',
  imports: [IonBadge, UserLocaleDatePipe],
  template: `
    @let date = message().sendDate;
    <time>
      <span>{{ date | userLocaleDate: 'MMM' }}</span>
      <strong>{{ date | userLocaleDate: 'D' }}</strong>
      <span>{{ date | userLocaleDate: 'dddd' }}</span>
    </time>
    <span>
      <span class="subject" [class.unread]="message().messageRead === false">
        @if (message().messageRead === false) {
          <span class="visually-hidden">Unread: </span>
        }
        {{ message().subject }}
        @if (message().urgent) {
          <ion-badge color="danger" role="img" aria-label="Urgent">!</ion-badge>
        }
      </span>
      <span class="sender">From: {{ message().fromPersonName }}</span>
    </span>
  `,
  styleUrl: './message-row.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MessageRow {
  /**
   * A field changed inside the same object does not notify this signal; hand in a new object to
   * have the row drawn again.
   */
  readonly message = input.required<MessageRecord>();
}
