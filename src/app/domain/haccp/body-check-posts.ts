import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import type { NewBodyCheck } from '../../../common/haccp/haccp-records';
import { HaccpV2Service } from '../../../common/haccp/haccp-v2.service';
import { RequestFailure } from '../../../common/http/server-http';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { WorkSetting } from '../../../common/storage/work-settings';
import { NetworkState } from '../../../platform/ports';
import { inTime } from '../../core/async/in-time';
import { isClientError, isForGood } from '../../core/server/refusal';
import { ServerService } from '../../core/server/server.service';
import {
  type BodyCheck,
  type BodyCheckRecord,
  BodyCheckSQLService,
} from './body-check-sql.service';

/** Stands in the place of an employee's id in the checks of all customers. */
export const CUSTOMER = '-1';

/** Milliseconds until what got no answer is sent again. */
const NEXT_TRY = 60_000;
/**
 * How often a check goes out by itself when the answers are lost. The service cannot tell a second one from the first: one
 * too many is better than none.
 */
const TRIES = 2;

const KEY: WorkSetting = 'ownBodyChecks';
/** Who has taken a check that still goes out by itself, and how often it was sent without an answer. */
interface OwnCheck {
  personId: string | null;
  unanswered: number;
}

type SentField = 'employeeId' | 'companyId' | 'temperature' | 'limitId' | 'actionId' | 'note';
type SentCheck = Pick<BodyCheck, SentField>;

/** Brings body temperature checks to the service: at once, or later from the device. */
@Injectable({ providedIn: 'root' })
export class BodyCheckPosts {
  private readonly client = inject(HaccpV2Service);
  private readonly checks = inject(BodyCheckSQLService);
  private readonly storage = inject(LocalStorageService);
  private readonly network = inject(NetworkState);
  private readonly server = inject(ServerService);

  private readonly changeCount = signal(0);
  /** Checks on their way and those that the service has, by local id: none is sent again. */
  private readonly sent = new Map<string, Promise<string | null>>();
  private nextTry?: ReturnType<typeof setTimeout>;

  /** Counts the checks stored and those accepted by the service: a list that is shown follows it. */
  readonly changes = this.changeCount.asReadonly();

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.nextTry));
  }

  /** Stores a check, then sends it. False when neither the device nor the service has it. */
  async save(check: BodyCheckRecord & SentCheck): Promise<boolean> {
    const localId = await this.checks.addBodyCheck(check).catch(() => null);
    if (localId === null) return (await this.post(check).catch(() => null)) !== null;
    this.note(localId, { personId: this.storage.get('currentPersonId'), unanswered: 0 });
    this.changeCount.update((count) => count + 1);
    await inTime(this.upload({ ...check, localId }));
    return true;
  }

  /** Sends what the service lacks of an outlet's checks. False when there are no checks at all; never rejects. */
  async sendAll(outletId: string): Promise<boolean> {
    const checks = await this.checks.getAllBodyChecks(outletId).catch(() => []);
    await Promise.all(checks.filter(isWaiting).map((check) => this.upload(check)));
    return checks.length > 0;
  }

  /** The same without being asked, of those alone that the person at the device has taken, wherever; never rejects. */
  async sendOwn(): Promise<void> {
    if (!Object.keys(this.own()).length) return;
    // A network that leads nowhere would use up the tries.
    if (!(await this.server.checkConnection()).connected) return this.tryLater();
    const personId = this.storage.get('currentPersonId');
    const own = this.own();
    const isMine = (localId: string | null) => {
      const check = own[localId!];
      return check?.personId === personId && check.unanswered < TRIES;
    };
    const unsent = await this.checks.getUnsentBodyChecks().catch(() => []);
    const mine = unsent.filter(({ localId }) => isMine(localId));
    await Promise.all(mine.map((check) => this.upload(check)));
  }

  private async upload(check: SentCheck & { localId: string | null }): Promise<void> {
    const localId = check.localId!;
    const sending = this.sent.get(localId) ?? this.send(localId, check);
    this.sent.set(localId, sending);
    const serverId = await sending;
    if (serverId === null) {
      this.sent.delete(localId);
      return;
    }
    // Where the mark cannot be stored, the next upload tries again.
    await this.checks.updateBodyCheckServerId(localId, serverId).catch(() => undefined);
    this.changeCount.update((count) => count + 1);
  }

  /** Answers with the service's id of the check, or null when it does not have it. */
  private async send(localId: string, check: SentCheck): Promise<string | null> {
    const own = this.own()[localId];
    const isOffline = this.network.type() === 'none';
    // The app may end before the answer comes.
    if (own && !isOffline) this.note(localId, { ...own, unanswered: own.unanswered + 1 });
    try {
      const serverId = await this.post(check);
      this.note(localId);
      return serverId;
    } catch (failure) {
      if (isForGood(failure)) this.note(localId);
      else if (own && (isOffline || isTurnedAway(failure))) this.note(localId, own);
      if (own && !isClientError(failure)) this.tryLater();
      return null;
    }
  }

  private async post(check: SentCheck): Promise<string | null> {
    return (await this.client.saveBodyCheck(checkToSend(check)))?.recordId ?? null;
  }

  /** Who has taken it need not see the list, from which people send what waits. */
  private tryLater(): void {
    this.nextTry ??= setTimeout(() => {
      this.nextTry = undefined;
      void this.sendOwn();
    }, NEXT_TRY);
  }

  private own(): Record<string, OwnCheck> {
    return this.storage.getObject(KEY);
  }

  /** Without `check`, it is left to those who see the list. */
  private note(localId: string, check?: OwnCheck): void {
    const { [localId]: _, ...others } = this.own();
    this.storage.set(KEY, check ? { ...others, [localId]: check } : others);
  }
}

/** It is surely not stored. A service that fails on the way may have done so before. */
function isTurnedAway(failure: unknown): boolean {
  return isClientError(failure) || (failure instanceof RequestFailure && failure.status === 503);
}

/** What the service gets of a check: neither its time nor what came of it. */
function checkToSend(check: SentCheck): NewBodyCheck {
  const { employeeId, companyId, temperature, limitId, actionId, note } = check;
  return {
    employeeId: !employeeId || ['0', CUSTOMER].includes(employeeId) ? null : employeeId,
    companyId: companyId!,
    temperature: temperature as number,
    tempLimitId: limitId!,
    correctiveActionId: actionId,
    note: note ?? '',
  };
}

export function isWaiting({ serverId }: BodyCheck): boolean {
  return !serverId;
}
