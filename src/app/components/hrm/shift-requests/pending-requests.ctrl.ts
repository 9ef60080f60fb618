/*
 * Shows the shift requests of a day in an open and a closed tab, narrowed by a filter, and lets a
 * manager answer them. Choosing a week or a day changes the shared RosterWeek and then loads
 * DayRequests, from whose entries the visible lists are computed. Answers go through
 * AnswerSending, which reloads the same DayRequests, so the lists follow without further steps.
 * Both services are provided by this component, and a new screen therefore starts with new ones.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonList } from '@ionic/angular/ion-list';
import { IonModal } from '@ionic/angular/ion-modal';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { addIcons } from 'ionicons';
import {
  checkmarkOutline,
  closeOutline,
  eyeOutline,
  informationCircleOutline,
} from 'ionicons/icons';
import type {
  RequestedShift,
  ShiftRequest,
  ShiftRequestGroup,
} from '../../../../common/hrm/shift-request-records';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { nameAsMarkup } from '../../../core/dialogs/name-as-markup';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { listen } from '../../../core/event-bus';
import { momentFormat } from '../../../core/format/locale-dates';
import { FrameTitle } from '../../../core/frame/title-bar';
import { LongList } from '../../../core/widgets/long-list';
import { NotLoaded } from '../../../core/widgets/not-loaded';
import { ActionsButton } from '../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../core/widgets/row-actions/row-action';
import { RosterWeek } from '../roster-week';
import { SchedulingOutlet } from '../scheduling-outlet';
import { type StripDay, WeekStrip } from '../week-strip';
import { AnswerSending } from './answer-sending';
import { type Answer, canBeApproved, isDrop } from './answers';
import { DayRequests } from './day-requests';
import { RequestApproval } from './request-approval';
import {
  closedRequests,
  isPending,
  openRequests,
  type RequestFilter,
  requestsThatCount,
} from './request-lists';
import { RequestRow } from './request-row';
import { requesterName, notesMarkup, placeOf, requestMarkup } from './request-texts';
import { SeveralRequests } from './several-requests';

addIcons({
  checkmarkOutline,
  closeOutline,
  eyeOutline,
  informationCircleOutline,
});

type Tab = 'open' | 'closed';

/** What staff ask about the shifts of a day, and what they were answered. */
@Component({
  selector: 'pending-requests',
  imports: [
    ActionsButton,
    FrameTitle,
    IonContent,
    IonIcon,
    IonItemOptions,
    IonItemSliding,
    IonList,
    IonModal,
    IonSegment,
    IonSegmentButton,
    IonSelect,
    IonSelectOption,
    LongList,
    NotLoaded,
    RequestRow,
    RowAction,
    SeveralRequests,
    WeekStrip,
  ],
  providers: [AnswerSending, DayRequests, RequestApproval, ScreenWork],
  templateUrl: './pending-requests.view.html',
  styleUrl: '../row-list.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PendingRequestsCtrl {
  private readonly outlet = inject(SchedulingOutlet);
  private readonly sending = inject(AnswerSending);
  private readonly dialogs = inject(Dialogs);
  protected readonly week = inject(RosterWeek);
  protected readonly requests = inject(DayRequests);
  protected readonly approval = inject(RequestApproval);

  protected readonly filter = signal<RequestFilter>('all');
  /**
   * One tab for each filter: switching to closed under 'drop' leaves 'all' on open.
   */
  private readonly tabs = signal<Record<RequestFilter, Tab>>({
    all: 'open',
    drop: 'open',
    'open shifts': 'open',
  });
  protected readonly tab = computed(() => this.tabs()[this.filter()]);

  /**
   * Follows the week's signals, so the mark of a day changes once its pending requests have been
   * loaded again.
   */
  protected readonly days = computed(() =>
    this.week.days().map(({ date }): StripDay => ({
      date,
      locked: this.week.isLocked(date),
      marks: this.week.hasRequestPending(date) ? ['requests'] : [],
    })),
  );
  /**
   * Entries that aren't loaded count as an empty list, here and for the closed ones.
   */
  protected readonly open = computed(() =>
    openRequests(this.requests.pending.entries() ?? [], this.filter()),
  );
  protected readonly closed = computed(() =>
    closedRequests(this.requests.closed.entries() ?? [], this.filter()),
  );
  /**
   * Gives the list object and not its entries, so that the state of its loading can be read as
   * well.
   */
  protected readonly shownList = computed(() =>
    this.tab() === 'open' ? this.requests.pending : this.requests.closed,
  );
  /** What the empty lists say they miss. */
  protected readonly what = computed(
    () => ({ all: '', drop: 'drop shift ', 'open shifts': 'open shift ' })[this.filter()],
  );

  /**
   * A key and not the group itself, because a reload brings new objects. The lookup below then
   * finds the current group, or undefined once it is gone or the filter hides it.
   */
  protected readonly viewedKey = signal<string | null>(null);
  /** The shift whose several requests are on show, as it is known now. */
  protected readonly multipleShiftRequest = computed(() =>
    this.open().find((group) => keyOf(group) === this.viewedKey()),
  );

  /**
   * Templates reach only members of their class, so the imported functions are repeated here as
   * fields.
   */
  protected readonly canBeApproved = canBeApproved;
  protected readonly isDrop = isDrop;
  protected readonly isPending = isPending;
  protected readonly keyOf = keyOf;
  protected readonly placeOf = placeOf;
  protected readonly requestsThatCount = requestsThatCount;

  constructor() {
    this.loadWeek();
    listen('companyChanged', (outletId) => {
      // Has to come before the loading, which reads the selected outlet as it starts.
      this.outlet.choose(outletId);
      this.loadWeek();
    });
  }

  /**
   * Neither load is awaited. The order still counts: the requests read the selected date as soon
   * as their load is called, so the week gets the new date first.
   */
  protected loadWeek(date?: string): void {
    void this.week.load(date);
    void this.requests.load();
  }

  /**
   * Sets the day before loading, since the requests are asked for whatever day is selected then.
   * The week itself is not loaded again.
   */
  protected getSelectedDateRequests(date: string): void {
    this.week.selectedDate.set(date);
    void this.requests.load();
  }

  /**
   * Changes the tab of the current filter alone. Nothing checks the cast, so the value passed in
   * has to be 'open' or 'closed'.
   */
  protected setTab(tab: unknown): void {
    this.tabs.update((tabs) => ({ ...tabs, [this.filter()]: tab as Tab }));
  }

  /** What was answered is gone; what could not be stays on show, as it is now. */
  protected async answer(answers: readonly Answer[]): Promise<void> {
    // False also comes back while another batch is being sent; the viewed group then stays
    // selected.
    if (await this.sending.send(answers)) this.viewedKey.set(null);
  }

  /**
   * Builds the text as markup from the description of the request and its notes, with a line break
   * between them.
   */
  protected viewNotes(group: ShiftRequestGroup, request: ShiftRequest): void {
    const markup = [requestMarkup(group, request, dayOf(request)), notesMarkup(request)].join(
      '<br/>',
    );
    void this.dialogs.alert({ title: 'Shift Drop', markup }, 'Close');
  }

  protected viewClosedNotes(request: ShiftRequest): void {
    // The lines are shown as markup, so the name has to be converted first, while the date
    // consists of digits and a slash.
    const markup = [
      nameAsMarkup(requesterName(request)),
      dayOf(request),
      notesMarkup(request),
    ].join('<br/>');
    void this.dialogs.alert({ title: 'Closed Shift Request', markup }, 'Close');
  }
}

/**
 * The day gets a leading zero and the month doesn't: 2 March becomes 3/02.
 */
function dayOf({ date }: ShiftRequest): string {
  return momentFormat(date, 'M/DD');
}

/** A shift and an open shift can have the same id. */
function keyOf({ shiftType, shiftId }: RequestedShift): string {
  // An open shift with id 4 gives 'OPEN_SHIFT 4', which differs from the key of another type of
  // shift with id 4.
  return `${shiftType} ${shiftId}`;
}
