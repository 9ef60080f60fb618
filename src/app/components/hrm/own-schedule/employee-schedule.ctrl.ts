/*
 * Brings together the person's own week and their requests on shifts. The two are loaded side by
 * side, and computed lists match them, so the view follows whichever arrives later. Entering the
 * screen, changing the outlet or the week, and a request that went through each load the requests
 * again. Asking about a shift is left to ShiftAsking, whose true result sets off a reload of both.
 * The services are provided by the component itself, so their state lasts as long as this screen.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItemDivider } from '@ionic/angular/ion-item-divider';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import {
  chevronBack,
  chevronForward,
  clipboardOutline,
  informationCircleOutline,
  personAddOutline,
  thumbsDownOutline,
} from 'ionicons/icons';
import type { Shift } from '../../../../common/hrm/roster-records';
import type { RequestedShift } from '../../../../common/hrm/shift-request-records';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { nameAsMarkup } from '../../../core/dialogs/name-as-markup';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { listen } from '../../../core/event-bus';
import { AppLocale } from '../../../core/format/app-locale';
import { ConvertLocalDateToUserLocalePipe } from '../../../core/format/display.pipes';
import { convertLocalDateToUserLocale } from '../../../core/format/locale-dates';
import { shownTimes } from '../../../core/format/shift-text';
import { FrameEnd, FrameTitle } from '../../../core/frame/title-bar';
import type { ScreenMoments } from '../../../core/navigation/screen-state';
import { NotLoaded } from '../../../core/widgets/not-loaded';
import { RowAction } from '../../../core/widgets/row-actions/row-action';
import { FoldingList } from './folding-list';
import { OwnRequests } from './own-requests';
import { OwnWeek } from './own-week';
import { availableShifts, isOpenToRequests, ownShifts } from './request-matching';
import { placeOf, ShiftAsking } from './shift-asking';
import { ShiftRow } from './shift-row';
import { StatusMark } from './status-mark';

// Templates name icons by text, such as chevron-back, so each one has to be registered here first.
addIcons({
  chevronBack,
  chevronForward,
  clipboardOutline,
  informationCircleOutline,
  personAddOutline,
  thumbsDownOutline,
});

/** When the person works, which of it they would rather not, and what else they could work. */
@Component({
  selector: 'employee-schedule',
  imports: [
    ConvertLocalDateToUserLocalePipe,
    FoldingList,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonItemDivider,
    IonItemOptions,
    IonItemSliding,
    NotLoaded,
    RowAction,
    ShiftRow,
    StatusMark,
  ],
  providers: [OwnRequests, OwnWeek, ScreenWork, ShiftAsking],
  templateUrl: './employee-schedule.view.html',
  styleUrl: './employee-schedule.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmployeeRosterShiftsCtrl implements ScreenMoments {
  private readonly asking = inject(ShiftAsking);
  private readonly dialogs = inject(Dialogs);
  private readonly locale = inject(AppLocale);
  private readonly states = inject(StateService);
  private readonly work = inject(ScreenWork);
  protected readonly week = inject(OwnWeek);
  protected readonly requests = inject(OwnRequests);

  /**
   * The available shifts begin folded and the own ones unfolded.
   */
  protected readonly openShiftsToggle = signal(false);
  protected readonly myCurrentShiftsToggle = signal(true);

  /**
   * Null until both the requests and the bounds of the week are known, so the view can tell an
   * unknown number from a count of 0.
   */
  protected readonly available = computed(() => {
    const [known, bounds] = [this.requests.known(), this.week.bounds()];
    if (!known || !bounds) return null;
    const { availableShifts: shifts, personShiftRequests } = known;
    // The bounds of the shown week decide which rows go into which group.
    const { thisWeek, later } = availableShifts(shifts, personShiftRequests, bounds);
    const groups = [
      { name: 'Current Week', rows: thisWeek },
      { name: 'Upcoming Weeks', rows: later },
    ];
    // Two rows in this week and three later ones give a count of 5.
    return { groups, count: thisWeek.length + later.length };
  });
  /**
   * While the requests are unknown an empty list stands in for them, so the own shifts still show,
   * only without what was asked about them.
   */
  protected readonly employeesRosterShifts = computed(() =>
    ownShifts(this.week.shifts.entries() ?? [], this.requests.known()?.personShiftRequests ?? []),
  );

  /**
   * A template reaches only members of its class, so the imported functions are held as fields.
   */
  protected readonly isOpenToRequests = isOpenToRequests;
  protected readonly placeOf = placeOf;
  protected readonly shownTimes = shownTimes;

  constructor() {
    // The week takes the new outlet id directly. Answers still on their way for the former outlet
    // must not show up in it.
    listen('companyChanged', (outletId) => {
      void this.week.changeOutlet(outletId);
      void this.requests.load();
    });
  }

  /**
   * Loading starts with the entry and not in the constructor, so creating the component alone does
   * not make it call the server.
   */
  afterEnter(): void {
    this.load();
  }

  /**
   * Neither load waits for the other, so a failure of one does not hold up what the other can
   * show.
   */
  protected load(): void {
    void this.week.load();
    void this.requests.load();
  }

  /**
   * Repeats the requests alone: the week may be on the screen already when only they failed.
   */
  protected loadRequests(): void {
    void this.work.cover(() => this.requests.load());
  }

  protected previousWeekEmployeeShifts(): void {
    this.showWeek(-1);
  }

  protected nextWeekEmployeeShifts(): void {
    this.showWeek(1);
  }

  /**
   * Dates are compared as text in year-month-day form. On 2027-03-02 a shift of 2027-03-01 is
   * past, while one of the same day is not and can still be dropped.
   */
  protected isPast({ shiftDate }: Shift): boolean {
    return shiftDate < this.week.today;
  }

  protected async dropShift(shift: Shift): Promise<void> {
    const section = this.week.empShiftSectionDetail(shift.rosterSectionId);
    // Only a true result reloads; the new request then comes back from the service and marks its
    // shift.
    if (await this.asking.dropShiftRequestByEmp(shift, section)) this.load();
  }

  protected async pickUpShift(shift: RequestedShift): Promise<void> {
    if (await this.asking.sendOpenShiftRequest(shift)) this.load();
  }

  protected pastDropShiftPopup(shift: Shift): void {
    // The parts become one markup text with a line break between them; the empty entry leaves a
    // blank line before the explanation.
    const markup = [
      convertLocalDateToUserLocale(this.locale.getLocale(), shift.shiftDate),
      shownTimes(shift),
      nameAsMarkup(this.week.empShiftSectionDetail(shift.rosterSectionId)),
      '',
      'You <b>can not</b> request to drop this shift since this shift has already been passed. You can only request for future shifts.',
    ].join('<br/>');
    void this.dialogs.alert({ title: 'Past Shift', markup });
  }

  protected goToMyRequestPage(): void {
    void this.states.go('tab.myRequests');
  }

  /**
   * The requests are fetched anew at every step. Their split into current and upcoming weeks needs
   * no call here, since it follows the bounds of the week by itself.
   */
  private showWeek(weeks: -1 | 1): void {
    void this.week.show(weeks);
    void this.requests.load();
  }
}
