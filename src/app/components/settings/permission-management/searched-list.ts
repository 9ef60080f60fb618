/*
 * Shows loaded records as rows that can be searched, with the actions for each under its row. The
 * owner passes in the list, the search and functions that give the two lines of text, so the
 * component knows nothing of a record but its id. Records pass through the search filter, then
 * through the long list, which decides the rows to render. A failed load is shown above them, and
 * a request to try again goes back to the owner.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import type { LoadedList } from '../../../core/async/loaded-list';
import { LoadState } from '../../../core/widgets/loading/load-state';
import { LongList } from '../../../core/widgets/long-list';
import { ActionsButton } from '../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../core/widgets/row-actions/row-action';
import type { ListSearch } from '../../../core/widgets/search-bar/list-search';
import { matching } from '../../../core/widgets/search-bar/matching';
import { SearchBar } from '../../../core/widgets/search-bar/search-bar';

/** What can be done with a record of the list, as `<row-action>` shows it. */
export interface ListAction<T> {
  /**
   * Also the key by which the template tracks the actions, so the labels of one list must differ.
   */
  label: string;
  icon?: string;
  color?: 'medium';
  /**
   * Gets the record of the row. The result is ignored, so an action that can fail has to deal with
   * that itself.
   */
  run(record: T): unknown;
}

/** Records of two lines each, with their search bar. The actions lie under the rows. */
@Component({
  selector: 'searched-list',
  imports: [
    ActionsButton,
    IonIcon,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonLabel,
    IonList,
    LoadState,
    LongList,
    RowAction,
    SearchBar,
  ],
  template: `
    <search-bar [(text)]="search().text" />
    <div class="column">
      <load-state onlyFailure [what]="'The ' + what()" [of]="list()" (again)="again.emit()" />
      @if (found().length) {
        <ion-list [longList]="found()" #near="longList">
          @for (record of near.rows(); track record.id) {
            <ion-item-sliding>
              <ion-item>
                @if (icon(); as name) {
                  <ion-icon slot="start" aria-hidden="true" [name]="name" />
                }
                <ion-label class="ion-text-wrap">
                  {{ title()(record) }}
                  <p>{{ note()(record) }}</p>
                </ion-label>
                <actions-button />
              </ion-item>
              <ion-item-options side="end">
                @for (action of actions(); track action.label) {
                  <row-action
                    [label]="action.label"
                    [icon]="action.icon"
                    [color]="action.color"
                    (chosen)="action.run(record)"
                  />
                }
              </ion-item-options>
            </ion-item-sliding>
          }
        </ion-list>
      } @else if (list().entries(); as all) {
        <p class="empty-note">{{ all.length ? 'No search results' : 'No ' + what() }}</p>
      }
    </div>
  `,
  styleUrl: './rows.css',
  styles: `
    :host {
      display: block;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SearchedList<T extends { id: string }> {
  /** Such as "corporates". */
  readonly what = input.required<string>();
  readonly list = input.required<LoadedList<T>>();
  /**
   * Belongs to the owner and is bound both ways: typing in the bar writes to its `text`.
   */
  readonly search = input.required<ListSearch>();
  /** The two lines of a row. */
  readonly title = input.required<(record: T) => string>();
  /**
   * May give nothing; the second line is then empty.
   */
  readonly note = input.required<(record: T) => string | null | undefined>();
  readonly icon = input<string>();
  readonly actions = input.required<readonly ListAction<T>[]>();
  /**
   * Emitted when somebody asks to load again. The component does not reload the list itself.
   */
  readonly again = output();

  /**
   * Empty in three cases, which the template tells apart by the unfiltered entries. Not loaded
   * gives no note, a loaded list of none gives "No corporates", and three records without a match
   * give "No search results".
   */
  protected readonly found = computed(() =>
    matching(this.list().entries() ?? [], this.search().text()),
  );
}
