/*
 * Offers the kinds of break a person can take and sends the chosen one as a CLOCK_OUT_BREAK event.
 * The constructor asks `PersonAtTablet` for the kinds, and the computed list follows what that
 * service holds, so choices can appear after the page does. A confirmed choice is checked against
 * the person's status and then goes through `ClockAction.run`, which ignores further taps until
 * the event is dealt with.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Clock } from '../../core/clock';
import { PersonAtTablet } from '../../domain/clocking/person-at-tablet';
import { ClockAction } from './clock-action';
import { isOutOfTurn } from './clock-actions';
import { ClockChoice } from './clock-choice';
import { personOfAddress } from './person-of-address';
import { inOrderOf } from '../../core/format/in-order-of';

/** Somebody who goes on a break says which kind it is. */
@Component({
  selector: 'break-type',
  imports: [ClockChoice],
  template: `
    <clock-choice
      heading="Confirm Break Type"
      request="Select Your Break Type:"
      label="Break Type"
      [choices]="breakTypes()"
      (back)="back()"
      (cancelled)="cancel()"
      (confirmed)="confirmedBreakSelection($event)"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BreakTypeCtrl {
  private readonly personId = personOfAddress();
  private readonly person = inject(PersonAtTablet);
  private readonly clock = inject(Clock);
  private readonly action = new ClockAction();

  protected readonly breakTypes = computed(() =>
    this.person
      .confirmBreakTypesData()
      .map(({ id, name }) => ({ id, text: name }))
      .toSorted(inOrderOf(({ text }) => text)),
  );

  constructor() {
    void this.person.getBreakTypes();
  }

  protected back(): void {
    void this.action.open('clockIn', { id: this.personId }, { location: 'replace' });
  }

  protected cancel(): void {
    void this.action.open('lockScreen');
  }

  protected confirmedBreakSelection(breakTypeId: string): void {
    // After CLOCK_OUT_BREAK only CLOCK_IN_BREAK can follow, so a second break leads back to the
    // clock. A null status lets the event through.
    if (isOutOfTurn('CLOCK_OUT_BREAK', this.person.status())) return this.back();
    void this.action.run(async () => {
      const { personId } = this;
      const eventTime = this.clock.now();
      await this.action.send({ personId, eventTime, eventType: 'CLOCK_OUT_BREAK', breakTypeId });
      await this.action.open('lockScreen');
    });
  }
}
