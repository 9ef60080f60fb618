/*
 * Takes the product list through its life in an in-memory database, from creating the table to
 * dropping it.
 */
import { TestBed } from '@angular/core/testing';
import { memoryDatabase } from '../../../testing/memory-database';
import { Products } from './products.service';

it('lists products under the ids that the database gave them, until the table is dropped', async () => {
  TestBed.configureTestingModule({ providers: [memoryDatabase()] });
  const store = TestBed.inject(Products);
  // These calls are not awaited: the test relies on the database running them in the order they
  // were made.
  void store.createTable();
  // The 9 is ignored, and the number 4 comes back as text.
  void store.addProduct({ id: 9, name: 'Gin', categoryId: 4 });
  void store.addProduct({ name: 'Wine', categoryId: '5' });
  const products = store.getProducts();
  void store.dropTable();
  expect(await products).toMatchObject([
    { id: '1', name: 'Gin', categoryId: '4' },
    { id: '2', name: 'Wine', categoryId: '5' },
  ]);
  await expect(store.getProducts()).rejects.toThrow('no such table');
});
