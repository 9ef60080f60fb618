import { inject, Injectable } from '@angular/core';
import { ApiService } from '../../common/api.service';
import { ServerHttp } from '../../common/http/server-http';
import { InventoryCountClient } from '../../common/inventory/inventory-count.service';
import { LocalStorageService } from '../../common/storage/local-storage.service';
import { isRefused } from '../../common/transactions/transaction-records';
import type { UserInfo } from '../../common/user-info';
import { Clock } from '../../app/core/clock';
import { Dialogs } from '../../app/core/dialogs/dialogs';
import { ScreenWork } from '../../app/core/dialogs/screen-work';
import { CURRENT_SCREEN } from '../../app/core/navigation/current-screen';
import { NavigationHistory } from '../../app/core/navigation/navigation-history';
import { isRefusal } from '../../app/core/server/refusal';
import { dayOf } from '../../app/components/inventory/inventory-count/count-period';
import { InventoryCount, type InventoryCountLine, type LocationCount } from './inventory-count';

const NOT_SAVED = { text: 'POST(add) failed!' };

/**
 * Enters a count that is held in memory alone, and ends with its screen. No state leads here: present counts are kept
 * on the device.
 */
@Injectable()
export class InventoryCountEditCtrl {
  private readonly params = inject(CURRENT_SCREEN).params as { stateName: string; id: string };
  private readonly client = inject(InventoryCountClient);
  private readonly http = inject(ServerHttp);
  private readonly api = inject(ApiService);
  private readonly storage = inject(LocalStorageService);
  private readonly clock = inject(Clock);
  private readonly dialogs = inject(Dialogs);
  private readonly work = inject(ScreenWork);
  private readonly history = inject(NavigationHistory);
  private readonly companyId = this.storage.get('currentCompanyId') ?? '';

  readonly title = 'Count Entry';
  inventoryCount: InventoryCount | null = null;
  /** Those of the chosen location: their order is the one in which they are sent. */
  inventoryCountLines: InventoryCountLine[] = [];
  /** The figures can be changed. */
  custom = false;
  showHeaderPanel = false;
  showReorder = false;
  /** A try to send it got no answer: the service may have the count all the same. */
  private isUnanswered = false;

  /** A count that cannot be read leaves the screen empty. */
  async load(): Promise<void> {
    const { stateName, id } = this.params;
    const isNew = stateName === 'inventoryCountListView';
    if (!isNew && stateName !== 'inventoryCountEdit') return;
    const which = isNew ? { companyId: this.companyId, countTypeId: id } : { countId: id };
    const record = await this.work.cover(() => this.client.earlierCount(which)).catch(() => null);
    if (record) this.inventoryCount = new InventoryCount(record, isNew, this.clock.now());
  }

  locationSelected(location: LocationCount): void {
    this.inventoryCountLines = location.getCountLines();
    this.custom = location !== this.inventoryCount?.locationTotalCount;
  }

  editMode(): void {
    this.custom = !this.custom;
  }

  toggleHeaderPanel(): void {
    this.showHeaderPanel = !this.showHeaderPanel;
  }

  toggleReorder(): void {
    this.showReorder = !this.showReorder;
  }

  /** The new order stays here, also when the service does not take it. */
  async moveItem(line: InventoryCountLine, indexFrom: number, indexTo: number): Promise<void> {
    this.inventoryCountLines.splice(indexTo, 0, ...this.inventoryCountLines.splice(indexFrom, 1));
    const { productId, locationId } = line;
    const params = { action: 'put', productId, locationId, indexFrom, indexTo };
    const url = this.api.getUrl('InventoryWebService/product/location/reorder');
    await this.http
      .put(url, undefined, { params })
      .catch(() => this.work.say({ text: 'PUT(update) failed!' }));
  }

  async saveCount(): Promise<void> {
    const count = this.inventoryCount;
    if (!count) return;
    const body = count.getInventoryCountForServer();
    count.recheckLocationsComplete();
    if (!count.isComplete()) return this.showAlert();
    this.custom = false;
    await this.work.change(
      () => this.send(count, body),
      NOT_SAVED,
      () => this.history.goBack(),
    );
  }

  showAlert(): void {
    const text = 'Please complete all locations before submitting';
    void this.dialogs.alert({ title: 'Cannot Submit', text });
  }

  private async send(
    count: InventoryCount,
    body: ReturnType<InventoryCount['getInventoryCountForServer']>,
  ): Promise<void> {
    const { userId, corporateId } = this.storage.getObject<Partial<UserInfo>>('userInfo');
    const isNew = this.params.stateName === 'inventoryCountListView';
    const stored = isNew && this.isUnanswered ? await this.findSent(count) : undefined;
    this.isUnanswered = true;
    try {
      const sent = { ...body, id: stored ?? body.id, corporateId, userId };
      const answer = await this.client.saveMergedCount(sent);
      if (isRefused(answer)) throw new Error(answer?.message ?? '');
    } catch (error) {
      if (isRefusal(error) && !stored) this.isUnanswered = false;
      throw error;
    }
  }

  /** The id of a count that arrived though its answer was lost: its note begins as this one's does. */
  private async findSent(count: InventoryCount): Promise<string | undefined> {
    const [begun] = count.note.split('\n');
    const listed = await this.client.counts(this.companyId, count.typeId);
    const ofDay = await Promise.all(
      listed
        .filter((one) => !one.countDate || dayOf(one) === count.countDate)
        .map(({ id }) => this.client.earlierCount({ countId: id })),
    );
    return ofDay.find(({ note }) => note?.startsWith(begun))?.id;
  }
}
