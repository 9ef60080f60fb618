import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonList } from '@ionic/angular/ion-list';
import { addIcons } from 'ionicons';
import { addOutline } from 'ionicons/icons';
import type { LoadedList } from '../../../../core/async/loaded-list';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { NotLoaded } from '../../../../core/widgets/not-loaded';

addIcons({ addOutline });

/**
 * What the lists of somebody's records have in common: title, "+", and what is said when they could not be loaded, or
 * when there are none.
 *
 *     <record-list name="Appraisals" [list]="appraisals" (add)="…" (again)="load()">
 *       <div heading>…</div>
 *       @for (…) { <ion-item>…</ion-item> }
 *       <p none class="empty-note">No appraisals</p>
 *     </record-list>
 */
@Component({
  selector: 'record-list',
  imports: [FrameEnd, FrameTitle, IonButton, IonContent, IonIcon, IonList, NotLoaded],
  template: `
    <ng-container *frameTitle>{{ name() }}</ng-container>
    <ion-button *frameEnd aria-label="Add" (click)="add.emit()">
      <ion-icon slot="icon-only" name="add-outline" aria-hidden="true" />
    </ion-button>
    <ion-content>
      <div class="column">
        @let entries = list().entries();
        @if (list().failed()) {
          <not-loaded [what]="what()" [isOld]="!!entries" (again)="again.emit()" />
        }
        @if (entries?.length) {
          <ng-content select="[heading]" />
        }
        <ion-list><ng-content /></ion-list>
        @if (entries?.length === 0) {
          <ng-content select="[none]" />
        }
      </div>
    </ion-content>
  `,
  styleUrl: '../../row-list.css',
  styles: `
    :host {
      display: contents;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RecordList {
  readonly name = input.required<string>();
  readonly list = input.required<LoadedList<unknown>>();
  /** As a text about them begins. */
  readonly what = input('The records');
  readonly add = output();
  readonly again = output();
}
