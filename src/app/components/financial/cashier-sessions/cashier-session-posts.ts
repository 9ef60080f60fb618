import { inject, Injectable } from '@angular/core';
import dayjs from 'dayjs/esm';
import type {
  CashierSession,
  NewCashierSession,
} from '../../../../common/cash/cash-session-records';
import { CashSessionsService } from '../../../../common/cash/cash-sessions.service';
import { inTime } from '../../../core/async/in-time';
import { SendOnce } from '../../../core/server/send-once';

/** Starts cashier sessions so that none is booked twice. */
@Injectable({ providedIn: 'root' })
export class CashierSessionPosts {
  private readonly client = inject(CashSessionsService);
  private readonly sendOnce = inject(SendOnce);

  /** Gives the session that an earlier post without an answer has started: what that one said holds. */
  async start(session: NewCashierSession): Promise<CashierSession | null> {
    const { companyId, personId, openTime } = session;
    const { earlier } = await this.sendOnce.send(nameOf(session), {
      mark: { personId },
      find: (sent) => this.find(companyId, openTime, sent.personId),
      post: async (stored) => {
        if (!stored) await this.client.startCashierSession(session);
        return { isSaved: true, earlier: stored };
      },
    });
    return earlier;
  }

  /** The sessions that there are; null when the service does not tell in time. */
  getKnown(companyId: string, openTime: string): Promise<CashierSession[] | null> {
    return inTime(this.sessionsAround(companyId, openTime)).catch(() => null);
  }

  /** Whether somebody else has started one for the same cashier, who had none among the known ones. */
  async isOvertaken(
    session: NewCashierSession,
    known: readonly CashierSession[] | null,
  ): Promise<boolean> {
    if (!known || this.sendOnce.isUnanswered(nameOf(session))) return false;
    const sessions = await this.getKnown(session.companyId, session.openTime);
    return !!sessions?.some(
      ({ id, personId, closed }) =>
        personId === session.personId && !closed && !known.some((its) => its.id === id),
    );
  }

  private async find(
    companyId: string,
    openTime: string,
    personId: string,
  ): Promise<CashierSession | null> {
    const sessions = await this.sessionsAround(companyId, openTime);
    const isIt = (its: CashierSession) =>
      its.personId === personId && String(its.openTime) === openTime;
    return sessions.find(isIt) ?? null;
  }

  /** After midnight one can belong to either day. */
  private async sessionsAround(companyId: string, openTime: string): Promise<CashierSession[]> {
    const day = dayjs(Number(openTime));
    const sessions = [day, day.subtract(1, 'day')].map((date) =>
      this.client.getCashierSessions(companyId, date.format('YYYY-MM-DD')),
    );
    return (await Promise.all(sessions)).flat();
  }
}

function nameOf({ companyId, openTime }: NewCashierSession): string {
  return `cashier session ${companyId} ${openTime}`;
}
