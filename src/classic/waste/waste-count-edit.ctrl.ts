import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import type { CountDocument, CountLine } from '../../common/inventory/count-records';
import { InventoryCountClient } from '../../common/inventory/inventory-count.service';
import { LocalStorageService } from '../../common/storage/local-storage.service';
import { isRefused } from '../../common/transactions/transaction-records';
import type { UserInfo } from '../../common/user-info';
import { ScreenWork } from '../../app/core/dialogs/screen-work';
import { amountIn } from '../../app/core/format/amounts';
import { SQLDateParser } from '../../app/core/format/sql-date-parser';
import { FrameTitle } from '../../app/core/frame/title-bar';
import { CURRENT_SCREEN } from '../../app/core/navigation/current-screen';
import { NavigationHistory } from '../../app/core/navigation/navigation-history';
import { NotLoaded } from '../../app/core/widgets/not-loaded';

/** One waste count as the service has it, with a quantity for each product. */
@Component({
  selector: 'waste-count-edit',
  imports: [FrameTitle, IonButton, IonContent, IonInput, IonItem, IonLabel, IonList, NotLoaded],
  providers: [ScreenWork],
  template: `
    <ng-container *frameTitle>Waste Entry</ng-container>
    <ion-content>
      <div class="column">
        @if (hasFailed()) {
          <not-loaded what="The waste count" (again)="init()" />
        }
        @if (count(); as count) {
          <ion-list>
            @for (line of count.countLines; track $index) {
              <ion-item>
                <ion-label>
                  <h2>{{ line.productDescription }}</h2>
                  <p>{{ line.unitDescription }}</p>
                </ion-label>
                <ion-input
                  slot="end"
                  fill="outline"
                  inputmode="decimal"
                  [aria-label]="line.productDescription"
                  [value]="line.unitCountQuantity"
                  (ionInput)="type($index, $event.detail.value ?? '')"
                />
              </ion-item>
            }
          </ion-list>
          <ion-button expand="block" (click)="saveCounts()">Submit Count</ion-button>
        }
      </div>
    </ion-content>
  `,
  styles: `
    ion-input {
      flex: none;
      width: 112px;
      min-width: 0;
      max-width: 112px;
      margin: var(--space-1) 0;
      text-align: end;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WasteCountEditCtrl {
  private readonly params = inject(CURRENT_SCREEN).params as { stateName: string; id: string };
  private readonly client = inject(InventoryCountClient);
  private readonly storage = inject(LocalStorageService);
  private readonly history = inject(NavigationHistory);
  private readonly work = inject(ScreenWork);

  protected readonly count = signal<CountDocument | null>(null);
  protected readonly hasFailed = signal(false);

  constructor() {
    void this.init();
  }

  protected async init(): Promise<void> {
    const { stateName, id } = this.params;
    const companyId = this.storage.get('currentCompanyId') ?? '';
    const read = {
      wasteCountAdd: () => this.client.earlierCount({ companyId, countTypeId: id }),
      wasteCountEdit: () => this.client.earlierCount({ countId: id }),
    }[stateName];
    if (!read) return;
    this.hasFailed.set(false);
    this.count.set(await this.work.read(read).catch(() => null));
    this.hasFailed.set(!this.count());
  }

  protected type(index: number, unitCountQuantity: string): void {
    const changed = (line: CountLine, place: number) =>
      place === index ? { ...line, unitCountQuantity } : line;
    this.count.update((count) => count && { ...count, countLines: count.countLines.map(changed) });
  }

  protected async saveCounts(): Promise<void> {
    const count = this.count();
    if (!count) return;
    const mistyped = count.countLines.find((line) => Number.isNaN(quantityOf(line)));
    if (mistyped) {
      return this.work.say({
        text: `The quantity of ${mistyped.productDescription} is no number.`,
      });
    }
    const { userId, corporateId } = this.storage.getObject<Partial<UserInfo>>('userInfo');
    const countDate = SQLDateParser.formatDate(SQLDateParser.convertCountDate(count.countDate));
    const countLines = count.countLines.map((line) => ({
      ...line,
      unitCountQuantity: quantityOf(line),
    }));
    const send = async () => {
      const sent = { ...count, userId, corporateId, countDate, countLines };
      const answer = await this.client.saveMergedCount(sent);
      if (isRefused(answer)) throw new Error(answer?.message ?? '');
    };
    await this.work.change(send, { text: 'POST(add) failed!' }, () => this.history.goBack());
  }
}

/** Null for an empty field: it counts nothing. */
function quantityOf({ unitCountQuantity }: CountLine): number | null {
  const text = String(unitCountQuantity ?? '').trim();
  return text ? (amountIn(text) ?? NaN) : null;
}
