import { DecimalPipe } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  untracked,
} from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonNote } from '@ionic/angular/ion-note';
import { addIcons } from 'ionicons';
import { exitOutline, informationCircleOutline } from 'ionicons/icons';
import type { WorkedShift, WorkedTime } from '../../../../../common/sales/sales-day-records';
import { momentFormat } from '../../../../core/format/locale-dates';
import { FrameTitle } from '../../../../core/frame/title-bar';
import { LoadState } from '../../../../core/widgets/loading/load-state';
import { LongList } from '../../../../core/widgets/long-list';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { ShiftNames } from '../../../../domain/sales/shift-names';
import { OutletDay } from '../../outlet-day';
import { DayHeading } from '../day-heading';
import { ShiftDuties } from './shift-duties';

addIcons({ exitOutline, informationCircleOutline });

/** Who worked on the day, and what part of its wages each shift took. */
@Component({
  selector: 'outlet-staff',
  imports: [
    DayHeading,
    DecimalPipe,
    FrameTitle,
    IonContent,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonNote,
    LoadState,
    LongList,
    NotLoaded,
  ],
  providers: [ShiftDuties],
  templateUrl: './outlet-staff.view.html',
  styleUrl: './outlet-staff.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OutletStaffCtrl {
  protected readonly day = inject(OutletDay);
  protected readonly names = inject(ShiftNames);
  protected readonly duties = inject(ShiftDuties);

  protected readonly shifts = computed(() =>
    this.day
      .figures()
      ?.shifts.filter(wasWorked)
      .sort((a, b) => startOf(a) - startOf(b)),
  );

  constructor() {
    void this.duties.load(this.day.companyId()!);
    effect(() => {
      const shifts = this.shifts();
      if (shifts) untracked(() => this.names.load(shifts));
    });
  }

  protected percentOfWages(shift: WorkedShift): number {
    const figures = this.day.figures()!;
    return figures.getPercentOfTotalWages(figures.getShiftCost(shift));
  }

  /** What is known of the shift, in one line. */
  protected placeOf({ rosterSectionId, jobId }: WorkedShift): string {
    const section = this.names.getSectionName(rosterSectionId);
    const duty = this.duties.isShown() ? this.duties.getShiftDutyDisplay(jobId) : '';
    return [section, duty].filter(Boolean).join(' | ');
  }

  protected timesOf({ startTime, endTime }: WorkedShift): string {
    return [startTime, endTime].map(timeText).join(' - ');
  }
}

function wasWorked({ hiddenShift, wasNoShow, wasSick, wasCancelled }: WorkedShift): boolean {
  return !hiddenShift && !wasNoShow && !wasSick && !wasCancelled;
}

function startOf({ startTime }: WorkedShift): number {
  return startTime?.orderableTime ?? 0;
}

function timeText(time: WorkedTime | null | undefined): string {
  const shown = time?.display12 ?? '';
  return typeof shown === 'number' ? momentFormat(shown, 'HH:mm a') : shown;
}
