import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { flagOutline, lockClosedOutline, lockOpenOutline } from 'ionicons/icons';
import { OSDManagerService } from '../../../../../common/cash/osd-manager.service';
import { LatestRun } from '../../../../core/async/latest-run';
import { Clock } from '../../../../core/clock';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { listen } from '../../../../core/event-bus';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { NavigationHistory } from '../../../../core/navigation/navigation-history';
import { LocalizationTranslatePipe } from '../../../../core/vocabulary/localization-translate.pipe';
import { OutletChoice } from '../../../../domain/outlets/outlet-choice';
import { OsdManagerModel } from '../osd-manager-model';

addIcons({ flagOutline, lockClosedOutline, lockOpenOutline });

/** Which day of the outlet is cashed up. A day that has a cash sheet is locked. */
@Component({
  selector: 'cash-up-landing',
  imports: [
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonInput,
    LocalizationTranslatePipe,
  ],
  providers: [ScreenWork],
  templateUrl: './osd-cash-up-landing.view.html',
  styleUrl: './osd-cash-up-landing.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OsdCashUpLandingController {
  private readonly cashUp = inject(OsdManagerModel);
  private readonly client = inject(OSDManagerService);
  private readonly states = inject(StateService);
  private readonly history = inject(NavigationHistory);
  private readonly work = inject(ScreenWork);
  private readonly checks = new LatestRun();

  protected readonly businessDate = this.cashUp.businessDate;
  protected readonly locked = signal(false);
  private readonly isChecking = signal(false);
  protected readonly canStart = computed(
    () =>
      !!this.cashUp.companyId() && !!this.businessDate() && !this.locked() && !this.isChecking(),
  );

  constructor() {
    this.businessDate.set(inject(Clock).today());
    listen('companyChanged', (outletId) => this.open(outletId));
    this.open(inject(OutletChoice).current());
  }

  private open(outletId: string | null): void {
    this.locked.set(false);
    this.cashUp.reset(outletId ?? '');
    void this.businessDateChanged(this.businessDate());
  }

  protected async businessDateChanged(date: string): Promise<void> {
    const isLatest = this.checks.start();
    this.businessDate.set(date);
    this.isChecking.set(true);
    const request = this.client.getCashSummary(this.cashUp.companyId(), date || undefined);
    // The day is open when that cannot be checked: it is asked for again before the sheet is posted.
    const sheets = await this.work.cover(() => request.catch(() => []));
    if (!isLatest()) return;
    this.isChecking.set(false);
    if (!sheets.length) this.locked.set(false);
    else if (sheets[0].id) this.locked.set(true);
  }

  protected nextScreen(): void {
    if (!this.canStart()) return;
    this.cashUp.isUnderWay = true;
    void this.states.go('tab.osdCashManagmentSlides');
  }

  protected cancel(): void {
    if (this.history.backView()) void this.history.goBack();
    else history.back();
  }
}
