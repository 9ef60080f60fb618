import { inject, Injectable } from '@angular/core';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import type { WorkSetting } from '../../../../../common/storage/work-settings';

const KEY: WorkSetting = 'unfinishedTerminations';

/** Whose termination was begun on this device and is not known to be done: the staff list may tell already that they leave. */
@Injectable({ providedIn: 'root' })
export class UnfinishedTerminations {
  private readonly storage = inject(LocalStorageService);

  has(personId: string): boolean {
    return personId in this.all();
  }

  add(personId: string): void {
    this.storage.set(KEY, { ...this.all(), [personId]: true });
  }

  remove(personId: string): void {
    const { [personId]: _, ...others } = this.all();
    this.storage.set(KEY, others);
  }

  private all(): Record<string, true> {
    return this.storage.getObject(KEY);
  }
}
