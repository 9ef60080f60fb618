import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { addIcons } from 'ionicons';
import { chevronBack, chevronForward, lockClosed, lockOpenOutline } from 'ionicons/icons';
import { Clock } from '../../core/clock';
import { listen } from '../../core/event-bus';
import { MomentFormatPipe } from '../../core/format/display.pipes';
import { momentFormat } from '../../core/format/locale-dates';
import { dayName, monthOf, movedByDays, movedToMonth, ROSTER_MONTHS } from './roster-dates';

addIcons({ chevronBack, chevronForward, lockClosed, lockOpenOutline });

const MINUTE = 60_000;

export interface StripDay {
  date: string;
  locked?: boolean;
  /** What stands out on the day. */
  marks?: readonly ('shifts' | 'open shifts' | 'requests')[];
  /** The day has a padlock to tap. */
  padlock?: boolean;
}

/**
 * The days of a week, and the ways to another one. A choice of the screen itself stands beside the month:
 *
 *     <week-strip [days]="days()" [date]="week.selectedDate()" (dayChosen)="…" (weekChosen)="week.load($event)">
 *       <ion-select>…</ion-select>
 *     </week-strip>
 */
@Component({
  selector: 'week-strip',
  imports: [IonButton, IonIcon, IonSelect, IonSelectOption, MomentFormatPipe],
  templateUrl: './week-strip.view.html',
  styleUrl: './week-strip.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WeekStrip {
  private readonly clock = inject(Clock);

  readonly days = input.required<readonly StripDay[]>();
  /** The selected day. */
  readonly date = input.required<string>();
  /** A day of the week on show. */
  readonly dayChosen = output<string>();
  /** A day of another week, which is to be loaded. */
  readonly weekChosen = output<string>();
  readonly padlockTapped = output<string>();

  private readonly chosenMonth = signal<{ month: number; date: string } | null>(null);
  /** That of the selected day. Where a chosen month has no such day, it is the chosen one all the same. */
  protected readonly month = computed(() => {
    const chosen = this.chosenMonth();
    return chosen?.date === this.date() ? chosen.month : monthOf(this.date());
  });
  protected readonly today = signal(this.clock.today());
  /** That of the selected day, unless it is in the present month. */
  protected readonly otherYear = computed(() => {
    const [year, month] = this.date().split('-');
    return this.today().startsWith(`${year}-${month}`) ? '' : year;
  });
  protected readonly months = ROSTER_MONTHS;
  protected readonly dayName = dayName;

  constructor() {
    const look = () => this.today.set(this.clock.today());
    listen('app-resume-event', look);
    // A tablet at the counter may never sleep.
    const looking = setInterval(look, MINUTE);
    inject(DestroyRef).onDestroy(() => clearInterval(looking));
  }

  protected step(days: number): void {
    this.weekChosen.emit(movedByDays(this.date(), days));
  }

  protected chooseMonth(month: number): void {
    const date = movedToMonth(this.date(), month);
    this.chosenMonth.set({ month, date });
    this.weekChosen.emit(date);
  }

  /** What a screen reader says behind the weekday and its number. */
  protected factsOf({ date, locked, marks = [] }: StripDay): string {
    const month = momentFormat(date, 'MMMM');
    return [month, ...marks, ...(locked ? ['locked'] : [])].join(', ');
  }
}
