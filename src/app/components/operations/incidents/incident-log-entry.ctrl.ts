import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { checkmarkOutline } from 'ionicons/icons';
import { IncidentManagerService } from '../../../../common/operations/incident-manager.service';
import type { IncidentRequest } from '../../../../common/operations/incident-records';
import { Clock } from '../../../core/clock';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { momentFormat } from '../../../core/format/locale-dates';
import { FrameEnd, FrameTitle } from '../../../core/frame/title-bar';
import { askAboutChanges } from '../../../core/navigation/form-changes';
import { AddOnce } from '../../../core/server/add-once';
import { DateField } from '../../../core/widgets/fields/date-field';
import { OutletChoice } from '../../../domain/outlets/outlet-choice';
import { IncidentLogDataService } from './incident-log-data.service';
import { timeIn } from './incident-times';

addIcons({ checkmarkOutline });

type Section = 'details' | 'follow';

/** Writes down an incident, or what has become of it. */
@Component({
  selector: 'incident-log-entry',
  imports: [
    DateField,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonCheckbox,
    IonContent,
    IonIcon,
    IonInput,
    IonTextarea,
  ],
  providers: [ScreenWork],
  templateUrl: './incident-log-entry.view.html',
  styleUrls: ['../../../core/widgets/folding-groups.css', '../folding-form.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class IncidentLogEntryCtrl {
  private readonly client = inject(IncidentManagerService);
  private readonly work = inject(ScreenWork);
  private readonly states = inject(StateService);
  private readonly clock = inject(Clock);
  private readonly entry = inject(IncidentLogDataService).getEntry();
  private readonly companyId = inject(OutletChoice).current() ?? '';
  /** An earlier try may have named another day. */
  private readonly days = new Set([this.clock.today()]);
  private readonly adding = this.entry.id
    ? null
    : new AddOnce('new incident', () => this.incidentsOfDays());

  protected readonly open = signal<readonly Section[]>([]);
  protected readonly incident = signal<IncidentRequest>({
    companyId: this.companyId,
    incidentDate: this.entry.incidentDate || this.clock.today(),
    time: timeIn(this.entry.time) ?? this.now(),
    details: this.entry.details ?? '',
    followUpRequired: !!this.entry.followUpRequired,
    followUpDetails: this.entry.followUpDetails ?? undefined,
    closed: !!this.entry.closed,
  });

  constructor() {
    askAboutChanges(() => this.incident());
  }

  protected toggleExpand(section: Section): void {
    this.open.update((open) =>
      open.includes(section) ? open.filter((name) => name !== section) : [...open, section],
    );
  }

  protected change(fields: Partial<IncidentRequest>): void {
    this.incident.update((incident) => ({ ...incident, ...fields }));
  }

  protected async save(): Promise<void> {
    const typed = this.incident();
    const incident = {
      ...typed,
      details: typed.details.trim(),
      followUpDetails: typed.followUpDetails?.trim(),
      incidentDate: typed.incidentDate || this.clock.today(),
      time: typed.time || this.now(),
    };
    if (!incident.details) {
      this.open.update((open) => [...open, 'details']);
      return this.work.say(NO_DETAILS);
    }
    const { id } = this.entry;
    const { incidentDate, time, details, followUpDetails } = incident;
    this.days.add(incidentDate);
    const send = () =>
      this.adding?.add(
        { incidentDate, time, details, followUpDetails },
        (stored) =>
          // Somebody may have deleted it since: the list would not show what is saved over it.
          stored && !stored.deleted
            ? this.client.updateIncident(stored.id, incident)
            : this.client.createIncident(incident),
        incident,
      ) ?? this.client.updateIncident(id!, incident);
    await this.work.change(send, notSaved(id ? 'update' : 'creation'), () =>
      this.states.go('tab.incidentLog', {}, { location: 'replace' }),
    );
  }

  private incidentsOfDays() {
    const days = [...this.days].sort();
    return this.client.getIncidentList({
      companyList: this.companyId,
      incidentDate: days[0],
      toDate: days.at(-1)!,
    });
  }

  private now(): string {
    return momentFormat(this.clock.now(), 'HH:mm');
  }
}

const NO_DETAILS = { title: 'Error', text: 'You need to enter incident details' };

function notSaved(what: 'update' | 'creation') {
  return {
    title: 'Error occurred',
    text: `An error occurred during incident entry ${what}. Please try again later`,
  };
}
