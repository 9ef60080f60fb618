/*
 * Loads a corporate's record, lets the form change a local copy, and sends name, code and stock
 * setting back on saving. `corporate.record` is the shared state: the form's entries replace it,
 * the question about unsaved changes reads it, and saving takes a snapshot of it. Both loading and
 * a successful save settle the change tracking, so that later entries are compared with what the
 * server has.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonToggle } from '@ionic/angular/ion-toggle';
import type { CorporateRecord } from '../../../../../common/permissions/corporate-records';
import { SecurityManagerService } from '../../../../../common/permissions/security-manager.service';
import { idAsReceived } from '../../../../../common/record-json';
import { LoadedRecord } from '../../../../core/async/loaded-record';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import { faultFinder } from '../../../../core/widgets/fields/fault-finder';
import { LoadState } from '../../../../core/widgets/loading/load-state';
import { DoneButton } from '../../done-button';
import { notSaved } from '../not-saved';
import { TextLine } from '../text-line';
import { CorporateRoles } from './corporate-roles';

/** A corporate's own record, and its roles. */
@Component({
  selector: 'corporate-edit',
  imports: [
    CorporateRoles,
    DoneButton,
    FrameEnd,
    FrameTitle,
    IonContent,
    IonToggle,
    LoadState,
    TextLine,
  ],
  providers: [ScreenWork],
  templateUrl: './corporate-edit.view.html',
  styleUrl: '../forms.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CorporateEditController {
  private readonly client = inject(SecurityManagerService);
  private readonly work = inject(ScreenWork);
  private readonly showFault = faultFinder();
  protected readonly corporateId = inject(CURRENT_SCREEN).params['id'] as string;

  /** What is entered changes it here. */
  protected readonly corporate = new LoadedRecord<CorporateRecord>();
  protected readonly title = signal('Corporate edit');
  protected readonly isJudged = signal(false);
  protected readonly isSaving = signal(false);

  private readonly changes = askAboutChanges(() => this.corporate.record());

  constructor() {
    void this.load();
  }

  protected async load(): Promise<void> {
    const read = () => this.client.getCorporate(this.corporateId);
    await this.work.read(() => this.corporate.load(this.corporateId, read));
    this.changes.settle();
    // The title follows the loaded code, such as "HK", and not what is typed afterwards. Without a
    // code the general title stays.
    const code = this.corporate.record()?.code;
    if (code) this.title.set(code);
  }

  protected enter(change: Partial<CorporateRecord>): void {
    // Makes a new object, so the signal notifies its readers; while no record is loaded, the empty
    // value stays as it is.
    this.corporate.record.update((record) => record && { ...record, ...change });
  }

  protected async save(): Promise<void> {
    const record = this.corporate.record();
    // Nothing is awaited between this check and setting `isSaving`, so a second tap during a save
    // is turned away.
    if (!record || this.isSaving()) return;
    this.isJudged.set(true);
    // Blanks alone count as missing: " " becomes "" and stops the save, while "Harbour Kitchens "
    // is sent without its last blank.
    const [name, code] = [record.description?.trim(), record.code?.trim()];
    if (!name || !code) return this.showFault();
    // Uses the record as it was at the tap; entries made during the request are not in it.
    const update = () =>
      this.client.updateCorporate({
        corporate_id: idAsReceived(record, 'id') as string,
        corporate_name: name,
        corporate_code: code,
        hoStockSetting: record.stockHOSetting,
      });
    this.isSaving.set(true);
    const isSaved = await this.work.change(update, notSaved('the corporate'), undefined, {
      covers: false,
    });
    // Somebody may have typed meanwhile.
    if (isSaved) this.changes.settle(record);
    this.isSaving.set(false);
  }
}
