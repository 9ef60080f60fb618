import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonPopover } from '@ionic/angular/ion-popover';
import { addIcons } from 'ionicons';
import { addOutline, ellipsisVertical, megaphoneOutline } from 'ionicons/icons';
import { AppLinks } from '../../../../core/navigation/app-link';
import { OutletAbsences } from '../../outlet-absences';
import { RosterWeek } from '../../roster-week';

addIcons({ addOutline, ellipsisVertical, megaphoneOutline });

/** What can be done with the roster of the week, and how much of it waits. */
@Component({
  selector: 'roster-menu',
  imports: [IonBadge, IonButton, IonIcon, IonItem, IonLabel, IonList, IonPopover],
  template: `
    <ion-button aria-label="Roster menu" aria-haspopup="true" (click)="openAt.set($event)">
      <ion-icon slot="icon-only" name="ellipsis-vertical" aria-hidden="true" />
    </ion-button>
    @if (waiting(); as count) {
      <ion-badge class="waiting">{{ count }}</ion-badge>
    }
    <ion-popover
      alignment="end"
      [isOpen]="!!openAt()"
      [event]="openAt()"
      (didDismiss)="openAt.set(null)"
    >
      <ng-template>
        <ion-list lines="none">
          <ion-item button [detail]="false" (click)="open('tab.addNewShift')">
            <ion-icon slot="start" name="add-outline" aria-hidden="true" />
            <ion-label>Add New Shift</ion-label>
          </ion-item>
          <ion-item button [detail]="false" (click)="open('tab.unpublishedShifts')">
            <ion-badge slot="start">
              {{ week.failed() ? '?' : unpublished() || week.deletedUnpublished() }}
            </ion-badge>
            <ion-label>Publish All Shifts</ion-label>
            <ion-icon slot="end" name="megaphone-outline" aria-hidden="true" />
          </ion-item>
          <ion-item button [detail]="false" (click)="open('tab.pendingRequests')">
            <ion-badge slot="start">
              {{ week.failed() || week.pendingRequests.failed() ? '?' : shiftRequests() }}
            </ion-badge>
            <ion-label>Shift Requests</ion-label>
          </ion-item>
          <ion-item button [detail]="false" (click)="open('tab.absenceRequests')">
            <ion-badge slot="start">
              {{ absences.upcoming.failed() ? '?' : absences.rosterEditorNumberOfAbsences() }}
            </ion-badge>
            <ion-label>Absence Requests</ion-label>
          </ion-item>
        </ion-list>
      </ng-template>
    </ion-popover>
  `,
  styles: `
    :host {
      display: flex;
      align-items: start;
    }
    .waiting {
      order: -1;
      margin: 4px -16px 0 0;
      pointer-events: none;
    }
    ion-popover {
      --width: 280px;
    }
    [slot='start'] {
      justify-content: center;
      width: 28px;
      margin: 0 var(--space-3) 0 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RosterMenu {
  private readonly links = inject(AppLinks);
  protected readonly week = inject(RosterWeek);
  protected readonly absences = inject(OutletAbsences);

  protected readonly openAt = signal<Event | null>(null);
  protected readonly unpublished = computed(() => this.week.unpublishedShifts().length);
  protected readonly shiftRequests = computed(
    () => this.week.pendingRequests.entries()?.length ?? 0,
  );
  protected readonly waiting = computed(
    () => this.unpublished() + this.shiftRequests() + this.absences.rosterEditorNumberOfAbsences(),
  );

  protected open(screen: string): void {
    this.openAt.set(null);
    this.links.open(screen);
  }
}
