import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';

/** A product that goes into another one. */
export interface ProductComponent {
  componentProduct: { id: string; description: string } | null;
  /** For one unit of the product made, in `unitOfMeasure`. */
  quantity: number;
  unitOfMeasure: { id: string; description: string } | null;
  [field: string]: unknown;
}

/** What products are made of. */
@Injectable({ providedIn: 'root' })
export class InventoryComponentService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** Those of the one product that a recipe book is about. */
  async getProductComponentsByProductIdWithUnits(
    recipeBookId: string,
  ): Promise<ProductComponent[]> {
    const url = this.api.getUrl(`recipes/book/${encodeURIComponent(recipeBookId)}/components`);
    return (await this.http.get<ProductComponent[] | null>(url)).data || [];
  }
}
