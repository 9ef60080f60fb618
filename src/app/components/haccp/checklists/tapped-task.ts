import { Injectable } from '@angular/core';
import type { OpenTask } from '../../../domain/checklists/open-task';

/** Hands the task that was tapped in the list to the screen of its items, once: later its results may be old. */
@Injectable({ providedIn: 'root' })
export class TappedTask {
  private tapped: OpenTask | null = null;

  handOver(task: OpenTask): void {
    this.tapped = task;
  }

  take(taskId: string, companyId: string): OpenTask | null {
    const tapped = this.tapped;
    this.tapped = null;
    return tapped?.task.id === taskId && tapped.companyId === companyId ? tapped : null;
  }
}
