/*
 * Starts a session for a chosen cashier with the balance the drawer begins with. The opening time
 * is fixed when the screen is created, and with the outlet it identifies the post, so every retry
 * from this screen counts as the same start. The sessions known at that time are fetched as well.
 * A save first compares them with the present ones to notice a colleague's start, then posts, and
 * finally tells the user if an earlier unanswered post had already started something else.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { StateService } from '@uirouter/core';
import dayjs from 'dayjs/esm';
import type { StaffMember } from '../../../../common/hrm/roster-records';
import { RosterEditorV2Service } from '../../../../common/hrm/roster-editor-v2.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { inTime } from '../../../core/async/in-time';
import { LoadedList } from '../../../core/async/loaded-list';
import { Clock } from '../../../core/clock';
import { Dialogs, type PopupOptions } from '../../../core/dialogs/dialogs';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { momentFormat } from '../../../core/format/locale-dates';
import { FrameTitle } from '../../../core/frame/title-bar';
import { askAboutChanges } from '../../../core/navigation/form-changes';
import { stayWhile } from '../../../core/navigation/leave-question';
import { refusalText } from '../../../core/server/refusal';
import { AmountField } from '../../../core/widgets/fields/amount-field';
import { ChoiceField } from '../../../core/widgets/fields/choice-field';
import { LoadState } from '../../../core/widgets/loading/load-state';
import { OutletChoice } from '../../../domain/outlets/outlet-choice';
import { CashierSessionPosts } from './cashier-session-posts';
import { inOrderOf } from '../../../core/format/in-order-of';

/** Somebody begins to work at a drawer. */
@Component({
  selector: 'cashier-session-start',
  imports: [AmountField, ChoiceField, FrameTitle, IonButton, IonContent, LoadState],
  providers: [ScreenWork],
  template: `
    <ng-container *frameTitle>Cashier Sessions</ng-container>
    <ion-content>
      <div class="column">
        <h1>{{ heading }}</h1>
        <load-state what="The staff" onlyFailure [of]="staff" (again)="load()" />
        <choice-field
          label="Cashier:"
          [options]="choices()"
          [text]="nameOf"
          [value]="cashier()?.id"
          (chosen)="selectCashier($event)"
        />
        <amount-field
          label="Drawer Starting Balance:"
          allowNegative
          [amount]="openBalance()"
          (entered)="openBalance.set($event)"
        />
        <ion-button [disabled]="!cashier()" (click)="saveCashierSession()"
          >Start Session</ion-button
        >
        <ion-button fill="clear" (click)="openSessions()">Cancel</ion-button>
      </div>
    </ion-content>
  `,
  styles: `
    h1 {
      margin: 0;
      font-size: var(--text-large);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CashierSessionStartCtrl {
  private readonly posts = inject(CashierSessionPosts);
  private readonly client = inject(RosterEditorV2Service);
  private readonly dialogs = inject(Dialogs);
  private readonly states = inject(StateService);
  private readonly work = inject(ScreenWork);

  private readonly outletId = inject(OutletChoice).current() ?? '';
  /**
   * Read once and never renewed. A fresh time for each tap would make a retry after a lost answer
   * look like a new session, and it could be booked twice.
   */
  private readonly openTime = inject(Clock).now();
  /**
   * Preselects the person stored as the current one. If they are not among the outlet's staff,
   * cashier() is null and the button stays disabled.
   */
  private readonly personId = signal(inject(LocalStorageService).get('currentPersonId'));

  protected readonly heading = `Start Cashier Session @ ${headingTime(this.openTime)}`;
  protected readonly staff = new LoadedList<StaffMember>();
  protected readonly choices = computed(() => {
    // Sorting makes a new array, so the loaded list keeps its own order.
    const staff = this.staff.entries()?.toSorted(inOrderOf(({ lastName }) => lastName));
    // Undefined until the staff is loaded; after that the empty choice comes first.
    return staff && [NOBODY, ...staff];
  });
  /** Null for somebody who does not work here. */
  protected readonly cashier = computed(
    () => this.staff.entries()?.find(({ id }) => id === this.personId()) ?? null,
  );
  /**
   * Null until something is entered, so that a balance of 0 has to be typed on purpose.
   */
  protected readonly openBalance = signal<number | null>(null);

  private readonly changes = askAboutChanges(() => [this.personId(), this.openBalance()]);
  /**
   * True from the check for a colleague's session until the post is settled. Leaving is held back
   * meanwhile.
   */
  private isStarting = false;
  /** Whatever is there beyond these, a colleague has started meanwhile. */
  private known = this.posts.getKnown(this.outletId, String(this.openTime));

  constructor() {
    stayWhile(() => this.isStarting);
    void this.load();
  }

  protected async load(): Promise<void> {
    const request = () => this.client.getOutletStaff(this.outletId);
    await this.work.cover(() => this.staff.load(this.outletId, request));
  }

  /**
   * A missing first or last name leaves no stray blank, and the empty id of NOBODY gives the
   * prompt instead of a name.
   */
  protected readonly nameOf = ({ id, lastName, firstName }: Cashier) =>
    id ? [lastName, firstName].filter(Boolean).join(' ') : 'Select Cashier';

  protected selectCashier(personId: string): void {
    // Choosing the empty entry sets '', which matches nobody on the staff and so disables the
    // button.
    this.personId.set(personId);
  }

  protected async saveCashierSession(): Promise<void> {
    // Both are read before any wait, so that what is posted and later compared is what stood there
    // at the tap.
    const [cashier, openBalance] = [this.cashier(), this.openBalance()];
    // The second one of a double tap comes before anything covers the button.
    if (!cashier || this.dialogs.loading()) return;
    // An empty or unreadable balance is refused here; 0 and negative ones pass.
    if (openBalance === null || Number.isNaN(openBalance)) {
      return this.work.say({ text: 'Please Enter Open Balance' });
    }
    const session = {
      companyId: this.outletId,
      personId: cashier.id,
      openTime: String(this.openTime),
      openBalance,
      posSiteFloatId: this.outletId,
    };
    this.isStarting = true;
    try {
      // Has to come before the post, which would itself add a session for this cashier. The time
      // limit covers both the wait for the first list and the second look. Without a first list
      // there is nothing to compare, and the start goes on.
      const asked = this.known.then((known) => this.posts.isOvertaken(session, known));
      if (await this.work.cover(() => inTime(asked))) {
        this.isStarting = false;
        // Fetched anew so that the colleague's session is among the known ones. Otherwise the next
        // tap would be stopped by the same session, and a second one could not be started on
        // purpose.
        this.known = this.posts.getKnown(this.outletId, session.openTime);
        return this.work.say(STARTED_MEANWHILE);
      }
      const earlier = await this.work.cover(() => this.posts.start(session));
      this.isStarting = false;
      if (this.work.isOver) return;
      // An earlier session comes back only when a former post had been stored without its answer
      // arriving. If that one began with 80 and the field now says 100, the user is told that 80
      // holds; if both agree, the start looks like any other.
      if (earlier && (earlier.personId !== cashier.id || earlier.openBalance !== openBalance)) {
        this.work.say(BEGUN_OTHERWISE);
      }
      // Settled before navigating, so that the user is not asked about changes that are done with.
      this.changes.settle();
      this.openSessions();
    } catch (error) {
      // Cleared so that the user can leave after a failure. The opening time stays the same, and
      // another tap repeats the same start.
      this.isStarting = false;
      const reason = refusalText(error, (error as Error).message);
      this.work.say({ text: `Error: ${reason}`.trim() });
    }
  }

  protected openSessions(): void {
    // Takes the place of this screen in the history, so that going back does not lead to the
    // filled form.
    void this.states.go('tab.cashierSessionManagement', {}, { location: 'replace' });
  }
}

type Cashier = Pick<StaffMember, 'id' | 'firstName' | 'lastName'>;

/**
 * Stands for no choice in the list; its empty id is what nameOf looks at.
 */
const NOBODY: Cashier = { id: '', firstName: '', lastName: '' };

const STARTED_MEANWHILE: PopupOptions = {
  icon: 'alert',
  title: 'Already Started',
  text: 'A session has been started for this cashier meanwhile. Nothing was started now. If there is to be another one, start it again.',
};

const BEGUN_OTHERWISE = {
  text: 'The session was started already, as you had entered it first. What you changed since was not saved.',
};

/** "3:05:09 pm, Monday February 12th" */
function headingTime(time: number): string {
  // The English locale of dayjs gives the day in square brackets, such as "[12th]". They make the
  // formatter print it as it is, where a bare "h" would be read as the hour.
  const day = dayjs.Ls['en'].ordinal!(new Date(time).getDate());
  return momentFormat(time, `h:mm:ss a, dddd MMMM ${day}`);
}
