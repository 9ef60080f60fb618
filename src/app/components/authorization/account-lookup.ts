import { computed, inject, Injectable, type OnDestroy, signal } from '@angular/core';
import { PATIENCE, ServerHttp } from '../../../common/http/server-http';
import { LatestRun } from '../../core/async/latest-run';
import { Dialogs } from '../../core/dialogs/dialogs';
import { connectionProblem } from '../../core/server/connection-problem';
import { ServerService } from '../../core/server/server.service';

export interface UserAccount {
  personId: string;
  corporateName?: string;
  outletName?: string;
  disabled?: boolean;
}

const TYPING_PAUSE = 1000;

/** The accounts of the e-mail address that is typed. */
@Injectable()
export class AccountLookup implements OnDestroy {
  private readonly http = inject(ServerHttp);
  private readonly server = inject(ServerService);
  private readonly dialogs = inject(Dialogs);
  private readonly lookups = new LatestRun();
  private pause?: ReturnType<typeof setTimeout>;

  readonly userAccounts = signal<readonly UserAccount[]>([]);
  readonly selectedAccount = signal<UserAccount | null>(null);
  /** A look-up has answered for the present address. */
  readonly loadedFirstTime = signal(false);
  readonly showLoader = signal(false);
  private readonly unanswered = signal(false);
  /** The last look-up brought no answer, and can be made again. */
  readonly failed = computed(() => this.unanswered() && !this.showLoader());

  ngOnDestroy(): void {
    this.forget();
  }

  /** What was found for an earlier address, or is still under way for it, no longer counts. */
  forget(): void {
    clearTimeout(this.pause);
    this.lookups.cancel();
    this.userAccounts.set([]);
    this.selectedAccount.set(null);
    this.loadedFirstTime.set(false);
    this.unanswered.set(false);
    this.showLoader.set(false);
  }

  /** Runs once nothing was typed for a moment. */
  afterTyping(lookUp: () => void): void {
    this.forget();
    this.pause = setTimeout(lookUp, TYPING_PAUSE);
  }

  /** Answers false when the server could not look the address up; connection problems it tells itself. */
  async find(email: string): Promise<boolean> {
    if (!email) return true;
    clearTimeout(this.pause);
    const isLatest = this.lookups.start();
    this.showLoader.set(true);
    this.unanswered.set(true);
    try {
      const problem = connectionProblem(await this.server.checkConnection());
      if (!isLatest()) return true;
      if (problem) {
        void this.dialogs.alert(problem);
        return true;
      }
      const accounts = await this.accountsOf(email);
      if (isLatest()) this.offer(accounts);
      return true;
    } catch {
      return !isLatest();
    } finally {
      if (isLatest()) this.showLoader.set(false);
    }
  }

  private async accountsOf(email: string): Promise<UserAccount[]> {
    const { data } = await this.http.post<{ accounts?: UserAccount[] } | null>(
      `${this.server.getServerURL()}security/userAccount/list`,
      { loginHostName: '', email },
      { timeout: PATIENCE },
    );
    // An empty answer says nothing about the address.
    if (!Array.isArray(data?.accounts)) throw new Error('The answer holds no list of accounts');
    return data.accounts.filter((account) => account.disabled === false);
  }

  private offer(accounts: UserAccount[]): void {
    this.userAccounts.set(accounts);
    this.selectedAccount.set(accounts[0] ?? null);
    this.loadedFirstTime.set(true);
    this.unanswered.set(false);
  }
}
