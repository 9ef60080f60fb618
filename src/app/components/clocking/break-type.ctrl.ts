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
import { Clock } from '../../core/clock/clock';
import { ClockEvents } from '../../core/clocking/clock-events';
import { PersonAtTablet } from '../../core/clocking/person-at-tablet';
import { ClockAction } from './clock-action';
import { personOfAddress } from './person-of-address';

addIcons({ arrowBackOutline });

/** Somebody who goes on a break says which kind it is. */
@Component({
  selector: 'break-type',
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
  templateUrl: './break-type.view.html',
  styleUrl: './choice.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BreakTypeCtrl {
  private readonly personId = personOfAddress();
  private readonly person = inject(PersonAtTablet);
  private readonly events = inject(ClockEvents);
  private readonly clock = inject(Clock);
  protected readonly action = new ClockAction();

  protected readonly breakTypes = computed(() =>
    this.person.confirmBreakTypesData().toSorted((a, b) => a.name.localeCompare(b.name)),
  );
  protected readonly chosenId = signal<string | null>(null);

  constructor() {
    void this.person.getBreakTypes();
  }

  protected back(): void {
    void this.action.open('clockIn', { id: this.personId });
  }

  protected cancel(): void {
    void this.action.open('lockScreen');
  }

  protected confirmedBreakSelection(breakTypeId: string): void {
    void this.action.run(async () => {
      const { personId } = this;
      const eventTime = this.clock.now();
      await this.events.send({ personId, eventTime, eventType: 'CLOCK_OUT_BREAK', breakTypeId });
      await this.action.open('lockScreen');
    });
  }
}
