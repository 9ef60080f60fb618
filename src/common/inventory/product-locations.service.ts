import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';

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
