/*
 * Asks for the date of a new count, and for a time or the before-trading flag, then hands the
 * answer to whoever opened the popup. The opener supplies a question through NEW_COUNT_QUESTION,
 * and the date field starts from it. Each change of the day goes back at once through dayChosen,
 * while the whole period goes back through create only after the checks have passed.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  InjectionToken,
  linkedSignal,
  signal,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonInput } from '@ionic/angular/ion-input';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { POPUP } from '../../../../core/dialogs/popup-token';
import { LocalizationTranslatePipe } from '../../../../core/vocabulary/localization-translate.pipe';
import type { CountPeriod } from '../count-period';
import { isAllowedCountDate, isBeforeTradingByDefault } from './new-count-rules';

/** What the popup asks, and who takes the answer. Days are "yyyy-MM-dd". */
export interface NewCountQuestion {
  /** The count carries a time in place of the before-trading flag. */
  timed: boolean;
  /** The date that the field begins with. */
  day: string;
  today: string;
  lastCountDay: string | null;
  /** When the list was entered. */
  enteredAt: Date;
  /** An empty day takes the choice back. */
  dayChosen(day: string): void;
  create(period: CountPeriod): void;
}

export const NEW_COUNT_QUESTION = new InjectionToken<NewCountQuestion>('new count');

@Component({
  selector: 'new-count-popup',
  imports: [IonButton, IonInput, IonToggle, LocalizationTranslatePipe],
  templateUrl: './new-count.popup.html',
  styleUrl: './new-count.popup.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewCountPopup {
  protected readonly question = inject(NEW_COUNT_QUESTION);
  protected readonly popup = inject(POPUP);
  private readonly dialogs = inject(Dialogs);

  /** Empty while the field is. */
  protected readonly newCountDate = signal(this.question.day);
  protected readonly newCountTime = signal('');
  /**
   * A toggle set by hand holds only until the date changes, which works the default out anew.
   */
  protected readonly selectTrading = linkedSignal(() =>
    isBeforeTradingByDefault(this.newCountDate(), this.question.today, this.question.enteredAt),
  );

  /**
   * An empty date is reported first, so the range check never gets one. Timed counts skip the
   * range altogether.
   */
  protected readonly dateErrorMessage = computed(() => {
    const { timed, lastCountDay, today } = this.question;
    if (!this.newCountDate()) return 'Count Date is required!';
    if (timed || isAllowedCountDate(this.newCountDate(), lastCountDay, today)) return null;
    return 'Date should be in range between last count date and today!';
  });

  protected createNewCount(): void {
    if (this.dateErrorMessage()) return;
    // The popup stays open behind this warning, so the date already entered is kept.
    if (this.question.timed && !this.newCountTime()) return this.askForTime();
    // Closing comes first, because create may open another dialog or leave the screen.
    this.popup.close();
    this.question.create({
      day: this.newCountDate(),
      beforeTrading: this.selectTrading(),
      time: this.newCountTime(),
    });
  }

  /**
   * The opener hears of the day even if the popup is then dismissed, so that the next popup can
   * begin with it.
   */
  protected changedNewCountDate(day: string): void {
    this.newCountDate.set(day);
    this.question.dayChosen(day);
  }

  private askForTime(): void {
    this.dialogs.open({
      title: 'Warning',
      text: 'Please enter all required (*) fields!',
      buttons: [{ text: 'Cancel' }, { text: 'Ok', main: true }],
    });
  }
}
