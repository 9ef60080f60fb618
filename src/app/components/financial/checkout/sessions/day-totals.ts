import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { closeCircleOutline, flagOutline } from 'ionicons/icons';
import { NotePopup } from '../../../../core/dialogs/note-popup';
import { CurrencyLoadService } from '../../../../core/format/currency-load.service';
import { ConvertLocalDateToUserLocalePipe } from '../../../../core/format/display.pipes';
import { FrameEnd } from '../../../../core/frame/title-bar';
import { Cashout } from '../cashout';
import { getFieldTotal } from '../day-cash';

addIcons({ closeCircleOutline, flagOutline });

/** What the day and the people chosen come to, with what somebody reports as wrong. */
@Component({
  selector: 'day-totals',
  imports: [ConvertLocalDateToUserLocalePipe, CurrencyPipe, FrameEnd, IonButton, IonIcon],
  template: `
    <ion-button *frameEnd aria-label="Report Error" (click)="flagError()">
      <ion-icon slot="icon-only" name="flag-outline" aria-hidden="true" />
    </ion-button>
    @let all = cashout.allSessions();
    @let selected = cashout.selectedEntries();
    <p>
      <span>{{ cashout.day()?.businessDate | convertLocalDateToUserLocale }}</span>
      <span>Total Revenue: {{ total(all, 'sales') | currency: undefined : symbol() }}</span>
      <span>Total Cash: {{ total(all, 'closeCount') | currency: undefined : symbol() }}</span>
    </p>
    <p>
      <span>Selected Revenue: {{ total(selected, 'sales') | currency: undefined : symbol() }}</span>
      <span>
        Selected Cash: {{ total(selected, 'closeCount') | currency: undefined : symbol() }}
      </span>
    </p>
    @if (cashout.report(); as report) {
      <div>
        <ion-button
          fill="clear"
          aria-label="Remove the error report"
          (click)="cashout.report.set('')"
        >
          <ion-icon slot="icon-only" name="close-circle-outline" aria-hidden="true" />
        </ion-button>
        <span>Report Error: {{ report }}</span>
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
      padding: var(--space-2) var(--space-4);
      font-size: var(--text-small);
      text-align: center;
      background: var(--surface);
      border-bottom: 1px solid var(--line);
    }
    p {
      display: flex;
      flex-wrap: wrap;
      gap: 0 var(--space-1);
      justify-content: center;
      margin: 0;
    }
    p span:not(:last-child)::after {
      margin-left: var(--space-1);
      color: var(--ink-soft);
      content: '|';
    }
    div {
      display: flex;
      align-items: center;
      justify-content: center;
    }
    div span {
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
    ion-button {
      flex: none;
      width: 48px;
      margin: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DayTotals {
  private readonly notes = inject(NotePopup);

  protected readonly cashout = inject(Cashout);
  protected readonly symbol = inject(CurrencyLoadService).symbol;
  protected readonly total = getFieldTotal;

  protected async flagError(): Promise<void> {
    const report = await this.notes.ask({
      title: 'Report Error',
      text: 'If you have found any errors in the displayed data, please add an error report below.',
      placeholder: 'Report error here...',
      maxLength: 250,
      note: this.cashout.report(),
      save: 'Report',
      cancel: 'Cancel',
      stacked: true,
      closesWithScreen: true,
    });
    if (report !== null) this.cashout.report.set(report);
  }
}
