/*
 * Shows the products of a device table and lets the user add one, empty the table or read it
 * again. The list on the page is filled from the table when the screen is built, after a
 * successful add and on Load, so an added product appears only once it has been stored and read
 * back. Failed table calls end inside the methods and show no message.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { FrameTitle } from '../../app/core/frame/title-bar';
import { type Product, Products } from '../../app/domain/inventory/products.service';

/** Tries the device's database out. A statement that fails leaves the list as it was. */
@Component({
  selector: 'products-trial',
  imports: [FrameTitle, IonButton, IonContent, IonInput],
  template: `
    <ng-container *frameTitle>Expenses SQL Lite</ng-container>
    <ion-content>
      <div class="column">
        <h2>Products</h2>
        <ion-input aria-label="Product" />
        <a href="#/tab/dunmere">
          @for (product of products(); track product.id) {
            <p>{{ product.name }}</p>
          }
        </a>
        <h2>Add Product:</h2>
        <ion-input label="ID" />
        <ion-input
          label="Name"
          [value]="productToAdd().name"
          (ionInput)="rename($event.detail.value ?? '')"
        />
        <ion-button (click)="addProduct()">Add Product</ion-button>
        <ion-button fill="outline" (click)="clear()">Clear</ion-button>
        <ion-button fill="outline" (click)="load()">Load</ion-button>
      </div>
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductsController {
  private readonly table = inject(Products);

  /**
   * Pizza is a real starting value: Add Product without typing stores it. The page has no field
   * for the category, so each product added here gets '1'.
   */
  protected readonly productToAdd = signal({ name: 'Pizza', categoryId: '1' });
  protected readonly products = signal<readonly Product[]>([]);

  constructor() {
    void this.load();
  }

  protected rename(name: string): void {
    // Makes a new object, because a signal given the same object again would not update the page.
    this.productToAdd.update((product) => ({ ...product, name }));
  }

  protected async addProduct(): Promise<void> {
    // A rejection becomes null, so a failed add skips the reload just as a falsy answer does.
    const isAdded = await this.table.addProduct(this.productToAdd()).catch(() => null);
    if (isAdded) await this.load();
  }

  protected async clear(): Promise<void> {
    // Kept because the list is emptied before the table calls have finished; if one of them fails,
    // the rows come back on the page.
    const before = this.products();
    this.products.set([]);
    try {
      await this.table.dropTable();
      await this.table.createTable();
    } catch {
      this.products.set(before);
    }
  }

  protected async load(): Promise<void> {
    const products = await this.table.getProducts().catch(() => null);
    // Null stands for failure only. An empty array is truthy, so an empty table does empty the
    // list.
    if (products) this.products.set(products);
  }
}
