/*
 * Loads the stored checks of the appliance named in the screen's parameters and turns them into
 * entries for the shared history view. Loading starts in the constructor and again at a change of
 * outlet, with the outlet id read afresh from storage. When a load fails, the user is told and
 * then taken back to the list of the appliance's area.
 */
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
import type { EquipCheck } from '../../../domain/haccp/haccp-tables';
import { CheckHistory, type HistoryEntry } from '../check-history';
import { EquipmentChecks } from './equipment-checks';

/** The temperatures of one appliance that this device still holds. */
@Component({
  selector: 'equipment-check-history',
  imports: [CheckHistory, FrameTitle],
  templateUrl: './equipment-check-history.view.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HACCPEquipCheckHistoryCtrl {
  private readonly here = inject(CURRENT_SCREEN);
  private readonly checks = inject(EquipmentChecks);
  private readonly storage = inject(LocalStorageService);
  private readonly states = inject(StateService);
  private readonly dialogs = inject(Dialogs);

  /**
   * The state's redirect keeps this screen from opening without an equipId, which the query needs.
   */
  protected readonly item = this.here.params as {
    equipId: string;
    equipName: string;
    haccpAreaId: string | null;
  };
  protected readonly search = new ListSearch('Search by date, action, temperature, etc.');
  protected readonly checkHistory = new LoadedList<EquipCheck>();
  protected readonly entryOf = entryOf;

  constructor() {
    void this.load();
    listen('companyChanged', () => void this.load());
  }

  private async load(): Promise<void> {
    const outletId = this.storage.get('currentCompanyId') ?? '';
    const request = () => this.checks.getHistory(outletId, this.item.equipId);
    if (await this.checkHistory.load(outletId, request)) return;
    await this.dialogs.alert(errorPopup('Error retrieving check history. Please try again later.'));
    // The user may have left while the alert was open, and must not be pulled away from another
    // screen.
    if (!this.here.shown()) return;
    const area = { haccpAreaId: { value: this.item.haccpAreaId } };
    // Replacing the location keeps the failed screen out of the browser history, so going back
    // does not return to it.
    void this.states.go('tab.haccpEquipCheckList', area, { location: 'replace' });
  }
}

function entryOf(check: EquipCheck): HistoryEntry {
  // Compared with null and not by truth, so that 0 still gives "Fish fridge (0°)".
  const degrees = numberIn(check.temperature);
  return {
    title:
      degrees === null
        ? (check.equipment_item_name ?? '')
        : `${check.equipment_item_name} (${degrees}°)`,
    compliant: isTrue(check.compliant),
    time: numberIn(check.start_time),
    date: momentFormat(check.start_time, 'M/D/YYYY'),
    action: check.corrective_action,
  };
}
