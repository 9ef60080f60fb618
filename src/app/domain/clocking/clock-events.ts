import { DestroyRef, inject, Injectable } from '@angular/core';
import type { ClockEvent } from '../../../common/clocking/clock-records';
import { ClockingService } from '../../../common/clocking/clocking.service';
import { RequestFailure, tookTooLong } from '../../../common/http/server-http';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { Dialogs } from '../../core/dialogs/dialogs';
import { ClockingStaff } from './clocking-staff';
import { isClientError, isForGood, refusalText } from '../../core/server/refusal';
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
  /** Somebody waits for the replay under way. */
  private isAwaited = false;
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
      const failure = await this.post(event);
      if (!failure) this.staff.taken(event);
      if (isForGood(failure)) {
        await this.noteRefusal(await kept, event.eventTime, failure);
      } else if (failure) {
        await kept;
        this.tryLater();
      } else if (id) {
        await this.tables.deleteClockInEvent(id, event.eventTime);
      }
      this.staff.clocked(event);
      return !failure;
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
   * `covered` says that somebody waits: what was refused before is then not tried again.
   * False when the service could not be reached; never rejects.
   */
  sendWaiting(covered = true): Promise<boolean> {
    this.isAwaited ||= covered;
    this.replay ??= this.sendAll().finally(() => {
      this.replay = null;
      this.isAwaited = false;
    });
    return this.replay;
  }

  /** What the service will not take of the person, as long as they have not been told. */
  async refusalsFor(personId: string): Promise<WaitingEvent[]> {
    const waiting = await this.tables.getEventsForThisServer().catch(() => []);
    return waiting.filter((event) => event.personId === personId && event.message);
  }

  /** The person knows of these. */
  told(refusals: readonly WaitingEvent[]): void {
    for (const { id, eventTime } of refusals) {
      this.tables.noteRefusal(id, eventTime, '').catch(() => undefined);
    }
  }

  /**
   * Null when the service has the event, else why not. It hears of what the person did before first, or not at all for
   * now.
   */
  private async post(event: ClockEvent): Promise<unknown> {
    if (await this.waitsFor(event.personId)) {
      await this.sendWaiting();
      if (await this.waitsFor(event.personId)) return 'An earlier one still waits';
    }
    return this.sendNow(event).then(
      () => null,
      (failure: unknown) => failure,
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

  /** For what the service will never take, nothing waits. */
  private async waitsFor(personId: string): Promise<boolean> {
    const waiting = await this.waiting().catch(() => []);
    return waiting.some((event) => event.personId === personId && event.message === null);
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

  private async sendAll(): Promise<boolean> {
    // Whose event may be taken later: what they did after it must not come first.
    const heldBack = new Set(this.unsettled);
    const refused = new Set<string>();
    if (heldBack.size) this.tryLater();
    let uncover: (() => void) | undefined;
    try {
      for (;;) {
        const waiting = await this.waiting();
        const event = waiting.find(
          ({ id, personId, message }) =>
            !refused.has(id) && !heldBack.has(personId) && !(this.isAwaited && message !== null),
        );
        // The staff may not act for one another, so it is always the tablet's own account that sends.
        const loginToken = this.storage.get('accessToken');
        if (!event || !loginToken) return true;
        if (this.isAwaited) uncover ??= this.dialogs.showLoading(SENDING);
        const refusal = await this.deliver(event, loginToken);
        if (isForGood(refusal)) {
          refused.add(event.id);
          if (event.message === null) await this.noteRefusal(event.id, event.eventTime, refusal);
        } else if (refusal) {
          heldBack.add(event.personId);
        }
      }
    } catch (failure) {
      // After a login that has ended, the next one sends them.
      if (!isClientError(failure)) this.tryLater();
      return !(failure instanceof RequestFailure && failure.status === 0);
    } finally {
      uncover?.();
    }
  }

  /** Null when the service has the event, else its refusal. */
  private async deliver(waiting: WaitingEvent, loginToken: string): Promise<RequestFailure | null> {
    const { id, ...event } = waiting;
    try {
      if (!(await this.hasArrived(waiting, loginToken))) {
        await this.sendNow({ ...event, message: null }, loginToken);
      }
    } catch (failure) {
      if (isRefusal(failure)) return failure;
      throw failure;
    }
    this.staff.taken(event);
    await this.tables.deleteClockInEvent(id, event.eventTime);
    return null;
  }

  /** It stays on the device, for the office may yet mend what is wrong. */
  private async noteRefusal(
    id: string,
    eventTime: number | string,
    refusal: unknown,
  ): Promise<void> {
    const reason = refusalText(refusal, 'The server does not accept it.');
    await this.tables.noteRefusal(id, eventTime, reason).catch(() => undefined);
  }

  /** The service may have it although no answer came back. */
  private async hasArrived(event: WaitingEvent, loginToken: string): Promise<boolean> {
    try {
      const { data } = await this.service.getClockStatus(event.personId, loginToken);
      const last = data?.lastClockEvent;
      const isLast = (it: WaitingEvent) =>
        last?.eventType === it.eventType && Number(last.eventTime) === Number(it.eventTime);
      if (isLast(event)) return true;
      if (event.message !== null) return false;
      // After a restart a full device no longer knows what it has sent. Nothing goes out before what the person did
      // earlier: what was noted after this event, and is there, came behind it. A clock that was wrong proves nothing.
      return (await this.waiting()).some(
        (it) =>
          it.personId === event.personId &&
          Number(it.id) > Number(event.id) &&
          Number(it.eventTime) > Number(event.eventTime) &&
          isLast(it),
      );
    } catch (failure) {
      if (isRefusal(failure)) return false; // which tells nothing of the event
      throw failure;
    }
  }
}

function markOf({ personId, eventTime }: ClockEvent | WaitingEvent): string {
  return `${personId} ${eventTime}`;
}

/** Not by a login that has ended: the next one sends the event. */
function isRefusal(failure: unknown): failure is RequestFailure {
  return isClientError(failure) && failure.status !== 401;
}
