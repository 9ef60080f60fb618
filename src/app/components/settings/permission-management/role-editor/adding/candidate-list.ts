import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  input,
  output,
} from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { addIcons } from 'ionicons';
import { addOutline, banOutline, checkmarkOutline } from 'ionicons/icons';
import { guardFromDoubleTap } from '../../../../../core/dialogs/double-tap-guard';
import { LineList, Listed } from '../../../../../core/widgets/line-list';
import { ActionsButton } from '../../../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../../../core/widgets/row-actions/row-action';
import type { Candidate } from '../kinds/permission-kind';
import { named } from './named';

addIcons({ addOutline, banOutline, checkmarkOutline });

export interface Choice {
  candidate: Candidate;
  /** Undefined where nothing can be denied. */
  allowed?: boolean;
}

/** What the role can get: a tap takes it, or the actions under its row, which allow or deny it. */
@Component({
  selector: 'candidate-list',
  imports: [
    ActionsButton,
    IonIcon,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonLabel,
    IonList,
    LineList,
    Listed,
    RowAction,
  ],
  templateUrl: './candidate-list.view.html',
  styleUrls: ['../../rows.css', './candidate-list.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CandidateList {
  /** The element that scrolls the list. */
  readonly scroller = input.required<HTMLElement>();
  readonly candidates = input.required<readonly Candidate[]>();
  readonly searchText = input.required<string>();
  readonly canDeny = input(false, { transform: booleanAttribute });
  readonly chosen = output<Choice>();

  protected readonly found = computed(() =>
    named(this.candidates(), this.searchText(), ({ title }) => title),
  );

  protected choose(candidate: Candidate, allowed?: boolean): void {
    // The next row may take the place of this one.
    guardFromDoubleTap();
    this.chosen.emit({ candidate, allowed });
  }
}
