import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';
import { idAs, idAsReceived } from '../record-json';
import type { CommandAnswer } from '../transactions/transaction-records';

export interface LocationRecord {
  id: string;
  companyId: string;
  code: string;
  name: string;
  [field: string]: unknown;
}

/** A product's place in a location: the lower its `itemOrder`, the earlier it comes on the shelf. */
export interface PlacementRecord {
  id: string;
  companyId: string;
  productId: string;
  locationId: string;
  itemOrder: number;
  stockCountUnitId?: string | null;
  caseSize?: number | null;
  packSize?: number | null;
  caseDescription?: string | null;
  packDescription?: string | null;
}

/** A product on the shelf, as the location's own list has it. */
export interface PlacedProduct {
  id: string;
  productId: string;
  itemOrder: number;
  product: { description: string; discontinued?: boolean | null; [field: string]: unknown };
  [field: string]: unknown;
}

/** The stock locations of an outlet and where its products stand, as the service knows them. */
@Injectable({ providedIn: 'root' })
export class ProductLocationsClient {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  locations(outletId: string): Promise<LocationRecord[]> {
    return this.list('locations', outletId);
  }

  /** Whether the outlet has so many locations. */
  hasLocations(outletId: string, count: number): Promise<boolean> {
    return this.agrees('locations', outletId, count);
  }

  placements(outletId: string): Promise<PlacementRecord[]> {
    return this.list('company', outletId);
  }

  /** Whether so many products are placed in the outlet. */
  hasPlacements(outletId: string, count: number): Promise<boolean> {
    return this.agrees('company', outletId, count);
  }

  /** Refused when the answer says so: a location that still holds products needs a right of its own. */
  async deleteLocation(outletId: string, locationId: string): Promise<CommandAnswer | null> {
    const url = `${this.url('locations', outletId)}/${encodeURIComponent(locationId)}`;
    return (await this.http.delete<CommandAnswer | null>(url)).data;
  }

  /** In the order of the shelf. */
  async placedProducts(locationId: string): Promise<PlacedProduct[]> {
    return asList((await this.http.get<unknown>(`${this.url('v2', locationId)}/products`)).data);
  }

  /** `newPosition` counts from 0. Resolves with the shelf as it is then; null when the answer does not tell. */
  async movePlacement(
    locationId: string,
    placed: PlacedProduct,
    newPosition: number,
  ): Promise<PlacedProduct[] | null> {
    const path = `inventory/productLocations/${encodeURIComponent(locationId)}/products/reorder`;
    const productLocationId = idAsReceived(placed, 'id');
    const { data } = await this.http.put<unknown>(this.api.getUrl(path), {
      productLocationId,
      newPosition,
    });
    return Array.isArray(data) ? data : null;
  }

  /** The tree in which the outlet files its products; null when it has none. */
  async categoryTree(outletId: string): Promise<{ id: string } | null> {
    const { data } = await this.http.get<{ categoryTreeId?: string | null } | null>(
      this.url('config', outletId),
    );
    return data?.categoryTreeId ? idAs('id', data, 'categoryTreeId') : null;
  }

  private async list<T>(kind: string, outletId: string): Promise<T[]> {
    return (await this.http.get<T[] | null>(this.url(kind, outletId))).data ?? [];
  }

  private async agrees(kind: string, outletId: string, count: number): Promise<boolean> {
    const url = `${this.url(kind, outletId)}/checkNumber/${count}`;
    return (await this.http.get<unknown>(url)).data === true;
  }

  private url(kind: string, outletId: string): string {
    return this.api.getUrl(`inventory/productLocations/${kind}/${encodeURIComponent(outletId)}`);
  }
}

function asList<T>(answer: unknown): T[] {
  return Array.isArray(answer) ? answer : [];
}
