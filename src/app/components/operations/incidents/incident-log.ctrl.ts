import { ChangeDetectionStrategy, Component, inject, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { addOutline } from 'ionicons/icons';
import { IncidentManagerService } from '../../../../common/operations/incident-manager.service';
import type { Incident } from '../../../../common/operations/incident-records';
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
import { asStoredNow } from '../entry-hand-over';
import { LogDeletion } from '../log-deletion';
import { LogFilters } from '../log-filters';
import { LogRows } from '../log-rows';
import { LogSearch } from '../log-search';
import { LogSearchButton } from '../log-search-button';
import { IncidentLogDataService } from './incident-log-data.service';
import { timeIn } from './incident-times';

addIcons({ addOutline });

const NONE_FOUND = 'No incident entries found for searched term';

/** The incidents of an outlet: those of a period, or those that a text occurs in. */
@Component({
  selector: 'incident-log',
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
    IonLabel,
    IonList,
    LogFilters,
    LogSearchButton,
    LongList,
    NotLoaded,
    RowAction,
    UserLocaleDatePipe,
  ],
  providers: [LogDeletion, ScreenWork],
  templateUrl: './incident-log.view.html',
  styleUrl: '../log-list.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class IncidentLogCtrl {
  private readonly client = inject(IncidentManagerService);
  private readonly handOver = inject(IncidentLogDataService);
  private readonly choice = inject(OutletChoice);
  private readonly states = inject(StateService);
  private readonly clock = inject(Clock);
  private readonly work = inject(ScreenWork);
  private readonly content = viewChild(IonContent);

  protected readonly outletId = signal(this.choice.current() ?? '');
  protected readonly filter = new LogSearch();
  protected readonly incidents = new LogRows<Incident>();

  constructor() {
    listen('companyChanged', (outletId) => this.showOutlet(outletId));
    void this.loadIncidents();
  }

  protected search(): void {
    void this.content()?.scrollToTop();
    void this.loadIncidents(this.filter.text().trim());
  }

  /** A text is searched for in all days. */
  protected async loadIncidents(text = ''): Promise<void> {
    const companyList = this.outletId();
    const options = text
      ? { companyList, incidentDate: null, toDate: null, text }
      : { companyList, incidentDate: this.filter.from() || null, toDate: this.filter.lastDay() };
    await this.incidents.show(companyList, async () => {
      const found = await this.client.getIncidentList(options);
      const rows = found.filter(({ deleted }) => !deleted);
      return { rows, notFound: text && !found.length ? NONE_FOUND : '' };
    });
  }

  protected setCurrentCompanyId(outletId: string): void {
    this.choice.choose(outletId);
    this.showOutlet(outletId);
  }

  /** Today at the time of the incident; now where it has none that can be read. */
  protected timeOf({ time }: Incident): Date | null {
    if (time === null || time === undefined) return null;
    const [hour, minute] = (timeIn(time) ?? '').split(':').map(Number);
    const now = new Date(this.clock.now());
    if (minute !== undefined) now.setHours(hour, minute);
    return now;
  }

  protected newEntry(): void {
    this.open({});
  }

  protected async edit(incident: Incident): Promise<void> {
    const today = this.clock.today();
    const day = incident.incidentDate ?? null;
    const list = this.client.getIncidentList({
      companyList: this.outletId(),
      incidentDate: day,
      toDate: day && day > today ? day : today,
    });
    const stored = await this.work.cover(() => asStoredNow(incident, list));
    if (!this.work.isOver) this.open(stored);
  }

  protected async delete(incident: Incident): Promise<void> {
    await this.incidents.delete(incident, (id) => this.client.deleteIncident(id));
  }

  private showOutlet(outletId: string): void {
    this.outletId.set(outletId);
    this.filter.startAnew();
    void this.loadIncidents();
  }

  private open(incident: Partial<Incident>): void {
    this.handOver.setEntry(incident);
    void this.states.go('tab.incidentLogEntry', { id: incident.id });
  }
}
