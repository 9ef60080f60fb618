import { ChangeDetectionStrategy, Component, computed, inject, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { lockClosedOutline, lockOpenOutline } from 'ionicons/icons';
import type { CheckoutSession } from '../../../../../common/cash/checkout-records';
import { fullName } from '../../../../core/format/full-name';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { LoadState } from '../../../../core/widgets/loading/load-state';
import { LongList } from '../../../../core/widgets/long-list';
import { Cashout } from '../cashout';
import { ChosenDay } from '../chosen-day';
import { DayPartsService } from '../day-parts.service';
import { byCloseTime, SessionCard } from '../session-card';

addIcons({ lockClosedOutline, lockOpenOutline });

/** Whose cash of the day is handed over now. */
@Component({
  selector: 'session-list',
  imports: [ChoiceField, IonButton, IonCheckbox, IonIcon, LoadState, LongList, SessionCard],
  templateUrl: './session-list.view.html',
  styleUrls: ['../../../../core/widgets/folding-groups.css', './session-list.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SessionList {
  protected readonly cashout = inject(Cashout);
  protected readonly days = inject(DayPartsService);
  private readonly day = inject(ChosenDay);

  /** Everything is chosen: the cash-out can be saved, or the close of the day be filled in. */
  readonly submitted = output();
  readonly cancelled = output();

  protected readonly current = computed(() => this.cashout.openSessions().toSorted(byCloseTime));
  protected readonly previous = computed(() =>
    (this.cashout.day()?.existingSessions ?? []).toSorted(byCloseTime),
  );
  protected readonly mainButton = computed(() => {
    const isAnySelected = this.cashout.selectedEntries().length > 0;
    if (!this.cashout.closeDayChecked()) {
      return { text: isAnySelected ? 'Submit' : 'Next', disabled: !isAnySelected };
    }
    return this.cashout.areAllSelected()
      ? { text: 'Next', disabled: false }
      : { text: 'Please check all employees', disabled: true };
  });
  protected readonly fullName = fullName;

  protected loadDayParts(): void {
    void this.days.loadDayParts(this.day.companyId);
  }

  protected moveTo(dayPartId: string, session: CheckoutSession): void {
    this.cashout.moveTo(this.days.getDayPart(dayPartId)!, session);
  }
}
