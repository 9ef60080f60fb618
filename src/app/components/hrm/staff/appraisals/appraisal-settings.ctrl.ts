/*
 * Lists a person's appraisals and lets the user add, edit, delete or view one. The person and
 * company come from the parameters of the screen and are passed on to the form. The list is read
 * once at the start and again after a deletion, so what it shows comes from the service and is not
 * patched by hand.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { documentTextOutline } from 'ionicons/icons';
import { ApiService } from '../../../../../common/api.service';
import type { Appraisal } from '../../../../../common/employees/appraisal-records';
import { AppraisalService } from '../../../../../common/employees/appraisal.service';
import { SystemBrowser } from '../../../../../platform/ports';
import { LoadedList } from '../../../../core/async/loaded-list';
import { isDeletionMeant } from '../../../../core/dialogs/deletion-question';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { deleteOrMiss } from '../../../../core/server/change-or-find';
import { ActionsButton } from '../../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../../core/widgets/row-actions/row-action';
import { RecordList } from '../lists-and-forms/record-list';

addIcons({ documentTextOutline });

/** The appraisals of a member of staff. */
@Component({
  selector: 'appraisal-settings',
  imports: [ActionsButton, IonItem, IonItemOptions, IonItemSliding, RecordList, RowAction],
  providers: [ScreenWork],
  templateUrl: './appraisal-settings.view.html',
  styleUrls: ['../../row-list.css', './appraisal-rows.css'],
  styles: `
    :host {
      --last-cell: 5.8rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AppraisalSettingsCtrl {
  private readonly params = inject(CURRENT_SCREEN).params;
  private readonly client = inject(AppraisalService);
  private readonly api = inject(ApiService);
  private readonly browser = inject(SystemBrowser);
  private readonly work = inject(ScreenWork);
  private readonly dialogs = inject(Dialogs);
  private readonly states = inject(StateService);
  private readonly personId = String(this.params['personId']);

  protected readonly appraisals = new LoadedList<Appraisal>();

  /**
   * A constructor cannot wait, so the screen appears while the list is still loading.
   */
  constructor() {
    void this.load();
  }

  /**
   * Used for the first read as well as after a deletion. The id is taken out once, so the list and
   * the request speak of the same person.
   */
  protected async load(): Promise<void> {
    const { personId } = this;
    await this.work.read(() =>
      this.appraisals.load(personId, () => this.client.getAllByEmployeeId(personId)),
    );
  }

  /**
   * Null instead of an id opens the form for a new appraisal.
   */
  protected addAppraisal(): void {
    this.open(null);
  }

  protected editAppraisal({ id }: Appraisal): void {
    this.open(id);
  }

  /**
   * Asks first, naming the appraisal by its date, and stops there unless the deletion is
   * confirmed.
   */
  protected async removeAppraisal({ id, appraisalDate }: Appraisal): Promise<void> {
    if (!(await isDeletionMeant(this.dialogs, 'Appraisal', appraisalDate))) return;
    // Reads the appraisals of this person afresh. `deleteOrMiss` gets it together with the id, and
    // so has more to go by than the answer to the deletion.
    const list = () => this.client.getAllByEmployeeId(this.personId);
    const remove = () => deleteOrMiss(this.client.deleteAppraisalById(id), id, list);
    // The list is read again only after a change that worked. Otherwise the rows stay as they are,
    // and `NOT_REMOVED` is the popup given for the failure.
    if (await this.work.change(remove, NOT_REMOVED)) await this.load();
  }

  /** The appraisal on paper. It lies beside the service's other addresses, and opens outside the app. */
  protected appraisalView({ id }: Appraisal): void {
    // Only a "rest/" at the very end is cut off: "app/rest/" becomes "app/". A base without it
    // stays whole.
    const root = this.api.getBaseUrl().replace(/rest\/$/, '');
    // The type is written in its encoded form already. The id is encoded here, so that "a&b"
    // becomes "a%26b" and does not start another parameter.
    const query = `reportId=10000113123&mimeType=application%2Fpdf&APPRAISAL_ID=${encodeURIComponent(id)}`;
    this.browser.open(`${root}hrm/employee-appraisal.report?${query}`);
  }

  /**
   * Adding and editing share one form, told apart by the id alone.
   */
  private open(appraisalId: string | null): void {
    const { personId, companyId } = this.params;
    void this.states.go('tab.staffAddAppraisal', { personId, companyId, appraisalId });
  }
}

/**
 * Evaluated when the module loads, well before a deletion can read it, so it may stand below the
 * class.
 */
const NOT_REMOVED = errorPopup('The appraisal could not be deleted. Please try again.');
