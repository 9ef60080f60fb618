import {
  computed,
  DestroyRef,
  effect,
  inject,
  type Signal,
  signal,
  untracked,
} from '@angular/core';
import type { SubTaskRecord, SubTaskResult } from '../../../common/checklists/checklist-records';
import { Dialogs } from '../../core/dialogs/dialogs';
import { errorPopup } from '../../core/dialogs/error-popup';
import { type PhotoUse, RecordPhotos } from '../../core/documents/record-photos';
import type { OpenTask } from './open-task';

/** The document store's kind of object that a result is. */
const RESULT = 3000;
/** Requests at a time: what people do next must not wait until all photos are counted. */
const LANES = 2;

interface TaskPhotoUse extends Pick<PhotoUse, 'saysNone'> {
  subtype: number;
  quality: number;
  /** The results whose photos are counted, among those that the service has. */
  counts?: (subTask: SubTaskRecord) => boolean;
}

/**
 * The photos of the results of an open task, and how many each has. Create it where `inject` works.
 *
 *     protected readonly photos = new TaskPhotos(this.openTask, { subtype: 3001, quality: 80 });
 *
 *     <photo-menu [photos]="photos.ofResult" />
 */
export class TaskPhotos {
  private readonly dialogs = inject(Dialogs);
  /** By the result's id; one without photos has no entry. */
  private readonly found = signal<ReadonlyMap<string, number>>(new Map());
  private readonly asked = new Set<string>();
  private readonly waiting = new Set<string>();
  private lanes = 0;

  readonly ofResult: RecordPhotos;

  constructor(
    private readonly open: Signal<OpenTask | null>,
    private readonly use: TaskPhotoUse,
  ) {
    const { subtype, quality, saysNone } = use;
    this.ofResult = new RecordPhotos({
      type: RESULT,
      subtypes: [subtype],
      saysNone,
      picture: { quality, width: 1024, height: 800 },
      uploaded: () => this.count(this.resultIds()),
    });
    effect(() => {
      const isNew = (id: string) => !this.asked.has(id);
      const ids = this.resultIds().filter(isNew);
      untracked(() => this.count(ids));
    });
    // The photo of a morning must not go to the day before.
    const date = computed(() => this.open()?.date);
    effect(() => {
      date();
      untracked(() => this.ofResult.closeMenu());
    });
    inject(DestroyRef).onDestroy(() => this.waiting.clear());
  }

  countOf(result: SubTaskResult | null | undefined): number {
    return this.found().get(result?.id ?? '') ?? 0;
  }

  /** Nothing happens before the service has the result: there is nothing to put photos with. */
  async showMenu({ result }: SubTaskRecord): Promise<void> {
    const companyId = this.open()?.companyId;
    if (!result?.id) return;
    const hideLoading = this.dialogs.showLoading();
    await this.ofResult.load(result.id);
    hideLoading();
    if (this.ofResult.isMissing()) return this.dialogs.alert(NOT_LOADED);
    this.ofResult.canAdd.set(!result.approvalRecordId);
    const place = { companyId, objectId: result.id, subtype: this.use.subtype };
    this.ofResult.showMenu((file) => this.ofResult.upload(file, place));
  }

  private resultIds(): string[] {
    const { counts = () => true } = this.use;
    const subTasks = this.open()?.task.subTasks ?? [];
    return subTasks.filter(counts).flatMap(({ result }) => result?.id ?? []);
  }

  private count(resultIds: readonly string[]): void {
    for (const id of resultIds) {
      this.asked.add(id);
      this.waiting.add(id);
    }
    while (this.lanes < LANES && this.waiting.size) void this.countWaiting();
  }

  private async countWaiting(): Promise<void> {
    this.lanes++;
    for (const id of this.waiting) {
      this.waiting.delete(id);
      const photos = await this.ofResult.list(id).catch(() => []);
      // One that cannot be read leaves the former count.
      if (photos.length) this.found.update((found) => new Map(found).set(id, photos.length));
    }
    this.lanes--;
  }
}

const NOT_LOADED = errorPopup('The photos could not be loaded. Please try again.');
