import { inject, Injectable, signal } from '@angular/core';
import { HaccpV2Service } from '../../../common/haccp/haccp-v2.service';
import { RequestFailure } from '../../../common/http/server-http';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { WorkSetting } from '../../../common/storage/work-settings';
import { LatestRun } from '../../core/async/latest-run';
import { Dialogs, type PopupOptions } from '../../core/dialogs/dialogs';
import { errorPopup } from '../../core/dialogs/error-popup';
import { dialogsForNow } from '../../core/dialogs/late-dialogs';
import { EventBus, listen } from '../../core/event-bus';
import { isRefusal } from '../../core/server/refusal';
import { ServerService } from '../../core/server/server.service';
import { AppTranslateService } from '../../core/vocabulary/app-translate.service';
import { localizationTranslate } from '../../core/vocabulary/localization-translate.pipe';
import { HaccpReference } from '../../domain/haccp/haccp-reference';
import { HACCPService } from '../../domain/haccp/haccp.service';
import { ProbeService } from '../../domain/probes/probe.service';

/** Setting: the limits of body temperatures. */
export const BODY_LIMITS = 'bodyLimit';
/** Setting: the corporate whose rules this device knows. */
const CORPORATE: WorkSetting = 'haccpCorporateId';

/** How often what gets no answer is tried, and the milliseconds between: a weak network loses one request in two. */
const TRIES = 3;
const PAUSE = 3000;

/** Keeps what the checks of an outlet need on the device: its foods, areas and equipment, and the corporate's rules. */
@Injectable({ providedIn: 'root' })
export class HaccpCommonService {
  private readonly client = inject(HaccpV2Service);
  private readonly reference = inject(HaccpReference);
  private readonly store = inject(HACCPService);
  private readonly storage = inject(LocalStorageService);
  private readonly server = inject(ServerService);
  private readonly probes = inject(ProbeService);
  private readonly words = inject(AppTranslateService).translations;
  private readonly events = inject(EventBus);
  private readonly dialogs = inject(Dialogs);

  /** The outlets looked at in this run. */
  private readonly checked = new Set<string>();
  /** The outlets whose data are on their way, perhaps behind another screen. */
  private readonly arriving = new Set<string>();
  private readonly dataChecks = new LatestRun();

  constructor() {
    listen('deviceCleared', () => this.clearSync());
  }

  /** All that checks read and write: "Clear Local Data" removes the tables while the app runs. */
  async createTables(): Promise<void> {
    await Promise.all([
      this.store.createFoodProcessesTable(),
      this.store.createTempLimitsTable(),
      this.store.createFoodTypesTable(),
      this.store.createComplianceActionTable(),
      this.store.createAreasTable(),
      this.store.createEquipmentsTable(),
      this.store.createFoodCheckTable(),
      this.store.createFoodRecordTable(),
      this.store.createEquipCheckTable(),
    ]);
    await this.forgetOtherCorporate();
  }

  /**
   * Nobody is judged by the rules of another corporate, for which the device was used before. The foods, which name
   * their limits, go too: each outlet is then offered a new download.
   */
  private async forgetOtherCorporate(): Promise<void> {
    const corporateId = this.storage.get('currentCorporateId');
    const known = this.storage.get(CORPORATE);
    if (!corporateId || known === corporateId) return;
    if (known) {
      this.clearSync();
      this.storage.remove(BODY_LIMITS);
      await Promise.all([
        this.store.deleteAllTempLimits(),
        this.store.deleteAllComplianceActions(),
        this.store.deleteAllFoodTypes(),
      ]);
    }
    this.storage.set(CORPORATE, corporateId);
  }

  /** Whether the current outlet has been looked at in this run. From now on it has. */
  checkSync(): boolean {
    const outletId = this.storage.get('currentCompanyId') ?? '';
    const isChecked = this.checked.has(outletId);
    this.checked.add(outletId);
    return isChecked;
  }

  clearSync(): void {
    this.checked.clear();
  }

  /** Puts the current outlet's temperature unit to use, and offers to download what its checks lack. */
  prepSync(): Promise<void> {
    void this.probes.setMeasureUnitByCurrentCompany();
    return this.offerMissingData(this.storage.get('currentCompanyId'));
  }

  /** Says nothing when the device has all that the outlet's checks need. */
  async offerMissingData(outletId: string | null): Promise<void> {
    if (!outletId || this.arriving.has(outletId)) return;
    const isLatest = this.dataChecks.start();
    const dialogs = dialogsForNow(this.dialogs);
    const isComplete = await this.hasData(outletId).catch(() => true);
    if (!isComplete && isLatest()) void this.syncDataWarning(outletId, dialogs);
  }

  /** Offers to download what an outlet's checks need; settles when that is done or refused. */
  async syncDataWarning(
    outletId = this.storage.get('currentCompanyId'),
    dialogs = dialogsForNow(this.dialogs),
  ): Promise<void> {
    const haccp = localizationTranslate(this.words(), 'HACCP');
    const outlet = localizationTranslate(this.words(), 'OUTLET', 'lowercase');
    const wanted = await dialogs.confirm(
      {
        title: 'Sync Data',
        text: `App will now sync latest ${haccp} and temperature data from the server for this ${outlet}.\n\nThis may take a few minutes.`,
      },
      { no: 'Cancel', yes: 'Continue' },
    );
    if (wanted && outletId) await this.syncHaccpData(outletId, dialogs);
  }

  private async hasData(outletId: string): Promise<boolean> {
    await this.createTables();
    const lists = await Promise.all([
      this.store.getAllFoodTypes(outletId),
      this.store.getAllAreas(outletId),
      this.store.getAllEquipments(outletId),
    ]);
    return lists.every((list) => list.length > 0);
  }

  private async syncHaccpData(outletId: string, dialogs: Dialogs): Promise<void> {
    const step = signal('Please wait');
    const hideLoading = dialogs.showLoading(step, { closesWithScreen: true });
    this.arriving.add(outletId);
    const problem = (await this.isConnected())
      ? await this.download(outletId, (what) => step.set(`Downloading ${what}...`))
      : NOT_CONNECTED;
    this.arriving.delete(outletId);
    hideLoading();
    if (problem) await dialogs.alert(problem);
  }

  private isConnected(): Promise<boolean> {
    const test = async () => {
      const { connected } = await this.server.checkConnection();
      return connected || Promise.reject(new RequestFailure(0, '', null, 'No connection'));
    };
    return untilAnswered(test).catch(() => false);
  }

  /** Answers with what to say about a failure. What was stored before it stays. */
  private async download(
    outletId: string,
    tell: (what: string) => void,
  ): Promise<PopupOptions | null> {
    const steps: [what: string, download: () => Promise<unknown>][] = [
      ['food processes', () => this.getFoodProcesses()],
      ['temperature limits', () => this.reference.downloadTempLimits()],
      ['food types', () => this.getFoodTypes(outletId)],
      ['compliance actions', () => this.reference.downloadComplianceActions()],
      ['areas', () => this.getAreas(outletId)],
      ['equipment', () => this.getEquipments(outletId)],
    ];
    let problem: PopupOptions | null = null;
    let current = '';
    try {
      await this.createTables();
      for (const [what, download] of steps) {
        current = what;
        tell(what);
        await untilAnswered(download);
      }
    } catch (error) {
      const missing = error instanceof RequestFailure ? current : 'data';
      problem = errorPopup(`Error downloading ${missing}. Please try again later.`);
    }
    this.events.emit('haccpDataStored', outletId);
    return problem;
  }

  private async getFoodProcesses(): Promise<void> {
    const processes = await this.client.getFoodProcesses();
    if (processes) await this.store.replaceFoodProcesses(processes);
  }

  private async getFoodTypes(outletId: string): Promise<void> {
    const foods = await this.client.getFoodTypes(outletId);
    if (foods) await this.store.replaceFoodTypes(outletId, ofOutlet(outletId, foods));
  }

  private async getAreas(outletId: string): Promise<void> {
    const areas = await this.client.getAreas(outletId);
    if (areas) await this.store.replaceAreas(outletId, ofOutlet(outletId, areas));
  }

  /** An area whose equipment does not arrive keeps what the device knows of it. */
  private async getEquipments(outletId: string): Promise<void> {
    const areas = await this.store.getAllAreas(outletId);
    const answers = await Promise.allSettled(
      areas.map(({ id }) => untilAnswered(() => this.client.getEquipments(outletId, id))),
    );
    const lists = answers.map((answer) => (answer.status === 'fulfilled' ? answer.value : null));
    const keptAreas = areas.filter((_, index) => !lists[index]).map(({ id }) => id);
    const equipment = lists.flatMap((list) => list ?? []);
    await this.store.replaceEquipments(outletId, ofOutlet(outletId, equipment), keptAreas);
    const failure = answers.find((answer) => answer.status === 'rejected');
    if (failure) throw new Error('Equipment is missing', { cause: failure.reason });
  }
}

/** For what can be asked twice. A refusal is an answer. After `patience`, in milliseconds, no further try begins. */
export async function untilAnswered<T>(request: () => Promise<T>, patience = Infinity): Promise<T> {
  const start = Date.now();
  for (let left = TRIES - 1; ; left--) {
    try {
      return await request();
    } catch (failure) {
      const isUnanswered = failure instanceof RequestFailure && !isRefusal(failure);
      if (!left || !isUnanswered || Date.now() - start > patience) throw failure;
      await new Promise((resolve) => setTimeout(resolve, PAUSE));
    }
  }
}

/** A record can name another outlet; it is there for the one that it was asked for. */
function ofOutlet<T extends object>(companyId: string, records: readonly T[]) {
  return records.map((record) => ({ ...record, companyId }));
}

const NOT_CONNECTED: PopupOptions = {
  title: 'Poor Connection',
  text: 'Please move to an area with better internet connection and try syncing again.',
};
