/*
 * Asks for the work section, and for the break waiver if the settings want it, and sends both in a
 * CLOCK_IN event. The constructor starts loading the person's sections; if that fails, the
 * sections of the outlet are offered instead. Confirming checks the order of events, asks about
 * the waiver, and only then enters `ClockAction.run`, where the time is read and the event sent.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import type { ClockEvent } from '../../../common/clocking/clock-records';
import { RosterEditorV2Service } from '../../../common/hrm/roster-editor-v2.service';
import type { RosterSection } from '../../../common/hrm/roster-records';
import { inTime } from '../../core/async/in-time';
import { Clock } from '../../core/clock';
import { OfflineClockInService } from '../../domain/clocking/offline-clock-in.service';
import { PersonAtTablet } from '../../domain/clocking/person-at-tablet';
import { ClockAction } from './clock-action';
import { isOutOfTurn } from './clock-actions';
import { ClockChoice } from './clock-choice';
import { personOfAddress } from './person-of-address';
import { inOrderOf } from '../../core/format/in-order-of';

/** Somebody who clocks in says where, and perhaps whether the break is waived. */
@Component({
  selector: 'clock-in-confirmation',
  imports: [ClockChoice],
  template: `
    <clock-choice
      heading="Confirm Section"
      request="Select Today's Work Section:"
      label="Work Section"
      [choices]="sections()"
      (back)="back()"
      (cancelled)="cancelConfirmSectionPopup()"
      (confirmed)="confirmSection($event)"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ClockInConfirmationCtrl {
  private readonly personId = personOfAddress();
  private readonly person = inject(PersonAtTablet);
  private readonly clocking = inject(OfflineClockInService);
  private readonly rosters = inject(RosterEditorV2Service);
  private readonly clock = inject(Clock);
  private readonly action = new ClockAction();

  /** Where the person may work; null until that is known. */
  private readonly workable = signal<readonly RosterSection[] | null>(null);
  /** When nobody can tell, any section of the outlet will do. */
  private readonly isUnknown = signal(false);
  /**
   * Empty while the sections are still loading, since null becomes an empty list. The sorting goes
   * by the text shown.
   */
  protected readonly sections = computed(() => {
    const sections = this.isUnknown() ? this.clocking.departmentRosterSection() : this.workable();
    return (sections ?? [])
      .map(({ id, description }) => ({ id, text: description }))
      .toSorted(inOrderOf(({ text }) => text));
  });

  constructor() {
    void this.loadSections();
  }

  protected back(): void {
    void this.action.open('clockIn', { id: this.personId }, { location: 'replace' });
  }

  protected async cancelConfirmSectionPopup(): Promise<void> {
    const question = 'You have not clocked-in today. Are you sure you want to cancel clock-in?';
    // A null answer, given when the question closed with its screen, counts like No here.
    if (await this.action.ask(question)) await this.action.open('lockScreen');
  }

  protected async confirmSection(sectionId: string): Promise<void> {
    if (isOutOfTurn('CLOCK_IN', this.person.status())) return this.back();
    const { clockingBreakWaive, clockingBreakWaiveText } = this.clocking.context();
    const answer: Partial<ClockEvent> = {};
    if (clockingBreakWaive) {
      // Asked before `run` begins, because `run` puts up the loading cover and `ask` does not lift
      // it. The event therefore carries the time after the answer, not that of the first tap.
      const breaksWaiverAgreed = await this.action.ask(clockingBreakWaiveText);
      // Null means that the question closed unanswered, so no event is sent. False is a real
      // answer and goes out with the event.
      if (breaksWaiverAgreed === null) return;
      answer.breaksWaiverAgreed = breaksWaiverAgreed;
    }
    await this.action.run(async () => {
      const { personId } = this;
      const eventTime = this.clock.now();
      await this.action.send({ personId, eventTime, eventType: 'CLOCK_IN', sectionId, ...answer });
      await this.action.open('lockScreen');
    });
  }

  private async loadSections(): Promise<void> {
    const answer = this.rosters.getWorkableSections(this.personId);
    // A failure ends as null instead of a rejection, which nobody would handle because the
    // constructor does not wait for this method.
    const sections = await inTime(answer).catch(() => null);
    this.workable.set(sections);
    // Only null leads to the outlet's sections. An empty list is an answer too, and leaves the
    // person without a choice.
    this.isUnknown.set(!sections);
  }
}
