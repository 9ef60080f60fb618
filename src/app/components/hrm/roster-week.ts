import { computed, inject, Injectable, signal } from '@angular/core';
import type { DescribedRecord } from '../../../common/described-record';
import { JobService } from '../../../common/employees/job.service';
import { RosterEditorV2Service } from '../../../common/hrm/roster-editor-v2.service';
import type {
  Department,
  OpenShift,
  Roster,
  RosterDay,
  Shift,
} from '../../../common/hrm/roster-records';
import type { ShiftRequestGroup } from '../../../common/hrm/shift-request-records';
import { ShiftRequestService } from '../../../common/hrm/shift-request.service';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { inTime } from '../../core/async/in-time';
import { LatestRun } from '../../core/async/latest-run';
import { LoadedList } from '../../core/async/loaded-list';
import { Clock } from '../../core/clock';
import { Dialogs } from '../../core/dialogs/dialogs';
import { errorPopup } from '../../core/dialogs/error-popup';
import type { CurrentScreen } from '../../core/navigation/current-screen';
import { CompanySettings } from '../../core/server/company-settings.service';
import { OutletAbsences } from './outlet-absences';
import { isVisible, shiftsOf, unpublishedDeletions, unpublishedShifts } from './roster-rules';
import { SchedulingOutlet } from './scheduling-outlet';

/**
 * The week of the scheduling outlet's roster that its screens show, and the selected day. Nothing of another week or
 * outlet stays, also when a load fails.
 */
@Injectable({ providedIn: 'root' })
export class RosterWeek {
  private readonly outlet = inject(SchedulingOutlet);
  private readonly rosters = inject(RosterEditorV2Service);
  private readonly jobs = inject(JobService);
  private readonly requests = inject(ShiftRequestService);
  private readonly absences = inject(OutletAbsences);
  private readonly settings = inject(CompanySettings);
  private readonly storage = inject(LocalStorageService);
  private readonly dialogs = inject(Dialogs);

  private readonly loads = new LatestRun();
  /** The outlet, and the person who looks at it. */
  private owner = '';

  /** The selected day; the week is the one that holds it. */
  readonly selectedDate = signal(inject(Clock).today());
  /** Empty until they are known. */
  readonly days = signal<readonly RosterDay[]>([]);
  /** Null until it is known; one without an id says that the week has none. */
  readonly roster = signal<Roster | null>(null);
  readonly failed = signal(false);
  /** What a screen with shifts misses, such as "The roster". */
  readonly notLoaded = computed(() => {
    if (this.failed()) return 'The roster';
    const lists = { departments: this.departmentSections, jobs: this.jobSections };
    const missing = Object.entries(lists).flatMap(([name, list]) =>
      list.failed() && !list.entries() ? name : [],
    );
    return missing.length ? `The ${missing.join(' and ')}` : null;
  });

  readonly rosterId = computed(() => this.roster()?.id ?? null);
  readonly allEmployees = computed(() => this.roster()?.employees ?? []);
  readonly unpublishedShifts = computed(() => {
    const roster = this.roster();
    return roster ? unpublishedShifts(roster) : [];
  });
  readonly deletedUnpublished = computed(() => {
    const roster = this.roster();
    return roster ? unpublishedDeletions(roster) : 0;
  });
  /** The shifts and open shifts of the week with a request that waits for an answer. */
  readonly pendingRequests = new LoadedList<ShiftRequestGroup>();

  /** The outlet's departments with their sections, and the corporate's jobs. */
  readonly departmentSections = new LoadedList<Department>();
  readonly jobSections = new LoadedList<DescribedRecord>();
  /** Shifts of this outlet name their jobs. */
  readonly enableShiftDuty = signal(false);

  /** What the roster hands to the screen that gives an open shift to somebody. */
  readonly assignShift = signal<OpenShift | null>(null);

  /** Selects a day and loads its week, with all that its screens count. */
  async load(date = this.selectedDate()): Promise<void> {
    const outletId = this.outlet.selectedCompanyId();
    const owner = `${outletId} ${this.storage.get('currentPersonId')}`;
    const isSameWeek = owner === this.owner && this.days().some((day) => day.date === date);
    if (!isSameWeek) this.clear();
    if (owner !== this.owner) this.enableShiftDuty.set(false);
    this.owner = owner;
    this.selectedDate.set(date);

    const isLatest = this.loads.start();
    const keep = <T>(answer: Promise<T>, store: (value: T) => void) =>
      answer.then(
        (value) => {
          if (isLatest()) store(value);
          return true;
        },
        () => false,
      );
    const hideLoading = this.dialogs.showLoading();
    void this.absences.loadUpcoming();
    void keep(this.readShiftDuty(outletId), (isOn) => this.enableShiftDuty.set(isOn));
    const [hasDays, hasRoster] = await Promise.all([
      keep(this.rosters.getDays(outletId, date), (days) => this.days.set(days)),
      keep(this.readRoster(outletId, date), (roster) => {
        this.roster.set(roster);
        void this.getRosterPendingRequests();
      }),
      this.loadDepartments(outletId),
      this.loadJobs(),
    ]);
    hideLoading();
    if (isLatest()) this.failed.set(!hasDays || !hasRoster);
  }

  /**
   * Reads the roster anew for work that builds on it: somebody else may have changed it since. Without an answer in time it
   * stays as it is known.
   */
  async refresh(): Promise<void> {
    const known = this.roster();
    const reading = this.readRoster(this.outlet.selectedCompanyId(), this.selectedDate());
    const hideLoading = this.dialogs.showLoading();
    const now = await inTime(reading).catch(() => null);
    hideLoading();
    // Another week or outlet may have taken its place.
    if (now && this.roster() === known) this.roster.set(now);
  }

  /** The shift as it is by now, to be changed. Null when it is gone, which is said, or when its screen has been left. */
  async latest({ id }: Shift, { shown }: Pick<CurrentScreen, 'shown'>): Promise<Shift | null> {
    await this.refresh();
    if (!shown()) return null;
    const roster = this.roster();
    const shifts = roster ? shiftsOf(roster) : [];
    const shift = shifts.find((one) => one.id === id && isVisible(one)) ?? null;
    if (!shift) void this.dialogs.alert(GONE);
    return shift;
  }

  /**
   * After a change whose form may have been left before the answer: whoever has gone back to the roster sees it as it was
   * before, and might change it once more.
   */
  loadIfLeft(isFormLeft: boolean): void {
    if (isFormLeft) void this.load();
  }

  /** Also to be called after an answer to one of them. False when they could not be loaded. */
  async getRosterPendingRequests(): Promise<boolean> {
    const { startDate, endDate } = this.roster() ?? {};
    if (!startDate || !endDate) return true;
    const outletId = this.outlet.selectedCompanyId();
    return this.pendingRequests.load(`${outletId} ${startDate}`, async () => {
      const groups = await this.requests.getPending(outletId, startDate, endDate);
      return groups.filter(({ shiftId, requests }) =>
        requests.some((request) => request.status === 'PENDING' && request.shiftId === shiftId),
      );
    });
  }

  hasRequestPending(date: string): boolean {
    return !!this.pendingRequests.entries()?.some(({ shiftDate }) => shiftDate === date);
  }

  /** A day can be locked by itself or with its week. It also counts as locked until that is known. */
  isLocked(date: string): boolean {
    const day = this.days().find((other) => other.date === date);
    return !day || day.locked || !!this.roster()?.locked;
  }

  /** The name of a roster section; the id of one that the outlet no longer has. */
  deptSection(rosterSectionId: string): string {
    const sections = (this.departmentSections.entries() ?? []).flatMap((one) => one.rosterSections);
    return sections.find(({ id }) => id === rosterSectionId)?.description ?? rosterSectionId;
  }

  departmentName(departmentId: string): string {
    const departments = this.departmentSections.entries();
    return departments?.find(({ id }) => id === departmentId)?.description ?? departmentId;
  }

  getJobDetail(jobId: string | null | undefined): string {
    if (!jobId) return PRIMARY_DUTY;
    const job = this.jobSections.entries()?.find(({ id }) => id === jobId);
    return job ? (job.description ?? PRIMARY_DUTY) : jobId;
  }

  /** After a publication there is nothing left to publish; the roster need not be read again for that. */
  markPublished(rosterId: string): void {
    const roster = this.roster();
    if (roster?.id !== rosterId) return;
    this.roster.set({ ...roster, publishTime: Infinity, unpublishedDeletedShiftsCount: 0 });
  }

  private clear(): void {
    this.loads.cancel();
    this.days.set([]);
    this.roster.set(null);
    this.failed.set(false);
    this.pendingRequests.clear();
  }

  /** An empty answer does not say that the week has no roster. */
  private async readRoster(outletId: string, date: string): Promise<Roster> {
    const roster = await this.rosters.getRoster(outletId, date);
    if (!roster) throw new Error('The answer is empty');
    return roster;
  }

  private loadDepartments(outletId: string): Promise<boolean> {
    return this.departmentSections.load(outletId, () =>
      this.rosters.getDepartmentSectionMap(outletId),
    );
  }

  private loadJobs(): Promise<boolean> {
    const corporateId = this.storage.get('currentCorporateId') ?? '';
    return this.jobSections.load(corporateId, () => this.jobs.getJobsFull(corporateId));
  }

  private async readShiftDuty(outletId: string): Promise<boolean> {
    const setting = await this.settings.getSettingPromise(outletId, 'ENABLE_SHIFT_DUTY', 'SIMPLE');
    return setting?.value === 'true';
  }
}

const PRIMARY_DUTY = 'Primary Duty';
/** By whom is not known: the answer to an own deletion may have been lost. */
const GONE = errorPopup('This shift is gone: it has been deleted, or made an open one.');
