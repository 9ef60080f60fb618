/*
 * Loads the next week without a roster for the current company, once when the screen is made and
 * again whenever the bus announces another company. The view can tell three situations apart by
 * two signals: both empty while loading, a record in data on success, and failed set otherwise.
 * Since loads can overlap, each one asks before writing its result whether it is still the latest.
 */
import { KeyValuePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { LatestRun } from '../../app/core/async/latest-run';
import { listen } from '../../app/core/event-bus';
import { MomentFormatPipe } from '../../app/core/format/display.pipes';
import { FrameTitle } from '../../app/core/frame/title-bar';
import { NotLoaded } from '../../app/core/widgets/not-loaded';
import { RosterEditorV2Service } from '../../common/hrm/roster-editor-v2.service';
import type { NextRosterWeek } from '../../common/hrm/roster-records';
import { LocalStorageService } from '../../common/storage/local-storage.service';

/** The budget of the next week without a roster, and the templates proposed for its days. */
@Component({
  selector: 'create-roster-template',
  imports: [
    FrameTitle,
    IonButton,
    IonContent,
    IonSelect,
    IonSelectOption,
    KeyValuePipe,
    MomentFormatPipe,
    NotLoaded,
  ],
  templateUrl: './create-roster-template.view.html',
  styleUrl: './create-roster-template.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CreateRosterTemplateCtrl {
  private readonly rosters = inject(RosterEditorV2Service);
  private readonly storage = inject(LocalStorageService);
  private readonly loads = new LatestRun();

  protected readonly data = signal<NextRosterWeek | null>(null);
  protected readonly failed = signal(false);

  constructor() {
    void this.load();
    // The bus hands over the new company's id, so this load does not depend on what the storage
    // holds at that moment.
    listen('companyChanged', (companyId) => this.load(companyId));
  }

  protected async load(companyId = this.storage.get('currentCompanyId') ?? ''): Promise<void> {
    const isLatest = this.loads.start();
    this.data.set(null);
    this.failed.set(false);
    // A rejected request becomes null and so ends like an empty answer: no data, and failed set.
    const data = await this.rosters.getNextNewRoster(companyId).catch(() => null);
    // Without this check, a slow answer for the company before could overwrite the one now shown.
    if (!isLatest()) return;
    this.data.set(data);
    this.failed.set(!data);
  }
}
