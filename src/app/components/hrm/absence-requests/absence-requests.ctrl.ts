/*
 * Shows the upcoming or past absence requests of the selected outlet in groups and lets a manager
 * open their notes or answer them. The lists are loaded when the screen is created and again when
 * the company changes. What is shown follows from signals: `tab` picks the list, and `groups` is
 * worked out anew from its entries. `AbsenceAnswers`, `AbsenceLists` and `ScreenWork` are provided
 * by the component, so each instance of the screen has its own, and the answers work on the same
 * lists that are displayed.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonModal } from '@ionic/angular/ion-modal';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { addIcons } from 'ionicons';
import { checkmarkOutline, informationCircleOutline, trashOutline } from 'ionicons/icons';
import type { AbsenceRequest } from '../../../../common/hrm/absence-records';
import type { AbsencePeriod } from '../../../../common/hrm/absence.service';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { listen } from '../../../core/event-bus';
import { ConvertLocalDateToUserLocalePipe } from '../../../core/format/display.pipes';
import { FrameTitle } from '../../../core/frame/title-bar';
import { LongList } from '../../../core/widgets/long-list';
import { NotLoaded } from '../../../core/widgets/not-loaded';
import { ActionsButton } from '../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../core/widgets/row-actions/row-action';
import { AbsenceNotes, noteOn } from '../absence-notes';
import { SchedulingOutlet } from '../scheduling-outlet';
import { AbsenceAnswers } from './absence-answers';
import { AbsenceForm } from './absence-form';
import { AbsenceLists } from './absence-lists';
import { requestGroups } from './request-groups';

// Registers the icons by name for `ion-icon`. One that the template newly refers to by name has to
// be added here as well.
addIcons({ checkmarkOutline, informationCircleOutline, trashOutline });

/** Who of the outlet's staff asks to be absent, and what they were answered. */
@Component({
  selector: 'absence-requests',
  imports: [
    AbsenceForm,
    ActionsButton,
    ConvertLocalDateToUserLocalePipe,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonLabel,
    IonModal,
    IonSegment,
    IonSegmentButton,
    LongList,
    NotLoaded,
    RowAction,
  ],
  providers: [AbsenceAnswers, AbsenceLists, ScreenWork],
  templateUrl: './absence-requests.view.html',
  styleUrls: ['../../../core/widgets/folding-groups.css', './absence-requests.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AbsenceRequestsCtrl {
  private readonly outlet = inject(SchedulingOutlet);
  private readonly notes = inject(AbsenceNotes);
  protected readonly lists = inject(AbsenceLists);
  protected readonly answers = inject(AbsenceAnswers);

  protected readonly tab = signal<AbsencePeriod>('upcoming');
  /**
   * The value of `tab` is also the name of a property of `AbsenceLists`. A further period would
   * need a list of that name there.
   */
  protected readonly list = computed(() => this.lists[this.tab()]);
  /**
   * Entries that are not loaded count as none, so the groups are then all present but empty.
   */
  protected readonly groups = computed(() => requestGroups(this.list().entries() ?? []));

  /**
   * A template can reach only members of its component, hence the imported function is repeated as
   * a field.
   */
  protected readonly noteOn = noteOn;
  /** Also by the phone's back button. */
  protected readonly mayClose = async () => !this.answers.form() || this.answers.close();

  constructor() {
    // Not awaited, as a constructor cannot wait. The screen appears first and fills when the lists
    // arrive.
    void this.lists.load();
    listen('companyChanged', (outletId) => {
      // The outlet has to be chosen before loading, because `load` reads the selected outlet to
      // know whose requests to get.
      this.outlet.choose(outletId);
      void this.lists.load();
    });
  }

  protected typeName(request: AbsenceRequest): string {
    const name = this.lists.typeOf(request)?.description;
    // While the types are still loading, a missing name is left blank, so that 'Undefined' does
    // not flash up for a type that is about to arrive.
    if (name || this.lists.types.loading()) return name ?? '';
    // Only a request still waiting in the upcoming list is marked as having an unknown type. An
    // answered or past one with the same type gets an empty text.
    return this.tab() === 'upcoming' && request.status === 'PENDING' ? 'Undefined' : '';
  }

  protected showAbsenceNotesPopup(request: AbsenceRequest): void {
    // The request is passed whole, as `show` takes just its two dates. Without an employee the
    // name is undefined, which `show` accepts.
    void this.notes.show(request.employee?.knownAs, request, noteOn(request));
  }
}
