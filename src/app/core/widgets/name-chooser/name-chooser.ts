import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  input,
  model,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonModal } from '@ionic/angular/ion-modal';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import { closeOutline, informationCircleOutline } from 'ionicons/icons';
import type { LoadedList } from '../../async/loaded-list';
import { LocalizationTranslatePipe } from '../../vocabulary/localization-translate.pipe';
import { LoadingImage } from '../loading/loading-image';
import { LongList } from '../long-list';
import { NotLoaded } from '../not-loaded';
import { inOrderOf } from '../../format/in-order-of';
import { matching } from '../search-bar/matching';

addIcons({ closeOutline, informationCircleOutline });

/**
 * The people or the foods of the outlet over the whole screen, to choose one of them.
 *
 *     <name-chooser
 *       what="Food Type"
 *       [list]="foodTypes"
 *       [(isOpen)]="isChoosing"
 *       (chosen)="chooseFoodType($event)"
 *       (reload)="loadFoodTypes()"
 *     />
 */
@Component({
  selector: 'name-chooser',
  imports: [
    IonBadge,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonModal,
    IonRadio,
    IonRadioGroup,
    IonSearchbar,
    IonTitle,
    IonToolbar,
    LoadingImage,
    LocalizationTranslatePipe,
    LongList,
    NotLoaded,
  ],
  templateUrl: './name-chooser.view.html',
  styleUrl: './name-chooser.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NameChooser<T extends { name: string | null; badge?: number }> {
  /** One of them, as a heading has it. */
  readonly what = input.required<string>();
  readonly list = input.required<LoadedList<T>>();
  readonly isOpen = model.required<boolean>();
  /** The one that holds, or null. Given, the list keeps its order, as that of a choice does. */
  readonly marked = input<T | null>();
  /** Stands in place of the cross. */
  readonly closeText = input<string>();
  readonly chosen = output<T>();
  /** It is gone from the screen, with a choice or without. */
  readonly closed = output();
  /** The list could not be loaded, and somebody wants it all the same. */
  readonly reload = output();

  protected readonly noun = computed(() => this.what().toLowerCase());
  protected readonly searchText = signal('');
  protected readonly isChoice = computed(() => this.marked() !== undefined);
  private readonly inOrder = computed(() => {
    const records = this.list().entries() ?? [];
    return this.isChoice() ? records : records.toSorted(inOrderOf(({ name }) => name));
  });
  protected readonly found = computed(() => matching(this.inOrder(), this.searchText()));
  private readonly group = viewChild(IonRadioGroup);

  constructor() {
    // A group decides at which of its rows Tab stops when its value changes, and not when its rows do.
    afterRenderEffect(() => {
      const group = this.group();
      if (!group || !this.found().length) return;
      group.value = undefined;
      group.value = this.marked();
    });
  }

  protected choose(record: T): void {
    this.chosen.emit(record);
    this.close();
  }

  protected close(): void {
    this.searchText.set('');
    this.isOpen.set(false);
  }
}
