import { DestroyRef, inject, Injectable } from '@angular/core';
import type { ClockEvent } from '../../../common/clocking/clock-records';
import { ClockingService } from '../../../common/clocking/clocking.service';
import { RequestFailure, tookTooLong } from '../../../common/http/server-http';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { Dialogs } from '../../core/dialogs/dialogs';
import { ClockingStaff } from './clocking-staff';
import { isClientError } from '../../core/server/refusal';
import { SQLClockInService, type WaitingEvent } from './sql-clock-in.service';

const SENDING = 'Sending offline clock in records to server';
/** Milliseconds until what got no answer is sent again. */
const NEXT_TRY = 60_000;

type SentEvent = Parameters<ClockingService['postClockEvent']>;

/** Brings what people clock to the service: at once, or later from the device. */
@Injectable({ providedIn: 'root' })
export class ClockEvents {
  private readonly service = inject(ClockingService);
  private readonly tables = inject(SQLClockInService);
  private readonly staff = inject(ClockingStaff);
  private readonly storage = inject(LocalStorageService);
  private readonly dialogs = inject(Dialogs);
  private replay: Promise<boolean> | null = null;
  private readonly underWay = new Set<string>();
  /** Whose event got no answer in time: the service may yet store it, and would do so twice. */
  private readonly unsettled = new Set<string>();
  private nextTry?: ReturnType<typeof setTimeout>;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.nextTry));
  }

  /**
   * Sends the event, or leaves it on the device when that fails: true when the service has it.
   * Rejects when it could not be kept either.
   */
  async send(event: ClockEvent): Promise<boolean> {
    const mark = markOf(event);
    this.underWay.add(mark);
    try {
      // Kept before anything else: the app may end while the service takes its time.
      const kept = this.tables.addClockInEvent(event);
      const id = await kept.catch(() => null);
      const isAccepted = await this.post(event);
      if (!isAccepted) {
        await kept;
        this.tryLater();
      } else if (id) {
        await this.tables.deleteClockInEvent(id, event.eventTime).catch(() => undefined);
      }
      this.staff.clocked(event);
      return isAccepted;
    } finally {
      this.underWay.delete(mark);
    }
  }

  /** Keeps the event on the device until the waiting ones are sent. */
  async keep(event: ClockEvent): Promise<void> {
    await this.tables.addClockInEvent(event);
    this.tryLater();
    this.staff.clocked(event);
  }

  /**
   * Sends what waits, one at a time and the oldest first. Who asks while it runs waits for the same run.
   * False when the service could not be reached; never rejects.
   */
  sendWaiting(covered = true): Promise<boolean> {
    this.replay ??= this.sendAll(covered).finally(() => (this.replay = null));
    return this.replay;
  }

  /** The service hears of what the person did before first, or not at all for now. */
  private async post(event: ClockEvent): Promise<boolean> {
    if (await this.waitsFor(event.personId)) {
      await this.sendWaiting();
      if (await this.waitsFor(event.personId)) return false;
    }
    return this.sendNow(event).then(
      () => true,
      () => false,
    );
  }

  private async sendNow(...[event, loginToken]: SentEvent): Promise<void> {
    try {
      await this.service.postClockEvent(event, loginToken);
    } catch (failure) {
      if (tookTooLong(failure)) {
        this.unsettled.add(event.personId);
        setTimeout(() => this.unsettled.delete(event.personId), NEXT_TRY);
      }
      throw failure;
    }
  }

  private async waitsFor(personId: string): Promise<boolean> {
    const waiting = await this.waiting().catch(() => []);
    return waiting.some((event) => event.personId === personId);
  }

  /** Without those that `send` has in hand. */
  private async waiting(): Promise<WaitingEvent[]> {
    const events = await this.tables.getEventsForThisServer();
    return events.filter((event) => !this.underWay.has(markOf(event)));
  }

  /** Who clocks out last has nobody after them whose coming would send it. */
  private tryLater(): void {
    this.nextTry ??= setTimeout(() => {
      this.nextTry = undefined;
      void this.sendWaiting(false);
    }, NEXT_TRY);
  }

  private async sendAll(covered: boolean): Promise<boolean> {
    // Whose event was refused: what they did later would make no sense without it.
    const heldBack = new Set(this.unsettled);
    if (heldBack.size) this.tryLater();
    let uncover: (() => void) | undefined;
    try {
      for (;;) {
        const waiting = await this.waiting();
        const event = waiting.find(({ personId }) => !heldBack.has(personId));
        // The staff may not act for one another, so it is always the tablet's own account that sends.
        const loginToken = this.storage.get('accessToken');
        if (!event || !loginToken) return true;
        if (covered) uncover ??= this.dialogs.showLoading(SENDING);
        if (!(await this.deliver(event, loginToken))) heldBack.add(event.personId);
      }
    } catch (failure) {
      // After a login that has ended, the next one sends them.
      if (!isClientError(failure)) this.tryLater();
      return !(failure instanceof RequestFailure && failure.status === 0);
    } finally {
      uncover?.();
    }
  }

  /** False when the service refuses the event for good. */
  private async deliver({ id, ...event }: WaitingEvent, loginToken: string): Promise<boolean> {
    try {
      if (!(await this.hasArrived(event, loginToken))) {
        await this.sendNow(event, loginToken);
      }
    } catch (failure) {
      if (isRefusedForGood(failure)) return false;
      throw failure;
    }
    await this.tables.deleteClockInEvent(id, event.eventTime);
    return true;
  }

  /** The service may have it although no answer came back. */
  private async hasArrived(
    { personId, eventType, eventTime }: Omit<WaitingEvent, 'id'>,
    loginToken: string,
  ): Promise<boolean> {
    try {
      const { data } = await this.service.getClockStatus(personId, loginToken);
      const last = data?.lastClockEvent;
      return last?.eventType === eventType && Number(last.eventTime) === Number(eventTime);
    } catch (failure) {
      if (isRefusedForGood(failure)) return false; // which tells nothing of the event
      throw failure;
    }
  }
}

function markOf({ personId, eventTime }: ClockEvent | WaitingEvent): string {
  return `${personId} ${eventTime}`;
}

/** Not by a login that has ended: the next one sends the event. */
function isRefusedForGood(failure: unknown): boolean {
  return isClientError(failure) && failure.status !== 401;
}
