import { inject, Injectable } from '@angular/core';
import { CLOCKING_PATIENCE } from '../../../common/clocking/clocking.service';
import { ServerHttp } from '../../../common/http/server-http';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { Clock } from '../../core/clock';
import { Dialogs } from '../../core/dialogs/dialogs';
import { ServerService } from '../../core/server/server.service';
import { SignOut } from '../../core/session/sign-out';
import { isClientError } from '../../core/server/refusal';

const LAST_REFRESH = 'lastTokenRefresh';

/** Keeps a shared tablet signed in, whose login would end otherwise. */
@Injectable({ providedIn: 'root' })
export class DailyTokenRefresh {
  private readonly http = inject(ServerHttp);
  private readonly server = inject(ServerService);
  private readonly storage = inject(LocalStorageService);
  private readonly clock = inject(Clock);
  private readonly dialogs = inject(Dialogs);
  private readonly signOut = inject(SignOut);
  private underWay = false;

  async run(): Promise<void> {
    const today = new Date(this.clock.now()).setHours(0, 0, 0, 0);
    const last = this.storage.get(LAST_REFRESH);
    if (!last) this.storage.set(LAST_REFRESH, today);
    // A later day comes from a clock that was ahead.
    if (!last || Number(last) === today || this.underWay) return;
    this.underWay = true;
    try {
      const loginToken = this.storage.get('accessToken');
      const answer = await this.refresh();
      // Somebody else may have signed in meanwhile.
      if (this.storage.get('accessToken') !== loginToken) return;
      if (answer === 'refreshed') this.storage.set(LAST_REFRESH, today);
      if (answer === 'refused') await this.endSession();
    } finally {
      this.underWay = false;
    }
  }

  /** Without an answer the tablet stays signed in, and the next time decides. */
  private async refresh(): Promise<'refreshed' | 'refused' | 'no answer'> {
    try {
      const { data } = await this.http.put<{ valid?: boolean } | null>(
        `${this.server.getServerURL()}security/loginToken/refresh`,
        {},
        { timeout: CLOCKING_PATIENCE },
      );
      return data?.valid === true ? 'refreshed' : 'refused';
    } catch (failure) {
      return isClientError(failure) ? 'refused' : 'no answer';
    }
  }

  private async endSession(): Promise<void> {
    await this.dialogs.alert({ title: 'Login Error', text: 'Login token has expired!' }, 'Ok');
    this.signOut.run();
  }
}
