import { inject, Injectable, signal } from '@angular/core';
import type { ClockEvent, PersonClockStatus } from '../../../common/clocking/clock-records';
import { ClockingService } from '../../../common/clocking/clocking.service';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { WorkSetting } from '../../../common/storage/work-settings';
import { LatestRun } from '../../core/async/latest-run';
import { Clock } from '../../core/clock';
import { listen } from '../../core/event-bus';
import { ServerService } from '../../core/server/server.service';
import { makeCheckValueAside } from '../../core/session/check-value';
import { photoPath } from '../employees/photo-path';
import { SQLClockInService, type WaitingEvent } from './sql-clock-in.service';
import {
  isOfThisShift,
  ofThisShift,
  rowOf,
  statusIn,
  withoutPin,
  withWaiting,
} from './staff-records';

/** Holds, for each person, the time of the latest event that the service has taken. */
const TAKEN: WorkSetting = 'takenClockEvents';

/** Who can clock at the tablet's outlet, and where each stands, also without a network. */
@Injectable({ providedIn: 'root' })
export class ClockingStaff {
  private readonly service = inject(ClockingService);
  private readonly server = inject(ServerService);
  private readonly storage = inject(LocalStorageService);
  private readonly tables = inject(SQLClockInService);
  private readonly clock = inject(Clock);
  private readonly loads = new LatestRun();
  private heldOutlet = '';
  private reading = Promise.resolve();
  /** The outlet and the day of the last answer. */
  private loadedFor = '';

  /** With salted hashes in the place of the PINs. */
  readonly employees = signal<readonly PersonClockStatus[]>([]);

  constructor() {
    listen('deviceCleared', () => this.forget());
  }

  of(personId: string | null): PersonClockStatus | null {
    const status = this.employees().find(({ person }) => person.id === personId);
    return status ? ofThisShift(status, this.clock.now()) : null;
  }

  /** Notes what somebody has just done. */
  clocked(event: ClockEvent): void {
    this.loads.cancel(); // the answer would not know of it
    this.tables.noteLastClockEvent(event).catch(() => undefined);
    this.employees.update((staff) => withWaiting(staff, [event], event.eventTime));
  }

  /** Notes what the service has: of what it refused, nothing before that counts any more, not even on the next day. */
  taken({ personId, eventTime }: Pick<ClockEvent | WaitingEvent, 'personId' | 'eventTime'>): void {
    const times = this.takenTimes();
    const time = Math.max(Number(eventTime), times[personId] ?? 0);
    this.storage.set(TAKEN, { ...times, [personId]: time });
  }

  /** Adds what still waits on the device to what the service says of somebody. */
  async withWaitingEvents(staff: readonly PersonClockStatus[]): Promise<PersonClockStatus[]> {
    const waiting = await this.tables.getEventsForThisServer().catch(() => []);
    const now = this.clock.now();
    const times = this.takenTimes();
    const counting = waiting.filter(
      ({ personId, eventTime, message }) =>
        message === null ||
        // The tablet's clock was wrong when it was refused, if it is still to come.
        (Number(eventTime) > (times[personId] ?? 0) && Number(eventTime) <= now),
    );
    return withWaiting(staff, counting, now);
  }

  /** Today's list of the outlet has been read already. */
  isFromToday(): boolean {
    return this.loadedFor === this.outletToday();
  }

  /** Reads everybody from the service; when that fails it rejects, and what the device knows stays. */
  async load(): Promise<void> {
    const outletToday = this.outletToday();
    const outletId = this.tabletOutlet();
    const loginToken = this.storage.get('accessToken');
    if (!loginToken || !outletId) return;
    await this.useStored();
    const isLatest = this.loads.start();
    const answer = await this.service.getCompanyClockStatus(outletId, loginToken);
    const known = answer.filter(({ person }) => person);
    const staff = await Promise.all(known.map((status) => this.asKept(status)));
    const upToDate = await this.withWaitingEvents(staff);
    if (!isLatest()) return;
    this.employees.set(upToDate);
    this.loadedFor = outletToday;
    const rows = upToDate.map((status) => ({ ...rowOf(status), companyId: outletId }));
    this.tables.replaceClockInEmployees(rows).catch(() => undefined);
  }

  /** Reads what the device knows of the tablet's outlet, unless that is at hand. */
  useStored(): Promise<void> {
    const outletId = this.tabletOutlet();
    if (outletId !== this.heldOutlet) {
      this.heldOutlet = outletId;
      this.employees.set([]);
      this.reading = this.readStored(outletId);
    }
    return this.reading;
  }

  /** Whoever comes next has the list read, and stored, anew. */
  private forget(): void {
    this.loads.cancel();
    this.heldOutlet = this.loadedFor = '';
    this.employees.set([]);
  }

  /** Without those of earlier shifts, of which nothing counts any more. */
  private takenTimes(): Partial<Record<string, number>> {
    const now = this.clock.now();
    const times = Object.entries(this.storage.getObject<Record<string, number>>(TAKEN));
    return Object.fromEntries(times.filter(([, time]) => isOfThisShift(time, now)));
  }

  private async readStored(outletId: string): Promise<void> {
    const rows = await this.tables.getClockInEmployeesByCompanyId(outletId).catch(() => []);
    const staff = await this.withWaitingEvents(rows.map(statusIn));
    if (this.heldOutlet === outletId) this.employees.set(staff);
  }

  /** The one of the account that the tablet is signed in with. */
  private tabletOutlet(): string {
    return this.storage.get('currentUserCompanyId') || this.storage.get('currentCompanyId') || '';
  }

  private outletToday(): string {
    return `${this.tabletOutlet()} ${this.clock.today()}`;
  }

  private async asKept(status: PersonClockStatus): Promise<PersonClockStatus> {
    const { pin, id } = status.person;
    const hash = pin ? await makeCheckValueAside(String(pin)) : null;
    const avatarURL = this.server.getServerURL() + photoPath(id, this.clock.now());
    return { ...status, person: { ...withoutPin(status).person, avatarURL, pin: hash } };
  }
}
