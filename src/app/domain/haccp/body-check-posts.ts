import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import type { NewBodyCheck } from '../../../common/haccp/haccp-records';
import { HaccpV2Service } from '../../../common/haccp/haccp-v2.service';
import { tookTooLong } from '../../../common/http/server-http';
import { inTime } from '../../core/async/in-time';
import { isClientError } from '../../core/server/refusal';
import {
  type BodyCheck,
  type BodyCheckRecord,
  BodyCheckSQLService,
} from './body-check-sql.service';

/** Stands in the place of an employee's id in the checks of all customers. */
export const CUSTOMER = '-1';

/** Milliseconds until what got no answer is sent again. */
const NEXT_TRY = 60_000;

type SentField = 'employeeId' | 'companyId' | 'temperature' | 'limitId' | 'actionId' | 'note';
type SentCheck = Pick<BodyCheck, SentField>;

/** Brings body temperature checks to the service: at once, or later from the device. */
@Injectable({ providedIn: 'root' })
export class BodyCheckPosts {
  private readonly client = inject(HaccpV2Service);
  private readonly checks = inject(BodyCheckSQLService);

  private readonly changeCount = signal(0);
  /** Checks on their way and those that the service has, by local id: none is sent again. */
  private readonly sent = new Map<string, Promise<string | null>>();
  /** Local ids of those that took too long: the service may yet store them, and cannot tell a second one from the first. */
  private readonly unsettled = new Set<string | null | undefined>();
  private nextTry?: ReturnType<typeof setTimeout>;

  /** Counts the checks stored and those accepted by the service: a list that is shown follows it. */
  readonly changes = this.changeCount.asReadonly();

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.nextTry));
  }

  /** Stores a check, then sends it. False when neither the device nor the service has it. */
  async save(check: BodyCheckRecord & SentCheck): Promise<boolean> {
    const localId = await this.checks.addBodyCheck(check).catch(() => null);
    if (localId === null) return (await this.post(check)) !== null;
    this.changeCount.update((count) => count + 1);
    await inTime(this.upload({ ...check, localId }));
    return true;
  }

  /** Sends what the service lacks of an outlet's checks. False when there are no checks at all; never rejects. */
  async sendAll(outletId: string): Promise<boolean> {
    this.unsettled.clear();
    return this.sendWaiting(outletId);
  }

  /** The same without being asked: what the service may have already is left to `sendAll`, or to the next start. */
  async sendWaiting(outletId: string): Promise<boolean> {
    const checks = await this.checks.getAllBodyChecks(outletId).catch(() => []);
    const waiting = checks.filter((it) => isWaiting(it) && !this.unsettled.has(it.localId));
    await Promise.all(waiting.map((check) => this.upload(check)));
    return checks.length > 0;
  }

  private async upload(check: SentCheck & { localId: string | null }): Promise<void> {
    const localId = check.localId!;
    const sending = this.sent.get(localId) ?? this.post(check);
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
  private async post(check: SentCheck & { localId?: string | null }): Promise<string | null> {
    try {
      return (await this.client.saveBodyCheck(checkToSend(check)))?.recordId ?? null;
    } catch (failure) {
      if (tookTooLong(failure)) this.unsettled.add(check.localId);
      else if (!isClientError(failure)) this.tryLater(check.companyId);
      return null;
    }
  }

  /** Who has taken it need not see the list, from which people send what waits. */
  private tryLater(outletId: string | null): void {
    if (!outletId) return;
    this.nextTry ??= setTimeout(() => {
      this.nextTry = undefined;
      void this.sendWaiting(outletId);
    }, NEXT_TRY);
  }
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
