/*
 * Loads all messages of the stored person and opens the one that is tapped. MultipleViewsManager
 * decides how: while it is active, the id is passed to the view named "view-message"; otherwise
 * the router goes to a state of its own. ViewMessageCtrl receives the id either way and fetches
 * the message itself.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import { LoadedList } from '../../../app/core/async/loaded-list';
import { UserLocaleDatePipe } from '../../../app/core/format/display.pipes';
import { FrameTitle } from '../../../app/core/frame/title-bar';
import { markupText } from '../../../app/core/outside-markup';
import { LoadState } from '../../../app/core/widgets/loading/load-state';
import { MultipleViewsManager } from '../../../app/core/widgets/multiple-views/multiple-views-manager';
import { PersonPhoto } from '../../../app/domain/employees/person-photo';
import { type MessageRecord, MessageService } from '../../../common/messages/message.service';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { NO_MESSAGE } from './view-message.ctrl';

const PAGE_SIZE = 100;

/** The person's messages. The one that is tapped shows beside them, or on a screen of its own. */
@Component({
  selector: 'message-list',
  imports: [
    FrameTitle,
    IonContent,
    IonItem,
    IonLabel,
    IonList,
    LoadState,
    PersonPhoto,
    UserLocaleDatePipe,
  ],
  templateUrl: './message-list.view.html',
  styleUrl: './message-list.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MessageListCtrl {
  private readonly client = inject(MessageService);
  private readonly states = inject(StateService);
  private readonly views = inject(MultipleViewsManager);
  /**
   * Read once, when the list is created; a person stored later does not reach this instance.
   */
  private readonly personId = inject(LocalStorageService).get('currentPersonId') ?? '';

  protected readonly messages = new LoadedList<MessageRecord>();
  protected readonly selectedMessageId = signal(NO_MESSAGE);
  protected readonly markupText = markupText;

  constructor() {
    void this.load();
    // Tells the view beside the list to show no message, in step with the selection, which also
    // starts at NO_MESSAGE.
    if (this.views.isActive()) this.views.updateView('view-message', { messageId: NO_MESSAGE });
  }

  protected async load(): Promise<void> {
    await this.messages.load(this.personId, () => this.all());
  }

  /**
   * The row is selected and the message opened without waiting for the service to mark it as read,
   * and a failure there is passed over, so it cannot keep the message from showing.
   */
  protected changeMessage({ id: messageId }: MessageRecord): void {
    this.selectedMessageId.set(messageId);
    // Else it would still count among the unread ones.
    void this.client.markAsRead(messageId).catch(() => undefined);
    if (this.views.isActive()) this.views.updateView('view-message', { messageId });
    else void this.states.go('staffportal.viewMessage', { messageId });
  }

  /** Page by page, until one is empty. */
  private async all(): Promise<MessageRecord[]> {
    // One that arrives meanwhile moves another to the next page, where it comes again.
    const messages = new Map<string, MessageRecord>();
    // A short page does not end the loop: 250 messages come as 100, 100 and 50, and a fourth
    // request finds the empty page. If a request fails, the pages read so far are dropped with it.
    for (let page = 0; ; page++) {
      const answer = await this.client.getPage(this.personId, { page, pageSize: PAGE_SIZE });
      // Deleted messages are taken out only here, at the end, so a page of nothing but deleted
      // ones does not stop the reading early.
      if (!answer?.items?.length) return [...messages.values()].filter(({ deleted }) => !deleted);
      for (const message of answer.items) messages.set(message.id, message);
    }
  }
}
