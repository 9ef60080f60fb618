import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { Outlet } from '../../../common/outlet';
import { LocalizationTranslatePipe } from '../../core/vocabulary/localization-translate.pipe';
import { ChoiceField } from '../../core/widgets/fields/choice-field';
import type { FaultText } from '../../core/widgets/fields/fault';

/** A choice among outlets, under the corporate's own word for them. */
@Component({
  selector: 'outlet-select',
  imports: [ChoiceField, LocalizationTranslatePipe],
  template: `
    <choice-field
      [label]="'OUTLET' | localizationTranslate"
      [options]="outlets()"
      text="companyName"
      [fault]="fault()"
      [value]="outletId()"
      (chosen)="chosen.emit($event)"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OutletSelect {
  readonly outlets = input.required<readonly Outlet[]>();
  readonly outletId = input.required<string | null | undefined>();
  readonly fault = input<FaultText>();
  readonly chosen = output<string>();
}
