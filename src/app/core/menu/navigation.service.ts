import { inject, Injectable, signal, type WritableSignal } from '@angular/core';
import { DefaultHeaders } from '../../../common/http/default-headers';
import { ServerHttp } from '../../../common/http/server-http';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../common/user-info';
import { inTime } from '../async/in-time';
import { LatestRun } from '../async/latest-run';
import { EventBus } from '../event-bus';
import { parseAppLink } from '../navigation/app-link';
import { CompanySettings } from '../server/company-settings.service';
import { ServerService } from '../server/server.service';
import { AppTranslateService } from '../vocabulary/app-translate.service';
import type { Vocabulary } from '../vocabulary/built-in-words';
import { replaceWords } from '../vocabulary/localization-translate.pipe';
import { rowsOfThree, withChildren, withStateName } from './action-rows';
import { usesNewChecklists, withoutOldChecklists } from './old-checklists';

export interface NavigationAction {
  id?: string;
  code?: string;
  name?: string | null;
  appLink?: string | null;
  appIcon?: string | null;
  sortOrder?: number | null;
  children?: NavigationAction[];
  [field: string]: unknown;
}

export interface ActionGroup {
  code: string;
  display?: string;
  iconClass?: string;
  sortOrder?: number | null;
  actions?: NavigationAction[];
  [field: string]: unknown;
}

/** What the server lets a person reach: menu groups and home tiles. */
export interface PersonNavigation {
  actionGroups?: ActionGroup[];
  quickLinks?: NavigationAction[];
  /** The person whom the server gave it to. */
  personId?: string;
  [field: string]: unknown;
}

/** Rows of three cells; a cell without an action is empty. */
export type ActionRows = (NavigationAction | undefined)[][];

/** Where the navigation of the account stays that the device is signed in with, whoever worked there last. */
const DEVICE_USERS_COPY = 'deviceUserNavigation';

/** How a load ended. An overtaken one changed nothing. */
type Outcome = 'loaded' | 'failed' | 'no corporate' | 'overtaken';

interface Load {
  personId: string;
  token: string | null;
  outcome: Promise<Outcome>;
}

/** Holds the menu and the tiles of one person at a time: whoever the login token belongs to. */
@Injectable({ providedIn: 'root' })
export class NavigationService {
  private readonly headers = inject(DefaultHeaders);
  private readonly storage = inject(LocalStorageService);
  private readonly http = inject(ServerHttp);
  private readonly server = inject(ServerService);
  private readonly settings = inject(CompanySettings);
  private readonly vocabulary = inject(AppTranslateService);
  private readonly events = inject(EventBus);

  readonly navigation = signal<PersonNavigation | null>(null);
  readonly quickLinks = signal<ActionRows | null>(null);
  readonly stockNav = signal<ActionRows | null>(null);
  readonly hrmNav = signal<ActionRows | null>(null);
  readonly financialNav = signal<ActionRows | null>(null);
  readonly haccpNav = signal<ActionRows | null>(null);

  private readonly hubs: ReadonlyMap<string, WritableSignal<ActionRows | null>> = new Map([
    ['STOCK', this.stockNav],
    ['HRM', this.hrmNav],
    ['FINANCIAL', this.financialNav],
    ['HACCP', this.haccpNav],
  ]);

  private readonly loads = new LatestRun();
  private underWay: Load | null = null;
  /** Whose navigation is held, and whether it came from the server in this run. */
  private holder = '';
  private loaded = false;

  /** Loads the navigation unless it is held or on its way; forced, drops it and loads it again. */
  loadNavigation(force = false): void {
    if (!this.loginToken()) return;
    if (force) this.clearNav();
    const personId = this.tokenOwner(this.storage.get('currentPersonId'));
    if (this.loaded && this.holder === personId) return;
    const load = this.load(personId);
    void load.then((outcome) => {
      if (outcome === 'loaded') this.events.emit('onNavigationReady');
      if (outcome === 'failed') this.useStoredCopy(personId);
    });
    // People queue at a shared tablet, and on a weak connection the answer can take a minute.
    void inTime(load).then((outcome) => {
      if (outcome || this.holder !== personId || this.navigation()) return;
      if (this.storedCopy(personId)) this.useStoredCopy(personId);
    });
  }

  /** Loads the navigation anew; rejects with false, and changes nothing, when that fails. */
  async navigationPromise(personId: string): Promise<true> {
    const outcome = await this.load(this.tokenOwner(personId));
    return outcome === 'loaded' || Promise.reject(false);
  }

  /** Whether the person reaches a screen from the menu or a tile; without an answer the stored copy tells. */
  async offers(screen: string): Promise<boolean> {
    const personId = this.tokenOwner(this.storage.get('currentPersonId'));
    const held = () => (this.navigation()?.personId === personId ? this.navigation() : null);
    if (!held()) await inTime(this.load(personId));
    const { actionGroups, quickLinks } = held() ?? this.storedCopy(personId) ?? {};
    const actions = (actionGroups ?? []).flatMap((group) => group.actions ?? []);
    return withChildren([...(quickLinks ?? []), ...actions]).some(
      ({ appLink }) => !!appLink && parseAppLink(appLink)?.name === screen,
    );
  }

  /** Forgets what is held and what is on its way; the stored copy stays. */
  clearNav(): void {
    this.cancelRequests();
    this.loaded = false;
    this.navigation.set(null);
    this.quickLinks.set(null);
    for (const rows of this.hubs.values()) rows.set(null);
  }

  clearIfNotMine(): void {
    const held = this.navigation();
    if (held && held.personId !== this.storage.get('currentPersonId')) this.clearNav();
  }

  /** Voids the load under way: its answer is for someone who no longer works here. */
  cancelRequests(): void {
    this.loads.cancel();
    this.underWay = null;
  }

  /** Callers who ask for the same person under the same token share one load. */
  private load(personId: string): Promise<Outcome> {
    const token = this.loginToken();
    if (this.underWay?.personId === personId && this.underWay.token === token) {
      return this.underWay.outcome;
    }
    if (this.holder !== personId) this.clearNav();
    this.holder = personId;
    const isLatest = this.loads.start();
    const isCurrent = () => isLatest() && this.loginToken() === token;
    // An answer of another shape than a navigation counts as none.
    const outcome = this.fetchAndShow(personId, isCurrent).catch((): Outcome =>
      isCurrent() ? 'failed' : 'overtaken',
    );
    this.underWay = { personId, token, outcome };
    void outcome.then(() => {
      if (isLatest()) this.underWay = null;
    });
    return outcome;
  }

  private async fetchAndShow(personId: string, isCurrent: () => boolean): Promise<Outcome> {
    const corporateId = this.storage.get('currentCorporateId');
    if (!corporateId) return 'no corporate';
    await this.vocabulary.loadTranslationData(corporateId);
    if (!isCurrent()) return 'overtaken';
    const answer = await this.request();
    if (!isCurrent()) return 'overtaken';
    if (!answer) return 'failed';

    // The checklists are told by their translated names.
    const translated = withCompanyWords(answer, this.vocabulary.translations());
    const filtered = (await this.hidesOldChecklists(translated))
      ? withoutOldChecklists(translated)
      : translated;
    if (!isCurrent()) return 'overtaken';

    const navigation = { ...filtered, personId };
    this.navigation.set(navigation);
    this.storage.set('navigation', navigation);
    if (this.isDeviceUserAtWork()) this.storage.set(DEVICE_USERS_COPY, navigation);
    this.layOut(navigation);
    this.loaded = true;
    return 'loaded';
  }

  /** Null without an answer; an empty one is none. */
  private async request(): Promise<PersonNavigation | null> {
    try {
      const url = `${this.server.getServerURL()}permission/personNavigation`;
      const params = { isApp: true };
      return (await this.http.get<PersonNavigation | null>(url, { params })).data;
    } catch {
      return null;
    }
  }

  private async hidesOldChecklists(navigation: PersonNavigation): Promise<boolean> {
    const outletId = this.storage.get('currentCompanyId');
    if (!navigation.actionGroups || !outletId) return false;
    return this.settings
      .getSettingPromise(outletId, 'USE_CHECKLISTS_V3')
      .then(usesNewChecklists, () => false);
  }

  /** A group that the navigation lacks keeps the rows that it had. */
  private layOut(navigation: PersonNavigation): void {
    this.quickLinks.set(rowsOfThree((navigation.quickLinks ?? []).map(withStateName)));
    for (const group of navigation.actionGroups ?? []) {
      this.hubs.get(group.code)?.set(rowsOfThree(withChildren(group.actions ?? [])));
    }
  }

  private useStoredCopy(personId: string): void {
    const stored = this.storedCopy(personId);
    this.navigation.set(stored ?? {});
    if (stored && !this.quickLinks()) this.layOut(stored);
  }

  private storedCopy(personId: string): PersonNavigation | null {
    const copies = ['navigation', DEVICE_USERS_COPY].map((key) =>
      this.storage.getObject<PersonNavigation | null>(key),
    );
    return copies.find((copy) => copy?.personId === personId) ?? null;
  }

  private loginToken(): string | null {
    return this.headers.get('velmic-login-token');
  }

  /** On a shared tablet somebody who has entered a PIN can be at work while the device user's token is still in force. */
  private tokenOwner(personId: string | null): string {
    return String(this.isDeviceUserAtWork() ? this.deviceUser()?.userId : (personId ?? ''));
  }

  private isDeviceUserAtWork(): boolean {
    const user = this.deviceUser();
    return Boolean(user?.userId) && user?.accessToken === this.loginToken();
  }

  private deviceUser(): Partial<UserInfo> | null {
    return this.storage.getObject<Partial<UserInfo> | null>('userInfo');
  }
}

function withCompanyWords(navigation: PersonNavigation, words: Vocabulary): PersonNavigation {
  return {
    ...navigation,
    actionGroups: navigation.actionGroups?.map((group) => ({
      ...group,
      actions: group.actions?.map((action) =>
        action.name ? { ...action, name: replaceWords(words, action.name) } : action,
      ),
    })),
  };
}
