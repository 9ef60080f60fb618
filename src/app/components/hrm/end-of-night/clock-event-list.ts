/*
 * Shows the clock events of one shift in the order they happened, under the name given by the
 * parent. Icon, text and details of an entry come from the shared text functions, and its time
 * from the TimeFormat service. The event type is also set as the icon's CSS class: CLOCK_IN and
 * CLOCK_OUT get colours of their own, while the break events keep the general one. The component
 * does not close itself; it tells the parent, which has to do so.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import { closeOutline, logInOutline, logOutOutline } from 'ionicons/icons';
import type { MatchedClockEvent } from '../../../../common/hrm/end-of-night-records';
import { TimeFormat } from '../../../core/format/time-format.service';
import {
  getClockEventIcon,
  getClockEventParametersText,
  getClockEventText,
  inOrder,
} from './clock-event-texts';

// Besides the close icon, these must cover the names that getClockEventIcon returns,
// "log-in-outline" and "log-out-outline". An unregistered name would leave an entry without its
// icon.
addIcons({ closeOutline, logInOutline, logOutOutline });

/** When somebody clocked in and out around a shift. */
@Component({
  selector: 'clock-event-list',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonTitle,
    IonToolbar,
  ],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-title>Clock Events</ion-title>
        <ion-buttons slot="end">
          <ion-button aria-label="Close view" (click)="closed.emit()">
            <ion-icon slot="icon-only" name="close-outline" aria-hidden="true" />
          </ion-button>
        </ion-buttons>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <div class="column">
        <h2>{{ display() }}</h2>
        <ion-list>
          @for (event of sorted(); track event) {
            <ion-item>
              <ion-icon
                slot="start"
                [class]="event.eventType"
                [name]="getClockEventIcon(event)"
                aria-hidden="true"
              />
              <ion-label class="ion-text-wrap">
                <h3>{{ getClockEventText(event) }}</h3>
                <p>{{ getClockEventParametersText(event) }}</p>
              </ion-label>
              <span slot="end">{{ timeOf(event) }}</span>
            </ion-item>
          } @empty {
            <p class="empty-note">No Clock Events</p>
          }
        </ion-list>
        <ion-button fill="outline" (click)="closed.emit()">Close</ion-button>
      </div>
    </ion-content>
  `,
  styles: `
    h2 {
      margin: 0;
      font-size: var(--text-large);
    }
    ion-list {
      padding: 0;
      border: 1px solid var(--line);
      border-radius: var(--radius);
    }
    h3 {
      font-size: var(--text);
    }
    ion-item:last-child {
      --inner-border-width: 0;
    }
    ion-item ion-icon {
      color: var(--info);
    }
    ion-item .CLOCK_IN {
      color: var(--success);
    }
    ion-item .CLOCK_OUT {
      color: var(--danger);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ClockEventList {
  private readonly timeFormat = inject(TimeFormat);

  /** Whose shift it is. */
  readonly display = input.required<string>();
  /**
   * May come in any order and may be empty, in which case the template shows a note instead of
   * entries.
   */
  readonly events = input.required<readonly MatchedClockEvent[]>();
  /**
   * Sent by the button in the header and by the one below the list.
   */
  readonly closed = output();

  /**
   * Sorted again only when the parent passes another array. Changing the old array in place would
   * go unnoticed, as a signal compares by reference.
   */
  protected readonly sorted = computed(() => inOrder(this.events()));
  /**
   * This and the next two fields make the imported functions reachable from the template.
   */
  protected readonly getClockEventIcon = getClockEventIcon;
  protected readonly getClockEventText = getClockEventText;
  protected readonly getClockEventParametersText = getClockEventParametersText;

  /**
   * An event without time details gets an empty text, so its entry still appears. Otherwise both
   * written forms go to the service, which picks one, so this list need not know which clock is in
   * use.
   */
  protected timeOf({ eventTimeDetail: time }: MatchedClockEvent): string {
    return time ? this.timeFormat.choose(time.display24, time.display12) : '';
  }
}
