import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { FrameTitle } from '../../../../core/frame/title-bar';
import { LoadState } from '../../../../core/widgets/loading/load-state';
import { OutletDay } from '../../outlet-day';
import { DayHeading } from '../day-heading';
import { DayPartsView } from './day-parts-view';
import { HoursView } from './hours-view';
import { SectionsView } from './sections-view';

type View = 'HOURLY' | 'DAY_PART' | 'SECTIONS';

/** Sales and wages by the hour, by part of the day, and by department. */
@Component({
  selector: 'outlet-hourly',
  imports: [
    DayHeading,
    DayPartsView,
    FrameTitle,
    HoursView,
    IonContent,
    IonSegment,
    IonSegmentButton,
    LoadState,
    SectionsView,
  ],
  templateUrl: './outlet-hourly.view.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OutletHourlyCtrl {
  protected readonly day = inject(OutletDay);

  private readonly chosenView = signal<View>('HOURLY');
  /** While a day loads, it may have some. */
  protected readonly hasDayParts = computed(() => this.day.dayPartSummaries()?.length !== 0);
  protected readonly view = computed(() => {
    const view = this.chosenView();
    return view === 'DAY_PART' && !this.hasDayParts() ? 'HOURLY' : view;
  });

  protected show(view: unknown): void {
    this.chosenView.set(view as View);
  }
}
