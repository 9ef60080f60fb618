import { inject, Injectable } from '@angular/core';
import { StateService } from '@uirouter/core';
import type { ScreenState } from '../../navigation/screen-state';

type Callback<P> = (parameters: P) => void;

/** Messages between the screens that a state shows side by side, by the name of their area. */
@Injectable({ providedIn: 'root' })
export class MultipleViewsManager {
  private readonly states = inject(StateService);
  private readonly callbacks = new Map<string, Callback<never>>();
  private readonly pending: { view: string; parameters: unknown }[] = [];

  /** The current state shows more than one screen. */
  isActive(): boolean {
    return Object.keys((this.states.current as ScreenState).areas ?? {}).length > 1;
  }

  /** Reaches the view at once, or when it registers. */
  updateView(view: string, parameters: unknown): void {
    if (!this.isActive()) {
      throw new Error(
        'Cannot use updateView in a single view layout. Please make sure that you are in a multiple views layout using ViewManager.isActive()',
      );
    }
    const callback = this.callbacks.get(view);
    if (callback) callback(parameters as never);
    else this.pending.push({ view, parameters });
  }

  /** Registers a view in place of an earlier one, and delivers the oldest message that waits for it. */
  updated<P>(view: string, callback: Callback<P>): void {
    this.callbacks.set(view, callback);
    const index = this.pending.findIndex((message) => message.view === view);
    if (index >= 0) callback(this.pending.splice(index, 1)[0].parameters as P);
  }
}
