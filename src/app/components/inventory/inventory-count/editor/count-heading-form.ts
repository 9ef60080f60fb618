import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { DeviceFacts } from '../../../../../platform/ports';
import { Clock } from '../../../../core/clock';
import { LocalizationTranslatePipe } from '../../../../core/vocabulary/localization-translate.pipe';
import { CountHeading } from './count-heading';

const EARLIEST = '1990-01-01';

/** The fields for the count's date and its time or before-trading value. */
@Component({
  selector: 'count-heading-form',
  imports: [IonInput, IonToggle, LocalizationTranslatePipe],
  templateUrl: './count-heading-form.view.html',
  styleUrl: './count-heading-form.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CountHeadingForm {
  protected readonly heading = inject(CountHeading);
  protected readonly earliest = EARLIEST;
  private readonly clock = inject(Clock);
  /** Elsewhere the fields tell every turn of their wheel and every digit, so that only their last value counts. */
  private readonly isAndroid = inject(DeviceFacts).platform === 'android';

  /** Counts go on past midnight. */
  protected get today(): string {
    return this.clock.today();
  }

  // Each field shows in the end what the count has: a change can be taken back.

  /** A field that is left without a date takes today. */
  protected async countDateChanged(field: HTMLIonInputElement, isLeft: boolean): Promise<void> {
    if (!isLeft && !this.isAndroid) return;
    const typed = String(field.value ?? '');
    const isAllowed = typed >= EARLIEST && (this.heading.isTimed() || typed <= this.today);
    if (!isAllowed && !isLeft) return;
    await this.heading.change({ day: isAllowed ? typed : this.today });
    field.value = this.heading.period().day;
  }

  protected async countTimeChanged(field: HTMLIonInputElement, isLeft: boolean): Promise<void> {
    if (!isLeft && !this.isAndroid) return;
    await this.heading.change({ time: String(field.value ?? '').slice(0, 5) });
    field.value = this.heading.period().time;
  }

  protected async beforeTradingChanged(field: HTMLIonToggleElement): Promise<void> {
    await this.heading.change({ beforeTrading: field.checked });
    field.checked = this.heading.period().beforeTrading;
  }
}
