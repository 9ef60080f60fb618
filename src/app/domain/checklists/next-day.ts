import { inject } from '@angular/core';
import { listen } from '../../core/event-bus';
import { CURRENT_SCREEN } from '../../core/navigation/current-screen';
import { BusinessDates } from '../outlets/business-dates';
import type { OpenTask } from './open-task';

/**
 * Calls `read` with the outlet's business date when a device wakes on another day than that of the task on its screen:
 * what people do in the morning must not go to the day before. Call it where `inject` works.
 */
export function listenForNextDay(
  shown: () => Pick<OpenTask, 'companyId' | 'date'> | null | undefined,
  read: (date: string) => void,
): void {
  const here = inject(CURRENT_SCREEN);
  const dates = inject(BusinessDates);
  listen('app-resume-event', async () => {
    const companyId = shown()?.companyId;
    const date = companyId && (await dates.told(companyId));
    const open = shown();
    if (!date || open?.companyId !== companyId || !here.shown()) return;
    if (open?.date !== date) read(date);
  });
}
