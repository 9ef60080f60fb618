/*
 * Lists the cash sheets of one outlet and opens the one that is tapped. load() is the single way
 * in: the constructor, the companyChanged event, the outlet select and a repeated load all pass
 * through it with an outlet id. It notes the id in a signal and fills the LoadedList, and the
 * template draws the entries or a note that there are none.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { informationCircleOutline } from 'ionicons/icons';
import { LoadedList } from '../../../app/core/async/loaded-list';
import { listen } from '../../../app/core/event-bus';
import { FrameTitle } from '../../../app/core/frame/title-bar';
import { LoadState } from '../../../app/core/widgets/loading/load-state';
import { OutletChoice } from '../../../app/domain/outlets/outlet-choice';
import { OutletSelect } from '../../../app/domain/outlets/outlet-select';
import type { CashSheet } from '../../../common/cash/cash-sheet-records';
import { OSDManagerService } from '../../../common/cash/osd-manager.service';

addIcons({ informationCircleOutline });

/** Every cash sheet of an outlet. */
@Component({
  selector: 'cash-sheets',
  imports: [FrameTitle, IonContent, IonIcon, IonItem, IonLabel, IonList, LoadState, OutletSelect],
  template: `
    <ng-container *frameTitle>Cash Sheet List</ng-container>
    <ion-content>
      <div class="column">
        @if (outlets.length > 1) {
          <outlet-select
            [outlets]="outlets"
            [outletId]="outletId()"
            (chosen)="setCurrentCompanyId($event)"
          />
        }
        <load-state what="The cash sheets" [of]="sheets" (again)="load(outletId())" />
        @if (sheets.entries(); as entries) {
          @if (entries.length) {
            <ion-list>
              @for (sheet of entries; track sheet.id) {
                <ion-item button [lines]="$last ? 'none' : 'full'" (click)="open(sheet)">
                  <ion-label>
                    Sales: {{ sheet.salesTotal }}
                    <p>{{ sheet.businessDate }}</p>
                  </ion-label>
                </ion-item>
              }
            </ion-list>
          } @else {
            <p class="empty-note">
              <ion-icon name="information-circle-outline" aria-hidden="true" />
              No cash sheets
            </p>
          }
        }
      </div>
    </ion-content>
  `,
  styleUrl: '../finance.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CashSheetsCtrl {
  private readonly client = inject(OSDManagerService);
  private readonly choice = inject(OutletChoice);
  private readonly states = inject(StateService);

  /**
   * Read once on construction. With a single outlet there is nothing to choose, and the select is
   * not shown.
   */
  protected readonly outlets = this.choice.allowed();
  protected readonly outletId = signal('');
  protected readonly sheets = new LoadedList<CashSheet>();

  constructor() {
    // Takes the id from the event itself, without asking OutletChoice again.
    listen('companyChanged', (outletId) => this.load(outletId));
    this.load(this.choice.current() ?? '');
  }

  protected setCurrentCompanyId(outletId: string): void {
    // The choice is passed on first, so that it is not limited to this screen; the list then loads
    // for the same id.
    this.choice.choose(outletId);
    this.load(outletId);
  }

  protected load(outletId: string): void {
    // Set before the answer arrives, so the select shows the new outlet at once and a repeated
    // load after a failure asks for that one.
    this.outletId.set(outletId);
    void this.sheets.load(outletId, () => this.client.getCashSummary(outletId));
  }

  protected open({ id }: CashSheet): void {
    // Passes only the id; the detail screen reads the sheet anew, and so also opens from its
    // address alone.
    void this.states.go('tab.cashSheetDetail', { id });
  }
}
