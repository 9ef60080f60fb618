/*
 * Shows one message, whose id comes from the parameters of the current screen or, later, from
 * updates to the "view-message" view. Both ways lead through show(), which either loads the record
 * or clears it. The list beside it sends those updates.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { LoadedRecord } from '../../../app/core/async/loaded-record';
import { UserLocaleDatePipe } from '../../../app/core/format/display.pipes';
import { FrameTitle } from '../../../app/core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../app/core/navigation/current-screen';
import { OutsideMarkup } from '../../../app/core/outside-markup';
import { LoadState } from '../../../app/core/widgets/loading/load-state';
import { MultipleViewsManager } from '../../../app/core/widgets/multiple-views/multiple-views-manager';
import { PersonPhoto } from '../../../app/domain/employees/person-photo';
import { type MessageRecord, MessageService } from '../../../common/messages/message.service';

/** The id that no message has. */
export const NO_MESSAGE = '0';

/** One message: that of the address, or the one that was tapped in the list beside it. */
@Component({
  selector: 'view-message',
  imports: [FrameTitle, IonContent, LoadState, OutsideMarkup, PersonPhoto, UserLocaleDatePipe],
  templateUrl: './view-message.view.html',
  styleUrl: '../portal-page.css',
  styles: `
    header {
      display: flex;
      gap: var(--space-3);
      align-items: center;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ViewMessageCtrl {
  private readonly client = inject(MessageService);
  private readonly views = inject(MultipleViewsManager);
  private messageId = '';

  protected readonly message = new LoadedRecord<MessageRecord>();
  /** Beside the list, the title bar is the list's. */
  protected readonly standsAlone = !this.views.isActive();

  constructor() {
    // Beside the list there may be no such parameter; show() then takes its default and clears the
    // record.
    this.show(inject(CURRENT_SCREEN).params['messageId'] as string | undefined);
    this.views.updated<{ messageId: string }>('view-message', ({ messageId }) =>
      this.show(messageId),
    );
  }

  protected load(): void {
    // Copied first, so that the request asks for the same id that the record was given, even if
    // another message is chosen in between.
    const { messageId } = this;
    void this.message.load(messageId, () => this.client.getMessage(messageId));
  }

  /**
   * NO_MESSAGE counts as no id: '0' clears the record without a request, while '42' is remembered
   * and loaded.
   */
  protected show(messageId = ''): void {
    this.messageId = messageId === NO_MESSAGE ? '' : messageId;
    if (this.messageId) this.load();
    else this.message.clear();
  }
}
