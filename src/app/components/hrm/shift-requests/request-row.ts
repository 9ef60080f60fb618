/*
 * Shows one line for a shift: its time, who asks, what for, and a button for notes if wanted. One
 * row can stand for several requests, and then the first of them supplies the kind, the date and
 * the state. The list must therefore hold at least one request. The row changes nothing itself; it
 * only reports that the notes are wanted, and the parent can place more content at its end.
 */
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  input,
  output,
} from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { addIcons } from 'ionicons';
import { peopleOutline, personAddOutline, personRemoveOutline } from 'ionicons/icons';
import type { ShiftRequest } from '../../../../common/hrm/shift-request-records';
import { MomentFormatPipe } from '../../../core/format/display.pipes';
import { isDrop } from './answers';
import { requesterName } from './request-texts';

// Registered here so that the names with hyphens in `icon` are found: `personAddOutline` becomes
// "person-add-outline".
addIcons({ peopleOutline, personAddOutline, personRemoveOutline });

/** What was asked about a shift, and by whom. */
@Component({
  selector: 'request-row',
  imports: [IonBadge, IonButton, IonIcon, IonItem, IonLabel, MomentFormatPipe],
  template: `
    @let request = requests()[0];
    <ion-item>
      <ion-icon slot="start" aria-hidden="true" [name]="icon()" />
      <ion-label class="ion-text-wrap">
        <h3>{{ time() }}</h3>
        <p>{{ who() }}</p>
        <p>
          @if (isDrop(request)) {
            Shift drop requested on {{ request.date | momentFormat: 'M/D/YY' }}
          } @else if (requests().length > 1) {
            Openshift assignment (multiple requests)
          } @else {
            Open assignment requested on {{ request.date | momentFormat: 'M/D/YY' }}
          }
        </p>
        @if (hasNotes()) {
          <ion-button
            fill="clear"
            [color]="request.requesterNote ? 'danger' : undefined"
            (click)="notesWanted.emit()"
            >view notes</ion-button
          >
        }
      </ion-label>
      @if (request.status === 'CANCELLED') {
        <ion-badge slot="end" color="medium">Cancelled</ion-badge>
      }
      <ng-content />
    </ion-item>
  `,
  styleUrl: '../row-list.css',
  styles: `
    ion-button {
      --padding-start: 0;
      margin: 0;
    }
    :host(:last-child) ion-item,
    :host-context(ion-item-sliding:last-child) ion-item {
      --inner-border-width: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RequestRow {
  readonly time = input.required<string>();
  /** Of several, no names are told. */
  readonly requests = input.required<readonly ShiftRequest[]>();
  /**
   * Left empty, it drops out of the line together with its separator.
   */
  readonly place = input('');
  /**
   * The bare attribute is enough to switch it on.
   */
  readonly hasNotes = input(false, { transform: booleanAttribute });
  /**
   * Carries no value, so the parent has to know which row it listens to.
   */
  readonly notesWanted = output();

  /**
   * One request by Ann Lee in "Dining Room" gives "Ann Lee | Dining Room"; two requests give
   * "Dining Room" alone.
   */
  protected readonly who = computed(() => {
    const requests = this.requests();
    const names = requests.length === 1 ? requests.map(requesterName) : [];
    return [...names, this.place()].filter(Boolean).join(' | ');
  });
  /**
   * A drop is tested first, so it keeps its icon even when the row holds several requests.
   */
  protected readonly icon = computed(() => {
    if (isDrop(this.requests()[0])) return 'person-remove-outline';
    return this.requests().length > 1 ? 'people-outline' : 'person-add-outline';
  });
  /**
   * The template reaches only members of the class, hence this copy of the imported function.
   */
  protected readonly isDrop = isDrop;
}
