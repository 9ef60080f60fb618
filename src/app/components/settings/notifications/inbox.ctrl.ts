import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  Injector,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import {
  arrowBackOutline,
  notificationsOutline,
  refreshOutline,
  trashOutline,
} from 'ionicons/icons';
import { type MessageRecord, MessageService } from '../../../../common/messages/message.service';
import { inTime } from '../../../core/async/in-time';
import { LatestRun } from '../../../core/async/latest-run';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { FrameEnd, FrameStart, FrameTitle } from '../../../core/frame/title-bar';
import { FrameControls } from '../../../core/navigation/after-enter';
import type { ScreenMoments } from '../../../core/navigation/screen-state';
import { LongPress } from '../../../core/widgets/long-press';
import { LoadingImage } from '../../../core/widgets/loading/loading-image';
import { LongList } from '../../../core/widgets/long-list';
import { NotLoaded } from '../../../core/widgets/not-loaded';
import { ActionsButton } from '../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../core/widgets/row-actions/row-action';
import { matching } from '../../../core/widgets/search-bar/matching';
import { SearchBar } from '../../../core/widgets/search-bar/search-bar';
import { SearchButton } from '../../../core/widgets/search-bar/search-button';
import { EndInView } from './end-in-view';
import { InboxMessages } from './inbox-messages';
import { FROM_INBOX } from './message-access';
import { MessageRow } from './message-row';
import { MessageSearch } from './message-search';
import { MessageSelection } from './message-selection';

addIcons({ arrowBackOutline, notificationsOutline, refreshOutline, trashOutline });

/** Milliseconds that a new page stays covered, so that no tap meets a row on its way. */
const SETTLING = 500;
/** Milliseconds that a message waits until it is marked as read: the badge then no longer counts it. */
const MARKING = 1000;

const QUESTION = {
  title: 'Warning',
  text: 'Are you sure you want to delete selected messages?',
  closesWithScreen: true,
};

/** The person's notifications. */
@Component({
  selector: 'notification-inbox',
  imports: [
    ActionsButton,
    EndInView,
    FrameEnd,
    FrameStart,
    FrameTitle,
    IonButton,
    IonCheckbox,
    IonContent,
    IonIcon,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonList,
    LoadingImage,
    LongList,
    LongPress,
    MessageRow,
    NotLoaded,
    RowAction,
    SearchBar,
    SearchButton,
  ],
  providers: [InboxMessages, ScreenWork],
  templateUrl: './inbox.view.html',
  styleUrl: './inbox.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InboxCtrl implements ScreenMoments {
  private readonly client = inject(MessageService);
  private readonly work = inject(ScreenWork);
  private readonly dialogs = inject(Dialogs);
  private readonly states = inject(StateService);
  private readonly controls = inject(FrameControls);
  private readonly injector = inject(Injector);
  private readonly content = viewChild.required(IonContent);
  private readonly rows = viewChild(LongList);
  private readonly openings = new LatestRun();

  protected readonly list = inject(InboxMessages);
  protected readonly selection = new MessageSelection(this.list.messages);
  protected readonly search = new MessageSearch(this.list, () => this.scrollToTop());
  protected readonly found = computed(() =>
    matching(this.list.messages(), this.search.appliedText()),
  );

  constructor() {
    // A list that is loaded anew begins at its top.
    effect(() => {
      if (!this.list.messages().length) this.scrollToTop();
    });
  }

  left(): void {
    this.endSelection();
  }

  /** On a weak connection it goes on loading when nothing covers the screen any more; so does a refresh. */
  protected async getMessagesInfiniteScroll(): Promise<void> {
    await this.work.read(async () => {
      await inTime(this.list.getMessagesInfiniteScroll());
      await new Promise((resolve) => setTimeout(resolve, SETTLING));
    });
  }

  protected async doRefresh(): Promise<void> {
    await this.work.read(() => inTime(this.list.doRefresh()));
  }

  /** The message opens also when it could not be marked. */
  protected async readNotification(id: string): Promise<void> {
    const isLatest = this.openings.start();
    await inTime(
      this.client.markAsRead(id).catch(() => undefined),
      MARKING,
    );
    if (isLatest() && !this.work.isOver) void this.states.go('tab.message', { id }, FROM_INBOX);
  }

  protected async delete(message: MessageRecord): Promise<void> {
    const failure = errorPopup('The message could not be deleted. Please try again.');
    await this.work.change(() => this.list.delete(message), failure);
  }

  protected enableMultiSelectMode(message: MessageRecord, row: HTMLElement): void {
    const { top } = row.getBoundingClientRect();
    const isSearched = !!this.search.appliedText();
    // The whole list may have any number of rows above it.
    if (isSearched) this.rows()?.buildAll();
    if (this.search.isOpen()) this.search.toggleSearch();
    this.selection.begin(message);
    this.controls.backAction.set(() => this.endSelection());
    afterNextRender(() => void this.keepInPlace(row, top, isSearched), { injector: this.injector });
  }

  protected endSelection(): void {
    this.selection.end();
    this.controls.backAction.set(null);
  }

  protected async multiDelete(): Promise<void> {
    if (!this.selection.selected().length) {
      return this.dialogs.alert(errorPopup('At least one message must be selected!'));
    }
    if (!(await this.dialogs.confirm(QUESTION, { no: 'No', yes: 'Yes', destructive: true })))
      return;
    const messages = this.selection.take();
    await this.work.change(
      async () => {
        const failed = await this.list.deleteAll(messages);
        if (failed) throw new Error(`${failed} of ${messages.length} messages`);
      },
      (error) => errorPopup(`${(error as Error).message} could not be deleted. Please try again.`),
    );
  }

  /** The held row stays under the finger, but at the top of the list: there, "Select All Loaded" has to come into view. */
  private async keepInPlace(row: HTMLElement, top: number, isSearched: boolean): Promise<void> {
    const scroller = await this.content().getScrollElement();
    if (!scroller.scrollTop && !isSearched) return;
    scroller.scrollTop += row.getBoundingClientRect().top - top;
  }

  private scrollToTop(): void {
    void this.content().scrollToTop();
  }
}
