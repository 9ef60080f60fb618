import { inject } from '@angular/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { WorkSetting } from '../../../common/storage/work-settings';
import { EventBus } from '../event-bus';

/**
 * Records that the service has saved and whose copies are still on the device, because they could not be deleted or the
 * app ended first. Such a copy is no work in progress: it is neither listed nor opened, and goes as soon as it can.
 *
 * A feature extends this for the copies that it keeps.
 */
export abstract class SentCopies {
  private readonly storage = inject(LocalStorageService);
  private readonly events = inject(EventBus);

  /** The setting that holds their ids. */
  protected abstract readonly key: WorkSetting;
  /** Deletes a copy with all that belongs to it. */
  protected abstract deleteCopy(id: string): Promise<void>;
  protected abstract logFailure(error: unknown): void;

  readonly isUnsent = ({ id }: { id: string }): boolean => !(id in this.sent());

  /** Takes a record that has just been saved. */
  async add(id: string): Promise<void> {
    this.storage.set(this.key, { ...this.sent(), [id]: true });
    await this.removeCopies();
    this.events.emit('workSent');
  }

  /** A copy that still cannot be deleted waits for the next time. */
  async removeCopies(): Promise<void> {
    const removals = Object.keys(this.sent()).map((id) => this.removeCopy(id));
    for (const result of await Promise.allSettled(removals)) {
      if (result.status === 'rejected') this.logFailure(result.reason);
    }
  }

  async removeCopy(id: string): Promise<void> {
    await this.deleteCopy(id);
    const { [id]: _, ...others } = this.sent();
    this.storage.set(this.key, others);
  }

  private sent(): Record<string, true> {
    return this.storage.getObject(this.key);
  }
}
