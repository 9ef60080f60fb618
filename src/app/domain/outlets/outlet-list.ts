import { ChangeDetectionStrategy, Component, inject, output } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { LocalizationTranslatePipe } from '../../core/vocabulary/localization-translate.pipe';
import { LongList } from '../../core/widgets/long-list';
import { OutletChoice } from './outlet-choice';

/** Every outlet that the person may work in; a tap gives its id: `<outlet-list (chosen)="open($event)" />`. */
@Component({
  selector: 'outlet-list',
  imports: [IonItem, IonLabel, IonList, LocalizationTranslatePipe, LongList],
  template: `
    @if (outlets.length) {
      <ion-list [longList]="outlets" #near="longList">
        @for (outlet of near.rows(); track outlet.id) {
          <ion-item button (click)="chosen.emit(outlet.id)">
            <ion-label>{{ outlet.companyName }}</ion-label>
          </ion-item>
        }
      </ion-list>
    } @else {
      <p class="empty-note">
        There is no {{ 'OUTLET' | localizationTranslate: 'lowercase' }} that you may work in
      </p>
    }
  `,
  styles: `
    ion-list {
      padding: 0;
      overflow: hidden;
      border: 1px solid var(--line);
      border-radius: var(--radius);
    }
    ion-item:last-child {
      --inner-border-width: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OutletList {
  readonly chosen = output<string>();
  protected readonly outlets = inject(OutletChoice).allowed();
}
