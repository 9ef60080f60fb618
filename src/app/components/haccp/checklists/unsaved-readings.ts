import { inject, Injectable, signal } from '@angular/core';
import type { SubTaskRecord, SubTaskResult } from '../../../../common/checklists/checklist-records';
import type { TaskReader } from '../../../../common/checklists/checklists.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import type { WorkSetting } from '../../../../common/storage/work-settings';
import { Clock } from '../../../core/clock';
import { EventBus, listen } from '../../../core/event-bus';
import { isForGood } from '../../../core/server/refusal';
import { type JudgedReading, WizardChecks } from './wizard-checks';

/** A temperature that was measured for a sub-task which is not completed with it yet. */
export type UnsavedReading = JudgedReading & {
  id: string;
  /** Epoch milliseconds. */
  measuredAt: number;
  reader: TaskReader;
  subTask: Pick<SubTaskRecord, 'id' | 'name' | 'wizardArguments'>;
  /** The service has the check: only its sub-task is open still. */
  isUploaded: boolean;
};

const KEY: WorkSetting = 'unsavedReadings';
/** Milliseconds. The device keeps no check that the service has for longer. */
const WEEK = 7 * 24 * 60 * 60 * 1000;

/**
 * Measured temperatures, on the device until the service has them and their sub-tasks are completed: nobody goes back to
 * a fridge because the network, the screen or the app was gone.
 */
@Injectable({ providedIn: 'root' })
export class UnsavedReadings {
  private readonly checks = inject(WizardChecks);
  private readonly storage = inject(LocalStorageService);
  private readonly clock = inject(Clock);
  private readonly events = inject(EventBus);

  private readonly all = signal(this.stored());
  private readonly underWay = signal<ReadonlyMap<string, Promise<Outcome>>>(new Map());

  constructor() {
    listen('deviceCleared', () => this.all.set(this.stored()));
  }

  /** In place of what was measured before for the same sub-task of the same day. */
  add(
    { companyId, personId, date }: TaskReader,
    { id, name, wizardArguments }: SubTaskRecord,
    reading: JudgedReading,
  ): UnsavedReading {
    const measuredAt = this.clock.now();
    const unsaved = {
      ...reading,
      id: `${id} ${measuredAt}`,
      measuredAt,
      reader: { companyId, personId, date },
      subTask: { id, name, wizardArguments },
      isUploaded: false,
    };
    const others = this.all().filter(
      ({ reader, subTask }) =>
        reader.companyId !== companyId || reader.date !== date || subTask.id !== id,
    );
    this.store([...others, unsaved]);
    return unsaved;
  }

  /** Those that wait for another try, of earlier days too. */
  of(companyId: string, subTaskId: string): UnsavedReading[] {
    return this.all()
      .filter(({ reader, subTask }) => reader.companyId === companyId && subTask.id === subTaskId)
      .filter(({ id }) => !this.underWay().has(id));
  }

  /** Sends what the service lacks. Who asks while it is on its way waits for the same outcome. */
  save({ id }: UnsavedReading): Promise<Outcome> {
    const earlier = this.underWay().get(id);
    if (earlier) return earlier;
    const saving = this.send(id).finally(() =>
      this.underWay.update((all) => new Map([...all].filter(([other]) => other !== id))),
    );
    this.underWay.update((all) => new Map(all).set(id, saving));
    return saving;
  }

  private async send(id: string): Promise<Outcome> {
    const unsaved = this.all().find((other) => other.id === id);
    if (!unsaved) return 'saved';
    const { reader, subTask, measuredAt, isUploaded } = unsaved;
    try {
      if (!isUploaded) {
        await this.checks.upload(reader.companyId, subTask, unsaved, measuredAt);
        this.store(this.all().map((it) => (it.id === id ? { ...it, isUploaded: true } : it)));
      }
    } catch (failure) {
      return isForGood(failure) ? 'not accepted' : 'not uploaded';
    }
    try {
      const result = await this.checks.complete(reader, subTask.id);
      this.settle(unsaved, result);
      return 'saved';
    } catch (failure) {
      if (!isForGood(failure)) return 'not completed';
      this.settle(unsaved, null);
      return 'refused';
    }
  }

  remove({ id }: UnsavedReading): void {
    this.store(this.all().filter((other) => other.id !== id));
  }

  private settle(unsaved: UnsavedReading, result: SubTaskResult | null): void {
    const { reader, subTask } = unsaved;
    this.remove(unsaved);
    this.events.emit('subTaskMeasured', { ...reader, id: subTask.id, result });
  }

  private stored(): UnsavedReading[] {
    return Object.values(this.storage.getObject<Record<string, UnsavedReading>>(KEY));
  }

  /** What the service lacks stays, however old it is, or seems by a clock that was wrong. */
  private store(readings: readonly UnsavedReading[]): void {
    const weekAgo = this.clock.now() - WEEK;
    const kept = readings.filter(
      ({ isUploaded, measuredAt }) => !isUploaded || measuredAt > weekAgo,
    );
    this.all.set(kept);
    this.storage.set(KEY, kept);
  }
}

/**
 * The service has the check of each but those "not uploaded", and those "not accepted", which no other try would bring
 * there. A sub-task that "refused" cannot be completed any more.
 */
type Outcome = 'saved' | 'not uploaded' | 'not accepted' | 'not completed' | 'refused';
