/*
 * Shows the absence requests of one person or of the whole outlet, depending on whether the screen
 * was opened with an id. The id and the outlet are read once while the object is built, and the
 * constructor then starts the load. The button for a new request passes the same id on, which is
 * empty for the outlet.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonNote } from '@ionic/angular/ion-note';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { addOutline } from 'ionicons/icons';
import type { AbsenceRequest } from '../../../../../common/hrm/absence-records';
import { AbsenceService } from '../../../../../common/hrm/absence.service';
import { LoadedList } from '../../../../core/async/loaded-list';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { OutletChoice } from '../../../../domain/outlets/outlet-choice';
import { RecordList } from '../lists-and-forms/record-list';

addIcons({ addOutline });

/** The absence requests of one member of staff, or of the whole outlet. */
@Component({
  selector: 'staff-requests',
  imports: [IonIcon, IonItem, IonLabel, IonNote, RecordList],
  providers: [ScreenWork],
  templateUrl: './staff-requests.view.html',
  styleUrls: ['../../row-list.css', './staff-requests.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StaffRequestsCtrl {
  private readonly client = inject(AbsenceService);
  private readonly work = inject(ScreenWork);
  private readonly states = inject(StateService);
  /** Empty for the whole outlet. */
  private readonly personId = String(inject(CURRENT_SCREEN).params['id'] ?? '');
  /**
   * Read once, so a later change of outlet does not reach a screen that is already open.
   */
  private readonly outletId = inject(OutletChoice).current() ?? '';

  protected readonly requests = new LoadedList<AbsenceRequest>();

  constructor() {
    // The fields above are set before this body runs, so the load finds both ids. A constructor
    // can't wait, hence the void.
    void this.load();
  }

  protected async load(): Promise<void> {
    // An empty id is falsy and picks the outlet: '' with outlet '7' asks for the requests of
    // company 7, while '5' asks for those of person 5.
    const { personId, outletId } = this;
    await this.work.read(() =>
      this.requests.load(personId, () =>
        personId
          ? this.client.getAllPersonRequests(personId)
          : this.client.getAllCompanyRequests(outletId),
      ),
    );
  }

  protected addRequest(): void {
    void this.states.go('tab.addRequests', { personId: this.personId });
  }
}
