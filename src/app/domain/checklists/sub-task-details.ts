import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { cameraOutline, chatboxEllipsesOutline } from 'ionicons/icons';
import type { SubTaskRecord } from '../../../common/checklists/checklist-records';
import { UserLocaleDatePipe } from '../../core/format/display.pipes';
import { changedAt, isDone } from './open-task';

addIcons({ cameraOutline, chatboxEllipsesOutline });

/** What a sub-task's row shows below the name. Buttons inside stand before those of its note and photos. */
@Component({
  selector: 'sub-task-details',
  imports: [IonButton, IonIcon, UserLocaleDatePipe],
  template: `
    @let result = subTask().result;
    @if (expanded()) {
      @if (subTask().description) {
        <p>{{ subTask().description }}</p>
      }
      @if (result && isDone(subTask())) {
        <!-- The name comes with the service's answer: on a line of its own it moves nothing. -->
        <p>
          {{ result.completed ? 'Completed by:' : 'Marked as N/A by:' }}
          {{ result.person?.firstName }} {{ result.person?.lastName }}
        </p>
        <p>
          at {{ changedAt(result) | userLocaleDate: 'LT' }}
          {{ changedAt(result) | userLocaleDate: 'L' }}
        </p>
      }
      @if (result?.approvalRecordId) {
        <p>Task has been signed off</p>
      }
      @if (result && isDone(subTask()) && subTask().complete && !subTask()['approvalRecordId']) {
        <p>Last Updated by {{ result.person?.firstName }} {{ result.person?.lastName }}</p>
      }
    }
    <div class="actions">
      <ng-content />
      @if (result?.note) {
        <ion-button
          fill="clear"
          aria-label="Note"
          (click)="$event.stopPropagation(); noteTapped.emit()"
        >
          <ion-icon slot="icon-only" name="chatbox-ellipses-outline" aria-hidden="true" />
        </ion-button>
      }
      @if (pictures()) {
        <ion-button
          fill="clear"
          [attr.aria-label]="'Photos: ' + pictures()"
          (click)="$event.stopPropagation(); photosTapped.emit()"
        >
          <ion-icon slot="start" name="camera-outline" aria-hidden="true" />
          {{ pictures() }}
        </ion-button>
      }
    </div>
  `,
  styleUrl: './sub-task-details.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SubTaskDetails {
  readonly subTask = input.required<SubTaskRecord>();
  readonly expanded = input.required<boolean>();
  /** How many photos there are. */
  readonly pictures = input.required<number>();
  readonly noteTapped = output();
  readonly photosTapped = output();

  protected readonly changedAt = changedAt;
  protected readonly isDone = isDone;
}
