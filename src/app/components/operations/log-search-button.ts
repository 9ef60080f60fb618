import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { closeOutline, searchOutline } from 'ionicons/icons';
import type { LogSearch } from './log-search';

addIcons({ closeOutline, searchOutline });

/** Opens a log's search, or ends it: `<log-search-button *frameEnd [search]="search" (closed)="load()" />`. */
@Component({
  selector: 'log-search-button',
  imports: [IonButton, IonIcon],
  template: `
    <ion-button
      [attr.aria-label]="search().isOpen() ? 'End search' : 'Search'"
      [color]="search().isOpen() ? 'primary' : undefined"
      (click)="toggleSearch()"
    >
      <ion-icon
        slot="icon-only"
        aria-hidden="true"
        [name]="search().isOpen() ? 'close-outline' : 'search-outline'"
      />
    </ion-button>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LogSearchButton {
  readonly search = input.required<LogSearch>();
  readonly closed = output();

  protected toggleSearch(): void {
    if (!this.search().isOpen()) return this.search().open();
    this.search().clear();
    this.closed.emit();
  }
}
