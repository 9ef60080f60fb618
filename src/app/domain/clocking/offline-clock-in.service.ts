import { inject, Injectable, signal } from '@angular/core';
import { CLOCKING_PATIENCE } from '../../../common/clocking/clocking.service';
import { RosterEditorV2Service } from '../../../common/hrm/roster-editor-v2.service';
import type { Department, RosterSection } from '../../../common/hrm/roster-records';
import { SecurityManagerService } from '../../../common/permissions/security-manager.service';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { LatestRun } from '../../core/async/latest-run';
import { Clock } from '../../core/clock';
import { listen } from '../../core/event-bus';
import { CompanySettings } from '../../core/server/company-settings.service';
import {
  BEFORE_THE_FIRST_ANSWER,
  type ClockingSettings,
  COMPANY_SETTINGS,
  settingsIn,
} from './clocking-settings';
import { SQLClockInService } from './sql-clock-in.service';

/** How the staff of an outlet clock, and in which sections they work, also without a network. */
@Injectable({ providedIn: 'root' })
export class OfflineClockInService {
  private readonly rosters = inject(RosterEditorV2Service);
  private readonly permissions = inject(SecurityManagerService);
  private readonly settings = inject(CompanySettings);
  private readonly storage = inject(LocalStorageService);
  private readonly tables = inject(SQLClockInService);
  private readonly clock = inject(Clock);
  private readonly loads = new LatestRun();
  private heldOutlet = '';
  /** The outlet, the account and the day of the last load that succeeded. */
  private loadedFor = '';
  private loadingFor = '';

  readonly context = signal<ClockingSettings>(BEFORE_THE_FIRST_ANSWER);
  readonly departmentRosterSection = signal<readonly RosterSection[]>([]);

  constructor() {
    listen('deviceCleared', () => this.forget());
  }

  /** As `loadEverything`, but only when that has not succeeded for the outlet today, and is not under way. */
  async loadOnceADay(): Promise<void> {
    const outletToday = this.outletToday();
    if (outletToday === this.loadedFor || outletToday === this.loadingFor) return;
    this.loadingFor = outletToday;
    await this.loadEverything().finally(() => (this.loadingFor = ''));
  }

  /** Rejects when something could not be read; there, what the device knows of the outlet counts. */
  async loadEverything(): Promise<void> {
    const outletToday = this.outletToday();
    const outletId = this.storage.get('currentCompanyId');
    if (!outletId) return;
    const isLatest = this.loads.start();
    if (outletId !== this.heldOutlet) await this.useStored(outletId, isLatest);
    const change = (settings: Partial<ClockingSettings>) => {
      if (isLatest()) this.context.update((before) => ({ ...before, ...settings }));
    };
    await Promise.all([
      this.isAccountExempt().then((bypassManagerOverride) => change({ bypassManagerOverride })),
      ...Object.entries(COMPANY_SETTINGS).map(async ([key, settingsOf]) => {
        const answer = await this.settings.getSettingPromise(outletId, key, 'SIMPLE');
        change(settingsOf(answer?.value));
      }),
      this.loadSections(outletId, isLatest),
    ]);
    if (!isLatest()) return;
    this.loadedFor = outletToday;
    const row = { companyId: outletId, ...this.context() };
    this.tables.replaceClockInSettings(row).catch(() => undefined);
  }

  private forget(): void {
    this.loads.cancel();
    this.heldOutlet = this.loadedFor = this.loadingFor = '';
    this.context.set(BEFORE_THE_FIRST_ANSWER);
    this.departmentRosterSection.set([]);
  }

  /** With the account, whose exemption counts for everybody. */
  private outletToday(): string {
    const [outletId, account] = [
      this.storage.get('currentCompanyId'),
      this.storage.get('accessToken'),
    ];
    return [outletId, account, this.clock.today()].join(' ');
  }

  private async useStored(outletId: string, isLatest: () => boolean): Promise<void> {
    const [[settings], sections] = await Promise.all([
      this.tables.getClockInSettingsByCompanyId(outletId).catch(() => []),
      this.tables.getClockInSectionByCompanyId(outletId).catch(() => []),
    ]);
    if (!isLatest()) return;
    this.heldOutlet = outletId;
    if (settings) this.context.update((before) => ({ ...before, ...settingsIn(settings) }));
    this.departmentRosterSection.set(
      sections.map(({ id, description }) => ({ id, description: description ?? '' })),
    );
  }

  /** The tablet's own account, whoever stands there at the moment: an exemption of theirs is theirs alone. */
  private async isAccountExempt(): Promise<boolean> {
    const { data } = await this.permissions.isActionAllowed('BYPASS_MANAGE_OVERRIDE', {
      timeout: CLOCKING_PATIENCE,
      headers: { 'velmic-login-token': this.storage.get('accessToken') ?? '' },
    });
    return data?.success === true;
  }

  private async loadSections(outletId: string, isLatest: () => boolean): Promise<void> {
    const sections = sectionsOf(await this.rosters.getDepartmentSectionMap(outletId));
    if (!isLatest()) return;
    this.departmentRosterSection.set(sections);
    this.tables.replaceClockInSections(outletId, sections).catch(() => undefined);
  }
}

/** Departments can share a section. */
function sectionsOf(departments: readonly Department[]): RosterSection[] {
  const sections = departments.flatMap(({ rosterSections }) => rosterSections);
  const byId = new Map(sections.map((section) => [section.id, section]));
  return [...byId.values()].sort((a, b) => Number(a.id) - Number(b.id));
}
