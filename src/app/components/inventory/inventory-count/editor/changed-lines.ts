import { inject, Injectable } from '@angular/core';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import type { WorkSetting } from '../../../../../common/storage/work-settings';

const KEY: WorkSetting = 'changedCountLines';

/** The lines of submitted counts whose figures were changed on this device: the others are for others to change. */
@Injectable({ providedIn: 'root' })
export class ChangedLines {
  private readonly storage = inject(LocalStorageService);

  /** A copy has been made, in which nothing is changed yet. */
  begin(countId: string): void {
    this.storage.set(KEY, { ...this.noted(), [countId]: [] });
  }

  /** Before the figure is stored. */
  add(countId: string, lineId: string): void {
    const lines = this.of(countId);
    if (!lines || lines.includes(lineId)) return;
    this.storage.set(KEY, { ...this.noted(), [countId]: [...lines, lineId] });
  }

  /** Undefined for a new count, whose lines are all its own. */
  of(countId: string): readonly string[] | undefined {
    return this.noted()[countId];
  }

  forget(countId: string): void {
    const { [countId]: _, ...others } = this.noted();
    this.storage.set(KEY, others);
  }

  private noted(): Record<string, readonly string[]> {
    return this.storage.getObject(KEY);
  }
}
