/*
 * Lists the visible unpublished shifts of the loaded week by date, and lets the manager edit,
 * remove or publish them. The lists are computed from RosterWeek, so a reload or a publication
 * shows up here without any copying. Publishing and ShiftRemoval are provided by the component
 * itself, so they live as long as it does and resolve their screen from its injector. A change of
 * outlet closes the editor and loads the week anew.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { addIcons } from 'ionicons';
import { informationCircleOutline, megaphoneOutline } from 'ionicons/icons';
import type { Shift } from '../../../../../common/hrm/roster-records';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { listen } from '../../../../core/event-bus';
import { MomentFormatPipe } from '../../../../core/format/display.pipes';
import { shownTimes } from '../../../../core/format/shift-text';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { LongList } from '../../../../core/widgets/long-list';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { ActionsButton } from '../../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../../core/widgets/row-actions/row-action';
import { isVisible } from '../../roster-rules';
import { RosterWeek } from '../../roster-week';
import { SchedulingOutlet } from '../../scheduling-outlet';
import { ShiftRemoval } from '../shift-removal';
import { ShiftEditor } from '../shifts/shift-editor';
import { Publishing } from './publishing';

addIcons({ informationCircleOutline, megaphoneOutline });

/** The changes of the week that the roster shows, to be published together. */
@Component({
  selector: 'unpublished-shifts',
  imports: [
    ActionsButton,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonLabel,
    IonList,
    LongList,
    MomentFormatPipe,
    NotLoaded,
    RowAction,
    ShiftEditor,
  ],
  providers: [Publishing, ShiftRemoval],
  templateUrl: './unpublished-shifts.view.html',
  styleUrl: '../../row-list.css',
  styles: `
    h2 {
      margin: 0;
      font-size: var(--text-large);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UnpublishedShiftsCtrl {
  private readonly here = inject(CURRENT_SCREEN);
  private readonly publishing = inject(Publishing);
  private readonly dialogs = inject(Dialogs);
  protected readonly outlet = inject(SchedulingOutlet);
  protected readonly week = inject(RosterWeek);
  protected readonly removal = inject(ShiftRemoval);
  protected readonly shownTimes = shownTimes;

  /**
   * The shift open in the editor; null means that none is.
   */
  protected readonly edited = signal<Shift | null>(null);
  /**
   * The sort compares the date texts and is stable, so shifts of one day keep the order the week
   * gives them. filter has already made a new array, and toSorted makes another, so the list held
   * by the week is not touched.
   */
  protected readonly shifts = computed(() =>
    this.week
      .unpublishedShifts()
      .filter(isVisible)
      .toSorted((a, b) => a.shiftDate.localeCompare(b.shiftDate)),
  );
  /**
   * Counts more than the list shows: shifts that isVisible filters out and deletions not yet
   * published also need publishing. With no visible shift but one such deletion, the list is empty
   * and this is still true.
   */
  protected readonly isAnythingToPublish = computed(
    () => !!this.week.unpublishedShifts().length || !!this.week.deletedUnpublished(),
  );

  constructor() {
    void this.week.load();
    listen('companyChanged', (outletId) => {
      // The outlet is chosen before the load, so that the week is fetched for the new one.
      this.outlet.choose(outletId);
      // The shift being edited belongs to the outlet just left.
      this.edited.set(null);
      void this.week.load();
    });
  }

  protected publishShifts(): void {
    void this.publishing.publishShifts();
  }

  protected async edit(shift: Shift): Promise<void> {
    if (this.dialogs.busy()) return;
    // The editor gets the shift as week.latest returns it, not the row that was tapped, which may
    // be out of date. When that gives null, the editor stays closed.
    this.edited.set(await this.week.latest(shift, this.here));
  }

  protected saved(): void {
    this.edited.set(null);
    // The edited shift has changed on the server, so the list is fetched again instead of being
    // patched here.
    void this.week.load();
  }
}
