import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItemDivider } from '@ionic/angular/ion-item-divider';
import { IonList } from '@ionic/angular/ion-list';
import { addIcons } from 'ionicons';
import { timeOutline } from 'ionicons/icons';
import type { SubTaskRecord, TaskRecord } from '../../../../common/checklists/checklist-records';
import type { HaccpEquipment } from '../../../../common/haccp/haccp-records';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { LoadedList } from '../../../core/async/loaded-list';
import { isTrue, numberIn } from '../../../core/database/rows';
import { listen } from '../../../core/event-bus';
import { UserLocaleDatePipe } from '../../../core/format/display.pipes';
import { momentFormat } from '../../../core/format/locale-dates';
import { FrameEnd, FrameTitle } from '../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { LongList } from '../../../core/widgets/long-list';
import { ListSearch } from '../../../core/widgets/search-bar/list-search';
import { matching } from '../../../core/widgets/search-bar/matching';
import { SearchBar } from '../../../core/widgets/search-bar/search-bar';
import { SearchButton } from '../../../core/widgets/search-bar/search-button';
import { changedAt, isDone } from '../../../domain/checklists/open-task';
import type { EquipSignoff, FoodSignoff } from '../../../domain/haccp/haccp-tables';
import { HACCPService } from '../../../domain/haccp/haccp.service';
import { CheckRow, type ShownCheck } from '../check-row';

addIcons({ timeOutline });

type Item =
  | { type: 'food'; item: FoodSignoff | null }
  | { type: 'equipment'; item: HaccpEquipment | null }
  | { type: 'task'; item: TaskRecord | null };

/** Everything that a manager signs off with one entry: the checks of a food or an appliance, or a task's sub-tasks. */
@Component({
  selector: 'haccp-sign-off-history',
  imports: [
    CheckRow,
    FrameEnd,
    FrameTitle,
    IonContent,
    IonIcon,
    IonItemDivider,
    IonList,
    LongList,
    SearchBar,
    SearchButton,
    UserLocaleDatePipe,
  ],
  templateUrl: './haccp-sign-off-history.view.html',
  styleUrl: './sign-off.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HACCPMngerSignOffHistoryCtrl {
  private readonly store = inject(HACCPService);
  private readonly storage = inject(LocalStorageService);
  private readonly entry = inject(CURRENT_SCREEN).params as unknown as Item;

  protected readonly name = nameOf(this.entry);
  protected readonly description = this.entry.type === 'task' ? this.entry.item?.description : '';
  protected readonly search = new ListSearch('Search by date, action, etc.');
  private readonly checkHistory = new LoadedList<EquipSignoff | FoodSignoff>();
  protected readonly checks = computed(() => {
    const rows = (this.checkHistory.entries() ?? []).map((row) => ({ ...row, shown: shown(row) }));
    return matching(rows, this.search.text());
  });
  protected readonly subTasks = computed(() => {
    const { type, item } = this.entry;
    const subTasks = type === 'task' ? (item?.subTasks ?? []) : [];
    return matching(subTasks, this.search.text()).toSorted((a, b) => changeOf(b) - changeOf(a));
  });

  protected readonly changedAt = changedAt;
  protected readonly isDone = isDone;

  constructor() {
    void this.load();
    listen('companyChanged', () => void this.load());
  }

  /** The device holds those of the outlet that is signed off; of another one there are none. */
  private async load(): Promise<void> {
    const outletId = this.storage.get('currentCompanyId') ?? '';
    const { type, item } = this.entry;
    await this.checkHistory.load(outletId, async () => {
      if (type === 'food' && item) {
        return this.store.getAllFoodSignoffByFoodRecord(outletId, item.record_id);
      }
      if (type === 'equipment' && item) {
        return this.store.getAllEquipSignoffByEquipment(outletId, item.id);
      }
      return [];
    });
  }
}

function nameOf({ type, item }: Item): string | null | undefined {
  return type === 'food' ? item?.item_name : item?.name;
}

function shown({ compliant, check_date_time }: EquipSignoff | FoodSignoff): ShownCheck {
  return {
    compliant: isTrue(compliant),
    time: numberIn(check_date_time),
    date: momentFormat(check_date_time, 'M/D/YYYY'),
    action: null,
  };
}

/** When somebody last did something about it; those that nobody touched come last. */
function changeOf({ result }: SubTaskRecord): number {
  return Date.parse((result && changedAt(result)) ?? '') || 0;
}
