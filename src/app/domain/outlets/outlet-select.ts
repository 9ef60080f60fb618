import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import type { Outlet } from '../../../common/outlet';
import { LocalizationTranslatePipe } from '../../core/vocabulary/localization-translate.pipe';

/** A choice among outlets, under the corporate's own word for them. */
@Component({
  selector: 'outlet-select',
  imports: [IonSelect, IonSelectOption, LocalizationTranslatePipe],
  template: `
    <ion-select
      interface="popover"
      fill="outline"
      labelPlacement="stacked"
      [label]="'OUTLET' | localizationTranslate"
      [value]="outletId()"
      (ionChange)="chosen.emit($event.detail.value)"
    >
      @for (outlet of outlets(); track outlet.id) {
        <ion-select-option [value]="outlet.id">{{ outlet.companyName }}</ion-select-option>
      }
    </ion-select>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OutletSelect {
  readonly outlets = input.required<readonly Outlet[]>();
  readonly outletId = input.required<string | null | undefined>();
  readonly chosen = output<string>();
}
