import { DestroyRef, inject, Injectable, Injector, signal } from '@angular/core';
import { Dialogs, type Popup } from '../../../../core/dialogs/dialogs';
import { ConnectionLogPopup } from './connection-log.popup';
import { LOG, type LogResult, type LogRow, type LogState, resultOf } from './connection-steps';
import { NO_ADDRESS } from './printer-record';

/** A result stands still for a moment after its step has begun, so that people can follow. */
const RESULT_DELAY = 1000;

/** Shows step by step how a printer is reached. It closes with its screen. */
@Injectable()
export class ConnectionLog {
  private readonly dialogs = inject(Dialogs);
  private readonly injector = inject(Injector);
  private popup: Popup | null = null;
  private readonly results = new Set<ReturnType<typeof setTimeout>>();

  readonly states = signal<Partial<Record<LogRow, LogState>>>({});
  readonly address = signal(NO_ADDRESS);
  readonly result = signal<LogResult | null>(null);

  constructor() {
    inject(DestroyRef).onDestroy(() => this.close());
  }

  open(tryAgain: () => void): void {
    this.close();
    this.states.set({});
    this.address.set(NO_ADDRESS);
    this.result.set(null);
    const { states, address, result } = this;
    const log = { states, address, result, close: () => this.close(), tryAgain };
    this.popup = this.dialogs.open({
      title: 'Connection Log',
      component: ConnectionLogPopup,
      injector: Injector.create({
        parent: this.injector,
        providers: [{ provide: LOG, useValue: log }],
      }),
      buttons: [],
    });
  }

  report(state: LogState, rows: LogRow | readonly LogRow[], address?: string | null): void {
    const apply = () => {
      for (const row of [rows].flat() as LogRow[]) {
        this.states.update((states) => ({ ...states, [row]: state }));
        this.result.update((result) => resultOf(row, state) ?? result);
      }
      if (address) this.address.set(address);
    };
    if (state === 'progress') return apply();
    const timer = setTimeout(() => {
      this.results.delete(timer);
      apply();
    }, RESULT_DELAY);
    this.results.add(timer);
  }

  private close(): void {
    // What an earlier attempt has still to tell is no part of the next one.
    for (const timer of this.results) clearTimeout(timer);
    this.results.clear();
    this.popup?.close();
    this.popup = null;
  }
}
