import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonModal } from '@ionic/angular/ion-modal';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import { closeOutline } from 'ionicons/icons';
import { NgEnter } from '../../../../core/widgets/enter-key.directive';
import { LongList } from '../../../../core/widgets/long-list';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { DocumentProducts } from './document-products';

addIcons({ closeOutline });

/** The products of the partner over the whole screen, to add one of them. */
@Component({
  selector: 'document-product-search',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonModal,
    IonSearchbar,
    IonTitle,
    IonToolbar,
    LongList,
    NgEnter,
    NotLoaded,
  ],
  template: `
    <ion-modal [isOpen]="products.isOpen()" (ionModalDidDismiss)="products.isOpen.set(false)">
      <ng-template>
        <ion-header>
          <ion-toolbar>
            <ion-title>Add Product</ion-title>
            <ion-buttons slot="end">
              <ion-button aria-label="Close" (click)="products.isOpen.set(false)">
                <ion-icon slot="icon-only" name="close-outline" aria-hidden="true" />
              </ion-button>
            </ion-buttons>
          </ion-toolbar>
          <ion-toolbar>
            <ion-searchbar
              placeholder="Search products"
              enterkeyhint="search"
              [value]="products.searchText()"
              (ionInput)="products.searchText.set($event.detail.value ?? '')"
              (ngEnter)="products.getProducts()"
            />
            <ion-button slot="end" color="primary" (click)="products.getProducts()">
              Search
            </ion-button>
          </ion-toolbar>
        </ion-header>
        <ion-content>
          @if (products.hasFailed()) {
            <not-loaded what="The products" (again)="products.getProducts()" />
          } @else if (products.productsList()?.length) {
            <ion-list [longList]="products.productsList()" #near="longList">
              @for (product of near.rows(); track product.id) {
                <ion-item button [detail]="false" (click)="products.getNewLine(product)">
                  <ion-label>{{ product.description }}</ion-label>
                </ion-item>
              }
            </ion-list>
          } @else if (products.productsList()) {
            <p class="empty-note">No search results</p>
          }
        </ion-content>
      </ng-template>
    </ion-modal>
  `,
  styles: `
    [color='primary'] {
      margin-inline-end: var(--space-3);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DocumentProductSearch {
  protected readonly products = inject(DocumentProducts);
}
