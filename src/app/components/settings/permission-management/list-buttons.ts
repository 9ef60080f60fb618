/*
 * Draws a search button and a plus for the title bar of a list. It keeps no state: the search
 * object belongs to the screen and is passed straight on, and a tap on the plus is merely emitted,
 * so the screen decides what adding means.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { addOutline } from 'ionicons/icons';
import type { ListSearch } from '../../../core/widgets/search-bar/list-search';
import { SearchButton } from '../../../core/widgets/search-bar/search-button';

addIcons({ addOutline });

/** The buttons of a list in the title bar: `<list-buttons *frameEnd [search]="search" what="User" (add)="add()" />`. */
@Component({
  selector: 'list-buttons',
  imports: [IonButton, IonIcon, SearchButton],
  template: `
    <search-button [search]="search()" />
    <ion-button [attr.aria-label]="'Add ' + what()" (click)="add.emit()">
      <ion-icon slot="icon-only" name="add-outline" aria-hidden="true" />
    </ion-button>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ListButtons {
  readonly search = input.required<ListSearch>();
  /** What the plus adds. */
  readonly what = input.required<string>();
  /**
   * Carries no value; a listener knows from its own context what to add.
   */
  readonly add = output();
}
