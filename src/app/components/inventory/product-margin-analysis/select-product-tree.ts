/*
 * Shows the levels of the shared ProductTree in a modal and passes on the product that is tapped.
 * A category leads one level deeper through the tree service, which then renews the rows; a
 * product goes to the parent through chosen. No position is kept here, so the level outlives a
 * closed modal until the tree is opened anew.
 */
import {
  ChangeDetectionStrategy,
  Component,
  inject,
  model,
  output,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonModal } from '@ionic/angular/ion-modal';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import { arrowBackOutline, closeOutline } from 'ionicons/icons';
import { ChoiceField } from '../../../core/widgets/fields/choice-field';
import { LoadState } from '../../../core/widgets/loading/load-state';
import { LongList } from '../../../core/widgets/long-list';
import { ProductIcon } from '../../../domain/inventory/product-icon';
import { ProductTree, type TreeItem } from './product-tree';

addIcons({ arrowBackOutline, closeOutline });

/** Browses the category trees down to a product, over the whole screen. */
@Component({
  selector: 'select-product-tree',
  imports: [
    ChoiceField,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonModal,
    IonTitle,
    IonToolbar,
    LoadState,
    LongList,
    ProductIcon,
  ],
  templateUrl: './select-product-tree.view.html',
  styleUrl: './choose-product.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SelectProductTree {
  /**
   * The instance that the margin screen provides and opens; a provider of its own would give this
   * modal an empty tree.
   */
  protected readonly tree = inject(ProductTree);
  private readonly content = viewChild(IonContent);

  readonly isOpen = model.required<boolean>();
  readonly chosen = output<TreeItem>();

  /**
   * Scrolls up first, as the next level would otherwise begin where the last was scrolled to. The
   * modal is not closed here: that is left to the parent.
   */
  protected selectItem(item: TreeItem): void {
    void this.content()?.scrollToTop();
    if (item.type === 'CATEGORY') void this.tree.enter(item);
    else this.chosen.emit(item);
  }
}
