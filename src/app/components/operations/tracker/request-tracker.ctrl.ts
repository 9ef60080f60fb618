import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { addOutline } from 'ionicons/icons';
import { CaseManagerService } from '../../../../common/operations/case-manager.service';
import type { CasePerson, TrackedCase } from '../../../../common/operations/case-records';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { LoadedList } from '../../../core/async/loaded-list';
import { Clock } from '../../../core/clock';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { listen } from '../../../core/event-bus';
import { UserLocaleDatePipe } from '../../../core/format/display.pipes';
import { FrameEnd, FrameTitle } from '../../../core/frame/title-bar';
import { LongList } from '../../../core/widgets/long-list';
import { NotLoaded } from '../../../core/widgets/not-loaded';
import { ActionsButton } from '../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../core/widgets/row-actions/row-action';
import { OutletChoice } from '../../../domain/outlets/outlet-choice';
import { OutletSelect } from '../../../domain/outlets/outlet-select';
import { asStoredNow } from '../entry-hand-over';
import { LogDeletion } from '../log-deletion';
import { type CaseTotals, countsOfAssigned } from './case-counts';
import { TrackerDataService } from './tracker-data.service';
import { type OutletCases, TrackerService } from './tracker.service';

addIcons({ addOutline });

type Tab = 'Issue' | 'Request' | 'Complaint';

/** The cases of an outlet by their type, and how many wait. */
@Component({
  selector: 'request-tracker',
  imports: [
    ActionsButton,
    FrameEnd,
    FrameTitle,
    IonBadge,
    IonButton,
    IonContent,
    IonIcon,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonLabel,
    IonList,
    IonSegment,
    IonSegmentButton,
    IonToggle,
    LongList,
    NotLoaded,
    OutletSelect,
    RowAction,
    UserLocaleDatePipe,
  ],
  providers: [LogDeletion, ScreenWork],
  templateUrl: './request-tracker.view.html',
  styleUrls: ['../log-list.css', './request-tracker.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RequestTrackerController {
  private readonly tracker = inject(TrackerService);
  private readonly client = inject(CaseManagerService);
  private readonly handOver = inject(TrackerDataService);
  private readonly deletion = inject(LogDeletion);
  private readonly work = inject(ScreenWork);
  private readonly choice = inject(OutletChoice);
  private readonly states = inject(StateService);
  private readonly clock = inject(Clock);
  private readonly personId = inject(LocalStorageService).get('currentPersonId');

  protected readonly outlets = this.choice.allowed();
  protected readonly outletId = signal(this.choice.current() ?? '');
  /** Of every outlet. */
  protected readonly loaded = new LoadedList<OutletCases>();
  /** To whom the cases of the outlet shown can be assigned. */
  protected readonly persons = new LoadedList<CasePerson>();

  protected readonly tabs: readonly Tab[] = ['Issue', 'Request', 'Complaint'];
  protected readonly tab = signal<Tab>('Issue');
  protected readonly onlyAssigned = signal(false);

  private readonly group = computed(() =>
    this.loaded.entries()?.find(({ companyId }) => companyId === this.outletId()),
  );
  private readonly counted = computed(() => {
    const cases = this.group()?.cases ?? [];
    return this.onlyAssigned() ? cases.filter((one) => this.isAssigned(one)) : cases;
  });
  protected readonly cases = computed(() =>
    this.counted().filter(({ type }) => type === this.tab().toUpperCase()),
  );
  /** Not computed: a deletion leaves them as they are. */
  private readonly totals = signal<CaseTotals>({});
  protected readonly counts = computed(() => this.totals()[this.tab().toUpperCase()]);

  constructor() {
    listen('companyChanged', (outletId) => this.showOutlet(outletId));
    void this.load();
  }

  protected async load(): Promise<void> {
    const outletId = this.outletId();
    await this.work.read(() =>
      Promise.all([
        this.loaded.load('all outlets', () => this.tracker.loadData(outletId)),
        this.loadPersons(),
      ]),
    );
    this.count();
  }

  protected async loadPersons(): Promise<void> {
    const outletId = this.outletId();
    await this.persons.load(outletId, () => this.tracker.getCasePersons(outletId));
  }

  protected setCurrentCompanyId(outletId: string): void {
    this.choice.choose(outletId);
    this.showOutlet(outletId);
  }

  protected filterAssigned(isOn: boolean): void {
    this.onlyAssigned.set(isOn);
    this.count();
  }

  protected newEntry(): void {
    this.handOver.setType(this.tab());
    this.open({});
  }

  protected async edit(entry: TrackedCase): Promise<void> {
    const stored = await this.work.cover(() => asStoredNow(entry, this.tracker.getCases()));
    if (!this.work.isOver) this.open(stored);
  }

  protected async delete({ id = '' }: TrackedCase): Promise<void> {
    const remove = () => this.client.deleteCase(id);
    if (!(await this.deletion.run(id, remove, () => this.tracker.getCases()))) return;
    this.loaded.record.update((groups) =>
      groups!.map((group) => ({ ...group, cases: group.cases.filter((one) => one.id !== id) })),
    );
  }

  private showOutlet(outletId: string): void {
    this.outletId.set(outletId);
    this.count();
    // Nobody should look for somebody to assign a case to before they are known.
    void this.work.cover(() => this.loadPersons());
  }

  private count(): void {
    const [group, cases] = [this.group(), this.counted()];
    if (!group) this.totals.set({});
    else if (!this.onlyAssigned()) this.totals.set(group.totals);
    else this.totals.set(countsOfAssigned(cases, this.clock.now(), this.clock.today()));
  }

  private isAssigned({ assignedUserId }: TrackedCase): boolean {
    return !!assignedUserId && assignedUserId === this.personId;
  }

  private open(entry: TrackedCase): void {
    this.handOver.setEntry(entry);
    this.handOver.setPersons(this.persons.entries() ?? []);
    void this.states.go('tab.requestTrackerEntry', { id: entry.id });
  }
}
