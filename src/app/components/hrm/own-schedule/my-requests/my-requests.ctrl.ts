/*
 * Shows a person's pending and declined requests to drop shifts of one week, their requests for
 * shifts that can still be had, and their absences. Loading has two stages: the week, the shift
 * requests and the absences are read side by side, and only then are the drop requests picked out
 * by the week's bounds and turned into rows. The services are provided by the component, so
 * ShiftAsking works with the same OwnRequests as the screen. Withdrawing goes through ShiftAsking
 * or OwnAbsences, whose boolean decides whether the requests are read again.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItemDivider } from '@ionic/angular/ion-item-divider';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { addOutline, informationCircleOutline } from 'ionicons/icons';
import type { AbsenceRequest } from '../../../../../common/hrm/absence-records';
import type { ShiftRequest } from '../../../../../common/hrm/shift-request-records';
import { LoadedList } from '../../../../core/async/loaded-list';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { listen } from '../../../../core/event-bus';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import type { ScreenMoments } from '../../../../core/navigation/screen-state';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { AbsenceNotes, noteOn } from '../../absence-notes';
import { FoldingList } from '../folding-list';
import { OwnRequests } from '../own-requests';
import { OwnWeek } from '../own-week';
import { type AskedRow, byDate, dropRequests, pickupRequests } from '../request-matching';
import { ShiftAsking } from '../shift-asking';
import { AbsenceRow } from './absence-row';
import { AskedShiftRow } from './asked-shift-row';
import { OwnAbsences } from './own-absences';

addIcons({ addOutline, informationCircleOutline });

/** What the person has asked their manager for, and the way to take it back. */
@Component({
  selector: 'my-requests',
  imports: [
    AbsenceRow,
    AskedShiftRow,
    FoldingList,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonItemDivider,
    IonSegment,
    IonSegmentButton,
    NotLoaded,
  ],
  providers: [OwnAbsences, OwnRequests, OwnWeek, ScreenWork, ShiftAsking],
  templateUrl: './my-requests.view.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MyRequestsCtrl implements ScreenMoments {
  private readonly asking = inject(ShiftAsking);
  private readonly work = inject(ScreenWork);
  private readonly notes = inject(AbsenceNotes);
  private readonly states = inject(StateService);
  protected readonly week = inject(OwnWeek);
  protected readonly requests = inject(OwnRequests);
  protected readonly absences = inject(OwnAbsences);

  protected readonly tab = signal<'shifts' | 'absences'>('shifts');
  /** Each opens a list of both tabs. */
  protected readonly openShiftsToggle = signal(false);
  protected readonly myCurrentShiftsToggle = signal(true);

  /**
   * Follows the requests by itself after a reload. Goes by which shifts are available and not by
   * the week shown, so a request for a shift three weeks ahead has a row too.
   */
  protected readonly myOpenShiftCurrentWeekRequests = computed(() => {
    const known = this.requests.known();
    return known ? pickupRequests(known.availableShifts, known.personShiftRequests) : [];
  });
  /**
   * Filled by loadDrops and not computed, because each row needs shift details that come from the
   * service.
   */
  protected readonly myShiftRequests = new LoadedList<AskedRow>();
  /**
   * False until both lists are loaded, since an empty array is truthy and an absent one is not.
   * With three shifts, no drops and one pickup request it is false; when the week has no shifts it
   * is true whatever was asked.
   */
  protected readonly isWithoutRequests = computed(() => {
    const [shifts, drops] = [this.week.shifts.entries(), this.myShiftRequests.entries()];
    const isNothingAsked = !drops?.length && !this.myOpenShiftCurrentWeekRequests().length;
    return !!shifts && !!drops && (!shifts.length || isNothingAsked);
  });

  /**
   * Looks only at what the open tab shows, so a failed read of the absences does not mark the
   * shifts as failed.
   */
  protected readonly hasFailed = computed(() => {
    const { upcoming, past } = this.absences;
    const lists = this.tab() === 'shifts' ? [this.requests, this.week.shifts] : [upcoming, past];
    return lists.some((list) => list.failed());
  });

  constructor() {
    listen('companyChanged', (outletId) => {
      // The rows of the former outlet go at once, because loadDrops replaces them only after the
      // week and the requests have arrived.
      this.myShiftRequests.clear();
      // changeOutlet sets the new outlet before it first waits, so load already reads that
      // outlet's absence types. Handing over its promise also keeps the default from reading the
      // week a second time.
      void this.load(this.week.changeOutlet(outletId));
    });
  }

  afterEnter(): void {
    void this.work.read(() => this.load());
  }

  protected async load(week = this.week.load()): Promise<void> {
    // Not awaited: the types only supply names, and typeName does without them until they arrive.
    void this.absences.loadTypes(this.week.selectedCompanyId());
    // loadDrops needs both the bounds and the requests, and returns with nothing done if either is
    // absent, so it has to come after both.
    await Promise.all([week, this.getMyRequests()]);
    await this.loadDrops();
  }

  /**
   * The cast checks nothing at run time. Callers must pass one of the two names, as hasFailed
   * takes whatever is not 'shifts' for the absences.
   */
  protected setTab(tab: unknown): void {
    this.tab.set(tab as 'shifts' | 'absences');
  }

  /**
   * The answer is also true when a try failed and the person then backed out, since the service
   * may have acted all the same.
   */
  protected async cancelRequest({ request, shift }: AskedRow): Promise<void> {
    if (await this.asking.cancelRequest(request, shift)) await this.reload();
  }

  protected async cancelAbsence(request: AbsenceRequest): Promise<void> {
    if (await this.absences.cancelAbsenceRequest(request)) await this.reload();
  }

  protected showAbsenceReasonsPopup(request: AbsenceRequest): void {
    void this.notes.show(request.employee?.knownAs, request, noteOn(request));
  }

  protected addAbsence(): void {
    void this.states.go('tab.addAbsence');
  }

  /**
   * Leaves the week alone; loadDrops uses the bounds that OwnWeek still holds.
   */
  private reload(): Promise<void> {
    return this.work.cover(async () => {
      await this.getMyRequests();
      await this.loadDrops();
    });
  }

  /**
   * A failed read of the shift requests does not reject here: OwnRequests keeps what it knew and
   * sets its failed signal.
   */
  private async getMyRequests(): Promise<void> {
    await Promise.all([this.requests.load(), this.absences.load()]);
  }

  /** Which requests belong here is known only with the week. */
  private async loadDrops(): Promise<void> {
    const [known, bounds] = [this.requests.known(), this.week.bounds()];
    if (!known || !bounds) return;
    const requests = dropRequests(known.personShiftRequests, bounds);
    await this.myShiftRequests.load(bounds.start, async () => {
      const rows = await Promise.all(requests.map((request) => this.rowOf(request)));
      return rows.flat().sort(byDate);
    });
  }

  /**
   * An array and not null, so that flat() in loadDrops removes a request whose shift cannot be
   * read and the other rows stay.
   */
  private async rowOf(request: ShiftRequest): Promise<AskedRow[]> {
    const shift = await this.requests.shiftDetails(request);
    return shift ? [{ shift, request }] : [];
  }
}
