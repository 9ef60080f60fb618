/*
 * Three controllers around confirming the worked times of a night: one opens an external page, one
 * picks outlet, date and closing time, and one reports the finished night. The choosing controller
 * has to be loaded before it can submit, because loading sets the outlet that submitting depends
 * on. It passes its choice on as route parameters, and the closing controller likewise reads its
 * night from the parameters of its screen. The stored user record supplies the user id to the
 * first two.
 */
import { inject, Injectable } from '@angular/core';
import { StateService } from '@uirouter/core';
import { ApiService } from '../../common/api.service';
import { ServerHttp } from '../../common/http/server-http';
import type { Outlet } from '../../common/outlet';
import { AllowedCompanies } from '../../common/resources';
import { LocalStorageService } from '../../common/storage/local-storage.service';
import type { UserInfo } from '../../common/user-info';
import { SystemBrowser } from '../../platform/ports';
import { Clock } from '../../app/core/clock';
import { Dialogs } from '../../app/core/dialogs/dialogs';
import { momentFormat } from '../../app/core/format/locale-dates';
import { SQLDateParser } from '../../app/core/format/sql-date-parser';
import { CURRENT_SCREEN } from '../../app/core/navigation/current-screen';
import { DEPLOYMENT } from '../../app/core/server/deployment-settings';

/** Opens the end of night that a deployment hosts as a page of its own. No screen uses it, nor the two below. */
@Injectable()
export class EONLaunchController {
  private readonly browser = inject(SystemBrowser);
  private readonly states = inject(StateService);
  private readonly host = inject(DEPLOYMENT).endOfNightHost;
  /**
   * Field order matters: the user id is derived from this record, and the address below from the
   * user id and the host.
   */
  private readonly user = inject(LocalStorageService).getObject<Partial<UserInfo>>('userInfo');

  /**
   * The record may lack an id; the empty text then leaves the loginId parameter empty.
   */
  readonly currentUserId = this.user.userId ?? '';
  /** Null where the deployment hosts none. */
  readonly eonURL = this.host
    ? `${this.host}hrm/eon/eon.html?loginId=${encodeURIComponent(this.currentUserId)}`
    : null;

  launchEON(): void {
    if (this.eonURL) this.browser.open(this.eonURL);
  }

  goHome(): void {
    void this.states.go('tab.home');
  }
}

/** Chooses the outlet, day and closing time whose worked times are to be confirmed. */
@Injectable()
export class EONChooseDateController {
  private readonly outlets = inject(AllowedCompanies);
  private readonly storage = inject(LocalStorageService);
  private readonly states = inject(StateService);
  private readonly clock = inject(Clock);
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);
  private readonly dialogs = inject(Dialogs);

  /** Whether a day that is locked is refused. */
  doDayLockCheck = false;
  filterText = '';
  companyList: Outlet[] = [];
  selectedCompany: Outlet | null = null;
  /**
   * Taken once at creation, so it stays the same day even if the screen is open past midnight.
   */
  readonly maxDate = this.clock.today();
  selectedDate = this.maxDate;
  selectedClosingTime = momentFormat(this.clock.now(), 'HH:mm');

  async load(): Promise<void> {
    const { userId } = this.storage.getObject<Partial<UserInfo>>('userInfo');
    this.companyList = await this.outlets.query({ typeId: 1, userId });
    // The stored outlet wins if it is in the list. Otherwise the first one is taken, and an empty
    // list leaves null.
    const current = this.storage.get('currentCompanyId');
    this.selectedCompany =
      this.companyList.find(({ id }) => id === current) ?? this.companyList.at(0) ?? null;
  }

  /** A question without an answer leads nowhere. */
  async checkDayOpen(): Promise<void> {
    // Without an outlet the question is skipped, and submit then returns without navigating.
    if (this.doDayLockCheck && this.selectedCompany) {
      const { id } = this.selectedCompany;
      const path = `hrm/endOfNight/isLocked/${encodeURIComponent(id)}/${this.selectedDate}`;
      // A failed request becomes null, which the next check tells apart from an answer that
      // arrived.
      const answer = await this.http
        .get<{ locked?: boolean } | null>(this.api.getUrl(path))
        .catch(() => null);
      if (!answer) return;
      // Only an explicit false counts as open. An empty body or a missing flag is treated as
      // locked.
      if (answer.data?.locked !== false) {
        return this.dialogs.alert({ text: 'Day has already been locked' });
      }
    }
    this.submit();
  }

  submit(): void {
    if (!this.selectedCompany) return;
    const { selectedDate: date, selectedClosingTime: closingTime } = this;
    const night = { companyId: this.selectedCompany.id, date, closingTime, type: 'FULL' };
    // Without inheritance, the target gets these four parameters and takes over none from the
    // current state.
    void this.states.go('tab.eon', night, { inherit: false });
  }
}

/** Says which night has been confirmed. */
@Injectable()
export class EONCompleteController {
  private readonly night = inject(CURRENT_SCREEN).params as { companyId: string; date: string };
  private readonly outlets = inject(AllowedCompanies);
  private readonly states = inject(StateService);

  /**
   * Parsed once from the route's text, such as "2026-12-31", into a Date.
   */
  readonly date = SQLDateParser.getDate(this.night.date);
  company: Outlet | null = null;

  async load(): Promise<void> {
    // The route carries only the id, so the outlet's name has to be fetched; until then company is
    // null.
    this.company = await this.outlets.get({ id: this.night.companyId });
  }

  goAgain(): void {
    void this.states.go('tab.eon-add');
  }
}
