/*
 * Shows a waste count with one quantity field per line and sends it back on submit. The screen's
 * parameters choose between a new count and an existing one, and with that both the request that
 * loads it and the way it is saved. What is typed replaces the quantity in the `count` signal as
 * plain text; saveCounts() checks it and turns it into numbers just before sending. An existing
 * count is sent directly, while a new one goes through AddOnce, so that a try whose answer was
 * lost is not stored a second time.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import type { CountDocument, CountLine, WasteCount } from '../../common/inventory/count-records';
import { RequestFailure } from '../../common/http/server-http';
import { InventoryCountClient } from '../../common/inventory/inventory-count.service';
import { LocalStorageService } from '../../common/storage/local-storage.service';
import { isRefused } from '../../common/transactions/transaction-records';
import type { UserInfo } from '../../common/user-info';
import { dayOf } from '../../app/components/inventory/inventory-count/count-period';
import { Clock } from '../../app/core/clock';
import { Dialogs } from '../../app/core/dialogs/dialogs';
import { ScreenWork } from '../../app/core/dialogs/screen-work';
import { amountFault, amountIn } from '../../app/core/format/amounts';
import { convertToTrueDate } from '../../app/core/format/locale-dates';
import { FrameTitle } from '../../app/core/frame/title-bar';
import { CURRENT_SCREEN } from '../../app/core/navigation/current-screen';
import { askAboutChanges } from '../../app/core/navigation/form-changes';
import { NavigationHistory } from '../../app/core/navigation/navigation-history';
import { AddOnce } from '../../app/core/server/add-once';
import { Fault } from '../../app/core/widgets/fields/fault';
import { NotLoaded } from '../../app/core/widgets/not-loaded';

/** One waste count as the service has it, with a quantity for each product. */
@Component({
  selector: 'waste-count-edit',
  imports: [
    Fault,
    FrameTitle,
    IonButton,
    IonContent,
    IonInput,
    IonItem,
    IonLabel,
    IonList,
    NotLoaded,
  ],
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
                  [fault]="faultOf(line)"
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
  /**
   * `id` is a count type for "wasteCountAdd" and the id of a count for "wasteCountEdit".
   */
  private readonly params = inject(CURRENT_SCREEN).params as { stateName: string; id: string };
  private readonly client = inject(InventoryCountClient);
  private readonly storage = inject(LocalStorageService);
  private readonly history = inject(NavigationHistory);
  private readonly work = inject(ScreenWork);
  private readonly dialogs = inject(Dialogs);
  private readonly clock = inject(Clock);

  /**
   * Has to stay above `adding`, whose initializer reads it, as it reads the parameters.
   */
  private readonly companyId = this.storage.get('currentCompanyId') ?? '';
  /** What the service has made of a new count is a transaction, of which its list tells no more than the day. */
  private readonly adding =
    this.params.stateName === 'wasteCountAdd'
      ? new AddOnce<{ transactionDate: string }, WasteCount>(
          `waste count of ${this.companyId} ${this.params.id}`,
          async () =>
            (await this.client.wasteCounts(this.companyId, this.params.id)).map((waste) => ({
              ...waste,
              transactionDate: convertToTrueDate(null, waste.transactionDate, 'YYYY-MM-DD'),
            })),
        )
      : null;
  /**
   * The lines of the last try to add, as JSON. It is empty until this screen has sent something,
   * and then there is nothing to compare with.
   */
  private sentLines = '';

  /**
   * Null until a count has been read, and again when reading fails.
   */
  protected readonly count = signal<CountDocument | null>(null);
  protected readonly hasFailed = signal(false);
  protected readonly faultOf = faultOf;

  constructor() {
    // Quantities are the one thing that can be edited here; without a count there is nothing to
    // compare.
    askAboutChanges(() => this.count()?.countLines.map((line) => line.unitCountQuantity));
    void this.init();
  }

  protected async init(): Promise<void> {
    const { companyId } = this;
    const { stateName, id } = this.params;
    // Picks the request by the state's name; any other name reads nothing.
    const read = {
      wasteCountAdd: () => this.client.earlierCount({ companyId, countTypeId: id }),
      wasteCountEdit: () => this.client.earlierCount({ countId: id }),
    }[stateName];
    if (!read) return;
    // Takes the failure notice away while another try is running.
    this.hasFailed.set(false);
    this.count.set(await this.work.read(read).catch(() => null));
    // An empty answer counts as a failure just as a rejected request does, since both leave null.
    this.hasFailed.set(!this.count());
  }

  /**
   * Goes by place and not by product, so two lines of the same product stay apart. New objects are
   * made because a signal given the same object again would not announce a change. The text stays
   * as typed, which lets a faulty entry remain visible.
   */
  protected type(index: number, unitCountQuantity: string): void {
    const changed = (line: CountLine, place: number) =>
      place === index ? { ...line, unitCountQuantity } : line;
    this.count.update((count) => count && { ...count, countLines: count.countLines.map(changed) });
  }

  protected async saveCounts(): Promise<void> {
    const count = this.count();
    if (!count) return;
    // An empty string from faultOf() is falsy, so this finds the first line with a fault, and that
    // one alone is named.
    const mistyped = count.countLines.find(faultOf);
    if (mistyped) {
      return this.work.say({
        title: 'Invalid Quantity',
        text: `${mistyped.productDescription}: ${faultOf(mistyped)}`,
      });
    }
    const { userId, corporateId } = this.storage.getObject<Partial<UserInfo>>('userInfo');
    // A count that has no day of its own gets today's.
    const countDate = dayOf(count) || this.clock.today();
    const countLines = count.countLines.map((line) => ({
      ...line,
      unitCountQuantity: quantityOf(line),
    }));
    // The order matters: the user, the day and the converted lines replace what was loaded with
    // the count.
    const sent = { ...count, userId, corporateId, countDate, countLines };
    // A refusal arrives as an ordinary answer. Without the throw it would pass for success and the
    // screen would be left.
    const send = async () => {
      const answer = await this.client.saveMergedCount(sent);
      // Nothing is stored, as after an error status.
      if (isRefused(answer)) throw new RequestFailure(422, '', answer);
    };
    // Chosen below only when `adding` is set, which is why it may be asserted here.
    const add = () =>
      this.adding!.add(
        { transactionDate: countDate },
        async (stored) => {
          // Compares the converted lines, so "2" and " 2 " are the same entry.
          const lines = JSON.stringify(countLines);
          if (!stored) {
            // Remembered before sending, so that it is known even when the answer gets lost.
            this.sentLines = lines;
            return send();
          }
          // Nothing is sent in this case. If 2 was sent and 3 is entered now, the stored count
          // still has 2 and the user is told so; with equal lines, or none known, it passes
          // silently.
          if (this.sentLines && this.sentLines !== lines) void this.dialogs.alert(SAVED_BEFORE);
        },
        sent,
      );
    const failure = { text: 'POST(add) failed!' };
    // Going back is left to the success of the change; after a failure the entries stay on the
    // screen for another try.
    await this.work.change(this.adding ? add : send, failure, () => this.history.goBack());
  }
}

const SAVED_BEFORE = {
  title: 'Saved Before',
  text: 'An earlier try has already saved this waste, as it was then. What you have changed since is missing.',
};

/** Null for an empty field: it counts nothing. */
function quantityOf(line: CountLine): number | null {
  // "0" is a non-empty text and therefore goes through as an amount, unlike an empty field.
  const text = typedIn(line);
  return text ? amountIn(text) : null;
}

/**
 * The template and saveCounts() share this, so the message at the field and the one in the dialog
 * agree. An empty string means no fault.
 */
function faultOf(line: CountLine): string {
  return amountFault(typedIn(line));
}

/**
 * The quantity may be a number or null from the service, or text from the field: 2 becomes "2",
 * null becomes "".
 */
function typedIn({ unitCountQuantity }: CountLine): string {
  return String(unitCountQuantity ?? '').trim();
}
