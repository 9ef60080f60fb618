import { ChangeDetectionStrategy, Component, inject, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonList } from '@ionic/angular/ion-list';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { addOutline } from 'ionicons/icons';
import { DiaryManagerService } from '../../../../common/operations/diary-manager.service';
import type { DiaryEntry } from '../../../../common/operations/diary-records';
import { Clock } from '../../../core/clock';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { listen } from '../../../core/event-bus';
import { FrameEnd, FrameTitle } from '../../../core/frame/title-bar';
import { OutsideMarkup } from '../../../core/outside-markup';
import { LongList } from '../../../core/widgets/long-list';
import { NotLoaded } from '../../../core/widgets/not-loaded';
import { ActionsButton } from '../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../core/widgets/row-actions/row-action';
import { OutletChoice } from '../../../domain/outlets/outlet-choice';
import { asStoredNow } from '../entry-hand-over';
import { LogDeletion } from '../log-deletion';
import { LogFilters } from '../log-filters';
import { LogRows } from '../log-rows';
import { LogSearch } from '../log-search';
import { LogSearchButton } from '../log-search-button';
import { type DiaryRow, diaryRows } from './diary-rows';
import { ManagerDiaryDataService } from './manager-diary-data.service';

addIcons({ addOutline });

const NONE_IN_PERIOD = 'No diary entries for selected period';
const NONE_FOUND = 'No diaries found for searched term';

/** What the managers of an outlet have written down. */
@Component({
  selector: 'manager-diary',
  imports: [
    ActionsButton,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonList,
    IonToggle,
    LogFilters,
    LogSearchButton,
    LongList,
    NotLoaded,
    OutsideMarkup,
    RowAction,
  ],
  providers: [LogDeletion, ScreenWork],
  templateUrl: './manager-diary.view.html',
  styleUrl: '../log-list.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ManagerDiaryCtrl {
  private readonly client = inject(DiaryManagerService);
  private readonly handOver = inject(ManagerDiaryDataService);
  private readonly choice = inject(OutletChoice);
  private readonly states = inject(StateService);
  private readonly clock = inject(Clock);
  private readonly work = inject(ScreenWork);
  private readonly content = viewChild(IonContent);

  protected readonly outletId = signal(this.choice.current() ?? '');
  protected readonly filter = new LogSearch();
  protected readonly searchSelectedDates = signal(false);
  protected readonly diary = new LogRows<DiaryRow>();

  constructor() {
    listen('companyChanged', (outletId) => {
      this.outletId.set(outletId);
      this.filter.startAnew();
      void this.loadData();
    });
    void this.loadData();
  }

  /** The entries of the period that hold the text, if there is one. */
  protected async loadData(): Promise<void> {
    await this.load(this.filter.from(), this.filter.lastDay(), NONE_IN_PERIOD);
  }

  protected async search(): Promise<void> {
    void this.content()?.scrollToTop();
    if (this.searchSelectedDates()) return this.loadData();
    const before = this.diary.record()?.notFound ?? '';
    await this.load('', this.clock.today(), this.filter.text() ? NONE_FOUND : before);
  }

  protected setCurrentCompanyId(outletId: string): void {
    this.choice.choose(outletId);
    this.outletId.set(outletId);
    void this.loadData();
  }

  protected expandItem(entry: DiaryRow): void {
    this.diary.toggle(entry);
    const isOpen = this.diary.expanded().includes(entry.id);
    if (!isOpen || this.diary.record()?.rows.at(-1) !== entry) return;
    // Once the entry has its height.
    requestAnimationFrame(() => void this.content()?.scrollToBottom(300));
  }

  protected newEntry(): void {
    this.open({});
  }

  protected async edit(entry: DiaryEntry): Promise<void> {
    // Each change moves an entry to its own day.
    const list = this.client.getDiaryList({
      companyId: this.outletId(),
      date: entry.entryDate ?? undefined,
      toDate: this.clock.today(),
    });
    const stored = await this.work.cover(() => asStoredNow(entry, list));
    if (!this.work.isOver) this.open(stored);
  }

  protected async delete(entry: DiaryRow): Promise<void> {
    await this.diary.delete(entry, (id) => this.client.deleteDiary(id));
  }

  private async load(date: string, toDate: string, noneText: string): Promise<void> {
    const [companyId, text] = [this.outletId(), this.filter.text().trim()];
    const options = { companyId, toDate, ...(date && { date }), ...(text && { text }) };
    await this.diary.show(companyId, async () => {
      const entries = await this.client.getDiaryList(options);
      return { rows: diaryRows(entries), notFound: entries.length ? '' : noneText };
    });
  }

  private open(entry: Partial<DiaryEntry>): void {
    this.handOver.setEntry(entry);
    void this.states.go('tab.managerDiaryEntry', { id: entry.id });
  }
}
