/*
 * Offers a manager the possible answers when several requests wait on one shift. The choice of a
 * candidate is kept in a signal, and the buttons are computed from it and the group, each with the
 * complete list of answers it stands for. The class sends nothing itself: the answers and the wish
 * to close leave through its outputs, and the parent acts on them.
 */
import { ChangeDetectionStrategy, Component, computed, input, output, signal } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import { closeOutline, personRemoveOutline } from 'ionicons/icons';
import type { ShiftRequestGroup } from '../../../../common/hrm/shift-request-records';
import { MomentFormatPipe } from '../../../core/format/display.pipes';
import {
  type Answer,
  assignSelected,
  canWorkPendingRequest,
  createAnOpenShift,
  declineAll,
  isDrop,
  reassignShift,
} from './answers';
import { requesterName, placeOf } from './request-texts';

addIcons({ closeOutline, personRemoveOutline });

/** Several people ask about one shift: the manager chooses among them. */
@Component({
  selector: 'several-requests',
  imports: [
    IonBadge,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonRadio,
    IonRadioGroup,
    IonTitle,
    IonToolbar,
    MomentFormatPipe,
  ],
  templateUrl: './several-requests.view.html',
  styleUrls: ['../row-list.css', '../shift-summary.css', './several-requests.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SeveralRequests {
  readonly group = input.required<ShiftRequestGroup>();
  /**
   * The answers belong together and are passed on as one list, in the order in which the functions
   * in `answers` built them.
   */
  readonly answered = output<Answer[]>();
  readonly closed = output();

  /**
   * Null until somebody is selected.
   */
  protected readonly selectedRequesterId = signal<string | null>(null);
  private readonly requests = computed(() => this.group().requests);
  protected readonly drops = computed(() => this.requests().filter(isDrop));
  /**
   * Only these can be selected; the drops are kept apart from them.
   */
  protected readonly candidates = computed(() => canWorkPendingRequest(this.requests()));
  /**
   * Looked up among the current candidates, so a selection that is no longer in the group counts
   * as none, without a reset.
   */
  private readonly chosen = computed(() =>
    this.candidates().find(({ id }) => id === this.selectedRequesterId()),
  );

  /** The first is the one to recommend. */
  protected readonly buttons = computed((): { text: string; answers: Answer[] }[] => {
    // Computed again with each new group or selection. Without a selection `chosen` is undefined,
    // and that is handed on to `reassignShift` and `assignSelected`.
    const requests = this.requests();
    const refusals = declineAll(requests);
    // A "SHIFT" still belongs to somebody, so its drop has to be approved along with what follows.
    // An open shift has no drop, which leaves two choices.
    return this.group().shiftType === 'SHIFT'
      ? [
          {
            text: 'Approve Drop & Assign Selected',
            answers: reassignShift(requests, this.chosen()),
          },
          { text: 'Approve Drop & Add Open Shift', answers: createAnOpenShift(requests) },
          { text: 'Decline All Requests', answers: refusals },
        ]
      : [
          { text: 'Assign Selected', answers: assignSelected(this.chosen()) },
          { text: 'Decline All', answers: refusals },
        ];
  });

  /**
   * Put on the class because the template cannot reach imports.
   */
  protected readonly requesterName = requesterName;
  protected readonly placeOf = placeOf;
}
