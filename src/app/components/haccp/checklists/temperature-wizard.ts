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
import { Dialogs, type Popup, type PopupOptions } from '../../../core/dialogs/dialogs';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { listen } from '../../../core/event-bus';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { closeWithTask } from '../../../domain/checklists/next-day';
import { type OpenTask, subTaskOf, withResult } from '../../../domain/checklists/open-task';
import { ProbeService } from '../../../domain/probes/probe.service';
import { actionRequired } from '../check-popups';
import { nextToMeasure } from './task-rules';
import { ASKED_TEMPERATURE, type AskedTemperature, TemperaturePopup } from './temperature-popup';
import { type UnsavedReading, UnsavedReadings } from './unsaved-readings';
import { type JudgedReading, NotJudged, WizardChecks } from './wizard-checks';

/** Milliseconds. Nobody gets to the next fridge in less: the second of two presses still means the one before. */
const DOUBLE_PRESS = 1000;

/**
 * Takes the temperature that a sub-task asks for, typed or from a thermometer, and completes the sub-task with it. In
 * quick mode the next one follows at once. Create it where `inject` works, in a screen that provides `ScreenWork`.
 *
 *     protected readonly wizard = new TemperatureWizard(this.openTask, this.quickMode);
 *
 *     <probe-picker (temperature)="wizard.measured($event)" (capture)="wizard.press()" />
 */
export class TemperatureWizard {
  private readonly here = inject(CURRENT_SCREEN);
  private readonly checks = inject(WizardChecks);
  private readonly unsaved = inject(UnsavedReadings);
  private readonly probes = inject(ProbeService);
  private readonly clock = inject(Clock);
  private readonly dialogs = inject(Dialogs);
  private readonly work = inject(ScreenWork);
  private readonly injector = inject(Injector);

  private readonly isMeasured = computed(() => this.probes.getSelectedDevice() !== null);
  /** Of the thermometer that is connected now: the reading of a lost one says nothing of the next fridge. */
  private readonly latest = linkedSignal({
    source: () => this.probes.getSelectedDevice(),
    computation: (): number | null => null,
  });
  private lastPress = -Infinity;
  private isAtWork = false;
  private opened: { asked: AskedTemperature; popup: Popup } | null = null;
  private problem: Popup | null = null;

  constructor(
    private readonly openTask: WritableSignal<OpenTask | null>,
    private readonly quickMode: Signal<boolean>,
  ) {
    inject(DestroyRef).onDestroy(() => {
      this.opened?.popup.close();
      this.problem?.close();
    });
    // Also what was measured before this screen was opened.
    listen('subTaskMeasured', ({ id, companyId, date, result }) =>
      this.openTask.update((open) => {
        const isHere = open?.companyId === companyId && open.date === date && subTaskOf(open, id);
        return isHere && result ? withResult(open, id, result) : open;
      }),
    );
  }

  launch(subTask: SubTaskRecord): Promise<void> {
    return this.workAlone(async () => {
      let next: SubTaskRecord | null = subTask;
      while (next && (await this.measure(next)) && this.here.shown()) {
        const subTasks = this.openTask()?.task.subTasks;
        next = this.quickMode() ? nextToMeasure(subTasks, next.id) : null;
      }
    });
  }

  /** With what was measured before. */
  tryAgain(reading: UnsavedReading): Promise<void> {
    return this.workAlone(() => this.save(reading, true));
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
    if (!isSecond) this.opened?.asked.submit();
  }

  /** Whether quick mode goes on. */
  private async measure(subTask: SubTaskRecord): Promise<boolean> {
    const open = this.openTask();
    if (!open) return false;
    const temperature = await this.ask(open, subTask);
    if (temperature === null) return false;
    const reading = await this.judge(open, subTask, temperature);
    if (!reading) return false;
    if (reading.band) {
      if (!this.here.shown() || !(await this.acceptsAction(open, reading))) return false;
      // It stays open until somebody measures a temperature within the limits.
      if (isTrue(subTask.wizardArguments?.['complianceRequired'])) return true;
    }
    return this.save(this.unsaved.add(open, subTask, reading));
  }

  /** Whether the service has the check: then quick mode goes on. */
  private async save(reading: UnsavedReading, isRepeated = false): Promise<boolean> {
    const outcome = await this.work.cover(() => this.unsaved.save(reading));
    if (outcome === 'saved') return true;
    if (outcome === 'not accepted' && isRepeated && this.here.shown()) {
      if (await this.wantsToRemove(reading)) this.unsaved.remove(reading);
      return false;
    }
    const { temperature, subTask } = reading;
    if (outcome === 'refused') {
      await this.dialogs.alert(
        errorPopup(`The check is saved, but "${subTask.name}" can no longer be completed.`),
      );
      return true;
    }
    const isUploaded = outcome === 'not completed';
    const problem = errorPopup(
      isUploaded
        ? `The check is saved, but "${subTask.name}" could not be completed.`
        : `${temperature}° for "${subTask.name}" could not be uploaded. It stays with the task until you try again.`,
    );
    return (await this.wantsToTryAgain(problem)) ? this.save(reading, true) : isUploaded;
  }

  /** Otherwise it would stay with its task for ever. */
  private async wantsToRemove({ temperature, subTask }: UnsavedReading): Promise<boolean> {
    let isGivenUp = false;
    await this.dialogs.open({
      icon: 'alert',
      title: 'Not Accepted',
      text: `The server refuses ${temperature}° for "${subTask.name}". The food or equipment may have been removed.\n\nRemove this temperature? It is on this device alone.`,
      buttons: [
        { text: 'Remove', destructive: true, tapped: () => void (isGivenUp = true) },
        { text: 'Keep', main: true },
      ],
      closesWithScreen: true,
    }).closed;
    return isGivenUp;
  }

  /** Whoever has left the screen is only told: the reading waits there. */
  private async wantsToTryAgain(problem: PopupOptions): Promise<boolean> {
    let again = false;
    const tryAgain = { text: 'Try Again', main: true, tapped: () => void (again = true) };
    const buttons = this.here.shown() ? [{ text: 'OK' }, tryAgain] : undefined;
    const popup = this.dialogs.open({ ...problem, buttons, closesWithScreen: !!buttons });
    if (buttons) this.problem = popup;
    await popup.closed;
    return again;
  }

  private async acceptsAction(open: OpenTask, reading: JudgedReading): Promise<boolean> {
    let accepts = false;
    const popup = this.dialogs.open({
      ...actionRequired(reading.temperature, reading, reading.action),
      buttons: [
        { text: 'Cancel' },
        { text: 'OK', main: true, tapped: () => void (accepts = true) },
      ],
    });
    closeWithTask(popup, open, this.openTask, this.injector);
    await popup.closed;
    return accepts;
  }

  private async ask(open: OpenTask, { name }: SubTaskRecord): Promise<number | null> {
    let saved: number | null = null;
    const temperature = signal(this.latest());
    const isMissing = signal(false);
    const save = () => {
      saved = temperature();
      isMissing.set(saved === null);
      return saved !== null;
    };
    const asked: AskedTemperature = {
      temperature,
      isMeasured: this.isMeasured,
      isMissing,
      submit: () => save() && popup.close(),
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
    this.opened = { asked, popup };
    closeWithTask(popup, open, this.openTask, this.injector);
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
      return await this.work.cover(() => this.checks.judge(companyId, subTask, temperature));
    } catch (error) {
      await this.dialogs.alert(errorPopup(error instanceof NotJudged ? error.message : NO_ANSWER));
      return null;
    }
  }

  /** One after the other: a second tap can come before the screen is covered. */
  private async workAlone(work: () => Promise<unknown>): Promise<void> {
    if (this.isAtWork) return;
    this.isAtWork = true;
    await work();
    this.isAtWork = false;
  }
}

const NO_ANSWER = 'Error validating temperature. Please try again later.';
