/*
 * Shows a calendar in which the days with a shift stand out, and offers the shifts of the chosen
 * day. The calendar calls the function in `highlightedDates` for the days it draws, and this call
 * starts the loading of a month. Results land in `months`, from which the day's shifts, the
 * failure flag and the next highlighting function are derived. A tapped shift goes to
 * ScheduleService, which outlives this screen.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonDatetime } from '@ionic/angular/ion-datetime';
import dayjs from 'dayjs/esm';
import { ShiftRow } from '../../../app/components/hrm/own-schedule/shift-row';
import { StatusMark } from '../../../app/components/hrm/own-schedule/status-mark';
import { Clock } from '../../../app/core/clock';
import { UserLocaleDatePipe } from '../../../app/core/format/display.pipes';
import { FrameTitle } from '../../../app/core/frame/title-bar';
import { LoadingImage } from '../../../app/core/widgets/loading/loading-image';
import { NotLoaded } from '../../../app/core/widgets/not-loaded';
import { type ScheduleEvent, ScheduleService } from './schedule.service';

const WITH_SHIFT = {
  textColor: 'var(--accent-dark)',
  backgroundColor: 'var(--accent-soft)',
  border: '1px solid var(--accent)',
};

/** The months in which the person works, and the shifts of one day, to be tapped. */
@Component({
  selector: 'portal-calendar',
  imports: [
    FrameTitle,
    IonContent,
    IonDatetime,
    LoadingImage,
    NotLoaded,
    ShiftRow,
    StatusMark,
    UserLocaleDatePipe,
  ],
  templateUrl: './schedule.view.html',
  styleUrls: ['../portal-page.css', './schedule.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ScheduleCtrl {
  private readonly schedule = inject(ScheduleService);
  /** By month, "yyyy-MM"; null for one that could not be loaded. */
  private readonly months = signal<ReadonlyMap<string, readonly ScheduleEvent[] | null>>(new Map());
  /**
   * Months requested so far, whether under way, loaded or failed. None leaves the set, so a failed
   * one is asked for again by `loadAgain` alone.
   */
  private readonly asked = new Set<string>();

  protected readonly day = signal(inject(Clock).today());
  /** Undefined while they are not known. */
  protected readonly shifts = computed(() =>
    this.months()
      .get(monthOf(this.day()))
      ?.filter(({ date }) => date === this.day()),
  );
  protected readonly failed = computed(() => [...this.months().values()].includes(null));

  /** The calendar asks about every day that it shows, and tells in no other way which months these are. */
  protected readonly highlightedDates = computed(() => {
    // Each change of `months` makes a new function, so the calendar may ask about its days again;
    // without `asked` that would request the same months in a circle.
    const days = new Set([...this.months().values()].flatMap((shifts) => shifts ?? []).map(dateOf));
    return (day: string) => {
      this.askFor(monthOf(day));
      return days.has(day.slice(0, 10)) ? WITH_SHIFT : undefined;
    };
  });

  protected chooseDay(day: string | string[] | null | undefined): void {
    if (typeof day === 'string') this.day.set(day.slice(0, 10));
  }

  protected isChosen({ id }: ScheduleEvent): boolean {
    return this.schedule.getCurrentEvent()?.id === id;
  }

  protected choose(shift: ScheduleEvent): void {
    this.schedule.setCurrentEvent(shift);
  }

  protected loadAgain(): void {
    // A failed month is null; one without shifts is an empty array, which is truthy and so not
    // requested again.
    for (const [month, shifts] of this.months()) if (!shifts) void this.load(month);
  }

  private askFor(month: string): void {
    if (this.asked.has(month)) return;
    this.asked.add(month);
    void this.load(month);
  }

  private async load(month: string): Promise<void> {
    const start = `${month}-01`;
    // For "2027-02" the range is 2027-02-01 to 2027-02-28.
    const end = dayjs(start).endOf('month').format('YYYY-MM-DD');
    const shifts = await this.schedule.getEvents(start, end).catch(() => null);
    // Copies the latest map, so months that finish in any order keep each other's results, and the
    // signal sees a new value.
    this.months.update((months) => new Map(months).set(month, shifts));
  }
}

function monthOf(day: string): string {
  return day.slice(0, 7);
}

function dateOf({ date }: ScheduleEvent): string {
  return date;
}
