import { inject, signal } from '@angular/core';
import { StateService } from '@uirouter/core';
import type { ClockEvent } from '../../../common/clocking/clock-records';
import { Dialogs } from '../../core/dialogs/dialogs';
import { CURRENT_SCREEN } from '../../core/navigation/current-screen';
import { ClockEvents } from '../../domain/clocking/clock-events';
import { refusalNotice } from './clock-actions';

/**
 * What a person does at the clock: one thing at a time, from the tap until the screen is left or says what went
 * wrong. Make it where `inject` works.
 */
export class ClockAction {
  private readonly here = inject(CURRENT_SCREEN);
  private readonly states = inject(StateService);
  private readonly dialogs = inject(Dialogs);
  private readonly events = inject(ClockEvents);

  readonly inProgress = signal(false);
  private uncover = () => undefined as void;

  /** `work` rejects when an event could be kept neither by the service nor on the device. */
  async run(work: () => Promise<void>): Promise<void> {
    if (this.inProgress()) return;
    this.inProgress.set(true);
    this.uncover = this.dialogs.showLoading();
    try {
      await work();
    } catch (error) {
      console.warn('Clock event:', error);
      this.uncover();
      await this.dialogs.alert({ text: 'POST(add) failed!' });
    } finally {
      this.uncover();
      this.inProgress.set(false);
    }
  }

  /** True when the service has the event. */
  async send(event: ClockEvent): Promise<boolean> {
    const isAccepted = await this.events.send(event);
    await this.tellRefusals(event.personId);
    return isAccepted;
  }

  /** Whoever clocked what the service will not take hears of it once, perhaps days later. */
  async tellRefusals(personId: string): Promise<void> {
    const refusals = await this.events.refusalsFor(personId);
    if (!refusals.length || !this.here.shown()) return;
    this.uncover();
    await this.dialogs.alert({ title: 'Not Accepted', text: refusalNotice(refusals) });
    // A tablet that was put down has closed it by itself.
    if (this.here.shown()) this.events.told(refusals);
  }

  /** Says nothing once the screen is left, and `open` opens nothing: somebody else may be at the tablet by then. */
  async say(text: string, button?: string): Promise<void> {
    this.uncover();
    if (this.here.shown()) await this.dialogs.alert({ text }, button);
  }

  /** The question goes with the screen, for nobody else may answer it: null then. */
  async ask(text: string): Promise<boolean | null> {
    let answer: boolean | null = null;
    const question = this.dialogs.open({
      text,
      closesWithScreen: true,
      buttons: [
        { text: 'No', tapped: () => void (answer = false) },
        { text: 'Yes', main: true, tapped: () => void (answer = true) },
      ],
    });
    await question.closed;
    return answer;
  }

  async open(...target: Parameters<StateService['go']>): Promise<void> {
    if (this.here.shown()) await this.states.go(...target).catch(() => undefined);
  }
}
