import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import { arrowBackOutline } from 'ionicons/icons';
import type { ClockEvent } from '../../../common/clocking/clock-records';
import { RosterEditorV2Service } from '../../../common/hrm/roster-editor-v2.service';
import type { RosterSection } from '../../../common/hrm/roster-records';
import { inTime } from '../../core/async/in-time';
import { Clock } from '../../core/clock/clock';
import { ClockEvents } from '../../core/clocking/clock-events';
import { OfflineClockInService } from '../../core/clocking/offline-clock-in.service';
import { ClockAction } from './clock-action';
import { personOfAddress } from './person-of-address';

addIcons({ arrowBackOutline });

/** Somebody who clocks in says where, and perhaps whether the break is waived. */
@Component({
  selector: 'clock-in-confirmation',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonSelect,
    IonSelectOption,
    IonTitle,
    IonToolbar,
  ],
  templateUrl: './clock-in-confirmation.view.html',
  styleUrl: './choice.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ClockInConfirmationCtrl {
  private readonly personId = personOfAddress();
  private readonly clocking = inject(OfflineClockInService);
  private readonly rosters = inject(RosterEditorV2Service);
  private readonly events = inject(ClockEvents);
  private readonly clock = inject(Clock);
  protected readonly action = new ClockAction();

  /** Where the person may work; null until that is known. */
  private readonly workable = signal<readonly RosterSection[] | null>(null);
  /** When nobody can tell, any section of the outlet will do. */
  private readonly isUnknown = signal(false);
  protected readonly sections = computed(() => {
    const sections = this.isUnknown() ? this.clocking.departmentRosterSection() : this.workable();
    return (sections ?? []).toSorted((a, b) => a.description.localeCompare(b.description));
  });
  protected readonly chosenId = signal<string | null>(null);

  constructor() {
    void this.loadSections();
  }

  protected back(): void {
    void this.action.open('clockIn', { id: this.personId });
  }

  protected async cancelConfirmSectionPopup(): Promise<void> {
    const question = 'You have not clocked-in today. Are you sure you want to cancel clock-in?';
    if (await this.action.ask(question)) await this.action.open('lockScreen');
  }

  protected async confirmSection(sectionId: string): Promise<void> {
    const { clockingBreakWaive, clockingBreakWaiveText } = this.clocking.context();
    const answer: Partial<ClockEvent> = {};
    if (clockingBreakWaive) {
      const breaksWaiverAgreed = await this.action.ask(clockingBreakWaiveText);
      if (breaksWaiverAgreed === null) return;
      answer.breaksWaiverAgreed = breaksWaiverAgreed;
    }
    await this.action.run(async () => {
      const { personId } = this;
      const eventTime = this.clock.now();
      await this.events.send({ personId, eventTime, eventType: 'CLOCK_IN', sectionId, ...answer });
      await this.action.open('lockScreen');
    });
  }

  private async loadSections(): Promise<void> {
    const answer = this.rosters.getWorkableSections(this.personId);
    const sections = await inTime(answer).catch(() => null);
    this.workable.set(sections);
    this.isUnknown.set(!sections);
  }
}
