import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';

/** One of the recipe books that hold a product. */
export interface RecipeBookEntry {
  recipeBook: {
    id: string;
    /** "Current" for the book in use. */
    status: string;
    [field: string]: unknown;
  };
  [field: string]: unknown;
}

/** The recipes of products. */
@Injectable({ providedIn: 'root' })
export class RecipeBookService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  async getRecipeByProductId(productId: string): Promise<RecipeBookEntry[]> {
    const url = this.api.getUrl(`recipes/product/${encodeURIComponent(productId)}/books`);
    return (await this.http.get<RecipeBookEntry[] | null>(url)).data || [];
  }
}
