/*
 * Offers the outlets and, when one is picked, makes it the current outlet for the app and moves on
 * to the target screen.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { StateService } from '@uirouter/core';
import { FrameTitle } from '../../../app/core/frame/title-bar';
import { LocalizationTranslatePipe } from '../../../app/core/vocabulary/localization-translate.pipe';
import { OutletChoice } from '../../../app/domain/outlets/outlet-choice';
import { OutletList } from '../../../app/domain/outlets/outlet-list';

/** Chooses the outlet whose accounts are to be seen. */
@Component({
  selector: 'account-outlets',
  imports: [FrameTitle, IonContent, LocalizationTranslatePipe, OutletList],
  templateUrl: './account-outlets.view.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AccountOutletsCtrl {
  private readonly outlets = inject(OutletChoice);
  private readonly states = inject(StateService);
  /** The screen that a chosen outlet leads to. */
  protected readonly target: string = 'tab.account-dash';

  protected setCurrentCompanyId(id: string): void {
    // Chosen before navigating, because the dashboard loads the figures of the current outlet and
    // does not read the id from its route. In the other order it could start with the previous
    // one.
    this.outlets.choose(id);
    void this.states.go(this.target, { id });
  }
}
