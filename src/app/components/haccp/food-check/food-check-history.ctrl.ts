import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { StateService } from '@uirouter/core';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { LoadedList } from '../../../core/async/loaded-list';
import { isTrue, numberIn } from '../../../core/database/rows';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { listen } from '../../../core/event-bus';
import { momentFormat } from '../../../core/format/locale-dates';
import { FrameTitle } from '../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { ListSearch } from '../../../core/widgets/search-bar/list-search';
import type { FoodCheck } from '../../../domain/haccp/haccp-tables';
import { CheckHistory, type HistoryEntry } from '../check-history';
import { batchIn, FoodChecks } from './food-checks';

/** The temperatures of one food record that this device still holds. */
@Component({
  selector: 'food-check-history',
  imports: [CheckHistory, FrameTitle],
  templateUrl: './food-check-history.view.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HACCPFoodCheckHistoryCtrl {
  private readonly here = inject(CURRENT_SCREEN);
  private readonly checks = inject(FoodChecks);
  private readonly storage = inject(LocalStorageService);
  private readonly states = inject(StateService);
  private readonly dialogs = inject(Dialogs);
  private readonly record = this.here.params as {
    foodTypeName: string | null;
    foodTypeBatch: string | null;
    localFoodRecordId: string;
  };

  protected readonly foodCheckTypeName = this.record.foodTypeName;
  protected readonly batch = batchIn(this.record.foodTypeBatch);
  protected readonly search = new ListSearch('Search by date, action, temperature, etc.');
  protected readonly checkHistory = new LoadedList<FoodCheck>();
  protected readonly entryOf = entryOf;

  constructor() {
    void this.load();
    listen('companyChanged', () => void this.load());
  }

  private async load(): Promise<void> {
    const outletId = this.storage.get('currentCompanyId') ?? '';
    const request = () => this.checks.getHistory(outletId, this.record.localFoodRecordId);
    if (await this.checkHistory.load(outletId, request)) return;
    await this.dialogs.alert(errorPopup('Error retrieving check history. Please try again later.'));
    if (!this.here.shown()) return;
    void this.states.go('tab.haccpFoodCheckList', {}, { location: 'replace' });
  }
}

function entryOf(check: FoodCheck): HistoryEntry {
  return {
    title: `Temperature: ${check.temperature}°`,
    compliant: isTrue(check.compliant),
    time: numberIn(check.start_time),
    date: momentFormat(check.start_time, 'M/D/YYYY'),
    action: check.corrective_action,
  };
}
