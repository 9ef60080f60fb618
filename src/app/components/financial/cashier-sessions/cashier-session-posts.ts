import { inject, Injectable } from '@angular/core';
import dayjs from 'dayjs/esm';
import type {
  CashierSession,
  NewCashierSession,
} from '../../../../common/cash/cash-session-records';
import { CashSessionsService } from '../../../../common/cash/cash-sessions.service';
import { SendOnce } from '../../../core/server/send-once';

/** Starts cashier sessions so that none is booked twice. */
@Injectable({ providedIn: 'root' })
export class CashierSessionPosts {
  private readonly client = inject(CashSessionsService);
  private readonly sendOnce = inject(SendOnce);

  /** Gives the session that an earlier post without an answer has started: what that one said holds. */
  async start(session: NewCashierSession): Promise<CashierSession | null> {
    const { companyId, personId, openTime } = session;
    const { earlier } = await this.sendOnce.send(`cashier session ${companyId} ${openTime}`, {
      mark: { personId },
      find: (sent) => this.find(companyId, openTime, sent.personId),
      post: async (stored) => {
        if (!stored) await this.client.startCashierSession(session);
        return { isSaved: true, earlier: stored };
      },
    });
    return earlier;
  }

  private async find(
    companyId: string,
    openTime: string,
    personId: string,
  ): Promise<CashierSession | null> {
    const day = dayjs(Number(openTime));
    // After midnight it can belong to either day.
    for (const date of [day, day.subtract(1, 'day')]) {
      const sessions = await this.client.getCashierSessions(companyId, date.format('YYYY-MM-DD'));
      const found = sessions.find(
        (its) => its.personId === personId && String(its.openTime) === openTime,
      );
      if (found) return found;
    }
    return null;
  }
}
