/*
 * Lets the user pick the day to cash up and start the steps for it. Opening the screen or changing
 * the outlet resets the shared cash-up model, then either checks the day chosen by hand or asks
 * for the outlet's business date and checks that. Each check looks for cash sheets of the day and
 * locks it if there is one. Asking and checking share one run counter, so the newest request wins
 * whichever kind it is. Starting marks the cash-up as under way and goes to the steps.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  signal,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { flagOutline, lockClosedOutline, lockOpenOutline } from 'ionicons/icons';
import { OSDManagerService } from '../../../../../common/cash/osd-manager.service';
import { LatestRun } from '../../../../core/async/latest-run';
import { listen } from '../../../../core/event-bus';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { NavigationHistory } from '../../../../core/navigation/navigation-history';
import { LocalizationTranslatePipe } from '../../../../core/vocabulary/localization-translate.pipe';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { BusinessDates } from '../../../../domain/outlets/business-dates';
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
    IonSpinner,
    LocalizationTranslatePipe,
    NotLoaded,
  ],
  templateUrl: './osd-cash-up-landing.view.html',
  styleUrl: './osd-cash-up-landing.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OsdCashUpLandingController {
  private readonly cashUp = inject(OsdManagerModel);
  private readonly client = inject(OSDManagerService);
  private readonly states = inject(StateService);
  private readonly history = inject(NavigationHistory);
  private readonly outlets = inject(OutletChoice);
  private readonly dates = inject(BusinessDates);
  private readonly checks = new LatestRun();

  protected readonly businessDate = this.cashUp.businessDate;
  protected readonly outletName = computed(() => this.outlets.nameOf(this.cashUp.companyId()));
  /** Nobody could tell which day it is, and none is chosen yet. */
  protected readonly isWithoutDate = computed(() => this.isUntold() && !this.businessDate());
  /**
   * Stays true when a day is entered by hand, so emptying the field again brings back the message
   * that no date could be loaded.
   */
  private readonly isUntold = signal(false);
  protected readonly locked = signal(false);
  protected readonly isChecking = signal(false);
  protected readonly canStart = computed(
    () =>
      !!this.cashUp.companyId() && !!this.businessDate() && !this.locked() && !this.isChecking(),
  );

  /** Somebody has chosen a day: it stays at another outlet, too. */
  private isChosen = false;

  constructor() {
    // Its late day would become that of the cash-up begun since.
    inject(DestroyRef).onDestroy(() => this.checks.cancel());
    // The model outlives this screen and its reset leaves the day alone, so a day from an earlier
    // visit has to be removed here.
    this.businessDate.set('');
    listen('companyChanged', (outletId) => void this.open(outletId));
    void this.open(this.outlets.current());
  }

  private async open(outletId: string | null): Promise<void> {
    this.locked.set(false);
    this.cashUp.reset(outletId ?? '');
    // Reset has just set the new outlet, and both branches read it from the model. Without that
    // order they would ask about the outlet before.
    if (this.isChosen) await this.check(this.businessDate());
    else await this.propose();
  }

  /** After midnight the evening's takings still belong to the day before: the device's date will not do. */
  protected async propose(): Promise<void> {
    const isLatest = this.checks.start();
    this.businessDate.set('');
    this.isUntold.set(false);
    // Keeps the start blocked while the date is loading. If none is told, the check of the empty
    // date below takes the mark away again.
    this.isChecking.set(true);
    const date = await this.dates.told(this.cashUp.companyId());
    if (!isLatest()) return;
    this.isUntold.set(date === null);
    await this.check(date ?? '');
  }

  protected async businessDateChanged(date: string): Promise<void> {
    this.isChosen = !!date;
    await this.check(date);
  }

  private async check(date: string): Promise<void> {
    // Started for an empty date, too: it outdates the request for the day before, whose late
    // answer could otherwise still set the lock.
    const isLatest = this.checks.start();
    this.businessDate.set(date);
    this.isChecking.set(!!date);
    if (!date) return;
    // The outlet is read here, before the await, so the request belongs to the outlet for which
    // the check was begun.
    const request = this.client.getCashSummary(this.cashUp.companyId(), date);
    // The day is open when that cannot be checked: it is asked for again before the sheet is posted.
    const sheets = await request.catch(() => []);
    if (!isLatest()) return;
    this.isChecking.set(false);
    if (!sheets.length) this.locked.set(false);
    else if (sheets[0].id) this.locked.set(true);
  }

  protected nextScreen(): void {
    if (!this.canStart()) return;
    // Has to come before the navigation: the state of the steps reads this flag and redirects to
    // the landing while it is false.
    this.cashUp.isUnderWay = true;
    void this.states.go('tab.osdCashManagmentSlides');
  }

  protected cancel(): void {
    // The app's own history goes first. The plain "history" in the other branch is the browser's.
    if (this.history.backView()) void this.history.goBack();
    else history.back();
  }
}
