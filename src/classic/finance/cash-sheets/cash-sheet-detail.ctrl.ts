/*
 * Shows the sales total and date of a single cash sheet, read by the id in the address. The
 * constructor starts the load, the LoadedRecord keeps its state, and the template shows the sheet
 * once there is a record. When loading is asked for again, the same load() runs.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { LoadedRecord } from '../../../app/core/async/loaded-record';
import { FrameEnd, FrameTitle } from '../../../app/core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../app/core/navigation/current-screen';
import { LoadState } from '../../../app/core/widgets/loading/load-state';
import type { CashSheet } from '../../../common/cash/cash-sheet-records';
import { OSDManagerService } from '../../../common/cash/osd-manager.service';

/** One of them. Nothing can be changed here. */
@Component({
  selector: 'cash-sheet-detail',
  imports: [FrameEnd, FrameTitle, IonButton, IonContent, IonItem, IonLabel, IonList, LoadState],
  template: `
    <ng-container *frameTitle>Cash Sheet</ng-container>
    <ng-container *frameEnd>
      <ion-button disabled>Edit</ion-button>
      <ion-button disabled>Save</ion-button>
    </ng-container>
    <ion-content>
      <div class="column">
        <load-state what="The cash sheet" [of]="sheet" (again)="load()" />
        @if (sheet.record(); as record) {
          <ion-list>
            <ion-item lines="none">
              <ion-label>
                Sales: {{ record.salesTotal }}
                <p>{{ record.businessDate }}</p>
              </ion-label>
            </ion-item>
          </ion-list>
        }
      </div>
    </ion-content>
  `,
  styleUrl: '../finance.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CashSheetDetailCtrl {
  private readonly client = inject(OSDManagerService);
  /**
   * Made a string because it is both the key of the record and the argument of the request.
   */
  private readonly id = String(inject(CURRENT_SCREEN).params['id']);
  protected readonly sheet = new LoadedRecord<CashSheet>();

  constructor() {
    this.load();
  }

  /**
   * Does not wait for the answer: the load-state element follows the record and tells how the read
   * went.
   */
  protected load(): void {
    // The outlet plays no part in the key, so a change of outlet does not reload the sheet.
    void this.sheet.load(this.id, () => this.client.getCashSheet(this.id));
  }
}
