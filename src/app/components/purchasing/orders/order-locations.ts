import { inject, Injectable, signal } from '@angular/core';
import {
  type PlacementRecord,
  ProductLocationsClient,
} from '../../../../common/inventory/product-locations.service';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { TrackService } from '../../../core/log/track.service';
import type { StockLocation } from '../../../domain/inventory/stock-take-tables';
import { StockTakes } from '../../../domain/inventory/stock-takes.service';
import { OfflineOrdersService } from '../../../domain/transactions/offline-orders.service';
import { SupplierMgmtService } from '../../../domain/transactions/supplier-mgmt.service';

export type OrderLocation = Pick<StockLocation, 'id' | 'companyId' | 'code' | 'name'>;

/** The id of "OVERALL TOTALS", which stands for all locations. */
export const OVERALL_TOTALS = '0';

/** The service may never agree with what it sent. */
const MOST_DOWNLOADS = 2;

/**
 * What it takes to work on an outlet's orders offline: its stock locations, and where its products stand in them.
 * Both are kept on the device.
 */
@Injectable({ providedIn: 'root' })
export class OrderLocations {
  private readonly client = inject(ProductLocationsClient);
  private readonly stockTakes = inject(StockTakes);
  private readonly placements = inject(OfflineOrdersService);
  private readonly orders = inject(SupplierMgmtService);
  private readonly dialogs = inject(Dialogs);
  private readonly track = inject(TrackService);
  private outletId: string | null = null;

  /** The outlet's, with "OVERALL TOTALS" as the last. */
  readonly locations = signal<readonly OrderLocation[]>([]);

  /** Reads an outlet's locations from the device, which works offline too. */
  async showOutlet(outletId: string): Promise<void> {
    if (outletId !== this.outletId) this.locations.set([]);
    this.outletId = outletId;
    try {
      await this.creatingTables();
      this.show(outletId, await this.stockTakes.getLocations(outletId));
    } catch (error) {
      this.logFailure(error);
    }
  }

  /** Downloads what the service counts differently for the outlet shown. A failure leaves what the device has. */
  async checkProductsAndLocationsExistsInDB(): Promise<void> {
    const { outletId } = this;
    if (!outletId) return;
    await Promise.all([
      this.checkLocationsCount(outletId).catch(this.logFailure),
      this.checkProductLocationsCount(outletId).catch(this.logFailure),
    ]);
  }

  private async checkLocationsCount(outletId: string): Promise<void> {
    const stored = await this.stockTakes.getLocationsExceptOverallTotals(outletId);
    if (stored.length && (await this.client.hasLocations(outletId, stored.length))) return;
    const locations = await this.client.locations(outletId);
    await this.stockTakes.addMissingLocations([...locations, overallTotals(outletId)]);
    this.show(outletId, locations);
  }

  private async checkProductLocationsCount(outletId: string): Promise<void> {
    for (let download = 1; download <= MOST_DOWNLOADS; download++) {
      const [{ totalProductsInDB }] = await this.placements.getProductLocationsCount(outletId);
      if (await this.client.hasPlacements(outletId, totalProductsInDB)) return;
      const placements = await this.client.placements(outletId);
      // There is room for one outlet's, and that is the one shown now.
      if (outletId !== this.outletId) return;
      await this.storeAllProductLocations(placements);
    }
  }

  private async storeAllProductLocations(placements: readonly PlacementRecord[]): Promise<void> {
    try {
      await this.placements.replaceProductLocations(placements);
    } catch (error) {
      const { message } = error as Error;
      void this.dialogs.alert({ text: `The following error occurred: ${message}` });
      throw error;
    }
  }

  /** Unless another outlet has been chosen meanwhile. */
  private show(outletId: string, locations: readonly OrderLocation[]): void {
    if (outletId !== this.outletId) return;
    const own = locations.filter(({ id }) => id !== OVERALL_TOTALS);
    this.locations.set([...own, overallTotals(outletId)]);
  }

  private readonly logFailure = (error: unknown) => {
    this.track.error('Orders', 'Error while bringing the locations up to date', String(error));
  };

  /** Orders can be what the device is first used for. */
  private async creatingTables(): Promise<void> {
    await Promise.all([
      this.orders.createTransactionHeaderTable(),
      this.orders.createTransactionLineTable(),
      this.orders.createTransactionDeletedLineTable(),
      this.stockTakes.createLocationTable(),
      this.placements.createProductLocationTable(),
    ]);
  }
}

/** The table has room for one such row, which belongs to some outlet; every outlet is offered one. */
function overallTotals(companyId: string): OrderLocation {
  return { id: OVERALL_TOTALS, companyId, code: 'OVERALL TOTALS', name: 'OVERALL TOTALS' };
}
