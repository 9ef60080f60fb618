import { DestroyRef, effect, inject, type Injector, type Signal } from '@angular/core';
import { LatestRun } from '../../core/async/latest-run';
import type { Popup } from '../../core/dialogs/dialogs';
import { listen } from '../../core/event-bus';
import { CURRENT_SCREEN } from '../../core/navigation/current-screen';
import { BusinessDates } from '../outlets/business-dates';
import { isSameTask, type OpenTask } from './open-task';

/** Milliseconds between two looks at the date: a tablet on the wall may never sleep. */
const PERIOD = 5 * 60_000;
/** Without an answer: a device that has just woken finds its network a little later. */
const RETRY = 5000;

/**
 * Calls `read` with the outlet's business date when it has become another one than that of the task on the screen: what
 * people do in the morning must not go to the day before. Call it where `inject` works. The returned function looks at
 * once.
 */
export function listenForNextDay(
  shown: () => Pick<OpenTask, 'companyId' | 'date'> | null | undefined,
  read: (date: string) => unknown,
): () => Promise<void> {
  const here = inject(CURRENT_SCREEN);
  const dates = inject(BusinessDates);
  const screen = inject(DestroyRef);
  const looks = new LatestRun();
  let timer: ReturnType<typeof setTimeout> | undefined;

  const look = async () => {
    clearTimeout(timer);
    // The answer to an earlier look may be of the day before.
    const isLatest = looks.start();
    const companyId = here.shown() ? shown()?.companyId : null;
    const date = companyId ? await dates.toldLate(companyId) : null;
    if (screen.destroyed || !isLatest()) return;
    lookAgainIn(companyId && !date ? RETRY : PERIOD);
    const open = shown();
    if (!date || open?.companyId !== companyId || !here.shown()) return;
    if (open?.date !== date) await read(date);
  };
  const lookAgainIn = (time: number) => {
    clearTimeout(timer);
    timer = setTimeout(() => void look(), time);
  };
  listen('app-resume-event', look);
  lookAgainIn(PERIOD);
  screen.onDestroy(() => clearTimeout(timer));
  return look;
}

/** Ends a popup about the `open` task, as by "Cancel", once the screen holds another one, or the same of another day. */
export function closeWithTask(
  popup: Popup,
  open: OpenTask,
  held: Signal<OpenTask | null>,
  injector: Injector,
): void {
  const watch = effect(() => isSameTask(held(), open) || popup.close(), { injector });
  void popup.closed.then(() => watch.destroy());
}
