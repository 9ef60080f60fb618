/*
 * Keeps the state of an attempt to reach a printer in signals and opens the popup that reads them.
 * `open` resets them for a new attempt, then `report` marks rows as their steps begin and end. A
 * beginning shows at once and an outcome after `STEP_TIME`, unless the caller sets a delay.
 */
import { DestroyRef, inject, Injectable, Injector, signal } from '@angular/core';
import { Dialogs, type Popup } from '../../../../core/dialogs/dialogs';
import { ConnectionLogPopup } from './connection-log.popup';
import { LOG, type LogResult, type LogRow, type LogState, resultOf } from './connection-steps';
import { NO_ADDRESS } from './printer-record';

/** Results wait for a moment after their step has begun, so that people can follow. */
export const STEP_TIME = 1000;

interface ReportOptions {
  address?: string | null;
  /** Milliseconds. */
  delay?: number;
}

/** Shows step by step how a printer is reached. It closes with its screen. */
@Injectable()
export class ConnectionLog {
  private readonly dialogs = inject(Dialogs);
  private readonly injector = inject(Injector);
  private popup: Popup | null = null;
  /**
   * Timers still waiting; each removes itself when it fires.
   */
  private readonly reports = new Set<ReturnType<typeof setTimeout>>();

  readonly states = signal<Partial<Record<LogRow, LogState>>>({});
  readonly address = signal(NO_ADDRESS);
  readonly result = signal<LogResult | null>(null);

  constructor() {
    inject(DestroyRef).onDestroy(() => this.close());
  }

  open(tryAgain: () => void): void {
    // Comes first, since a timer left from the last attempt would write into the signals reset
    // below.
    this.close();
    this.states.set({});
    this.address.set(NO_ADDRESS);
    this.result.set(null);
    const { states, address, result } = this;
    const log = { states, address, result, close: () => this.close(), tryAgain };
    this.popup = this.dialogs.open({
      title: 'Connection Log',
      closesWithScreen: true,
      component: ConnectionLogPopup,
      injector: Injector.create({
        parent: this.injector,
        providers: [{ provide: LOG, useValue: log }],
      }),
      buttons: [],
    });
  }

  report(
    state: LogState,
    rows: LogRow | readonly LogRow[],
    { address, delay = state === 'progress' ? 0 : STEP_TIME }: ReportOptions = {},
  ): void {
    const apply = () => {
      // Takes one row or several: 'wifi' becomes ['wifi'], and a list stays as it is.
      for (const row of [rows].flat() as LogRow[]) {
        this.states.update((states) => ({ ...states, [row]: state }));
        // A row and state that decide nothing leave the earlier result in place.
        this.result.update((result) => resultOf(row, state) ?? result);
      }
      if (address) this.address.set(address);
    };
    // Without a delay the change is made before `report` returns.
    if (!delay) return apply();
    const timer = setTimeout(() => {
      this.reports.delete(timer);
      apply();
    }, delay);
    this.reports.add(timer);
  }

  private close(): void {
    // What an earlier attempt has still to tell is no part of the next one.
    for (const timer of this.reports) clearTimeout(timer);
    this.reports.clear();
    this.popup?.close();
    this.popup = null;
  }
}
