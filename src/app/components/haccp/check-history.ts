import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItemDivider } from '@ionic/angular/ion-item-divider';
import { IonList } from '@ionic/angular/ion-list';
import { addIcons } from 'ionicons';
import { timeOutline } from 'ionicons/icons';
import { FrameEnd } from '../../core/frame/title-bar';
import { LongList } from '../../core/widgets/long-list';
import type { ListSearch } from '../../core/widgets/search-bar/list-search';
import { matching } from '../../core/widgets/search-bar/matching';
import { SearchBar } from '../../core/widgets/search-bar/search-bar';
import { SearchButton } from '../../core/widgets/search-bar/search-button';
import { CheckRow, type ShownCheck } from './check-row';

export interface HistoryEntry extends ShownCheck {
  title: string;
  note?: string | null;
}

/** The checks of one thing or person that the device still holds, with a search. The screen's title is left to it. */
@Component({
  selector: 'check-history',
  imports: [
    CheckRow,
    FrameEnd,
    IonContent,
    IonIcon,
    IonItemDivider,
    IonList,
    LongList,
    SearchBar,
    SearchButton,
  ],
  templateUrl: './check-history.view.html',
  styleUrl: './check-history.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CheckHistory<Check extends object> {
  /** Null until they are known. */
  readonly checks = input.required<readonly Check[] | null>();
  readonly entryOf = input.required<(check: Check) => HistoryEntry>();
  readonly search = input.required<ListSearch>();

  /** The search covers every value of a check, shown or not. */
  protected readonly entries = computed(() =>
    matching(this.checks() ?? [], this.search().text()).map(this.entryOf()),
  );

  constructor() {
    addIcons({ timeOutline });
  }
}
