/*
 * Lists the disciplinary records of one person and leads to the details screen of a record. The
 * person comes from the `id` parameter of the current screen, read once on creation. The
 * constructor starts the first load, and the list's `again` event repeats it. What arrives is held
 * in `records`, from which both the rows and `<record-list>` draw.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { StateService } from '@uirouter/core';
import {
  type DisciplinaryRecord,
  DisciplinaryService,
} from '../../../../../common/employees/disciplinary.service';
import { LoadedList } from '../../../../core/async/loaded-list';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { UserLocaleDatePipe } from '../../../../core/format/display.pipes';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { RecordList } from '../lists-and-forms/record-list';

/** The disciplinary records of a member of staff. No other screen leads here, only links of the service. */
@Component({
  selector: 'staff-disciplinary',
  imports: [IonItem, IonLabel, RecordList, UserLocaleDatePipe],
  providers: [ScreenWork],
  template: `
    <record-list name="Disciplinary Records" [list]="records" (add)="open()" (again)="load()">
      @for (record of records.entries(); track record.id) {
        <ion-item button (click)="open(record.id)">
          <ion-label>
            <h3>{{ record.notes }}</h3>
            <p>{{ record.issueDate | userLocaleDate }}</p>
          </ion-label>
        </ion-item>
      }
      <p none class="empty-note">No disciplinary records</p>
    </record-list>
  `,
  styleUrl: '../../row-list.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StaffDisciplinaryCtrl {
  private readonly client = inject(DisciplinaryService);
  private readonly work = inject(ScreenWork);
  private readonly states = inject(StateService);
  /**
   * The fallback sits inside `String()`, which would otherwise turn a missing parameter into the
   * text "undefined".
   */
  private readonly personId = String(inject(CURRENT_SCREEN).params['id'] ?? '');

  protected readonly records = new LoadedList<DisciplinaryRecord>();

  constructor() {
    void this.load();
  }

  protected async load(): Promise<void> {
    const { personId } = this;
    await this.work.read(() => this.records.load(personId, () => this.client.getRecords(personId)));
  }

  /** Without an id, a new one. */
  protected open(id = ''): void {
    const { personId } = this;
    // The parameter `id` names the record here, not the person as on this screen, so the person
    // travels separately as `personId`. For a new record `id` is the empty string.
    void this.states.go('tab.staffDisciplinaryDetails', { id, personId });
  }
}
