/*
 * Collects a reason and a count of notes and coins for one of two actions, which the surrounding
 * screen names along with all the wording. Reason and counts go straight into the entry of that
 * action, so nothing has to be copied over when the step goes on. The title shows the running
 * total of the same counts. The button goes on once a reason is chosen and no count is mistyped.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { Safe } from '../../../../../common/cash/safe-records';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { hasMistyped, moneyTotal } from '../../counted-money';
import { MoneyCountTable } from '../../money-count';
import { MISTYPED } from '../messages';
import { NextButton } from '../next-button';
import { SafeStep } from '../safe-step';

/** Notes and coins that go into the safe or out of it, and the reason why. */
@Component({
  selector: 'moved-money',
  imports: [ChoiceField, FrameEnd, FrameTitle, IonContent, MoneyCountTable, NextButton],
  providers: [ScreenWork],
  template: `
    <ng-container *frameTitle>
      {{ step.session.safe.name }} ({{ step.symbol }}{{ total() }})
    </ng-container>
    <next-button *frameEnd icon="checkmark" (tapped)="goToSubmission()" />
    <ion-content>
      <div class="column">
        <p>{{ caption() }}</p>
        <choice-field
          text="name"
          [label]="label()"
          [placeholder]="placeholder()"
          [options]="reasons()"
          [value]="entry().reasonId()"
          (chosen)="entry().reasonId.set($event)"
        />
        <money-count
          bags="Roll"
          pieces="Loose"
          [symbol]="step.symbol"
          [denominations]="step.denominations"
          [(count)]="entry().money"
        />
      </div>
    </ion-content>
  `,
  styles: `
    :host {
      display: contents;
    }
    p {
      margin: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MovedMoney {
  private readonly work = inject(ScreenWork);
  /**
   * Not among the providers here, so it comes from the component around this one. Both therefore
   * work on the same session and entries.
   */
  protected readonly step = inject(SafeStep);

  readonly action = input.required<'RECEIVE_CHANGE' | 'SAFE_PAYOUT'>();
  readonly caption = input.required<string>();
  readonly label = input.required<string>();
  readonly placeholder = input.required<string>();
  readonly reasons = input.required<readonly Safe[] | null | undefined>();
  /** What to say while none is chosen. */
  readonly missing = input.required<string>();

  /**
   * Read lazily, because the action input has no value yet while the fields are initialised.
   */
  protected readonly entry = computed(() => this.step.entries[this.action()]);
  protected readonly total = computed(() =>
    moneyTotal(this.step.denominations, this.entry().money()),
  );

  /**
   * The reason is asked for first, so somebody who lacks one and has mistyped a count too sees
   * just the message about the reason. Either message keeps the screen where it is, with the input
   * intact.
   */
  protected goToSubmission(): void {
    const { reasonId, money } = this.entry();
    if (!reasonId()) {
      this.work.say({ icon: 'alert', title: 'Required Fields', text: this.missing() });
    } else if (hasMistyped(money())) {
      this.work.say(MISTYPED);
    } else {
      this.step.goOnAfter('action', this.action());
    }
  }
}
