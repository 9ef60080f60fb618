import { afterNextRender, computed, inject, Injector, type Signal } from '@angular/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { Clock } from '../../core/clock';
import { Dialogs, type Popup, type PopupOptions } from '../../core/dialogs/dialogs';
import { errorPopup } from '../../core/dialogs/error-popup';
import { AppLocale } from '../../core/format/app-locale';
import { userLocaleDate } from '../../core/format/locale-dates';
import { CURRENT_SCREEN } from '../../core/navigation/current-screen';
import { askAboutChanges } from '../../core/navigation/form-changes';
import { HACCPService } from '../../domain/haccp/haccp.service';
import { EnteredTemperature } from '../../domain/probes/entered-temperature';
import type { ProbePicker } from '../../domain/probes/probe-picker';
import { ProbeService } from '../../domain/probes/probe.service';
import { actionRequired, INVALID_FIELDS, NOT_SAVED } from './check-popups';
import { HaccpCommonService } from './haccp-common.service';
import { judge, type Judgement } from './judgement';

/** What `addEquipCheck` and `addFoodCheck` store of a judged temperature, whatever was measured. */
export interface JudgedCheck {
  companyId: string;
  temperature: number;
  /** Epoch milliseconds. */
  startTime: number;
  startTimeLocale: string;
  isUploaded: boolean;
  correctiveAction: string;
  correctiveActionId: string;
  tempLimitId: string;
  compliant: boolean;
}

interface CheckedForm {
  measures: 'equipment' | 'food';
  probe: Signal<ProbePicker>;
  /** False while a required field other than the temperature is empty. */
  isComplete?: () => boolean;
  /** What else people type there. */
  typed?: () => string;
  /** The limit that counts in the outlet for what is measured. */
  limitId: (outletId: string) => Promise<string | null | undefined>;
  store: (check: JudgedCheck) => Promise<unknown>;
  /** Opens the list. */
  leave: () => void;
}

/**
 * The way of a temperature from the form to the device: judged by its limit, stored, and said what to do about it.
 * A form that could not be saved stays as it is.
 *
 *     protected readonly check = new LimitCheck({
 *       measures: 'food',
 *       probe: viewChild.required(ProbePicker),
 *       isComplete: () => !!this.food() && !!this.process(),
 *       limitId: (outletId) => this.limitOf(outletId),
 *       store: (check) => this.store.addFoodCheck({ ...check, id, localFoodRecordId }),
 *       leave: () => void this.states.go('tab.haccpFoodCheckList', {}, { location: 'replace' }),
 *     });
 *
 *     <probe-picker (temperature)="check.entered.measure($event)" (capture)="check.submit()" />
 *     <ion-button class="submit" aria-label="Done" (click)="check.submit()">…</ion-button>
 *     <temperature-field
 *       label="Temperature*"
 *       required
 *       [(temperature)]="check.temperature"
 *       (entered)="check.submit()"
 *     />
 */
export class LimitCheck {
  private readonly common = inject(HaccpCommonService);
  private readonly store = inject(HACCPService);
  private readonly storage = inject(LocalStorageService);
  private readonly clock = inject(Clock);
  private readonly locale = inject(AppLocale);
  private readonly probes = inject(ProbeService);
  private readonly dialogs = inject(Dialogs);
  private readonly here = inject(CURRENT_SCREEN);
  private readonly injector = inject(Injector);

  readonly entered = new EnteredTemperature();
  readonly temperature = this.entered.degrees;
  /** A thermometer is connected: nobody needs the keyboard. */
  readonly isMeasured = computed(() => this.probes.getSelectedDevice() !== null);

  private isSubmitted = false;
  private refusal: Popup | null = null;
  private readonly changes = askAboutChanges(() => [this.entered.typed(), this.form.typed?.()]);

  constructor(private readonly form: CheckedForm) {}

  /** Once: until the form is refused, neither a further tap nor a press on the thermometer makes another check. */
  async submit(): Promise<void> {
    if (this.isSubmitted) return;
    this.isSubmitted = true;
    this.refusal?.close();
    // What is judged stays in sight, whatever the thermometer measures meanwhile.
    const { tempLock } = this.form.probe();
    tempLock.set(true);
    const hideLoading = this.dialogs.showLoading();
    const { message, stays } = await this.save(this.temperature());
    hideLoading();
    if (!stays) {
      this.changes.settle();
      if (message) await this.dialogs.alert(message);
      if (this.here.shown()) this.form.leave();
      return;
    }
    this.refusal = this.dialogs.open({ ...message, buttons: [{ text: 'Ok', main: true }] });
    // Once the field shows what was refused: a temperature then waits for the next press, or for a hand.
    afterNextRender(
      () => {
        if (this.temperature() !== null) this.probes.getSelectedDevice()?.hold();
        tempLock.set(false);
        this.isSubmitted = false;
      },
      { injector: this.injector },
    );
  }

  private async save(temperature: number | null): Promise<Outcome> {
    if (temperature === null || this.form.isComplete?.() === false) return refused(INVALID_FIELDS);
    const startTime = this.clock.now();
    const companyId = this.storage.get('currentCompanyId') ?? '';
    let judgement: Judgement | null;
    try {
      await this.common.createTables();
      judgement = await judge(this.store, temperature, await this.form.limitId(companyId));
    } catch {
      return refused(NOT_JUDGED);
    }
    if (!judgement) return refused(NO_LIMIT);
    const { tempLimitId, actionId, action, band } = judgement;
    if (!actionId || !action) {
      const text = `Corrective action is not defined for ${this.form.measures} temperature limit! Please update limit settings.`;
      return { message: errorPopup(text) };
    }
    try {
      await this.form.store({
        companyId,
        temperature,
        startTime,
        startTimeLocale: userLocaleDate(this.locale.getLocale(), startTime, 'L LTS'),
        isUploaded: false,
        correctiveAction: action,
        correctiveActionId: actionId,
        tempLimitId,
        compliant: !band,
      });
    } catch {
      return refused(NOT_SAVED);
    }
    return { message: band && actionRequired(temperature, judgement, action) };
  }
}

interface Outcome {
  message: PopupOptions | null;
  /** Nothing was stored, and the form can be mended. */
  stays?: true;
}

function refused(message: PopupOptions): Outcome {
  return { message, stays: true };
}

const NO_LIMIT = errorPopup('Temperature limit not set.\n\nPlease set the limit.');
const NOT_JUDGED = errorPopup('Error validating temperature. Please try again later.');
