import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { arrowBackOutline, trashOutline } from 'ionicons/icons';
import { type MessageRecord, MessageService } from '../../../../common/messages/message.service';
import { inTime } from '../../../core/async/in-time';
import { LoadedRecord } from '../../../core/async/loaded-record';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { MomentFormatPipe } from '../../../core/format/display.pipes';
import { BackButton } from '../../../core/frame/back-button';
import { FrameEnd, FrameStart, FrameTitle } from '../../../core/frame/title-bar';
import { FrameControls } from '../../../core/navigation/after-enter';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { NavigationHistory } from '../../../core/navigation/navigation-history';
import type { ScreenMoments } from '../../../core/navigation/screen-state';
import { OutsideMarkup } from '../../../core/outside-markup';
import { LoadState } from '../../../core/widgets/loading/load-state';
import { PersonPhoto } from '../../../domain/employees/person-photo';
import { deleteMessage } from './message-deletion';

addIcons({ arrowBackOutline, trashOutline });

/** One notification, opened from the inbox or from the push message that announced it. */
@Component({
  selector: 'message-detail',
  imports: [
    FrameEnd,
    FrameStart,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    LoadState,
    MomentFormatPipe,
    OutsideMarkup,
    PersonPhoto,
  ],
  providers: [ScreenWork],
  templateUrl: './message-detail.view.html',
  styleUrl: './message-detail.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MessageDetailCtrl implements ScreenMoments {
  private readonly client = inject(MessageService);
  private readonly work = inject(ScreenWork);
  private readonly states = inject(StateService);
  private readonly history = inject(NavigationHistory);
  private readonly back = inject(BackButton);
  private readonly controls = inject(FrameControls);
  private readonly id = inject(CURRENT_SCREEN).params['id'] as string;

  protected readonly message = new LoadedRecord<MessageRecord>();

  constructor() {
    void this.load();
  }

  afterEnter(): void {
    this.controls.backAction.set(() => void this.goBack());
  }

  left(): void {
    this.controls.backAction.set(null);
  }

  /** On a weak connection it goes on loading when nothing covers the screen any more. */
  protected async load(): Promise<void> {
    const loading = () => this.message.load(this.id, () => this.client.getMessage(this.id));
    await this.work.cover(() => inTime(loading()));
  }

  protected async delete(): Promise<void> {
    const failure = errorPopup('The message could not be deleted. Please try again.');
    await this.work.change(
      () => deleteMessage(this.client, this.id),
      failure,
      () => this.openInbox(),
    );
  }

  /** A push message can open it right after the sign-in, to which nothing leads back. */
  protected goBack(): Promise<unknown> {
    const isFromFrame = /^(tab|staffportal)\./.test(this.history.backView()?.name ?? '');
    // The frame's own step back begins no second delivery in place of the one that somebody was at.
    return isFromFrame ? this.back.goBack() : this.openInbox();
  }

  /** Nothing leads back from there to this message. */
  private openInbox(): Promise<unknown> {
    return this.states.go('tab.inbox', {}, { location: 'replace' });
  }
}
