import { inject, Injectable, signal } from '@angular/core';
import type { CheckedShiftTimes } from '../../../../common/hrm/end-of-night-records';
import { EONService } from '../../../../common/hrm/eon.service';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { TimeFormat } from '../../../core/format/time-format.service';
import { accepted, type ConfirmedShift, refused, typedInto } from './confirmed-shift';
import { NightShifts } from './night-shifts';

export type TypedField = 'times' | 'breaks';

/** Times and breaks that are typed by hand: the service reads each as soon as its field is left. */
@Injectable()
export class TypedTimes {
  private readonly eon = inject(EONService);
  private readonly nights = inject(NightShifts);
  private readonly timeFormat = inject(TimeFormat);
  private readonly work = inject(ScreenWork);

  /** An answer about what was typed before must not change the text in somebody's hands. */
  private readonly typing = signal<{
    shift: ConfirmedShift;
    field: TypedField;
    text: string;
  } | null>(null);
  private readonly checks = new Set<Promise<boolean>>();
  private unanswered: { shift: ConfirmedShift; field: TypedField }[] = [];

  textIn(shift: ConfirmedShift, field: TypedField): string | number {
    const typing = this.typing();
    return typing?.shift.record === shift.record && typing.field === field
      ? typing.text
      : shift.confirmed[field];
  }

  type(shift: ConfirmedShift, field: TypedField, text: string): void {
    this.typing.set({ shift, field, text });
  }

  /** The field is left. */
  finish(): void {
    const typing = this.typing();
    this.typing.set(null);
    const shift = typing && this.nights.latest(typing.shift);
    if (!shift || typing.text === String(shift.confirmed[typing.field])) return;
    const { field, text } = typing;
    this.nights.change(shift, (one) => typedInto(one, field, text));
    if (field === 'times' && !text) return;
    this.startCheck(this.nights.latest(shift)!, field);
  }

  /**
   * Waits until the service has read everything typed; false when it could not, which has been said. What a lost
   * connection left unread is sent again.
   */
  async allRead(): Promise<boolean> {
    this.finish();
    for (const { shift, field } of this.unanswered.splice(0)) {
      if (this.isAsItWas(shift)) this.startCheck(shift, field);
    }
    return !(await Promise.all(this.checks)).includes(false);
  }

  private startCheck(shift: ConfirmedShift, field: TypedField): void {
    const check = this.check(shift, field);
    this.checks.add(check);
    void check.finally(() => this.checks.delete(check));
  }

  private async check(shift: ConfirmedShift, field: TypedField): Promise<boolean> {
    const answer = await this.ask(shift, field).catch(() => null);
    if (!this.isAsItWas(shift)) return true;
    if (!answer) this.unanswered.push({ shift, field });
    if (!answer || answer.hasError) {
      this.nights.change(shift, refused);
      const typed = `${field === 'times' ? 'Shift Text' : 'Breaks Entered'}:'${shift.confirmed[field]}'`;
      const text = answer ? [answer.errorText ?? '', typed].join('\n') : 'Error occurred';
      this.work.say(errorPopup(text), 'Ok');
      return false;
    }
    const { times24, times12, breaks, duration } = answer;
    const times = this.timeFormat.choose(times24, times12);
    this.nights.change(shift, (one) =>
      accepted(one, { times, breaks, duration: duration.display }),
    );
    return true;
  }

  /** False once something else was chosen or typed for the shift. */
  private isAsItWas(shift: ConfirmedShift): boolean {
    return this.nights.latest(shift)?.confirmed === shift.confirmed;
  }

  private async ask(
    { personId, confirmed }: ConfirmedShift,
    field: TypedField,
  ): Promise<CheckedShiftTimes> {
    const typed = { userConfirmedTimes: confirmed.times, userConfirmedBreaks: confirmed.breaks };
    const reply =
      field === 'times' ? this.eon.check(personId, typed) : this.eon.updateBreaks(personId, typed);
    return (await reply).data;
  }
}
