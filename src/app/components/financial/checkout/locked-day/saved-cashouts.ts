import { ChangeDetectionStrategy, Component, computed, model, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { cashOutline, lockClosedOutline } from 'ionicons/icons';
import type { SavedCashout } from '../../../../../common/cash/checkout-records';
import { MomentFormatPipe } from '../../../../core/format/display.pipes';
import { fullName } from '../../../../core/format/full-name';
import { EndOfDay } from './end-of-day';
import { byCloseTime, SessionCard } from '../session-card';

addIcons({ cashOutline, lockClosedOutline });

/** What was handed over on a day, cash-out by cash-out. */
@Component({
  selector: 'saved-cashouts',
  imports: [EndOfDay, IonIcon, MomentFormatPipe, SessionCard],
  template: `
    @for (cashout of cashouts(); track cashout.id) {
      <div class="groups">
        <details open>
          <summary>
            <ion-icon name="cash-outline" aria-hidden="true" />
            <span class="name">
              Cashout @ {{ cashout.createTime | momentFormat: 'h:mm A MMM D, YYYY' }} by
              {{ fullName(cashout.employee) }}
            </span>
            @if (cashout.closeDay) {
              <ion-icon name="lock-closed-outline" role="img" aria-label="Closed the day" />
            }
          </summary>
          @for (session of inOrder(cashout); track session) {
            <session-card [session]="session" />
          }
        </details>
      </div>
      @if (cashout.closeDay) {
        <end-of-day
          [cashout]="cashout"
          [sessions]="allSessions()"
          (saved)="saved.emit()"
          (failed)="failed.emit()"
          (closed)="closed.emit()"
          (overtaken)="cashouts.set($event)"
        />
      }
    } @empty {
      <p class="empty-note">Nobody was checked out on this day</p>
    }
  `,
  styleUrls: ['../../../../core/widgets/folding-groups.css', './saved-cashouts.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SavedCashouts {
  readonly cashouts = model.required<readonly SavedCashout[]>();
  /** A correction was taken, or not. */
  readonly saved = output();
  readonly failed = output();
  readonly closed = output();

  protected readonly allSessions = computed(() =>
    this.cashouts().flatMap(({ sessions }) => sessions ?? []),
  );
  protected readonly fullName = fullName;

  protected inOrder({ sessions }: SavedCashout) {
    return (sessions ?? []).toSorted(byCloseTime);
  }
}
