import {
  computed,
  DestroyRef,
  inject,
  Injector,
  linkedSignal,
  signal,
  type Signal,
  type WritableSignal,
} from '@angular/core';
import type { SubTaskRecord } from '../../../../common/checklists/checklist-records';
import { Clock } from '../../../core/clock';
import { isTrue } from '../../../core/database/rows';
import { Dialogs, type Popup } from '../../../core/dialogs/dialogs';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { type OpenTask, withResult } from '../../../domain/checklists/open-task';
import { ProbeService } from '../../../domain/probes/probe.service';
import { actionRequired } from '../check-popups';
import { nextToMeasure } from './task-rules';
import { ASKED_TEMPERATURE, type AskedTemperature, TemperaturePopup } from './temperature-popup';
import { type JudgedReading, NotJudged, WizardChecks } from './wizard-checks';

/** Milliseconds. Nobody gets to the next fridge in less: the second of two presses still means the one before. */
const DOUBLE_PRESS = 1000;

/**
 * Takes the temperature that a sub-task asks for, typed or from a thermometer, and completes the sub-task with it. In
 * quick mode the next one follows at once. Create it where `inject` works.
 *
 *     protected readonly wizard = new TemperatureWizard(this.openTask, this.quickMode);
 *
 *     <probe-picker (temperature)="wizard.measured($event)" (capture)="wizard.press()" />
 */
export class TemperatureWizard {
  private readonly here = inject(CURRENT_SCREEN);
  private readonly checks = inject(WizardChecks);
  private readonly probes = inject(ProbeService);
  private readonly clock = inject(Clock);
  private readonly dialogs = inject(Dialogs);
  private readonly injector = inject(Injector);

  private readonly isMeasured = computed(() => this.probes.getSelectedDevice() !== null);
  /** Of the thermometer that is connected now: the reading of a lost one says nothing of the next fridge. */
  private readonly latest = linkedSignal({
    source: () => this.probes.getSelectedDevice(),
    computation: (): number | null => null,
  });
  private lastPress = -Infinity;
  private isAtWork = false;
  private opened: { asked: AskedTemperature; save(): boolean; popup: Popup } | null = null;

  constructor(
    private readonly openTask: WritableSignal<OpenTask | null>,
    private readonly quickMode: Signal<boolean>,
  ) {
    inject(DestroyRef).onDestroy(() => this.opened?.popup.close());
  }

  async launch(subTask: SubTaskRecord): Promise<void> {
    if (this.isAtWork) return;
    this.isAtWork = true;
    let next: SubTaskRecord | null = subTask;
    while (next && (await this.measure(next)) && this.here.shown()) {
      const subTasks = this.openTask()?.task.subTasks;
      next = this.quickMode() ? nextToMeasure(subTasks, next.id) : null;
    }
    this.isAtWork = false;
  }

  /** Null while the thermometer has no reading. */
  measured(temperature: number | null): void {
    this.latest.set(temperature);
    this.opened?.asked.temperature.set(temperature);
  }

  /** The thermometer's button means the reading in the open popup, and nothing without one. */
  press(): void {
    const now = this.clock.now();
    const isSecond = now - this.lastPress < DOUBLE_PRESS;
    this.lastPress = now;
    if (!isSecond && this.opened?.save()) this.opened.popup.close();
  }

  /** Whether quick mode goes on. */
  private async measure(subTask: SubTaskRecord): Promise<boolean> {
    const open = this.openTask();
    const temperature = await this.ask(subTask);
    if (!open || temperature === null) return false;
    const reading = await this.judge(open, subTask, temperature);
    if (!reading) return false;
    if (reading.band) {
      const question = actionRequired(temperature, reading, reading.action);
      if (!(await this.dialogs.confirm(question, { no: 'Cancel', yes: 'OK' }))) return false;
      // It stays open until somebody measures a temperature within the limits.
      if (isTrue(subTask.wizardArguments?.['complianceRequired'])) return true;
    }
    const upload = this.covered(() => this.checks.upload(open.companyId, subTask, reading));
    const isUploaded = await upload.then(
      () => true,
      () => false,
    );
    if (isUploaded) await this.complete(open, subTask);
    else await this.dialogs.alert(NOT_SAVED);
    return isUploaded;
  }

  private async ask({ name }: SubTaskRecord): Promise<number | null> {
    let saved: number | null = null;
    const temperature = signal(this.latest());
    const isMissing = signal(false);
    const asked: AskedTemperature = { temperature, isMeasured: this.isMeasured, isMissing };
    const save = () => {
      saved = temperature();
      isMissing.set(saved === null);
      return saved !== null;
    };
    const popup = this.dialogs.open({
      title: name,
      component: TemperaturePopup,
      injector: Injector.create({
        parent: this.injector,
        providers: [{ provide: ASKED_TEMPERATURE, useValue: asked }],
      }),
      buttons: [{ text: 'Cancel' }, { text: 'Save', main: true, tapped: save }],
    });
    this.opened = { asked, save, popup };
    await popup.closed;
    this.opened = null;
    return saved;
  }

  private async judge(
    { companyId }: OpenTask,
    subTask: SubTaskRecord,
    temperature: number,
  ): Promise<JudgedReading | null> {
    try {
      return await this.covered(() => this.checks.judge(companyId, subTask, temperature));
    } catch (error) {
      await this.dialogs.alert(errorPopup(error instanceof NotJudged ? error.message : NO_ANSWER));
      return null;
    }
  }

  /** The check is with the service: only its sub-task is tried again. */
  private async complete(open: OpenTask, subTask: SubTaskRecord): Promise<void> {
    const { id, name } = subTask;
    const result = await this.covered(() => this.checks.complete(open, id)).catch(() => null);
    if (result) {
      this.openTask.update((latest) => latest && withResult(latest, id, result));
      return;
    }
    const problem = errorPopup(`The check is saved, but "${name}" could not be completed.`);
    if (await this.dialogs.confirm(problem, { no: 'OK', yes: 'Try Again' })) {
      await this.complete(open, subTask);
    }
  }

  private async covered<T>(work: () => Promise<T>): Promise<T> {
    const hideLoading = this.dialogs.showLoading();
    try {
      return await work();
    } finally {
      hideLoading();
    }
  }
}

const NO_ANSWER = 'Error validating temperature. Please try again later.';
const NOT_SAVED = errorPopup('The check could not be saved. Please try again.');
