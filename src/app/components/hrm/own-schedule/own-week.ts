import { inject, Injectable, signal } from '@angular/core';
import { RosterEditorV2Service } from '../../../../common/hrm/roster-editor-v2.service';
import type { Department, Shift } from '../../../../common/hrm/roster-records';
import { RequestFailure } from '../../../../common/http/server-http';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { LatestRun } from '../../../core/async/latest-run';
import { LoadedList } from '../../../core/async/loaded-list';
import { Clock } from '../../../core/clock';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { boundsOf, otherWeek, type WeekBounds } from './week-bounds';

/** A roster week of the person who looks at it. Each screen has its own, and begins with the present one. */
@Injectable()
export class OwnWeek {
  private readonly rosters = inject(RosterEditorV2Service);
  private readonly work = inject(ScreenWork);
  private readonly loads = new LatestRun();
  private readonly sections = new LoadedList<Department>();

  readonly selectedCompanyId = signal(inject(LocalStorageService).get('currentCompanyId') ?? '');
  readonly today = inject(Clock).today();
  /** Null until the service has told the present week. */
  readonly bounds = signal<WeekBounds | null>(null);
  /** Empty while the week is not published; hidden and cancelled ones are among them. */
  readonly shifts = new LoadedList<Shift>();
  private rosterWeekChanged = false;

  /** What fails is said. */
  async load(): Promise<void> {
    const outletId = this.selectedCompanyId();
    const chosen = this.rosterWeekChanged ? this.bounds() : null;
    const date = chosen?.start ?? this.today;
    const isLatest = this.loads.start();
    let problem = '';
    const orSay = <T>(text: string, answer: Promise<T>) =>
      answer.catch((failure) => {
        if (saysThereIsNone(failure)) problem ||= text;
        throw failure;
      });

    void this.sections.load(outletId, () => this.rosters.getDepartmentSectionMap(outletId));
    const readShifts = async () => {
      const days = orSay('Roster is not created yet!', this.readBounds(outletId, date));
      // Of a chosen week they only tell whether it has a roster.
      const known = chosen ? days.then(() => chosen).catch(() => chosen) : days;
      const [{ start, end }, isPublished] = await Promise.all([
        known.then((bounds) => {
          if (isLatest()) this.bounds.set(bounds);
          return bounds;
        }),
        orSay('Roster is not published yet!', this.rosters.isPublished(outletId, date)),
      ]);
      if (!isPublished || !isLatest()) return [];
      const employee = await this.rosters.getMyShifts(start, end);
      return Object.values(employee?.shifts ?? {}).flatMap((ofDay) => ofDay ?? []);
    };
    const isLoaded = await this.work.cover(
      () => this.shifts.load(`${outletId} ${date}`, readShifts),
      'Loading\nPlease wait...',
    );
    if (!isLoaded) problem ||= NO_SHIFT_DATA;
    if (problem && isLatest()) this.work.say({ text: problem });
  }

  /** While no week is known, the present one is asked for again. */
  show(weeks: -1 | 1): Promise<void> {
    const bounds = this.bounds();
    if (bounds) {
      this.rosterWeekChanged = true;
      this.bounds.set(otherWeek(bounds, weeks));
    }
    return this.load();
  }

  /** Another outlet's present week can begin on another day; a week that was chosen stays. */
  changeOutlet(outletId: string): Promise<void> {
    this.selectedCompanyId.set(outletId);
    if (!this.rosterWeekChanged) this.bounds.set(null);
    return this.load();
  }

  /** The name of a roster section; the id of one that the outlet does not have. */
  empShiftSectionDetail(rosterSectionId: string): string {
    const sections = (this.sections.entries() ?? []).flatMap((one) => one.rosterSections);
    return sections.findLast(({ id }) => id === rosterSectionId)?.description ?? rosterSectionId;
  }

  private async readBounds(outletId: string, date: string): Promise<WeekBounds> {
    const bounds = boundsOf(await this.rosters.getDays(outletId, date));
    if (!bounds) throw new NoWeek();
    return bounds;
  }
}

/** The service has answered with fewer than seven days. */
class NoWeek extends Error {}

/** Any other failure does not tell whether there is a roster. */
function saysThereIsNone(failure: unknown): boolean {
  return failure instanceof NoWeek || (failure instanceof RequestFailure && failure.status === 404);
}

const NO_SHIFT_DATA = "Oops, Couldn't load Shift Data! Something went wrong with server";
