import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { searchOutline } from 'ionicons/icons';
import type { ListSearch } from './list-search';

/** The button in the title bar that opens and closes a list's search: `<search-button *frameEnd [search]="search" />`. */
@Component({
  selector: 'search-button',
  imports: [IonButton, IonIcon],
  template: `
    <ion-button
      aria-label="Search"
      [attr.aria-expanded]="search().isOpen()"
      [color]="search().isOn() ? 'primary' : undefined"
      (click)="search().toggleSearch()"
    >
      <ion-icon slot="icon-only" name="search-outline" aria-hidden="true" />
    </ion-button>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SearchButton {
  readonly search = input.required<ListSearch>();

  constructor() {
    addIcons({ searchOutline });
  }
}
