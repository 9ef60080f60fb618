/*
 * Wraps one table definition in methods that create, fill, list and drop the table. The definition
 * holds no connection, so each method passes in the injected database. The table has to be created
 * first: listing products without it rejects.
 */
import { inject, Injectable } from '@angular/core';
import type { SqlResult } from '../../../platform/ports';
import { type RecordOf, required, type RowOf, StoredTable } from '../../core/database/rows';
import { SqliteService } from '../../core/database/sqlite.service';

const products = new StoredTable('product', {
  id: required.text(),
  name: required.text(),
  categoryId: required.text(),
});
export type Product = RowOf<typeof products>;

/** A small list of products for trying the database out. */
@Injectable({ providedIn: 'root' })
export class Products {
  private readonly sqlite = inject(SqliteService);

  createTable(): Promise<SqlResult> {
    return products.create(this.sqlite);
  }

  dropTable(): Promise<SqlResult> {
    return products.drop(this.sqlite);
  }

  getProducts(): Promise<Product[]> {
    // The empty condition selects all rows.
    return products.find(this.sqlite, {});
  }

  /** The database gives the product its id. */
  addProduct({ name, categoryId }: RecordOf<typeof products>): Promise<SqlResult> {
    // Only these two fields are passed on, so an id in the argument has no effect.
    return products.insert(this.sqlite, { name, categoryId });
  }
}
