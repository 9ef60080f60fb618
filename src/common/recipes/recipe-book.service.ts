import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';

/** One of the recipe books that hold a product. */
export interface RecipeBookEntry {
  recipeBook: {
    id: string;
    /** "Current" for the book in use. */
    status: string;
    description?: string | null;
    /** Of the outlets that make it their own way. That of a book for all is missing, or has the id 0. */
    variant?: { id?: string | null; [field: string]: unknown } | null;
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

  /** As markup. */
  async getRecipeMethodById(recipeBookId: string): Promise<{ recipeMethodHtml?: string | null }> {
    const url = this.api.getUrl(`recipes/book/${encodeURIComponent(recipeBookId)}/method`);
    return (await this.http.get<{ recipeMethodHtml?: string | null } | null>(url)).data || {};
  }
}
